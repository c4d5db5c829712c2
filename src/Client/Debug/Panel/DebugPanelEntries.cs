/*
 * Lists the folders of the panel's root, each with a title and the method that makes its rows. The
 * methods are handed over, not called: DebugPanelTool calls one whenever its folder is pressed, so
 * each opening builds the rows afresh from the records, files and settings of that moment.
 */
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>The first level of the testers' panel. Each folder has its table in a class beside this one.</summary>
static class DebugPanelEntries
{
    /// <summary>
    /// DebugPanelTool reads this once, in its constructor, and keeps the list at the bottom of its
    /// stack. A table added here must be callable without arguments.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Root() =>
    [
        Folder("[VORRAK]", BattleEntries.Switches),
        Folder("[ARENAS]", AccountEntries.Arenas),
        Folder("[BOTS]", BotEntries.Rows),
        Folder("[PRACTICE STORE]", AccountEntries.PracticeStore),
        Folder("[NETWORKS]", PracticeEntries.Rows).Unless(static () => LaunchOptions.get.Practises == null ? "Start with --platform android:NAME" : null),
        Folder("[CHECKER]", BattleEntries.Checker),
        Folder("[CARDS]", AccountEntries.Cards),
        Folder("[LEAGUE RESULTS]", AccountEntries.LeagueResults),
        Folder("[ANNONCEMENTS]", AccountEntries.Announcements),
        Folder("[Pool]", BattleEntries.Pool),
        Folder("[CONNECTION]", DiagnosticsEntries.Connection),
        Folder("[MISC]", MiscEntries.Rows),
        Folder("[SQUAD]", AccountEntries.Squad),
        Folder("[GRAPHICS]", DiagnosticsEntries.Graphics),
        Folder("[RATE ME]", RateEntries.Rows),
        Folder("[GAME MODES]", BattleEntries.Modes),
        Folder("[Special Offers]", AccountEntries.Offers),
        Folder("[Change arena]", AccountEntries.NewArena),
        Folder("[Choose camera for replay]", BattleEntries.Cameras),
        Folder("[Sound perfomance]", DiagnosticsEntries.Sound),
        Folder("[REMOTE CONFIGURATION]", DiagnosticsEntries.RemoteConfiguration),
    ];
}
