namespace Vantorel;

/// <summary>Everything that a machine needs to build a battle: both sides and the rules that they agreed on.</summary>
public struct BattleOptions
{
    public PlayerBattleData red;
    public PlayerBattleData blue;

    /// <summary>The league day's settings; null outside league battles.</summary>
    public LeaguesScheduleEntrySettings? league;

    /// <summary>An extra game mode; null for a plain battle.</summary>
    public GameModeSetup? extra;

    /// <summary>The kind of battle, a <see cref="BattleRoomTypes"/> value.</summary>
    public int battle_type;

    public JsonMap? parameters;

    /// <summary>The arena that both sides meet in. Records of older programs lack it.</summary>
    public int? arena;

    /// <summary>The arena that everybody sees it in: both players, whoever watches, and whoever plays it back.</summary>
    public readonly int Place => arena ?? Math.Max(blue.arena, red.arena);
}

public enum BattleRoomTypes
{
    general = 0,
    vorrak = 1,
    friendly = 2,
}

public sealed class GameModeSetup
{
    /// <summary>The script function that sets the mode up.</summary>
    public string? mode;
}

public sealed class LeaguesScheduleEntrySettings
{
    public int day;
    [Given] public string? event_code;
    public int card_code;

    /// <summary>The sides that use a Ticket: "b", "r" or both. Only they sail for Points.</summary>
    public string tickets = "";

    /// <summary>The server's second from which on there are no Points to earn.</summary>
    public int season_end;
}
