namespace Vorrak;

/// <summary>A card of a battle deck; code 0 is no card.</summary>
/// <param name="MirroredCode">For a mirror card in hand: which card it copies, for the screen alone.</param>
public readonly record struct CardData(int Code, int Level, int MirroredCode = 0, int MirroredLevel = 0)
{
    public override string ToString() => $"Code: {Code}, Level: {Level} GhostCode: {MirroredCode}";

    // For those who want to copy somebody's deck. It has a card for each place; null when nothing is known of it.

    /// <summary>Whether the player has found every card of a deck.</summary>
    /// <param name="firstUnavailableItem">The first one that they lack.</param>
    public static bool HaveAllCardsInActiveDeck(RulesContext rules, IReadOnlyDictionary<string, CardData>? data, out CardData firstUnavailableItem)
    {
        firstUnavailableItem = default;
        if (data == null)
            return false;
        var found = rules.Presets.GetAllFoundCards().Select(item => item.Code).ToHashSet();
        foreach (var card in data.Values)
            if (!found.Contains(card.Code))
            {
                firstUnavailableItem = card;
                return false;
            }
        return true;
    }

    public static bool HasEmptyCards(IReadOnlyDictionary<string, CardData>? data) => data != null && data.Values.Any(card => card.Code == 0);
}
