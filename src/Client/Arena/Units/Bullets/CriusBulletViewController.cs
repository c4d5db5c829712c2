using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a trumpet note: its tail grows as it flies, and runs into it when it has landed.</summary>
public sealed class CriusBulletViewController : ArenaBulletViewController
{
    readonly Vector3[] ends = new Vector3[2];
    float landed;
    bool isDamage;

    /// <summary>The tail, along the note's own z.</summary>
    public Line BulletTrail = null!;

    /// <summary>How long it is over the flight, in metres.</summary>
    public Curve TrailLengthCurve = Curve.Constant(0);

    public override void UpdateMoveBullet(Vector3 targetPosition, float progress)
    {
        base.UpdateMoveBullet(targetPosition, progress);
        if (progress <= 1)
            Draw(progress);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        isDamage = true;
    }

    protected override void OnLaunched()
    {
        (landed, isDamage) = (0, false);
        Draw(0);
    }

    protected override void OnFrame()
    {
        if (!isDamage)
            return;
        landed += Clock.Delta;
        Draw(DefaultAfterDeathTimelenght > 0 ? Math.Clamp(1 - landed / DefaultAfterDeathTimelenght, 0, 1) : 0);
    }

    void Draw(float progress)
    {
        ends[1].Z = TrailLengthCurve.At(progress);
        BulletTrail.SetPoints(ends);
    }
}
