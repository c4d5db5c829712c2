using System.Numerics;
using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The player's eyes in the hangar, and how they are shaken. A weaker shake never cuts a stronger one short.</summary>
public sealed class HangarCameraViewController : Component
{
    /// <summary>The hangar is laid out for this shape of window. A narrower one shows as much of its width.</summary>
    const float LeastWidth = Canvas.ReferenceWidth / Canvas.ReferenceHeight;

    readonly Subscriptions news = new();
    float current, cycle, authoredFov;
    int authoredLayers;
    Routine? shaking;

    public Camera Eyes = null!;
    public SceneObject JoltingTransform = null!;

    /// <summary>In metres, for a whole shake.</summary>
    public float Amplitude = 0.1f;

    /// <summary>The way of the camera within one cycle.</summary>
    public Curve CameraJoltingXPosOffsetCurve = Curve.Constant(0), CameraJoltingYPosOffsetCurve = Curve.Constant(0),
        CameraJoltingZPosOffsetCurve = Curve.Constant(0);

    /// <summary>How many seconds the weakest and the strongest shake take.</summary>
    public Vector2 AmplitudeToJoltingTimelenghtMap = new(0.25f, 1);

    /// <summary>Cycles a second.</summary>
    public float JoltingSpeedMul = 1;

    /// <param name="in_amplitude">1 is the whole shake.</param>
    public void Shake(float in_amplitude)
    {
        if (in_amplitude <= current)
            return;
        StopJolting();
        shaking = Routines.Start(Jolt(in_amplitude), this);
    }

    public void StopShake() => StopJolting();

    public void StopJolting()
    {
        shaking?.Stop();
        JoltingTransform.LocalPosition = Vector3.Zero;
        current = 0;
    }

    protected override void OnCreated()
    {
        (authoredFov, authoredLayers) = (Eyes.Fov, Eyes.LayerMask);
        news.Add(UIScreenshoter.OnSceneCameraRotated, Draw);
    }

    protected override void OnDestroyed() => news.Dispose();

    protected override void OnLateFrame() =>
        Eyes.Fov = 2 * MathF.Atan(MathF.Tan(authoredFov * MathF.PI / 360) * MathF.Max(1, LeastWidth / Eyes.Aspect)) * 180 / MathF.PI;

    // Behind a window stands a picture of the hangar.
    void Draw(bool isSeen) => Eyes.LayerMask = isSeen ? authoredLayers : 0;

    IEnumerator<Wait?> Jolt(float amplitude)
    {
        var length = float.Lerp(AmplitudeToJoltingTimelenghtMap.X, AmplitudeToJoltingTimelenghtMap.Y, MathF.Min(amplitude, 1));
        for (var part = 0f; part < 1;)
        {
            part += Clock.Delta / length;
            current = (1 - part) * amplitude;
            cycle = (cycle + JoltingSpeedMul * Clock.Delta) % 1;
            JoltingTransform.LocalPosition = new Vector3(CameraJoltingXPosOffsetCurve.At(cycle), CameraJoltingYPosOffsetCurve.At(cycle),
                CameraJoltingZPosOffsetCurve.At(cycle)) * (current * Amplitude);
            yield return null;
        }
        StopJolting();
    }
}
