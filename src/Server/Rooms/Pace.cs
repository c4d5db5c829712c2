namespace Vantorel;

/// <summary>Keeps a player from doing something more often than others can bear.</summary>
sealed class Pace(int most, double seconds)
{
    readonly Queue<double> times = new();

    /// <returns>False when it is too soon for another one.</returns>
    public bool Take(double now)
    {
        while (times.TryPeek(out var first) && first <= now - seconds)
            times.Dequeue();
        if (times.Count >= most)
            return false;
        times.Enqueue(now);
        return true;
    }

    /// <summary>What was done so far was in order.</summary>
    public void Forgive() => times.Clear();
}
