namespace Vantorel;

/// <summary>What testers can switch. The switches outlive a restart of the game.</summary>
public static class DebugTool
{
    // The battle

    /// <summary>The player's units have ten times their hit points.</summary>
    public static bool CheatMode;

    /// <summary>In battles without a server, the player is red.</summary>
    public static bool PlayForRed;

    /// <summary>In battles without a server, the opponent copies what the player does.</summary>
    public static bool MirrorDeploy;

    /// <summary>All health bars tell their hit points.</summary>
    public static bool ForceUnitHP;

    /// <summary>Writes what actors do into the battle's log.</summary>
    public static bool BattleLogsEnabled = true;

    /// <summary>Bodies walk through each other.</summary>
    public static bool DisablePhysics;

    /// <summary>Players and cards have their tournament levels in every battle.</summary>
    public static bool TournamentMode;

    /// <summary>Nothing shows where cards may be played.</summary>
    public static bool DoNotShowBorder;

    /// <summary>Every battle is over at once, with a result by chance.</summary>
    public static bool ShowFormBattleResultOnBattleStart;

    /// <summary>A tap on the battle's clock leaves the search for an opponent.</summary>
    public static bool CANCEL_SCAN_ON_TIMER;

    // Bots

    /// <summary>Bots play by themselves, without a sound.</summary>
    public static bool AUTOPLAY;

    /// <summary>Bots learn, without a sound.</summary>
    public static bool TeachBots;

    /// <summary>Which special decks and habits bots have.</summary>
    public static BotTest BotTest;

    // The interface

    /// <summary>Forms stand still once they are open.</summary>
    public static bool disableAnimators;

    // The test of what sound costs
    public static bool RandomSound = true, sound_3d = true;
    public static float sound_delay = 1;
}
