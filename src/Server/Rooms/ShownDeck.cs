namespace Vantorel;

/// <summary>A deck that somebody shows to their squad.</summary>
static class ShownDeck
{
    /// <summary>
    /// Takes over the cards alone. They need not be a deck on the server yet, since changes of decks travel late, but the player must have them all.
    /// </summary>
    /// <returns>The deck as others get it; null when it is none of theirs.</returns>
    public static JsonMap? Read(Account account, JsonMap line)
    {
        var shown = line.Map("Preset")?.Map("Cards") ?? [];
        var (cards, items) = (new JsonMap(), new List<CardItem>());
        foreach (var position in DeckStructure.Deck)
        {
            var place = DeckStructure.IsItHeroCard(position) ? position : "c" + position;
            if (shown.GetValueOrDefault(place) is not int code || cards.ContainsValue(code)
                || account.Rules.Model.Get(GlobalConstants.WorldSections.VorrakTechs, $"{code}", "level") < 1)
                return null;
            var item = account.Rules.Presets.GetCardItem(code);
            if ((item.Slot ?? "") != (DeckStructure.GetSlotNameByPresetPosition(position) ?? ""))
                return null;
            cards[place] = code;
            items.Add(item);
        }
        return new() { ["AverageCost"] = PresetManager.GetAvarageCost([.. items]), ["Cards"] = cards };
    }
}
