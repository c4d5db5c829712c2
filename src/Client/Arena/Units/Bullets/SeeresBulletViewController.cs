using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a moth arrow: dust where it starts, and a ring of it every few metres.</summary>
public sealed class SeeresBulletViewController : ArenaBulletViewController
{
    float? ringAt;

    /// <summary>How much nearer it comes between two rings, in metres.</summary>
    public float DistanceEmitCircle = 1;

    /// <summary>How large the arrow is over its flight.</summary>
    public Curve ArrowOpacityCurve = Curve.Constant(1);
    public SceneObject ArrowTransform = null!;
    public EmitPartcleByTransforms EmitParticlesStart = null!, EmitParticlesCircle = null!;

    public override void UpdateMoveBullet(Vector3 targetPosition, float progress)
    {
        base.UpdateMoveBullet(targetPosition, progress);
        var distance = Vector3.Distance(targetPosition, Object.Position);
        ringAt ??= distance;
        if (ringAt - distance >= DistanceEmitCircle)
        {
            EmitParticlesCircle.Emit();
            ringAt = distance;
        }
        ArrowTransform.LocalScale = new Vector3(ArrowOpacityCurve.At(progress));
    }

    public override void OnDeath()
    {
        base.OnDeath();
        ArrowTransform.LocalScale = Vector3.Zero;
    }

    protected override void OnLaunched()
    {
        ringAt = null;
        EmitParticlesStart.Emit();
    }
}
