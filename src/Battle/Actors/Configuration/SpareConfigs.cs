namespace Vorrak;

/// <summary>
/// The copies that actors get of their configurations. A battle that is watched takes the memory for most of them before it begins, so that no
/// frame of it has to.
/// </summary>
sealed class SpareConfigs
{
    readonly Stack<ActorConfig> spare = [];

    public void SetAside(int count)
    {
        spare.EnsureCapacity(count);
        while (spare.Count < count)
            spare.Push(new());
    }

    public ActorConfig CopyOf(ActorConfig config)
    {
        if (!spare.TryPop(out var copy))
            return config.GetCopy();
        copy.CopyFrom(config);
        return copy;
    }
}
