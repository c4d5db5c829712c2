namespace Vantorel;

/// <summary>Keeps a player from doing something more often than others can bear.</summary>
sealed class Pace(int most, double seconds)
{
    readonly Queue<double> times = new();

    /// <returns>False when it is too soon for another one.</returns>
    public bool Take(double now)
    {
        if (!IsFree(now))
            return false;
        times.Enqueue(now);
        return true;
    }

    /// <summary>Whether there may be another one.</summary>
    public bool IsFree(double now)
    {
        while (times.TryPeek(out var first) && first <= now - seconds)
            times.Dequeue();
        return times.Count < most;
    }
}
