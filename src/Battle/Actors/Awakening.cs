/*
 * Activate does its work once for each actor, as the Activated flag turns later calls away, and it
 * passes the waking on to the children. A main tower and its children then wait out a fixed delay,
 * which Progress turns into a fraction.
 */
namespace Vorrak;

/// <summary>Main towers and the parts of a hero sleep at first; this wakes them and finds the parts.</summary>
static class Awakening
{
    public static void Activate(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (data.Activated)
            return;
        data.Activated = true;
        if (actor.Children != null)
            foreach (var child in actor.Children)
                Activate(child);
        if (actor.Properties.HeroAbilityAvailable)
            data.HeroAbilityReadyIn = actor.Properties.HeroAbilityCooldown;
        if (actor.IsMainTower() || actor.Parent is { } parent && parent.IsMainTower())
        {
            actor.AIOwner.MinDelay.CreateState(actor);
            // Written after CreateState, so that this tick has the last word on the next decision.
            data.NextState.Tick = data.RendActivateAtTick = actor.AIOwner.CurrentTick + Actor.MAIN_TOWER_ACTIVATION_TIME;
        }
    }

    public static void ActivateMainTower(Actor actor)
    {
        if (actor.IsMainTower())
            Activate(actor);
    }

    /// <summary>From 0 asleep to 1 awake.</summary>
    public static float Progress(Actor actor)
    {
        var until = actor.ActorData.RendActivateAtTick;
        var tick = actor.AIOwner.CurrentTick;
        // If the activation time were 40, waking at tick 100 would set until to 140, and tick 110
        // would give (110 - 140 + 40) / 40 = 0.25.
        return until == 0 ? 0 : tick >= until ? 1 : (float)(tick - until + Actor.MAIN_TOWER_ACTIVATION_TIME) / Actor.MAIN_TOWER_ACTIVATION_TIME;
    }

    public static Actor? FindPart(Actor actor, Predicate<ActorConfig> fits)
    {
        if (actor.IsMainTower() && actor.Children != null)
            foreach (var child in actor.Children)
                if (fits(child.Properties))
                    return child;
        return null;
    }
}
