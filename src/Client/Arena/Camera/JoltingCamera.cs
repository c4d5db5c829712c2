using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shakes the camera that it sits on. Between two pictures the camera always stands where it belongs.</summary>
public sealed class JoltingCamera : Component, IRendered
{
    readonly List<Jolt> jolts = [];
    float phase;
    Vector3? still;

    // The way of the camera within a second of shaking, in metres for an amplitude of 1.
    public Curve CameraJoltingXPosOffsetCurve = null!;
    public Curve CameraJoltingYPosOffsetCurve = null!;

    /// <param name="in_time">In seconds; the shaking fades all the while.</param>
    public void AddJolt(float in_time, float in_amplitude)
    {
        if (in_time > 0)
            jolts.Add(new(in_time, in_time, in_amplitude));
    }

    public void ClearJolting()
    {
        StandStill();
        jolts.Clear();
        phase = 0;
    }

    void IRendered.OnRendered(Camera camera) => StandStill();

    protected override void OnLateFrame()
    {
        StandStill();
        if (jolts.Count == 0)
            return;
        // The strongest one counts, also in the frame in which it ends.
        var strength = 0f;
        for (var i = jolts.Count - 1; i >= 0; i--)
        {
            var (time, left, amplitude) = jolts[i];
            strength = MathF.Max(strength, left / time * amplitude);
            if (left < Clock.Delta)
                jolts.RemoveAt(i);
            else
                jolts[i] = new(time, left - Clock.Delta, amplitude);
        }
        phase = (phase + Clock.Delta) % 1;
        still = Object.LocalPosition;
        Object.LocalPosition += new Vector3(CameraJoltingXPosOffsetCurve.At(phase), CameraJoltingYPosOffsetCurve.At(phase), 0) * strength;
        if (jolts.Count == 0)
            phase = 0;
    }

    protected override void OnDisabled() => ClearJolting();

    void StandStill()
    {
        if (still is { } place)
            Object.LocalPosition = place;
        still = null;
    }

    readonly record struct Jolt(float Time, float Left, float Amplitude);
}
