using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>The first level of the testers' panel. Each folder has its table in a class beside this one.</summary>
static class DebugPanelEntries
{
    public static IEnumerable<UIDebugPanelItem> Root() =>
    [
        Folder("[VORRAK]", BattleEntries.Switches),
        Folder("[BOTS]", BotEntries.Rows),
        Folder("[CHECKER]", BattleEntries.Checker),
        Folder("[Pool]", BattleEntries.Pool),
        Folder("[MISC]", MiscEntries.Rows),
        Folder("[GAME MODES]", BattleEntries.Modes),
        Folder("[Choose camera for replay]", BattleEntries.Cameras),
    ];
}
