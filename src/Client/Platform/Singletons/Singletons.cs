namespace Vantorel;

/// <summary>Knows every singleton that exists, so that tests, which share one process, can begin like a new program.</summary>
public static class Singletons
{
    static Action? forget;

    /// <summary>Call it after the engine's own reset: destroyed services would refuse to come back.</summary>
    public static void Reset()
    {
        var all = forget;
        forget = null;
        all?.Invoke();
    }

    internal static void Add(Action forgetIt) => forget += forgetIt;
}
