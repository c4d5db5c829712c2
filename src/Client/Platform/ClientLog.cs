using Vantorel.Engine;

namespace Vantorel;

/// <summary>Ties the log to the engine and the build: its frames stand in each line, and what goes wrong in it is logged too.</summary>
static class ClientLog
{
    public static void Start()
    {
        wzLog.Provider.Frame = () => Clock.Frame;
        TellBuild(wzLog.Holder);
        Device.Log -= Hear;
        Device.Log += Hear;
    }

    /// <summary>Shows every line on the terminal too.</summary>
    public static void ShowOnTerminal()
    {
        wzLog.addConsoleLoggers();
        // They come back as lines of the log.
        Device.ShowsErrors = false;
    }

    static void TellBuild(wzLogHolder head)
    {
        head.BuildVersion = BuildSettings.VERSION;
        head.BuildVersionNumber = BuildSettings.VERSION_NUMBER;
        head.AiVersion = BuildSettings.AI_VERSION;
        head.MinAiVersion = BuildSettings.MIN_AI_VERSION_SUPPORT;
        head.DevelopBuild = BuildSettings.DEVELOP_BUILD;
        head.GitCommit = BuildSettings.GIT_COMMIT;
        head.Platform = $"{PlatformHelper.currentPlatform()}";
        head.SystemInfoData = () => string.Join(" | ", DeviceUtils.GetSystemInfo().Select(fact => $"{fact.Key}: {fact.Value}"));
    }

    static void Hear(LogKind kind, string text)
    {
        if (kind is LogKind.Error or LogKind.Exception)
            wzLog.GlobalLogHandler(text);
    }
}
