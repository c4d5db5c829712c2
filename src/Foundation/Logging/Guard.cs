namespace Vantorel;

/// <summary>Keeps what goes wrong in one thing from those that come after it.</summary>
public static class Guard
{
    /// <summary>A failure stands in the log, and goes no further.</summary>
    /// <param name="otherwise">Runs after a failure, unguarded.</param>
    public static void Run(Action action, Action? otherwise = null)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            otherwise?.Invoke();
        }
    }
}
