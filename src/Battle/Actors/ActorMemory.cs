namespace Vorrak;

/// <summary>What an actor remembers beside its description. Checkpoints copy it whole.</summary>
struct ActorMemory
{
    /// <summary>The speed of a main tower when it was made; above 0 it is a hero.</summary>
    public int InitialSpeed;

    /// <summary>Stands on ground where it can't walk, now and when it last looked for a way.</summary>
    public bool GotOutOfMap, GotOutOfMapWas;

    /// <summary>What old age takes each tick, in parts of a hit point; 0 before the first time.</summary>
    public int HPToDecreaseEachTick;

    /// <summary>How many spawns were put at a random place.</summary>
    public int RandomSpawns;

    public Int2 LastDamageDirection;

    /// <summary>The hit points that a script has seen when it last asked whether there was any damage; null before the first time.</summary>
    public int? SeenHP;

    public readonly void AddTo(ref StateHash hash)
    {
        hash.Add(InitialSpeed);
        hash.Add(GotOutOfMap);
        hash.Add(GotOutOfMapWas);
        hash.Add(HPToDecreaseEachTick);
        hash.Add(RandomSpawns);
        if (SeenHP is { } seen)
            hash.Add(seen);
    }
}
