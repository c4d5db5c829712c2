namespace Vorrak;

/// <summary>Duels between two of a kind.</summary>
/// <param name="step">The step on which all cards and lights stand.</param>
/// <param name="anyCards">Decks of any cards by chance instead of the bots' own ones.</param>
/// <param name="parts">The parts that heroes can be made of; none where there are no heroes.</param>
sealed class EqualOptions(CardTable cards, int step, bool anyCards, IReadOnlyList<CardConfig> parts) : DuelOptions(cards)
{
    readonly int[] codes = [.. CardAiTables.General.Keys.Order()];

    protected override (PlayerBattleData Blue, PlayerBattleData Red) DrawSides(int number, Random chance) => (DrawSide(chance), DrawSide(chance));

    PlayerBattleData DrawSide(Random chance)
    {
        if (anyCards)
            return Side(step, AnyDeck(codes, chance), parts.Count > 0 ? [.. AnyParts(chance)] : [], chance);
        var decks = BotCardsDecks.GetAllDecks();
        var rival = decks[chance.Next(decks.Count)];
        return Side(step, rival.deck.Select(card => card.card), parts.Count > 0 ? BotCardsDecks.GetHeroForLevel(rival.level).Select(part => part.Code) : [],
            chance);
    }

    IEnumerable<int> AnyParts(Random chance)
    {
        foreach (var position in DeckStructure.DeckHeroic)
        {
            var fitting = parts.Where(part => part.Slot == DeckStructure.GetSlotNameByPresetPosition(position)).ToArray();
            yield return fitting[chance.Next(fitting.Length)].CardCode;
        }
    }
}
