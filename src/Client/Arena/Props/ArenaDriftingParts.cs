using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets a piece of scenery turn and float up and down, as long as somebody sees it.</summary>
public sealed class ArenaDriftingParts : Component
{
    Vector3 start;
    float degrees, phase;
    Renderer? shown;

    public Vector3 RotationAxis = Vector3.UnitX;

    /// <summary>Degrees a second.</summary>
    public float RotationSpeedGradus = 42;

    // Times a second, and metres up and down.
    public float FlyUpDownSpeed = 1;
    public float FlyUpDownAmplitude = 10;

    /// <summary>Neighbours do not float in step.</summary>
    public bool RandomonStart = true;

    protected override void OnFirstFrame()
    {
        start = Object.LocalPosition;
        shown = Object.GetBelow<Renderer>();
        if (RandomonStart)
            phase = Chance.Range(0f, 1f);
    }

    protected override void OnFrame()
    {
        if (shown is { IsVisible: false })
            return;
        degrees = (degrees + RotationSpeedGradus * Clock.Delta) % 360;
        phase = (phase + FlyUpDownSpeed * Clock.Delta) % 1;
        Object.LocalRotation = Turn.About(Vector3.Normalize(RotationAxis), degrees);
        Object.LocalPosition = start + new Vector3(0, FlyUpDownAmplitude * MathF.Cos(MathF.Tau * phase), 0);
    }
}
