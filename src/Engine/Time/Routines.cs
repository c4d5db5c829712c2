namespace Vantorel.Engine;

/// <summary>Steps all routines once a frame, oldest first, and brings results of other threads to the main one.</summary>
public static class Routines
{
    static readonly List<Routine> Running = [];
    static readonly Lock PostLock = new();
    static List<Action> posted = [];
    static List<Action> taken = [];

    /// <summary>Starts a routine. With an owner it ends when the owner's object is switched off or destroyed.</summary>
    public static Routine Start(IEnumerator<Wait?> steps, Component? owner = null) => Start(new Routine(steps), owner);

    /// <summary>The same with a routine that was made before. Each can be started once.</summary>
    public static Routine Start(Routine routine, Component? owner = null)
    {
        routine.Begin(owner);
        if (owner != null)
        {
            if (!owner.Object.ActiveInTree)
            {
                Device.Write(LogKind.Warning, $"{owner.Object.Path} is switched off, so the routine of {owner.GetType().Name} does not start");
                routine.Stop();
                return routine;
            }
            (owner.OwnedRoutines ??= []).Add(routine);
        }
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    /// <summary>From any thread: runs the action on the main thread in the next frame.</summary>
    public static void Post(Action onMainThread)
    {
        lock (PostLock)
            posted.Add(onMainThread);
    }

    /// <summary>The frame's pass over all routines is under way.</summary>
    internal static bool Passing { get; private set; }

    internal static void RunPosted()
    {
        lock (PostLock)
            (posted, taken) = (taken, posted);
        foreach (var action in taken)
            try
            {
                action();
            }
            catch (Exception e)
            {
                Device.Report(e, "a posted action");
            }
        taken.Clear();
    }

    internal static void RunFrame() => Pass(routine => routine.IsDue);

    internal static void RunFrameEnd() => Pass(routine => routine.WaitsForFrameEnd);

    internal static void EndOwned(Component owner)
    {
        while (owner.OwnedRoutines is { Count: > 0 } owned)
            owned[0].Stop();
    }

    internal static void Reset()
    {
        Running.Clear();
        lock (PostLock)
            posted.Clear();
    }

    static void Pass(Func<Routine, bool> isDue)
    {
        Running.RemoveAll(routine => !routine.Running);
        Passing = true;
        // Who starts during the pass has had a step already.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
            if (Running[i] is { Running: true, Owner: null or { Object.ActiveInTree: true } } && isDue(Running[i]))
                Running[i].Step();
        Passing = false;
    }
}
