using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Charabanc: it smokes as it goes, rams whoever stands in its way, and falls apart there.</summary>
public sealed class ArenaAssaultTractorViewController : ArenaUnitViewController, IArenaChargeModeUser
{
    Vector3? kovshDefaultPos;

    public string ChargeStartSound = "chargeSpeedUp";

    /// <summary>A hit with the bumper, the motor that burns after it, the end of every one, and the cloud with which a charge begins.</summary>
    public VfxInstfntiateProperties KamikazeHitFX = new(), EngineBurnAfterDeathFX = new(), DeathExplosionFX = new(), ExhaustSpeedUpFX = new();

    /// <summary>What it breaks into, and how much faster the pieces fly on than it went: by itself, and when it has rammed somebody.</summary>
    public ArenaPhisxExplosionParts PhisXParts = null!;
    public float DefaultDeathInertiaMul = 1, KamikazeDeathInertiaMul = 3;
    public ArenaPhisxHandTuneForceDesc KamikazeCustomForces = null!;

    /// <summary>The bumper, and where it is when it has rammed somebody.</summary>
    public SceneObject KovshTransform = null!, KovshOnHitPositionTransform = null!;

    /// <summary>Whoever drives. He is gone before it is.</summary>
    public SceneObject MarinerRenderer = null!;

    /// <summary>The smoke of a slow ride, and that of a fast one.</summary>
    public ParticleSystem ExhaustSlow = null!, ExhaustFast = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        MarinerRenderer.Active = true;
        kovshDefaultPos ??= KovshTransform.LocalPosition;
        KovshTransform.LocalPosition = kovshDefaultPos.Value;
        UpdateExhaustAnimation(StateType.Stay, in_charge: false);
    }

    public override void OnStateChange(StateType in_state, bool in_instantly)
    {
        base.OnStateChange(in_state, in_instantly);
        UpdateExhaustAnimation(in_state, Record is { ActorObj.ActorData.Charge: true });
    }

    public void SetChargeState(bool in_chargeEnable)
    {
        if (Record is not { LastState: StateType.Moving })
            return;
        if (in_chargeEnable)
        {
            AnimatorController?.SetSpecialState(CrewAnimation.Charge, in_instantly: false);
            ExhaustSpeedUpFX.CreateVFX();
            PlaySoundFromController(ChargeStartSound);
        }
        else
            AnimatorController?.SetState(StateType.Moving, in_instantly: false);
        UpdateExhaustAnimation(StateType.Moving, in_chargeEnable);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        var actor = Record?.ActorObj;
        var rammed = actor is { ActorData.AttackWas: true };
        PhisXParts.InertiaMul = rammed ? 0 : DefaultDeathInertiaMul;
        if (rammed)
            KovshTransform.Position = KovshOnHitPositionTransform.Position;
        PhisXParts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
        if (rammed)
        {
            var speed = (float)actor!.GetSpeed() / actor.AIOwner.TICK_LENGTH;
            KamikazeHitFX.CreateVFX();
            PhisXParts.AddWorldVelocity(MoveTransform.Forward * (speed * KamikazeDeathInertiaMul));
            PhisXParts.AddCustomHandTuneForces(KamikazeCustomForces, MoveTransform);
            EngineBurnAfterDeathFX.CreateVFX();
        }
        MarinerRenderer.Active = false;
        DeathExplosionFX.CreateVFX();
    }

    void UpdateExhaustAnimation(StateType in_state, bool in_charge)
    {
        ExhaustSlow.Emitting = in_state == StateType.Moving && !in_charge;
        ExhaustFast.Emitting = in_state == StateType.Moving && in_charge;
    }
}
