using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>The first level of the testers' panel. Each folder has its table in a class beside this one.</summary>
static class DebugPanelEntries
{
    public static IEnumerable<UIDebugPanelItem> Root() =>
    [
        Folder("MISC", MiscEntries.Rows),
        Folder("NETWORKS", PracticeEntries.Rows).Unless(static () => LaunchOptions.get.Practises == null ? "Start with --platform android:NAME" : null),
    ];
}
