using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

static class MiscEntries
{
    public static IEnumerable<UIDebugPanelItem> Rows() =>
    [
        Switch("LOG STATISTICS", () => FpsCounter.ENABLE_LOG, on => FpsCounter.ENABLE_LOG = on),
    ];
}
