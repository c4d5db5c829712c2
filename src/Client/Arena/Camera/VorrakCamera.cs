namespace Vorrak;

/// <summary>The camera rig. Here are only the members that views use.</summary>
public sealed class VorrakCamera : MonoSingleton<VorrakCamera>
{
    /// <summary>How much larger actors are drawn on a small screen.</summary>
    public static float ActorDpiSizeScale => 1;
    public static float ActorInverseDpiSizeScale => 1 / ActorDpiSizeScale;

    public void AddJolt(float in_time, float in_amplitude, bool vibrate) => wzLog.InfoOnce(nameof(VorrakCamera), "The camera does not shake yet.");
}
