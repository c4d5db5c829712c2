/*
 * Shows the cards in a deck and passes on what happens in it. RefreshCardsItems puts up the
 * loading text and gives the data to the deck; the page announces when its cards are placed, and
 * the text goes. Pages and cards speak through static events, which are turned here into events of
 * this widget.
 */
namespace Vorrak;

/// <summary>All cards whose sounds can be listened to.</summary>
public sealed class UISoundBuildCardsContentWidget : UIBase
{
    public readonly UIAction<UIDeckSoundBuildWidget> CardItemsRefreshedEvent = new();
    public readonly UIAction<SoundBuildCardData> CardItemClickedEvent = new(), CardItemSoundsButtonClickedEvent = new();

    public UIDeck CardItemsDeck = null!;
    public WzText LoadingText = null!;

    public void RefreshCardsItems(SoundBuildDeckData data)
    {
        LoadingText.Object.Active = true;
        CardItemsDeck.Refresh(data, stopMoving: true, controlZeroAnchoredPosition: true);
    }

    [Given]
    public void ClearDeckAndShowLoadingMessage()
    {
        CardItemsDeck.Clear();
        LoadingText.Object.Active = true;
    }

    /// <summary>
    /// The subscriptions have to exist before the first refresh, or the loading text would stay.
    /// </summary>
    protected override void OnCreated()
    {
        Subscribe(UIDeckSoundBuildWidget.OnItemsRefreshedEvents, page =>
        {
            LoadingText.Object.Active = false;
            InvokeUIAction(CardItemsRefreshedEvent, page);
        });
        // Listeners get the card's data and not the widget. The "!" holds for cards that were
        // filled by a page, which passes data to each.
        Subscribe(UISoundBuildCardItemWidget.OnCardItemClickedEvent, card => InvokeUIAction(CardItemClickedEvent, card.Data!));
        Subscribe(UISoundBuildCardItemWidget.OnCardItemSoundsButtonClickedEvent, card => InvokeUIAction(CardItemSoundsButtonClickedEvent, card.Data!));
    }
}
