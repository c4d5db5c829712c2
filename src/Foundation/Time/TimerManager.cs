namespace Vantorel;

/// <summary>Calls back when the server's clock reaches a second. The program lets it look at the clock once a frame, by <see cref="Advance"/>.</summary>
/// <param name="now">The server's time in seconds since 1970.</param>
public sealed class TimerManager(Func<int> now)
{
    // Sorted by time; of equal times the first registered comes first.
    readonly List<Timer> queue = [];
    int registered;

    /// <param name="at">The server's time in seconds since 1970; a past one is due at the next look at the clock.</param>
    public void Register(int id, int at, Action callback, TimerDataType type)
    {
        if (queue.Exists(t => t.Id == id && t.Type == type))
            return;
        var later = queue.FindIndex(t => t.At > at);
        queue.Insert(later < 0 ? queue.Count : later, new(id, at, callback, type, registered++));
    }

    public void Unregister(int id, TimerDataType type)
    {
        var position = queue.FindIndex(t => t.Id == id && t.Type == type);
        if (position >= 0)
            queue.RemoveAt(position);
    }

    public void ClearOfType(TimerDataType type) => queue.RemoveAll(t => t.Type == type);

    public void Clear() => queue.Clear();

    /// <summary>Runs everything that is due. One callback that fails does not hold up the others.</summary>
    public void Advance()
    {
        if (queue.Count == 0)
            return;
        var time = now();
        // What a callback registers waits for the next look, or a timer that renews itself would never end.
        var limit = registered;
        while (NextDue(time, limit) is >= 0 and var position)
        {
            var due = queue[position];
            // Gone before it is called, so that it may register itself again.
            queue.RemoveAt(position);
            Guard.Run(due.Callback);
        }
    }

    int NextDue(int time, int limit)
    {
        for (var i = 0; i < queue.Count && queue[i].At <= time; i++)
            if (queue[i].Number < limit)
                return i;
        return -1;
    }

    readonly record struct Timer(int Id, int At, Action Callback, TimerDataType Type, int Number);
}
