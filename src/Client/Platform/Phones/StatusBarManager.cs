namespace Vantorel;

/// <summary>The line with clock and battery at the top of a phone. A window has none.</summary>
public static class StatusBarManager
{
    public static void Show(bool isShow)
    {
        if (isShow)
            wzLog.InfoOnce(nameof(StatusBarManager), "There is no status bar to show.");
    }
}
