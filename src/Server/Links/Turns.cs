namespace Vantorel;

/// <summary>
/// The work of the server's one thread. Players have their turns one after the other, each for a moment, and whoever has taken least of it lately comes
/// first: nobody waits longer because a few others want a lot. The server's own errands come before them all. Any thread may add to it.
/// </summary>
sealed class Turns
{
    readonly object gate = new();
    readonly Queue<Action> errands = new();
    readonly PriorityQueue<Session, (double Rank, long Number)> sessions = new();
    readonly HashSet<Session> queued = [];
    long last;
    bool isWoken;

    public void Add(Action errand)
    {
        lock (gate)
        {
            errands.Enqueue(errand);
            Monitor.Pulse(gate);
        }
    }

    /// <summary>A player has something to say. Who waits already keeps their place.</summary>
    public void Add(Session session)
    {
        lock (gate)
        {
            if (!queued.Add(session))
                return;
            sessions.Enqueue(session, (session.Effort.Rank, ++last));
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Ends the present wait, or the next one.</summary>
    public void Wake()
    {
        lock (gate)
        {
            isWoken = true;
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Does the next piece of work, or waits for some.</summary>
    public void Next(TimeSpan longest)
    {
        Action? errand;
        Session? session = null;
        lock (gate)
        {
            if (errands.Count == 0 && sessions.Count == 0 && !isWoken)
                Monitor.Wait(gate, longest);
            isWoken = false;
            if (!errands.TryDequeue(out errand) && sessions.TryDequeue(out session, out _))
                queued.Remove(session);
        }
        errand?.Invoke();
        if (session?.TakeTurn() == true)
            Add(session);
    }
}
