namespace Vantorel;

/// <summary>Puts the game away without ending it.</summary>
[Given]
public static class Backgrounder
{
    public static void getToBackground()
    {
        CrashReportHelper.LeaveBreadcrumb("Backgrounder -> getToBackground");
        wzSupport.instance.sendToBackground();
    }
}
