namespace Vorrak;

/// <summary>Throws units back.</summary>
static class PushBack
{
    /// <summary>Units a tick.</summary>
    const int Speed = 120;

    /// <param name="opposite">Pushes towards the attacker instead of away; who pushes itself goes away from its target.</param>
    /// <param name="force">Also moves those who stand firm.</param>
    public static void Push(Actor actor, Actor? target, int push, bool opposite, bool force)
    {
        if (target == null || push < 1 || target.ActorData.Dead || !target.Properties.IsUnit
            || target.Properties.IgnorePushback && !actor.Properties.PushbackAll && !force
            || !actor.AIOwner.Context.Fixes.PUSHBACK_FIX && (actor.Properties.FlyingHeight != 0) != (target.Properties.FlyingHeight != 0))
            return;
        var way = (target == actor ? actor.ActorData.TargetData.Position : target.Position) - actor.Position;
        if (way.IsZero())
            way = new(target.Side == ActorSide.b ? -1 : 1, 0);
        if (opposite)
            way *= -1;
        var ticks = push / Speed;
        target.ActorData.PushedBackTo = way * push / ticks / way.GetMagnitudeForBigValue();
        target.ActorData.PushedBackTick = actor.AIOwner.CurrentTick + ticks;
        target.AIOwner.PushedBack.CreateState(target);
        if (!opposite)
            actor.ActorData.PathPoint = actor.Position + actor.ActorData.PushedBackTo;
    }
}
