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

    /// <summary>The functions of the rules by which battles with and without a server are played; empty for the usual ones.</summary>
    public static string SELECTED_DEBUG_ONLINE_MODE = "", SELECTED_DEBUG_OFFLINE_MODE = "";

    /// <summary>A tap on the battle's clock leaves the search for an opponent.</summary>
    public static bool CANCEL_SCAN_ON_TIMER;

    // Bots

    /// <summary>Bots play by themselves, without a sound.</summary>
    public static bool AUTOPLAY;

    /// <summary>Bots judge their cards by the general table, not by the one for their deck.</summary>
    public static bool AlwaysUseGenericAi;

    /// <summary>How bots judge their cards from now on, read from a file of the tester's.</summary>
    public static Dictionary<int, CardAiData>? ReloadedAi;

    // The server

    /// <summary>At the end of a server's address, it makes that server seem to be under maintenance.</summary>
    public const string SimulateMaintenacePostFix = "/ping";

    /// <summary>Writes all that the real-time server says into the log.</summary>
    public static bool EnableSfResponceLogs;

    /// <summary>A server for rehearsals leaves what was bought for money unconsumed.</summary>
    public static bool TestNoConsume;

    /// <summary>The player may send cards to himself.</summary>
    public static bool DONATE_TO_SELF;

    // The interface

    /// <summary>Forms stand still once they are open.</summary>
    public static bool disableAnimators;

    /// <summary>A card without a picture shows that of a crew.</summary>
    public static bool AnimatorsSetup;

    /// <summary>Fields keep characters that the typeface lacks.</summary>
    public static bool DONT_CHECK_INPUT_SYMBOLS;

    /// <summary>Four fingers hide the interface instead of beginning a mail for help.</summary>
    public static bool ShowHideGUIBy4Fingers;

    /// <summary>When set, the list of languages shows test rows: <see cref="scrollItemsCount"/> of them for true, 1000 for false.</summary>
    public static bool? debugScroll;

    public static int scrollItemsCount;

    /// <summary>Told whether the figures of <see cref="FpsCounter"/> are to be shown.</summary>
    public static News<bool> OnFpsInfoClicked { get; } = new();

    /// <summary>The picture of a card that has none.</summary>
    public static string CardsItemsFallbackIconId => AnimatorsSetup ? "150002" : GlobalConstants.CardsItemsFallbackIconId;

    /// <summary>Each battle ends with an empty pool, so that the next one begins as the first.</summary>
    public static bool ResetPoolEveryTime;

    // The test of what sound costs
    public static bool RandomSound = true, sound_3d = true;
    public static float sound_delay = 1;
}
