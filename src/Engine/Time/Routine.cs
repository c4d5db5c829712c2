using System.Collections;

namespace Vantorel.Engine;

/// <summary>
/// Long work of the main thread, cut into steps. The first step runs when it is started, so it may be over at once.
/// Steps that it waits for by <see cref="Wait.For(IEnumerator)"/> are part of it: they pause, stop and fail together.
/// </summary>
public sealed class Routine
{
    readonly Stack<IEnumerator> steps = [];
    readonly List<Routine> waiters = [];
    readonly string? name;
    Wait? wait;
    int steppedIn;
    bool stepping;

    /// <summary>
    /// Not started yet, so that its maker can hear of an end in the very first step. <see cref="Routines.Start(Routine, Component)"/> starts it.
    /// </summary>
    /// <param name="name">By which the log calls it when it fails.</param>
    public Routine(IEnumerator<Wait?> steps, string? name = null)
    {
        this.steps.Push(steps);
        this.name = name;
    }

    public bool Running { get; private set; }

    /// <summary>Holds back its next step.</summary>
    public bool Paused { get; set; }

    /// <summary>It takes no further step, and will soon have ended.</summary>
    public bool IsStopping { get; private set; }

    /// <summary>Raised once, with the exception if a step failed.</summary>
    public event Action<Exception?>? Ended;

    /// <summary>Ends it at once.</summary>
    public void Stop() => End(null);

    /// <summary>
    /// Takes its next step from it, whatever it waits for. The "finally" blocks of its steps run within this call, and its end is told in the next frame.
    /// </summary>
    public void StopAtNextStep()
    {
        IsStopping = Running;
        if (IsStopping && !stepping)
            Dispose();
    }

    internal Component? Owner { get; private set; }

    internal bool WaitsForFrameEnd => wait is Wait.FrameEnd;

    /// <summary>Whether its next step is due in the frame's pass over all routines.</summary>
    internal bool IsDue
    {
        get
        {
            if (steppedIn == Clock.Frame)
                return false;
            if (IsStopping)
                return true;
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

    internal void Begin(Component? owner) => (Owner, Running) = (owner, true);

    internal void Step()
    {
        steppedIn = Clock.Frame;
        wait = null;
        if (Paused)
            return;
        var waits = false;
        Exception? failure = null;
        stepping = true;
        try
        {
            while (Running && !IsStopping && !waits)
                waits = Advance();
        }
        catch (Exception e)
        {
            failure = e;
        }
        stepping = false;
        if (failure != null)
            Fail(failure);
        else if (!waits)
            End(null);
        if (!Running || IsStopping)
            Dispose();
    }

    // True once there is something to wait for.
    bool Advance()
    {
        var current = steps.Peek();
        if (!current.MoveNext())
        {
            Leave(steps.Pop());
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
            case Wait or null:
                wait = (Wait?)current.Current;
                return true;
            default:
                throw new InvalidOperationException($"{current} waits for {current.Current}, which is no {nameof(Wait)}.");
        }
    }

    void Fail(Exception e)
    {
        Device.Report(e, name ?? (Owner == null ? "a routine" : $"{Owner.Object.Path}: a routine of {Owner.GetType().Name}"));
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

    // Runs the "finally" blocks of steps that will not be finished. When the program ends nothing needs to be put back, and most of it is gone.
    void Dispose()
    {
        if (MainLoop.Quitting)
            steps.Clear();
        while (steps.TryPop(out var left))
            try
            {
                Leave(left);
            }
            catch (Exception e)
            {
                Device.Report(e, $"the clean-up of {name ?? "a routine"}");
            }
    }

    static void Leave(IEnumerator steps) => (steps as IDisposable)?.Dispose();
}
