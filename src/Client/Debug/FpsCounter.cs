namespace Vantorel;

/// <summary>Counts how well the game keeps up. So far it is told how often the object pool had something ready.</summary>
public sealed class FpsCounter : MonoSingleton<FpsCounter>
{
    /// <summary>Objects that lie ready.</summary>
    public int PoolSize { get; set; }

    /// <summary>Requests that found one ready.</summary>
    public int Hit { get; set; }

    /// <summary>Requests that did not.</summary>
    public int Miss { get; set; }

    /// <summary>Those among them for which not even the template was loaded.</summary>
    public int PrefabMiss { get; set; }

    /// <summary>Preparations that are still going on.</summary>
    public int ObjectsToPrewarm { get; set; }

    /// <summary>How fast the server answers, from 5 for at once down to 0 for a second and more. It is meant only while there is a connection.</summary>
    public static int GetPingLevel() => 0;

    public void ClearPrewarmStatistics()
    {
        (Hit, Miss, PrefabMiss) = (0, 0, 0);
        PoolSize = ArenaObjectsPool.get.GetPoolSize();
    }
}
