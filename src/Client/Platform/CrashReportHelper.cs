namespace Vantorel;

/// <summary>
/// Remembers what the player did last before a crash. No crash-reporting service knows desktops: the crumbs lie in the log,
/// which a support mail carries.
/// </summary>
public static class CrashReportHelper
{
    public static void LeaveBreadcrumb(string text) => wzLog.Internal("Breadcrumb", text);
}
