namespace Vantorel.Engine;

/// <summary>What plays clips on an object. Each frame all of them write their poses, then the events on the way are called.</summary>
public abstract class ClipDriver : Component
{
    static readonly List<ClipDriver?> Working = [];
    static readonly List<(ClipDriver Driver, ClipEvent Event)> Passed = [];

    /// <summary>Follows real time, also while the game stands still.</summary>
    public bool Unscaled { get; set; }

    /// <summary>Goes on by so many seconds at once and calls the events on the way.</summary>
    public void Advance(float seconds)
    {
        var first = Passed.Count;
        Move(seconds);
        CallEvents(first);
    }

    internal static void Step()
    {
        Working.RemoveAll(d => d == null);
        // Whoever is switched on by a clip or an event joins in the next frame.
        var count = Working.Count;
        for (var i = 0; i < count; i++)
            Working[i]?.MoveAlone();
        CallEvents(0);
    }

    // States run code of the game; where that fails, everybody else still moves.
    void MoveAlone()
    {
        try
        {
            Move(Unscaled ? Clock.UnscaledDelta : Clock.Delta);
        }
        catch (Exception e)
        {
            Device.Report(e, $"{Object.Path}: {GetType().Name}");
        }
    }

    internal static void Reset()
    {
        Working.Clear();
        Passed.Clear();
    }

    protected override void OnEnabled() => Working.Add(this);

    protected override void OnDisabled()
    {
        if (Working.IndexOf(this) is >= 0 and var index)
            Working[index] = null;
    }

    /// <summary>Every clip that it may come to play.</summary>
    internal abstract IEnumerable<Clip> AllClips { get; }

    private protected abstract void Move(float seconds);

    /// <summary>Notes the events of a stretch of a clip, its end included, and its start when the clip begins there.</summary>
    private protected void Pass(Clip clip, float from, float to, bool begins)
    {
        // By number: walking over an interface would leave garbage in every frame.
        for (var i = 0; i < clip.Events.Count; i++)
            if ((clip.Events[i].Time > from || begins && clip.Events[i].Time == from) && clip.Events[i].Time <= to)
                Passed.Add((this, clip.Events[i]));
    }

    static void CallEvents(int first)
    {
        // An event may play something by hand, which adds and removes its own events behind ours.
        for (var i = first; i < Passed.Count; i++)
        {
            var (driver, passed) = Passed[i];
            if (driver.Gone || !driver.Object.ActiveInTree)
                continue;
            for (var to = driver.Object; to != null; to = to.Parent)
                if (to.Send(passed.Method, passed.Argument))
                    break;
        }
        Passed.RemoveRange(first, Passed.Count - first);
    }
}
