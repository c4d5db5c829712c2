using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a Moth. It lights its lamp when it arrives, and covers it while it feeds. All Moths on one target share what is seen there.
/// </summary>
public sealed class ArenaSeeresOrbViewController : ArenaBroughtUnitViewController
{
    /// <summary>From this radius on a target is a big one, in battle units.</summary>
    const int BigEffectStartsOnRadius = 1400;

    /// <summary>So that those who come together do not light up in step, in seconds.</summary>
    const float LongestWait = 0.5f;

    string prey = "";
    Pooled<ArenaViewControllerBase>? drained;

    /// <summary>Seconds since its lamp was lit; below 0 it waits.</summary>
    float charge;
    bool isCharging;

    public SeeresOrbViewControllerPropHolder Holder = null!;

    /// <summary>The codes of what is seen on a target, on a big one, and where a Moth ends. The other side's end in "_r".</summary>
    public string Damage = "", BigDamage = "", Explosion = "";

    /// <summary>Its lamp, the light on it, the band of light that runs around it at the beginning, and its sparkle.</summary>
    public SceneObject CoreTransform = null!, CoreLights = null!, ChargeLightsObj = null!, ChargeBlinkGroup = null!;

    /// <summary>The dust of its wings.</summary>
    public ParticleSystem CorePS = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        drained = null;
        SetDefault(lights: true);
        // Whom somebody sends out has no time to arrive: it lights its lamp on its way.
        if (in_actorViewData is { ActorObj: { Parent: not null } actor } && AgeOf(actor) < LongestWait)
            BeginCharge();
        CorePS.Advance(Chance.Range(0f, 1f));
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        if (in_state == StateType.Deploy)
        {
            BeginCharge();
            return;
        }
        if (!isCharging || in_state is StateType.Attack or StateType.Dead)
            SetDefault(lights: in_state != StateType.Attack);
        if (in_state == StateType.Attack)
            Drain(Record?.ActorObj.ActorData.TargetData.Actor);
        else
            OnAttackForTargetStop();
    }

    public override void OnDeath()
    {
        base.OnDeath();
        OnAttackForTargetStop();
        Effect.Play(Explosion, GetDamagePoint(), lifetime: 1, isEnemy: IsEnemy);
    }

    public override void OnReleaseGameObj()
    {
        OnAttackForTargetStop();
        base.OnReleaseGameObj();
    }

    protected override void OnFrame()
    {
        if (!isCharging)
            return;
        charge += Clock.Delta;
        if (charge >= Holder.ChargeAnimationTimelenght)
            SetDefault(lights: true);
        else if (charge > 0)
            ShowCharge(charge);
    }

    void Drain(Actor? target)
    {
        var view = GetTargetViewController(target);
        // Bite after bite, as long as it is the same one.
        if (view == null || drained?.Value == view)
            return;
        OnAttackForTargetStop();
        prey = target!.Properties.CollisionRadius >= BigEffectStartsOnRadius ? BigDamage : Damage;
        if (IsEnemy)
            prey = ArenaObjectsPool.EnemyCode(prey);
        view.ApplyGameObjectEffect(prey, view.EffectExist(prey) ? null : ArenaObjectsPool.get.request_object(prey));
        drained = new(view);
    }

    void OnAttackForTargetStop()
    {
        drained?.Value?.ReleaseGameObjectEffect(prey);
        drained = null;
    }

    void BeginCharge()
    {
        (charge, isCharging) = (-Chance.Range(0, LongestWait), true);
        ShowCharge(0);
    }

    void SetDefault(bool lights)
    {
        isCharging = ChargeLightsObj.Active = ChargeBlinkGroup.Active = false;
        CoreTransform.LocalScale = Vector3.One;
        CoreLights.Active = lights;
    }

    void ShowCharge(float time)
    {
        ChargeLightsObj.Active = true;
        ChargeLightsObj.LocalRotation = Turn.About(Vector3.UnitY, Holder.ChargeLightsUV.At(time) * 360);
        CoreTransform.LocalScale = new Vector3(Holder.ChargeCoreScale.At(time));
        CoreLights.Active = time >= Holder.ChargeCoreMaterialSwith;
        ChargeBlinkGroup.Active = time >= Holder.ChargeBlinkTurnOn;
    }
}
