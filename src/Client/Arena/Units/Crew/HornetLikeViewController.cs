using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody with two guns, both of which fire at once. Their shots are particles: what hits is an affair of the rules alone.</summary>
public class HornetLikeViewController : ArenaUnitWithGroundAndAirAttackViewController
{
    /// <summary>Where its target was seen last. Whom a shot strikes down may be gone when the clip comes to it.</summary>
    Vector3 aim;

    /// <summary>How far from the middle of the target each gun aims, in metres.</summary>
    public float HalfDistanceBetweenDamagePoints;

    /// <summary>Metres a second. Where a bullet of the rules flies along, it is the speed of that one.</summary>
    public float BulletSpeed = 20;

    public SceneObject ShotPointL = null!, ShotPointR = null!;
    public ParticleSystem BulletPS = null!;

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        if (GetTargetViewController() is { } target)
            aim = target.GetDamagePoint();
    }

    public override void OnBlow()
    {
        base.OnBlow();
        if (Record != null)
            FireAtPosition(aim);
    }

    public virtual void FireAtPosition(Vector3 target)
    {
        var way = target - GetShotPosition();
        if (way == Vector3.Zero)
            return;
        var aside = Vector3.Cross(Vector3.Normalize(way), Vector3.UnitY) * HalfDistanceBetweenDamagePoints;
        EmitBullet(ShotPointL.Position, target + aside);
        EmitBullet(ShotPointR.Position, target - aside);
    }

    void EmitBullet(Vector3 start, Vector3 target)
    {
        var way = target - start;
        var distance = way.Length();
        // Each emitter draws a layer of the shot.
        for (var i = 0; i < BulletPS.Emitter.Count && distance > 0; i++)
            BulletPS.Emit(new EmitParams { Position = start, Velocity = way / distance * BulletSpeed, Life = distance / BulletSpeed, Emitter = i });
    }
}
