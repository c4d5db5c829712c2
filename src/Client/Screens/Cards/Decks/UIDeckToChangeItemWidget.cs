namespace Vorrak;

/// <summary>Asks which card of the deck makes room for another one.</summary>
public sealed class UIDeckToChangeItemWidget : DeckCardsPopupContent
{
    /// <summary>Whoever listens hears of one choice.</summary>
    public News<UICardToChangeItemWidget> OnItemChosen { get; private set; } = new();

    protected override string Heading => GlobalConstants.FormUniversalConstants.ChooseCardFromDeckToChange;
    protected override string PartsHeading => GlobalConstants.FormUniversalConstants.ChooseHeroicCardFromDeckToChange;

    protected override UICardToChangeItemWidget[] Redrawn => [.. DeckCardsItems, .. HeroicItems];

    /// <summary>Offers only the places that can take such a card.</summary>
    /// <param name="slotsFilter">The Captain's parts that it can stand for; nothing for a card of the deck.</param>
    public void ControlItemsAvalabilityBySlots(params string[] slotsFilter)
    {
        foreach (var item in DeckCardsItems)
            item.SetAvailable(slotsFilter.Length == 0);
        foreach (var item in HeroicItems)
            item.SetAvailable(slotsFilter.Contains(item.SlotPath));
    }

    public override void Clear() => (ChosenItemData, OnItemChosen) = (null, new());

    protected override void Tell(UICardToChangeItemWidget item)
    {
        var choice = OnItemChosen;
        OnItemChosen = new();
        choice.Tell(item);
    }
}
