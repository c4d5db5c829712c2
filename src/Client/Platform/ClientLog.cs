using Vantorel.Engine;

namespace Vantorel;

/// <summary>Ties the log to the engine: its frames stand in each line, and what goes wrong in it is logged too.</summary>
static class ClientLog
{
    public static void Start()
    {
        wzLog.Provider.Frame = () => Clock.Frame;
        wzLog.Holder.SystemInfoData = () => string.Join(" | ", DeviceUtils.GetSystemInfo().Select(fact => $"{fact.Key}: {fact.Value}"));
        Device.Log -= Hear;
        Device.Log += Hear;
    }

    static void Hear(LogKind kind, string text)
    {
        if (kind is LogKind.Error or LogKind.Exception)
            wzLog.GlobalLogHandler(text);
    }
}
