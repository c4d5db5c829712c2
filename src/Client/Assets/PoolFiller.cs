using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes objects for the pool before anybody needs them, a few each frame.</summary>
sealed class PoolFiller(ArenaObjectsPool pool)
{
    const int MAX_INSTANTIATION_PER_FRAME = 10;

    /// <summary>Seconds. An arena takes longer than ten puffs of smoke.</summary>
    const double MostOfFrame = 0.005;

    readonly Queue<(string Code, int Count)> orders = [];
    Job? job;
    int made;

    /// <summary>How many of a code are still to be made.</summary>
    public int Ordered(string code) => orders.Where(order => order.Code == code).Sum(order => order.Count);

    public void Order(string code, int count)
    {
        orders.Enqueue((code, count));
        if (!JobHelper.is_running(job))
            job = Job.make(Fill());
    }

    IEnumerator<Wait?> Fill()
    {
        var begin = Clock.RealNow;
        while (orders.TryPeek(out var order))
        {
            for (var i = 0; i < order.Count; i++)
            {
                if (!pool.Fill(order.Code))
                {
                    // One template may go by itself, and what else was ordered is still wanted.
                    if (pool.HasTemplates)
                        break;
                    Finish(orders.Count);
                    wzLog.Info(nameof(ArenaObjectsPool), "Stop Instantiation after cleaning pool");
                    yield break;
                }
                if (++made % MAX_INSTANTIATION_PER_FRAME != 0 && Clock.RealNow - begin < MostOfFrame)
                    continue;
                yield return null;
                begin = Clock.RealNow;
            }
            Finish(1);
        }
    }

    void Finish(int count)
    {
        for (var i = 0; i < count; i++)
            orders.Dequeue();
        PoolCounters.get.ObjectsToPrewarm -= count;
    }
}
