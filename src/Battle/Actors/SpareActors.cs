namespace Vorrak;

/// <summary>
/// Actors who wait for their turn, and the copies that they get of their configurations. A battle that is watched takes the memory for most of them
/// before it begins, so that no frame of it has to. Nobody returns here: what has fallen may still be asked about.
/// </summary>
sealed class SpareActors
{
    readonly Stack<Actor> actors = [];
    readonly Stack<ActorConfig> configs = [];

    public void SetAside(int count)
    {
        actors.EnsureCapacity(count);
        configs.EnsureCapacity(count);
        while (actors.Count < count)
            actors.Push(new());
        while (configs.Count < count)
            configs.Push(new());
    }

    public Actor Next() => actors.TryPop(out var next) ? next : new();

    public ActorConfig CopyOf(ActorConfig config)
    {
        if (!configs.TryPop(out var copy))
            return config.GetCopy();
        copy.CopyFrom(config);
        return copy;
    }
}
