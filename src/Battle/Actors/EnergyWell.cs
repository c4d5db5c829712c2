namespace Vorrak;

/// <summary>Some buildings bring their side energy.</summary>
static class EnergyWell
{
    public static void Update(Actor actor)
    {
        if (!IsDue(actor))
            return;
        actor.EnergyManager?.AddEnergy(actor.Properties.ManaCollectAmount);
        actor.ActorData.EnergyAddedThisThisTick = true;
    }

    /// <summary>Whether a gain is due; sets the time of the next one.</summary>
    public static bool IsDue(Actor actor)
    {
        ref var data = ref actor.ActorData;
        data.EnergyAddedThisThisTick = false;
        if (actor.Properties.ManaCollectAmount == 0)
            return false;
        if (actor.CheckFreeze())
            data.NextEnergyTick++;
        var tick = actor.AIOwner.CurrentTick;
        if (tick < data.NextEnergyTick)
            return false;
        data.NextEnergyTick = tick + actor.Properties.ManaGenerateTime;
        return true;
    }
}
