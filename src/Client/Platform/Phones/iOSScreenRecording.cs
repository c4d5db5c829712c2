namespace Vantorel;

/// <summary>The system's screen recorder on a phone. There is none here.</summary>
public static class iOSScreenRecording
{
    public static bool Available => false;

    public static void start_screen_recording() => Say();
    public static void stop_screen_recording() => Say();
    public static void show_screen_recording() => Say();

    static void Say() => wzLog.InfoOnce(nameof(iOSScreenRecording), "The screen cannot be recorded here.");
}
