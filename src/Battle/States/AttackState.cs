/*
 * Schedules a hit, then marks it and picks what follows. CreateState sets the tick at which Update
 * runs, or runs it in the same call. Update only sets flags on the actor and hands over to one of
 * the After methods, which enter the next state.
 */
namespace Vorrak;

/// <summary>Winds up a hit. The damage itself falls when the actor looks around in the next tick.</summary>
public sealed class AttackState() : AILogicalState(StateType.Attack, 5)
{
    public override void CreateState(Actor actor)
    {
        actor.ResetNeedTarget();
        var properties = actor.Properties;
        // The recharge part is left out here because AfterHit adds it to the next attack: a
        // cooldown of 12 with a delay of 4 winds up for 8 ticks.
        var windUp = actor.IsPrismaticDmgType() ? properties.AttackCooldown : properties.AttackCooldown - properties.RechargeDelay;
        if (actor.ActorData.Charge)
            windUp = windUp * properties.ChargeSpeedMultiplier / ChargeRun.SpeedUnit;
        // A decision in the past would never come; one at once would never end for those who go on from hit to hit.
        windUp = Math.Max(windUp, GoesOn(actor) ? 1 : 0);
        actor.AddNextState(actor.Position, actor.AIOwner.CurrentTick + windUp, this);
        // Must follow AddNextState, as Update enters another state whose schedule has to be the
        // last one.
        if (windUp == 0 || properties.IsBullet)
            Update(actor);
    }

    public override void Update(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (data.Dead && !properties.IsBullet)
        {
            base.Update(actor);
            return;
        }
        // Bullets and area effects hit without a check; others miss if the target has gone out of
        // reach or become invalid meanwhile.
        var hit = properties.BulletOrAreaEffect() || actor.NearTargetAndValid(true);
        if (hit)
        {
            actor.SetSecondTarget();
            data.DealDamage = true;
            data.RendDamageDoneThisTick = true;
            actor.ResetInvisibility();
        }
        // Grows by a whole cooldown per hit, and one miss sets it back to 0.
        if (actor.IsPrismaticDmgType())
            data.SameTargetTicks = hit ? data.SameTargetTicks + properties.AttackCooldown : 0;

        if (properties.IsBullet)
            AfterBullet(actor);
        else if (hit)
            AfterHit(actor);
        else
            AfterMiss(actor);
    }

    /// <summary>Beams and lasting areas decide right after a hit, without a pause.</summary>
    static bool GoesOn(Actor actor) => actor.Properties.IsAreaEffect ? actor.Properties.AttackCooldown > 0 : actor.IsPrismaticDmgType();

    /// <summary>
    /// A bullet with charges left looks for another target a tick later.
    /// </summary>
    static void AfterBullet(Actor bullet)
    {
        if (bullet.ChargesLeft() < 1)
        {
            bullet.AIOwner.Dead.CreateState(bullet);
            return;
        }
        bullet.SetNeedTarget();
        bullet.AIOwner.MinDelay.CreateState(bullet);
    }

    /// <summary>
    /// AttackWas has to be set before the shared decision, which sends a Kamikaze actor to its
    /// death by it.
    /// </summary>
    void AfterHit(Actor actor)
    {
        actor.ActorData.AttackWas = true;
        if (GoesOn(actor))
            base.Update(actor);
        else if (actor.Properties.IsAreaEffect)
            actor.AIOwner.Recharge.CreateState(actor);
        else
        {
            if (actor.Properties.RechargeDelay > 0)
                actor.AddRechargeDelayToNextAttack();
            actor.AIOwner.MinDelay.CreateState(actor);
        }
    }

    void AfterMiss(Actor actor)
    {
        // A beam pays the recharge delay only when it breaks off after an attack.
        if (actor.IsPrismaticDmgType() && actor.ActorData.NextState.LogicalStatePrevious == this)
            actor.AddRechargeDelayToNextAttack();
        actor.AIOwner.MinDelay.CreateState(actor);
    }
}
