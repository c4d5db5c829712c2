using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Something that others were asked for. It is over once, answered or called off, and whoever waits for it hears of that in any case.
/// </summary>
public sealed class Reply<T>
{
    Action? ended;

    public Reply() { }

    /// <summary>One that needs no waiting.</summary>
    public Reply(T answer) => Give(answer);

    public bool IsOver { get; private set; }

    /// <summary>Nobody wants the answer any more: who asked has gone, or has asked again.</summary>
    public bool IsCalledOff { get; private set; }

    /// <summary>Nothing while there is none.</summary>
    public T? Answer { get; private set; }

    /// <summary>Answers. What comes after the end is heard by nobody.</summary>
    public void Give(T answer) => End(answer, isCalledOff: false);

    public void CallOff() => End(default, isCalledOff: true);

    /// <summary>Calls one of them back, once. If it is over already, now.</summary>
    public Reply<T> Then(Action<T> answered, Action? calledOff = null)
    {
        if (IsOver)
            Tell();
        else
            ended += Tell;
        return this;

        void Tell()
        {
            if (IsCalledOff)
                calledOff?.Invoke();
            else
                answered(Answer!);
        }
    }

    /// <summary>The same answer in other words. Who calls that off calls off both.</summary>
    public Reply<TOther> As<TOther>(Func<T, TOther> translate)
    {
        var other = new Reply<TOther>();
        Then(answer => other.Give(translate(answer)), other.CallOff);
        other.Then(static _ => { }, CallOff);
        return other;
    }

    /// <summary>Steps for a routine that waits for the end. Killing the routine calls it off.</summary>
    public IEnumerator<Wait?> Steps()
    {
        try
        {
            yield return Wait.While(() => !IsOver);
        }
        finally
        {
            CallOff();
        }
    }

    void End(T? answer, bool isCalledOff)
    {
        if (IsOver)
            return;
        (IsOver, IsCalledOff, Answer) = (true, isCalledOff, answer);
        var tell = ended;
        ended = null;
        tell?.Invoke();
    }
}
