namespace Vorrak;

/// <summary>The positions of a deck: eight cards and the three parts of the hero.</summary>
public static class DeckStructure
{
    public const string TorsoPos = "t";
    public const string LeftArmPos = "la";
    public const string RightArmPos = "ra";

    // What his parts are called beside a deck
    public const string TorsoSlot = "torso";
    public const string LeftArmSlot = "l_arm";
    public const string RightArmSlot = "r_arm";

    // The hero that everybody begins with.
    public const int BaseCodeTorso = 155001;
    public const int BaseCodeLeftArm = 155002;
    public const int BaseCodeRightArm = 155003;

    public static readonly IReadOnlyList<string> DeckCards = ["1", "2", "3", "4", "5", "6", "7", "8"];
    public static readonly IReadOnlyList<string> DeckHeroic = [TorsoPos, LeftArmPos, RightArmPos];
    public static readonly IReadOnlyList<string> Deck = [.. DeckCards, .. DeckHeroic];

    /// <summary>The hero that everybody begins with, by his places.</summary>
    public static readonly IReadOnlyList<(string Position, int Code)> BaseHero =
        [(TorsoPos, BaseCodeTorso), (LeftArmPos, BaseCodeLeftArm), (RightArmPos, BaseCodeRightArm)];

    public static bool IsItHeroCard(string position) => DeckHeroic.Contains(position);

    /// <summary>The slot of the hero part that belongs there; null for the places of cards.</summary>
    public static string? GetSlotNameByPresetPosition(string? position) => position switch
    {
        TorsoPos => TorsoSlot,
        LeftArmPos => LeftArmSlot,
        RightArmPos => RightArmSlot,
        _ => null,
    };
}

public enum PresetPosition
{
    first = 1,
    second = 2,
    third = 3,
    fourth = 4,
    fifth = 5,
}
