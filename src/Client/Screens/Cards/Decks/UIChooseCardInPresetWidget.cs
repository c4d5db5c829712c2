/*
 * Turns clicks into two events: a picked card is passed on through Tell, the button for all cards
 * through ShowAllCardsEvent. Subscribers are reached only until Clear.
 */
namespace Vorrak;

/// <summary>Asks a squad member for which card of the deck to ask the others.</summary>
public sealed class UIChooseCardInPresetWidget : DeckCardsPopupContent
{
    /// <summary>Leads to all cards.</summary>
    public UISelectableItem ShowAllCardsButton = null!;

    public News ShowAllCardsEvent { get; private set; } = new();
    public News<UICardToChangeItemWidget> OnItemChosenEvent { get; private set; } = new();

    protected override string Heading => GlobalConstants.FormSquadsConstants.DonateWidgetTitle;
    protected override string PartsHeading => GlobalConstants.FormPackInfoConstants.HeroicCardsLabel;

    public void ShowAllCardsClicked() => ShowAllCardsEvent.Tell();

    /// <summary>
    /// Fresh event objects leave the old subscribers behind, so a caller must subscribe again after
    /// Clear; the chosen card is forgotten too.
    /// </summary>
    public override void Clear() => (ShowAllCardsEvent, OnItemChosenEvent, ChosenItemData) = (new(), new(), null);

    protected override void Tell(UICardToChangeItemWidget item) => OnItemChosenEvent.Tell(item);

    protected override void OnEnabled() => ShowAllCardsButton.Text = GlobalConstants.FormSquadsConstants.ShowAll;
}
