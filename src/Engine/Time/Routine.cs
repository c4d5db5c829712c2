namespace Vantorel.Engine;

/// <summary>Long work of the main thread, cut into steps. The first step runs when it is started, so it may be over at once.</summary>
public sealed class Routine
{
    readonly Stack<IEnumerator<Wait?>> steps = [];
    readonly List<Routine> waiters = [];
    Wait? wait;
    int steppedIn;
    bool stepping;

    internal Routine(IEnumerator<Wait?> steps, Component? owner)
    {
        this.steps.Push(steps);
        Owner = owner;
    }

    public bool Running { get; private set; } = true;

    /// <summary>Raised once, with the exception if a step failed.</summary>
    public event Action<Exception?>? Ended;

    /// <summary>Ends it at once.</summary>
    public void Stop() => End(null);

    internal Component? Owner { get; }

    internal bool WaitsForFrameEnd => wait is Wait.FrameEnd;

    /// <summary>Whether its next step is due in the frame's pass over all routines.</summary>
    internal bool IsDue
    {
        get
        {
            if (steppedIn == Clock.Frame)
                return false;
            try
            {
                return wait?.IsOver ?? true;
            }
            catch (Exception e)
            {
                Fail(e);
                return false;
            }
        }
    }

    internal void Step()
    {
        steppedIn = Clock.Frame;
        wait = null;
        stepping = true;
        try
        {
            while (Running && !Advance())
            {
            }
        }
        catch (Exception e)
        {
            Fail(e);
        }
        stepping = false;
        if (!Running)
            Dispose();
    }

    // True once there is something to wait for.
    bool Advance()
    {
        var current = steps.Peek();
        if (!current.MoveNext())
        {
            steps.Pop().Dispose();
            if (steps.Count == 0)
                End(null);
            return false;
        }
        switch (current.Current)
        {
            case Wait.InnerSteps inner:
                steps.Push(inner.Steps);
                return false;
            case Wait.OtherRoutine { Routine.Running: false }:
                return false;
            case Wait.OtherRoutine other:
                other.Routine.waiters.Add(this);
                wait = other;
                return true;
            default:
                wait = current.Current;
                return true;
        }
    }

    void Fail(Exception e)
    {
        Device.Report(e, Owner == null ? "a routine" : $"{Owner.Object.Path}: a routine of {Owner.GetType().Name}");
        End(e);
    }

    void End(Exception? failure)
    {
        if (!Running)
            return;
        Running = false;
        Owner?.OwnedRoutines?.Remove(this);
        if (!stepping)
            Dispose();
        try
        {
            Ended?.Invoke(failure);
        }
        catch (Exception e)
        {
            Device.Report(e, "the end of a routine");
        }
        if (!Routines.Passing)
            return;
        foreach (var waiter in waiters)
            if (waiter.Running && waiter.wait is Wait.OtherRoutine other && other.Routine == this)
                waiter.Step();
    }

    // Runs the "finally" blocks of steps that will not be finished.
    void Dispose()
    {
        while (steps.TryPop(out var left))
            left.Dispose();
    }
}
