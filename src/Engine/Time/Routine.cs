namespace Vantorel.Engine;

/// <summary>Long work of the main thread, cut into steps. The first step runs when it is started.</summary>
public sealed class Routine
{
    readonly IEnumerator<Wait?> steps;

    internal Routine(IEnumerator<Wait?> steps) => this.steps = steps;

    public bool Running { get; private set; } = true;

    /// <summary>Raised once, with the exception if a step failed.</summary>
    public event Action<Exception?>? Ended;

    public void Stop() => End(null);

    internal void Step()
    {
        try
        {
            if (!steps.MoveNext())
                End(null);
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            End(e);
        }
    }

    void End(Exception? failure)
    {
        if (!Running)
            return;
        Running = false;
        Ended?.Invoke(failure);
    }
}
