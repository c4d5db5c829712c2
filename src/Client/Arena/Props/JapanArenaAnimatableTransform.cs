using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets parts of the scenery sway and breathe together.</summary>
public sealed class JapanArenaAnimatableTransform : Component
{
    (Vector3 Turn, Vector3 Scale)[] made = [];
    float phase;

    public SceneObject[] transforms = [];

    /// <summary>In seconds; with 0 everything stands still.</summary>
    public float period = 1;

    // Over one period from 0 to 1: degrees and factors for each axis, and how strong they are.
    public Curve curveRotX = Curve.Constant(0), curveRotY = Curve.Constant(0), curveRotZ = Curve.Constant(0);
    public Vector3 ampRot = Vector3.One;
    public Curve curveScaleX = Curve.Constant(1), curveScaleY = Curve.Constant(1), curveScaleZ = Curve.Constant(1);
    public Vector3 ampScale = Vector3.One;

    /// <summary>The strength counts from the size as it was made.</summary>
    public bool ampFromOne;

    protected override void OnCreated() => made = Array.ConvertAll(transforms, one => (one.LocalEuler, one.LocalScale));

    protected override void OnFrame()
    {
        if (period <= 0)
            return;
        phase = (phase + Clock.Delta / period) % 1;
        var turn = new Vector3(curveRotX.At(phase), curveRotY.At(phase), curveRotZ.At(phase)) * ampRot;
        var scale = new Vector3(curveScaleX.At(phase), curveScaleY.At(phase), curveScaleZ.At(phase));
        scale = ampFromOne ? (scale - Vector3.One) * ampScale + Vector3.One : scale * ampScale;
        for (var i = 0; i < transforms.Length; i++)
            (transforms[i].LocalEuler, transforms[i].LocalScale) = (made[i].Turn + turn, made[i].Scale * scale);
    }
}
