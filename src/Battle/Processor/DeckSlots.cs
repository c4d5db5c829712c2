namespace Vorrak;

/// <summary>The cards and hero parts in one side's battle data, as numbered slots: 1 to 8 the deck, then torso, left and right arm.</summary>
public static class DeckSlots
{
    const int Torso = 9;
    const int LeftArm = 10;
    const int RightArm = 11;

    /// <summary>The deck in its owner's order, without empty slots.</summary>
    public static List<CardData> GetDeck(this in PlayerBattleData data)
    {
        CardData[] slots =
        [
            new(data.c1, data.l1), new(data.c2, data.l2), new(data.c3, data.l3), new(data.c4, data.l4),
            new(data.c5, data.l5), new(data.c6, data.l6), new(data.c7, data.l7), new(data.c8, data.l8),
        ];
        return [.. slots.Where(card => card.Code > 0)];
    }

    /// <summary>Puts a card into a slot; a number that is no slot changes nothing.</summary>
    public static void SetCard(this ref PlayerBattleData data, int slot, int code, int level)
    {
        switch (slot)
        {
            case 1: (data.c1, data.l1) = (code, level); break;
            case 2: (data.c2, data.l2) = (code, level); break;
            case 3: (data.c3, data.l3) = (code, level); break;
            case 4: (data.c4, data.l4) = (code, level); break;
            case 5: (data.c5, data.l5) = (code, level); break;
            case 6: (data.c6, data.l6) = (code, level); break;
            case 7: (data.c7, data.l7) = (code, level); break;
            case 8: (data.c8, data.l8) = (code, level); break;
            case Torso: (data.t, data.tl) = (code, level); break;
            case LeftArm: (data.la, data.lal) = (code, level); break;
            case RightArm: (data.ra, data.ral) = (code, level); break;
        }
    }

    /// <summary>Fills the deck from the first slot on; slots beyond the cards stay as they are.</summary>
    public static void SetDeck(this ref PlayerBattleData data, IReadOnlyList<CardData> cards)
    {
        for (var i = 0; i < Math.Min(cards.Count, DeckManager.DECK_SIZE); i++)
            data.SetCard(i + 1, cards[i].Code, cards[i].Level);
    }

    /// <summary>The hero's torso, left and right arm; nothing where there is no hero.</summary>
    public static CardData[] GetHero(this in PlayerBattleData data) =>
        data.t > 0 ? [new(data.t, data.tl), new(data.la, data.lal), new(data.ra, data.ral)] : [];

    /// <param name="parts">Torso, left and right arm.</param>
    public static void SetHero(this ref PlayerBattleData data, IReadOnlyList<CardData> parts)
    {
        for (var i = 0; i < parts.Count; i++)
            data.SetCard(Torso + i, parts[i].Code, parts[i].Level);
    }

    /// <summary>The slot that scripts call "1" to "11", "t", "la" or "ra"; 0 for any other text.</summary>
    public static int SlotNamed(string? name) => name switch
    {
        "t" => Torso,
        "la" => LeftArm,
        "ra" => RightArm,
        _ => int.TryParse(name, out var slot) ? slot : 0,
    };
}
