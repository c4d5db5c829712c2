namespace Vantorel;

/// <summary>Brings together whoever looks for an opponent. The longer somebody waits, the less it matters how far apart two are.</summary>
sealed class Matchmaking(double longestWait)
{
    // In Shine: what two may differ by at once, and how much more with each second.
    const int NearEnough = 100, WiderEachSecond = 400;

    /// <summary>Seconds between two looks at the same people: all are compared with all.</summary>
    const double Pause = 0.1;

    readonly List<(Session Session, double Since)> waiting = [];
    double nextLook;

    public void Add(Session session, double now)
    {
        if (Has(session))
            return;
        waiting.Add((session, now));
        nextLook = now;
    }

    public bool Has(Session session) => waiting.Exists(w => w.Session == session);

    public bool Remove(Session session) => waiting.RemoveAll(w => w.Session == session) > 0;

    /// <summary>The next two for a battle; whoever has waited long enough goes alone, but not in the middle of a sentence.</summary>
    public (Session Blue, Session? Red)? Next(double now)
    {
        if (waiting.Count > 1 && now < nextLook)
            return null;
        (int Gap, Session Blue, Session Red)? nearest = null;
        for (var i = 0; i < waiting.Count; i++)
            for (var j = i + 1; j < waiting.Count; j++)
            {
                var gap = Math.Abs(waiting[i].Session.Account!.Fame - waiting[j].Session.Account!.Fame);
                var patience = now - waiting[i].Since;
                if ((patience >= longestWait || gap <= NearEnough + patience * WiderEachSecond) && !(gap >= nearest?.Gap))
                    nearest = (gap, waiting[i].Session, waiting[j].Session);
            }
        if (nearest is { } pair)
            return Take(pair.Blue, pair.Red);
        nextLook = now + Pause;
        return waiting is [var (first, since), ..] && now - since >= longestWait && !first.IsTalking ? Take(first, null) : null;
    }

    /// <summary>Seconds until there may be something to do again.</summary>
    public double Wait(double now) => waiting.Count switch
    {
        0 => double.PositiveInfinity,
        1 when waiting[0].Session.IsTalking => double.PositiveInfinity,
        1 => Math.Max(0, waiting[0].Since + longestWait - now),
        _ => Math.Max(0, nextLook - now),
    };

    (Session, Session?) Take(Session blue, Session? red)
    {
        waiting.RemoveAll(w => w.Session == blue || w.Session == red);
        return (blue, red);
    }
}
