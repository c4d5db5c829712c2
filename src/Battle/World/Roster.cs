namespace Vorrak;

/// <summary>All actors of a world, in the order in which they came; that is also the order in which they act.</summary>
sealed class Roster
{
    /// <summary>How long a dead actor stays, for the views. Damage that it still owes keeps it longer: who died in ice explodes when that melts.</summary>
    const int TicksAfterDeath = 10;

    public readonly List<Actor> Actors = [];

    /// <summary>Those that have a body: units and buildings.</summary>
    public readonly List<Actor> ActorsForPhysics = [];
    readonly List<Actor> blueBodies = [], redBodies = [];
    public readonly List<Actor> Attractors = [];

    // A fallen tower stays here: where cards may be deployed depends on it.
    public readonly List<Actor> SecondaryTowers = [];
    public readonly List<Actor> MainTowers = [];

    readonly List<Actor>[] lists, saved;
    int lastIndex, savedLastIndex;

    public Roster()
    {
        lists = [Actors, ActorsForPhysics, blueBodies, redBodies, Attractors, SecondaryTowers, MainTowers];
        saved = [.. lists.Select(_ => new List<Actor>())];
    }

    public int NextIndex() => ++lastIndex;

    /// <summary>The bodies of one side. Whoever aims, aims at one side only.</summary>
    public List<Actor> Bodies(ActorSide side) => side == ActorSide.r ? redBodies : blueBodies;

    public void Add(Actor actor, bool hasBody)
    {
        Actors.Add(actor);
        if (hasBody)
        {
            ActorsForPhysics.Add(actor);
            Bodies(actor.Side).Add(actor);
        }
        if (actor.IsMainTower())
            MainTowers.Add(actor);
        else if (actor.IsSecondaryTower())
            SecondaryTowers.Add(actor);
        else if (actor.IsAttractor())
            ReplaceAttractor(actor);
    }

    // A side has one at a time.
    void ReplaceAttractor(Actor actor)
    {
        foreach (var other in Attractors)
            if (other.Side == actor.Side && !other.ActorData.Dead)
            {
                other.AIOwner.Dead.CreateState(other);
                break;
            }
        Attractors.Add(actor);
    }

    /// <summary>Lets go of those that have been dead for long.</summary>
    public void DropLongDead(int tick)
    {
        var dropped = false;
        foreach (var actor in Actors)
            if (actor.ActorData.Dead && actor.ActorData.NextState.Tick < tick - TicksAfterDeath && !Attacks.OwesDamage(ref actor.ActorData))
                dropped = actor.RemoveMe = true;
        if (!dropped)
            return;
        foreach (var actor in Actors)
            if (actor.RemoveMe && !actor.HasBackup)
                actor.Forget();
        foreach (var list in (ReadOnlySpan<List<Actor>>)[Actors, ActorsForPhysics, blueBodies, redBodies, Attractors])
            list.RemoveAll(a => a.RemoveMe);
    }

    public void Save()
    {
        foreach (var actor in saved[0])
            if (actor.RemoveMe)
                actor.Forget();
        savedLastIndex = lastIndex;
        for (var i = 0; i < lists.Length; i++)
            Copy(lists[i], saved[i]);
        foreach (var actor in Actors)
            actor.SaveBackup();
    }

    public void Restore()
    {
        lastIndex = savedLastIndex;
        foreach (var actor in Actors)
            actor.RemoveMe = true;
        for (var i = 0; i < lists.Length; i++)
            Copy(saved[i], lists[i]);
        foreach (var actor in Actors)
        {
            actor.RemoveMe = false;
            actor.RestoreBackup();
        }
    }

    public void AddTo(ref StateHash hash)
    {
        hash.Add(lastIndex);
        foreach (var actor in Actors)
            actor.AddTo(ref hash);
        foreach (var actor in SecondaryTowers)
            hash.Add(actor.ActorData.Dead);
    }

    static void Copy(List<Actor> from, List<Actor> to)
    {
        to.Clear();
        to.AddRange(from);
    }
}
