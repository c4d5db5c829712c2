using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Two circles on the ground that grow, shrink and fade in a round of their own, again and again.</summary>
public sealed class GroundCirclesEffect : Component
{
    /// <summary>From this size on it is drawn larger, and by how much.</summary>
    const int LargeSize = 5;
    const float LargeScale = 1.5f;

    Renderer inner = null!, outer = null!;
    float time, length, larger = 1;

    public SceneObject InCircle = null!, OutCircle = null!;

    // Over the seconds of a round.
    public Curve InCircleScaleCurve = Curve.Constant(1), OutCircleScaleCurve = Curve.Constant(1);
    public Curve InCircleOpacityCurve = Curve.Constant(1), OutCircleOpacityCurve = Curve.Constant(1);
    public Vector4 InCircleColor = Vector4.One, OutCircleColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <param name="size">Of the building or the crew that it is meant for, in cells.</param>
    [Given] public void UpdateScaleCurveMultiplier(int size) => larger = size >= LargeSize ? LargeScale : 1;

    protected override void OnCreated()
    {
        (inner, outer) = (InCircle.GetBelow<Renderer>(inactiveToo: true)!, OutCircle.GetBelow<Renderer>(inactiveToo: true)!);
        length = new[] { InCircleScaleCurve, OutCircleScaleCurve, InCircleOpacityCurve, OutCircleOpacityCurve }.Max(curve => curve.End);
    }

    protected override void OnEnabled() => time = 0;

    protected override void OnFrame()
    {
        time = Math.Min(time + Clock.Delta, length);
        SetupCircle(InCircle, inner, InCircleScaleCurve.At(time), InCircleColor with { W = InCircleColor.W * InCircleOpacityCurve.At(time) });
        SetupCircle(OutCircle, outer, OutCircleScaleCurve.At(time), OutCircleColor with { W = OutCircleColor.W * OutCircleOpacityCurve.At(time) });
        if (time >= length)
            time = 0;
    }

    void SetupCircle(SceneObject circle, Renderer renderer, float scale, Vector4 color)
    {
        circle.LocalScale = new Vector3(scale * larger);
        if (scale > 0)
            renderer.SetValue(ShaderPropertyIDHolder.Color, color);
    }
}
