namespace Vantorel;

/// <summary>One side of a battle: the deck with its levels, the hero's parts and who plays.</summary>
public struct PlayerBattleData
{
    /// <summary>The version of the battle rules that this program knows.</summary>
    public const int NewestRules = 35;

    const int OldestRulesSupported = 23;

    /// <summary>Card code and card level of the eight deck slots; a code of 0 or less is an empty slot.</summary>
    public int c1, l1, c2, l2, c3, l3, c4, l4, c5, l5, c6, l6, c7, l7, c8, l8;

    /// <summary>The hero's torso, left arm and right arm, each with its level.</summary>
    public int t, tl, la, lal, ra, ral;

    public int player_lvl;
    public int arena;
    public int fame;
    public string? name;
    public string? display_name;
    public string? xbox_id;
    public int win_fame;
    public int lose_fame;

    /// <summary>Decides the order in which this side's deck deals its cards.</summary>
    public int seed;

    public bool bot;

    /// <summary>The version of the battle rules that this side's program knows.</summary>
    public int ai_version;

    /// <summary>The player's squad; null without one.</summary>
    public SyncData.SquadBasicInfo? squad;

    public readonly string? GetDisplayUserName() => string.IsNullOrEmpty(display_name) ? name : display_name;

    public readonly bool AIVersionSupported() => ai_version >= OldestRulesSupported;
}
