/*
 * Check drives a leap through three states kept in ActorData. With DashTo and DashAt unset the
 * actor looks for a target; a DashAt above 0 is the tick at which the wait ends; a set DashTo
 * means that it is leaping. Prepare moves through the first two and CheckArrival ends the third.
 * Target2 carries the chosen target from one call to the next. Arrival just raises DealDashDamage,
 * as does the separate hit after spawning, which is timed by R1_Int.
 */
namespace Vorrak;

/// <summary>The leap at a target: it is seen, the actor gathers itself, leaps, and hits where it lands.</summary>
static class Dash
{
    /// <param name="sameDashTargetCheck">Asked for by the actor that leaps at this one.</param>
    public static void Check(Actor actor, bool sameDashTargetCheck)
    {
        if (!actor.Properties.CanDash() || !actor.IsDeployed)
            return;
        if (actor.ActorData.DashTo is { } destination)
            CheckArrival(actor, destination, sameDashTargetCheck);
        else
            Prepare(actor);
    }

    static void CheckArrival(Actor actor, Int2 destination, bool sameDashTargetCheck)
    {
        ref var data = ref actor.ActorData;
        // Without an area its hit needs the target itself.
        var target = actor.Properties.DashDamageArea < 1 ? data.Target2 : null;
        // A leap with an area ends at its destination alone; one without also ends where the
        // target is now, should it have moved into the way.
        if (!actor.NearPosition(destination, 0, false) && (target == null || !actor.NearPosition(target.Position, 0, false)))
            return;
        SetDealDashDamage(actor);
        if (actor.Properties.RechargeDelay > 0)
            actor.AddRechargeDelayToNextAttack();
        // Two that leap at each other arrive together.
        if (!sameDashTargetCheck && target != null && target.ActorIndex < actor.ActorIndex && !target.ActorData.Dead && target.Dashing()
            && target.ActorData.Target2 == actor)
            Check(target, sameDashTargetCheck: true);
    }

    static void Prepare(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        var tick = actor.AIOwner.CurrentTick;
        var target = FindTargetInRange(actor);
        // Losing the target during the wait drops the leap, and a later target starts the full
        // DashCooldown again.
        if (target == null)
            actor.ResetDashing();
        else if (data.DashAt == 0)
            data.DashAt = tick + properties.DashCooldown;
        else if (data.DashAt <= tick)
        {
            // The leap stops at the target's edge or at its own limit. With a distance of 6500, a
            // target radius of 600, DashMaxRange 5000 and an own radius of 500, it is min(5900,
            // 5500) = 5500.
            var way = target.Position - actor.Position;
            way.SetLength(Math.Min((int)way.GetMagnitude() - target.Properties.CollisionRadius, properties.DashMaxRange + properties.CollisionRadius),
                cutOnly: false);
            data.DashAt = 0;
            data.DashTo = actor.Position + way;
            actor.ResetNeedTarget();
        }
        // Stored on each path, null included: Choose compares with it at the next call, and
        // CheckArrival needs it during the leap.
        data.Target2 = target;
    }

    static Actor? FindTargetInRange(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (Choose(actor, data.TargetData.Actor, data.Target2) is not { } target || !CanLeapAt(actor, target))
            return null;
        // Once the wait runs, a target may come close or draw back a little without ending it.
        // With DashMinRange 3500, DashMaxRange 6000 and both radii 500, it must first be 4000 to
        // 7000 away, then 0 to 7500.
        var pending = data.DashAt > 0;
        var minimum = pending ? 0 : properties.DashMinRange;
        var maximum = properties.DashMaxRange + properties.CollisionRadius * (pending ? 2 : 1);
        return Reach.WithinRange(target.Properties.CollisionRadius, maximum, minimum, actor.Position.GetDistanceSquared(target.Position), true) ? target : null;
    }

    static Actor? Choose(Actor actor, Actor? aim, Actor? before)
    {
        if (aim == null || aim.ActorData.Dead || aim.NextHPIsZero())
            return before;
        // The earlier target wins a tie, so the choice doesn't flip between two that are equally
        // far.
        return before != null && before != aim && CanLeapAt(actor, before)
            && actor.Position.GetDistanceSquared(before.Position) <= actor.Position.GetDistanceSquared(aim.Position) ? before : aim;
    }

    /// <summary>
    /// A target that is itself dashing may be leapt at even when IsValidTarget refuses it.
    /// </summary>
    static bool CanLeapAt(Actor actor, Actor target) => AITargetData.IsValidActor(target) && (actor.IsValidTarget(target, true) || target.Dashing());

    /// <summary>Lets the hit of the leap fall at the next look around.</summary>
    public static void SetDealDashDamage(Actor actor)
    {
        actor.ActorData.DealDashDamage = true;
        actor.ResetDashing();
    }

    public static bool CanDealSpawnDashDamage(Actor actor) => actor.Properties.DashDamageOnSpawn && actor.ActorData.R1_Int != 0;

    /// <summary>Some hit once where they land, a while after they appeared.</summary>
    public static void DealSpawnDashDamage(Actor actor)
    {
        // Compared for equality, so this has to be asked in the very tick that R1_Int names. Zero
        // then marks the hit as done.
        if (actor.ActorData.R1_Int != actor.AIOwner.CurrentTick)
            return;
        actor.ActorData.R1_Int = 0;
        SetDealDashDamage(actor);
    }
}
