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

    public void ClearDeckAndShowLoadingMessage()
    {
        CardItemsDeck.Clear();
        LoadingText.Object.Active = true;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIDeckSoundBuildWidget.OnItemsRefreshedEvents += TellRefreshed;
        UISoundBuildCardItemWidget.OnCardItemClickedEvent += TellClicked;
        UISoundBuildCardItemWidget.OnCardItemSoundsButtonClickedEvent += TellSoundsClicked;
    }

    protected override void OnDisabled()
    {
        UIDeckSoundBuildWidget.OnItemsRefreshedEvents -= TellRefreshed;
        UISoundBuildCardItemWidget.OnCardItemClickedEvent -= TellClicked;
        UISoundBuildCardItemWidget.OnCardItemSoundsButtonClickedEvent -= TellSoundsClicked;
        base.OnDisabled();
    }

    void TellRefreshed(UIDeckSoundBuildWidget page)
    {
        LoadingText.Object.Active = false;
        InvokeUIAction(CardItemsRefreshedEvent, page);
    }

    void TellClicked(UISoundBuildCardItemWidget card) => InvokeUIAction(CardItemClickedEvent, card.Data!);

    void TellSoundsClicked(UISoundBuildCardItemWidget card) => InvokeUIAction(CardItemSoundsButtonClickedEvent, card.Data!);
}
