using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shakes the camera once, when its object comes.</summary>
public sealed class Impulse : Component
{
    /// <summary>In seconds.</summary>
    public float Time = 0.3f;
    public float Amplitude = 0.3f;

    protected override void OnEnabled()
    {
        if (VorrakCamera.isInstantinated)
            VorrakCamera.get.AddJolt(Time, Amplitude, vibrate: false);
    }
}
