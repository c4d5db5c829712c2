using Vantorel.Engine;

namespace Vantorel;

/// <summary>Turns step by step, like a clock.</summary>
public sealed class UISpinner : Component
{
    /// <summary>Degrees of one step.</summary>
    public float RotationAngle = 30;

    /// <summary>Seconds from one step to the next.</summary>
    public float ChangeInterval = 0.2f;

    double next;

    protected override void OnFrame()
    {
        if (Clock.RealNow < next)
            return;
        next = Clock.RealNow + ChangeInterval;
        Object.LocalRotation *= Turn.FromEuler(0, 0, -RotationAngle);
    }
}
