/*
 * Two independent mechanisms share ActorData. Going underground is asked for with Start, takes
 * effect in Check and is drawn from Progress, all by way of ChangeHiddenTo and ChangedAtTick.
 * Invisibility is scheduled once and set by CheckInvisibility when its tick comes.
 */
namespace Vorrak;

/// <summary>Some go into the ground, others out of sight, while they have nothing to hit.</summary>
static class Hiding
{
    /// <summary>
    /// True means that nothing is left to wait for: the actor doesn't hide at all or is already as
    /// asked. Otherwise the change is begun or goes on, and the caller has to ask again.
    /// </summary>
    public static bool Start(Actor actor, bool hide)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (!properties.HidesWhenNotAttacking || data.Hidden == hide)
            return true;
        var tick = actor.AIOwner.CurrentTick;
        // Repeating the same request must not restart a running change; a reversed one does.
        if (data.ChangedAtTick < tick || data.ChangeHiddenTo != hide)
        {
            data.ChangeHiddenTo = hide;
            data.ChangedAtTick = tick + (hide ? properties.HideTime : properties.UpTime);
        }
        return false;
    }

    /// <summary>The change counts from the tick after its beginning; the rest of its time only paces the view.</summary>
    public static void Check(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (data.ChangedAtTick >= actor.AIOwner.CurrentTick)
            data.Hidden = data.ChangeHiddenTo;
    }

    /// <summary>
    /// 1 is fully up, 0 fully hidden. With 6 of 10 ticks left, hiding gives 0.6 and rising 0.4.
    /// </summary>
    public static float Progress(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (!properties.HidesWhenNotAttacking)
            return 0;
        var left = data.ChangedAtTick - actor.AIOwner.CurrentTick;
        if (left < 0)
            return data.Hidden ? 0 : 1;
        var part = (float)left / Math.Max(data.ChangeHiddenTo ? properties.HideTime : properties.UpTime, 1);
        return Math.Clamp(data.ChangeHiddenTo ? part : 1 - part, 0, 1);
    }

    public static void ScheduleSetInvisible(Actor actor)
    {
        ref var data = ref actor.ActorData;
        // An InvisibleAt below 1 means that nothing is scheduled; repeated calls therefore don't
        // postpone the moment.
        if (actor.Properties.InvisibleWhenNotAttacking && !data.Invisible && data.InvisibleAt < 1)
            data.InvisibleAt = actor.AIOwner.CurrentTick + actor.Properties.InvisibleUpTime;
    }

    public static void CheckInvisibility(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (data.Invisible || data.InvisibleAt < 1 || data.InvisibleAt != actor.AIOwner.CurrentTick)
            return;
        data.InvisibleAt = 0;
        data.Invisible = true;
    }
}
