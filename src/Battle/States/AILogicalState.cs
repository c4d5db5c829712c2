using Lua;

namespace Vorrak;

/// <summary>
/// What an actor is doing. One object of each kind serves all actors of a world and keeps nothing about them.
/// Entering a state schedules the actor's next decision; the decision enters the next state.
/// </summary>
[LuaObject]
public abstract partial class AILogicalState(StateType type, int id)
{
    /// <summary>Tells apart two states of one type.</summary>
    internal int Id { get; } = id;

    public StateType Type() => type;

    [LuaMember("Type")] int TypeForScripts() => (int)type;

    /// <summary>Enters this state.</summary>
    public abstract void CreateState(Actor actor);

    /// <summary>The decision that all states share; the first rule that fits holds.</summary>
    public virtual void Update(Actor actor)
    {
        var world = actor.AIOwner;
        ref var data = ref actor.ActorData;
        if (data.Dead && !actor.Properties.IsBullet || data.AttackWas && actor.Properties.Kamikaze)
            world.Dead.CreateState(actor);
        else if (actor.Dashing())
            world.Moving.CreateState(actor);
        else if (!data.Activated || actor.CheckFreeze() || !InReach(actor))
            Approach(actor);
        else if (actor.Properties.IsRollingBullet())
            EndRoll(actor);
        else if (data.SpawnPathfind)
        {
            data.SpawnPathfind = false;
            data.TargetData = default;
            world.Moving.CreateState(actor);
        }
        else if (!actor.StartHidingOrRevealing(false))
            world.Moving.CreateState(actor);
        else if (!actor.ReadyToAttack())
            world.Recharge.CreateState(actor);
        else
        {
            if (actor.IsPrismaticDmgType() && data.NextState.LogicalState != world.Attack)
                data.SameTargetTicks = 0;
            world.Attack.CreateState(actor);
        }
    }

    static bool InReach(Actor actor) => actor.Properties.IsBullet ? actor.NearTarget() : actor.NearTargetAndValid(false);

    static void Approach(Actor actor)
    {
        if (actor.ActorData.TargetData.IsValid)
        {
            actor.StartHidingOrRevealing(true);
            actor.ScheduleSetInvisible();
            actor.AIOwner.Moving.CreateState(actor);
        }
        else
        {
            actor.SetNeedTarget();
            actor.AIOwner.MinDelay.CreateState(actor);
        }
    }

    static void EndRoll(Actor actor)
    {
        if (actor.Properties.Boomerang && !actor.ActorData.BoomerangBack)
            actor.BoomerangBack();
        actor.SetSpawnOnDamage();
        actor.AIOwner.Dead.CreateState(actor);
    }
}
