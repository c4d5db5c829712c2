using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps the screen awake while the player needs it.</summary>
public static class WakeLogUtils
{
    public static void DisableScreenTimeout()
    {
        wzLog.Debug("WakeLogUtils -> DisableScreenTimeout", "Disabling screen timeout");
        Device.StaysAwake = true;
    }

    /// <summary>The system's own timeout holds again at once; only phones get a minute of grace.</summary>
    public static void RevertToSystemTimeout()
    {
        wzLog.Debug("WakeLogUtils -> RevertToSystemTimeout", "Reverting to system timeout");
        Device.StaysAwake = false;
    }
}
