namespace Vantorel;

/// <summary>
/// The work of the server's one thread. Players have their turns one after the other, each for a moment. Whoever has taken least of it lately comes first, so
/// that nobody waits longer because a few others want much. The server's own errands come before them all. Any thread may add to it.
/// </summary>
sealed class Turns
{
    readonly object gate = new();
    readonly Queue<Action> errands = new();
    readonly List<Session> sessions = []; // who waits, the longest first
    bool isWoken, isForLongest;

    /// <summary>The next piece of work has come already.</summary>
    public bool IsMore
    {
        get
        {
            lock (gate)
                return errands.Count + sessions.Count > 0;
        }
    }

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
            if (sessions.Contains(session))
                return;
            sessions.Add(session);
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
            if (!errands.TryDequeue(out errand) && sessions.Count > 0)
                session = TakeNext();
        }
        errand?.Invoke();
        if (session?.TakeTurn() == true)
            Add(session);
    }

    // Every second turn goes to whoever has waited longest: also those get on who have just needed much.
    Session TakeNext()
    {
        isForLongest = !isForLongest;
        var next = isForLongest ? sessions[0] : sessions.MinBy(session => session.Effort.Rank)!;
        sessions.Remove(next);
        return next;
    }
}
