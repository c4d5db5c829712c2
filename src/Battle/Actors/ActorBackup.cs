namespace Vorrak;

/// <summary>An actor as it was at the last checkpoint.</summary>
sealed class ActorBackup(Actor actor)
{
    readonly ActorConfig properties = actor.Properties.GetCopy();
    readonly List<Actor> previousTargets = [];
    ActorDescription data;
    ActorMemory memory;
    (string?, int) scriptVisuals;

    public void Save()
    {
        data = actor.ActorData;
        memory = actor.Memory;
        properties.CopyFrom(actor.Properties);
        previousTargets.Clear();
        previousTargets.AddRange(actor.PreviousTargets);
        scriptVisuals = (actor.Visual_1, actor.ShowEnergyOnDestroy);
        actor.BuffsManager.SaveBackup();
    }

    public void Restore()
    {
        actor.ActorData = data;
        actor.Memory = memory;
        actor.PreviousTargets.Clear();
        actor.PreviousTargets.AddRange(previousTargets);
        (actor.Visual_1, actor.ShowEnergyOnDestroy) = scriptVisuals;
        actor.BuffsManager.RestoreBackup();
        // Last: restored buffs compute the properties anew and would lose what scripts made of them.
        actor.Properties.CopyFrom(properties);
    }
}
