namespace Vorrak;

/// <summary>Which of all cards can be chosen, and how the others look among them.</summary>
static class DeckCardStates
{
    /// <summary>The state of a card that is offered to a deck.</summary>
    public static CardItemWidgetState Of(CardItem card, Deck deck) =>
        !card.Available ? CardItemWidgetState.Unavailable
        : PresetManager.ContainsItemInPresetByCode(deck, card.Code) ? CardItemWidgetState.Locked
        : CardItemWidgetState.Normal;

    /// <summary>The cards that the window offers, with their states.</summary>
    public static List<CardItem> CardsToChoose(DeckControlTool window, IEnumerable<CardItem> cards, Deck deck)
    {
        var offered = new List<CardItem>();
        foreach (var card in cards)
        {
            card.State = Of(card, deck);
            if (window.ToolOpenMode == DeckControlTool.OpenMode.DonateRequest)
            {
                // Nobody can be asked for these.
                if (!card.Available || card.Rarity == RarityType.Legendary)
                    continue;
                card.State = window.AllowedRarities.Contains(card.Rarity) && !card.LevelMaxed ? CardItemWidgetState.Normal : CardItemWidgetState.Grayscaled;
            }
            offered.Add(card);
        }
        return offered;
    }
}
