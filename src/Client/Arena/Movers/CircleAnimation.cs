using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A target on the ground that opens, turns and fades once, each time it is switched on.</summary>
public sealed class CircleAnimation : Component
{
    /// <summary>Degrees for a value of 1: the cross turns against the middle, half as far.</summary>
    const float PointTurn = 90, CrossTurn = -45;

    (Quaternion Point, Quaternion Cross)? rest;
    float elapsed;

    public SceneObject? RadiusTransform;
    public Renderer? m_centerPointObj, m_crossObj, m_planeObj;

    /// <summary>In seconds.</summary>
    public float animationTimeLength;

    /// <summary>Over the whole of it, from 0 to 1.</summary>
    public Curve RadiusCurve = Curve.Constant(1), OpacityCurve = Curve.Constant(1), PointRotationCurve = Curve.Constant(0);

    public float ScaleMulForRadiusTransform { get; set; } = 1;

    protected override void OnEnabled()
    {
        RadiusTransform?.LocalScale = Vector3.One;
        rest ??= (m_centerPointObj?.Object.Rotation ?? default, m_crossObj?.Object.Rotation ?? default);
        elapsed = 0;
    }

    protected override void OnFrame()
    {
        if (elapsed >= animationTimeLength || RadiusTransform == null || rest is not var (point, cross))
            return;
        elapsed += Clock.SmoothDelta;
        var part = elapsed / animationTimeLength;
        var (size, opacity, turn) = (ScaleMulForRadiusTransform * RadiusCurve.At(part), OpacityCurve.At(part), PointRotationCurve.At(part));
        RadiusTransform.LocalScale = new Vector3(size, 1, size);
        m_planeObj?.FadeColor(ShaderPropertyIDHolder.Color, opacity);
        Show(m_centerPointObj, point, turn * PointTurn, opacity);
        Show(m_crossObj, cross, turn * CrossTurn, opacity);
    }

    static void Show(Renderer? part, Quaternion atRest, float degrees, float opacity)
    {
        part?.FadeColor(ShaderPropertyIDHolder.TintColor, opacity);
        part?.Object.Rotation = Turn.About(Vector3.UnitY, degrees) * atRest;
    }
}
