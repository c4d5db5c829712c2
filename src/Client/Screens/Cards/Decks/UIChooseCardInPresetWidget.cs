namespace Vorrak;

/// <summary>Asks a squad member for which card of the deck to ask the others.</summary>
public sealed class UIChooseCardInPresetWidget : DeckCardsPopupContent
{
    /// <summary>Leads to all cards.</summary>
    public UISelectableItem ShowAllCardsButton = null!;

    public Action? ShowAllCardsEvent;
    public Action<UICardToChangeItemWidget>? OnItemChosenEvent;

    protected override string Heading => GlobalConstants.FormSquadsConstants.DonateWidgetTitle;
    protected override string PartsHeading => GlobalConstants.FormPackInfoConstants.HeroicCardsLabel;

    public void ShowAllCardsClicked() => ShowAllCardsEvent?.Invoke();

    public override void Clear() => (ShowAllCardsEvent, OnItemChosenEvent, ChosenItemData) = (null, null, null);

    protected override void Tell(UICardToChangeItemWidget item) => OnItemChosenEvent?.Invoke(item);

    protected override void OnEnabled() => ShowAllCardsButton.Text = GlobalConstants.FormSquadsConstants.ShowAll;
}
