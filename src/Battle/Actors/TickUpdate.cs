/*
 * Takes one actor through one tick. Run first lets what acts from outside take effect, such as the
 * carrier, buffs and age, then spawning, charging, hiding and dashing, and then either holds the
 * actor frozen or lets it go on. Its logical state is updated last, and only if NextState.Tick is
 * the current tick, which is how StayFrozen can postpone it.
 */
namespace Vorrak;

/// <summary>All that an actor does in a tick beside aiming and hitting, in the order that the rules fix.</summary>
static class TickUpdate
{
    public static void Run(Actor actor, int tick)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        ref var data = ref actor.ActorData;
        FollowParent(actor);
        // Read before damage or age can replace the state, since StayFrozen decides by what the
        // actor was doing until now.
        var stateBefore = data.NextState.LogicalState.Type();
        Walking.CheckOutOfMap(actor);
        actor.BuffsManager.CleanupBuffs(tick);
        Wounds.ApplyBuffsDamage(actor);
        Walking.ApplyAttractBuff(actor);
        EnergyWell.Update(actor);
        // The dead send no waves, so if age goes first, a building whose life ends in this tick
        // loses a wave due in the same tick. With the fix it still sends it.
        var spawnsBeforeAging = world.Context.Fixes.BUILDING_SPAWN_FIX;
        if (!spawnsBeforeAging)
            Wounds.DecreaseHPByLifetime(actor);
        Spawns.CheckSpawn(actor);
        ChargeRun.Check(actor);
        Hiding.Check(actor);
        Hiding.CheckInvisibility(actor);
        Dash.Check(actor, sameDashTargetCheck: false);
        if (spawnsBeforeAging)
            Wounds.DecreaseHPByLifetime(actor);

        if (actor.CheckFreeze())
            StayFrozen(actor, stateBefore);
        else
        {
            if (data.WasFreezedLastTick)
                Thaw(actor);
            HeroAbility.Check(actor);
        }

        if (tick != data.NextState.Tick)
            return;
        Walking.AttractorDistanceCheck(actor);
        data.NextState.LogicalState.Update(actor);
        if (world.Context.BattleLogs && IsWorthALine(actor, tick))
            world.BattleLogger.AddActorLog(actor, tick);
    }

    // A part falls with its carrier. It falls again each tick, so what it does as it dies goes on.
    static void FollowParent(Actor actor)
    {
        if (!actor.ActorData.AttachedToParent)
            return;
        ref var next = ref actor.ActorData.NextState;
        ref var carrier = ref actor.Parent!.ActorData;
        next.Destination = carrier.NextState.Destination;
        next.DestinationPrevious = carrier.NextState.DestinationPrevious;
        if (carrier.Dead)
            actor.AIOwner.Dead.CreateState(actor);
    }

    static void StayFrozen(Actor actor, StateType stateBefore)
    {
        ref var data = ref actor.ActorData;
        var tick = actor.AIOwner.CurrentTick;
        var loads = actor.Properties.LoadFirstHit;
        actor.SetCharge(false);
        // Moves on with the freeze: a dash set for tick 105 stands at 115 after ten frozen ticks.
        // Zero means none is set and has to stay zero.
        if (data.DashAt > 0)
            data.DashAt++;
        data.SameTargetTicks = 0;
        data.ChangedAtTick++;
        if (loads)
            actor.AddRechargeDelayToNextAttack();
        if (stateBefore is StateType.Moving or StateType.PushedBack or StateType.Jumping or StateType.Dead)
            return;
        // With the fix the state is kept and put off: one due at tick 100 becomes due at 101, so
        // Run leaves it alone now. Otherwise, and for those who load their first hit, Moving
        // replaces it.
        if (!loads && actor.AIOwner.Context.Fixes.FREEZE_FIX)
        {
            data.NextState.Tick++;
            data.NextState.TickPrevious++;
        }
        else
        {
            data.NextState.Tick = tick;
            actor.AIOwner.Moving.CreateState(actor);
        }
    }

    /// <summary>
    /// Clearing the flag makes this happen once for each freeze.
    /// </summary>
    static void Thaw(Actor actor)
    {
        if (actor.Properties.LoadFirstHit)
            actor.AddRechargeDelayToNextAttack();
        actor.ActorData.WasFreezedLastTick = false;
        if (actor.AIOwner.Context.Fixes.FREEZE_FIX_29)
            actor.SetNeedTarget();
    }

    // Walking and waiting go on for long; their first tick says enough.
    static bool IsWorthALine(Actor actor, int tick)
    {
        // An actor deployed at tick 50 that just walks is logged up to tick 51, then not until its
        // state changes.
        ref var next = ref actor.ActorData.NextState;
        var type = next.LogicalState.Type();
        return type != next.LogicalStatePrevious.Type()
            || type is not (StateType.Moving or StateType.Jumping or StateType.Delay)
            || actor.DeployTick + 1 >= tick;
    }
}
