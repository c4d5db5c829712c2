using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// How often the object pool had something ready, and what is still being prepared. The pool and the sounds count; the testers' overlay shows it.
/// </summary>
public sealed class PoolCounters : ClassSingleton<PoolCounters>
{
    double? warmSince;

    /// <summary>Objects that lie ready.</summary>
    public int PoolSize { get; set; }

    /// <summary>Requests that found one ready.</summary>
    public int Hit { get; set; }

    /// <summary>Requests that did not.</summary>
    public int Miss { get; set; }

    /// <summary>Those among them for which not even the template was loaded.</summary>
    public int PrefabMiss { get; set; }

    /// <summary>Preparations that are still going on.</summary>
    public int ObjectsToPrewarm
    {
        get;
        set
        {
            if (value == 0 && field != 0)
                PrewarmEnded();
            field = value;
        }
    }

    /// <summary>A battle is getting its things ready.</summary>
    public bool Warm => warmSince != null;

    /// <summary>The seconds that this has taken.</summary>
    public float PrewarmTime { get; private set; }

    public void PrewarmStarted() => warmSince ??= Clock.RealNow;

    public void PrewarmEnded()
    {
        PrewarmTime += (float)(Clock.RealNow - warmSince ?? 0);
        warmSince = null;
    }

    /// <summary>Begins anew, with so many objects in the pool.</summary>
    public void Clear(int poolSize) => (Hit, Miss, PrefabMiss, PrewarmTime, warmSince, PoolSize) = (0, 0, 0, 0, null, poolSize);
}
