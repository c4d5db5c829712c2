using System.Collections;

namespace Vantorel.Engine;

/// <summary>
/// What a routine waits for between two steps; no wait at all means the next frame. Each one serves once: its time runs from when it is made.
/// </summary>
public abstract class Wait
{
    /// <summary>After the frame was drawn.</summary>
    public static Wait EndOfFrame { get; } = new FrameEnd();

    public static Wait Real(float seconds) => new Moment(() => Clock.RealNow, seconds);

    public static Wait Game(float seconds) => new Moment(() => Clock.Now, seconds);

    /// <summary>As long as the condition holds; it is asked once a frame.</summary>
    public static Wait While(Func<bool> condition) => new Condition(condition);

    /// <summary>Until the other routine is over; then this one goes on in the same pass.</summary>
    public static Wait For(Routine routine) => new OtherRoutine(routine);

    /// <summary>
    /// Takes these steps as part of the waiting routine, the first of them at once. They may come from a room that knows no waits:
    /// then each is one frame.
    /// </summary>
    public static Wait For(IEnumerator steps) => new InnerSteps(steps);

    /// <summary>Asked once a frame.</summary>
    protected internal abstract bool IsOver { get; }

    internal sealed class FrameEnd : Wait
    {
        protected internal override bool IsOver => false;
    }

    internal sealed class OtherRoutine(Routine routine) : Wait
    {
        public Routine Routine => routine;
        protected internal override bool IsOver => !routine.Running;
    }

    internal sealed class InnerSteps(IEnumerator steps) : Wait
    {
        public IEnumerator Steps => steps;
        protected internal override bool IsOver => true;
    }

    sealed class Moment(Func<double> clock, float seconds) : Wait
    {
        // Frames of a fixed length add up to a hair less than their sum.
        const double Hair = 1e-6;

        readonly double until = clock() + seconds - Hair;

        protected internal override bool IsOver => clock() >= until;
    }

    sealed class Condition(Func<bool> condition) : Wait
    {
        protected internal override bool IsOver => !condition();
    }
}
