using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Storm Mast: its ball swells while it gathers a bolt, and is empty after it.</summary>
[Awaits(nameof(ChargeCore), nameof(DropCore))]
public sealed class ArcViewController : ArenaBuildingViewController
{
    Vector3? targetPos;
    SceneObject? arc;

    /// <summary>What glows in the ball while it is charged.</summary>
    public ParticleSystem Core = null!;

    /// <summary>The ball. It goes out with the mast.</summary>
    public SceneObject ArcObj = null!;

    /// <summary>The code of the effect on who is hit, how long it stays, and how deep in him it begins, in metres.</summary>
    public string DamageEffectName = "";
    public float DamageEffectLivetime, DamageRadiusReduction;

    /// <summary>The code of what gathers before the bolt, and where on its way: at 0 at the mast, at 1 at the target.</summary>
    public string BulletEffectName = "";
    public float BulletRelativePositionOnPath;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        Core.Clear();
        Core.Emitting = false;
        ArcObj.Active = true;
    }

    // Called by clips.
    public void ChargeCore() => Core.Emitting = true;
    public void DropCore() => Core.Emitting = false;

    public override void OnStateChange(StateType in_state, bool in_instantly)
    {
        base.OnStateChange(in_state, in_instantly);
        if (in_state != StateType.Attack)
            return;
        ReleaseArc();
        targetPos = GetTargetDamageWorldPosWithRadius(out var target, out _, GetShotPosition(), DamageRadiusReduction) ? target : null;
        if (targetPos != null && BulletEffectName != "")
            arc = ArenaObjectsPool.get.request_object(
                BulletEffectName, Vector3.Lerp(GetShotPosition(), target, BulletRelativePositionOnPath), Quaternion.Identity, activate: true);
    }

    // The bolt that was gathering is lost, and its clip doesn't come to the end.
    public override void OnFreezedStateChange(bool in_isFrozen)
    {
        base.OnFreezedStateChange(in_isFrozen);
        DropCore();
        ReleaseArc();
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (in_dealDamage && targetPos is { } target)
            Effect.Play(DamageEffectName, target, DamageEffectLivetime);
        ReleaseArc();
    }

    public override void OnDeath()
    {
        base.OnDeath();
        ReleaseArc();
        Core.Emitting = false;
        ArcObj.Active = false;
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        ReleaseArc();
    }

    void ReleaseArc()
    {
        if (arc != null)
            ArenaObjectsPool.get.return_object_to_pool(arc);
        arc = null;
    }
}
