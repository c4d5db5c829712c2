namespace Vantorel.Engine;

/// <summary>What the machine offers besides its window.</summary>
public static class Device
{
    [ThreadStatic]
    static bool telling;

    /// <summary>Every message of the engine. Listeners that write messages themselves are not told of those.</summary>
    public static event Action<LogKind, string>? Log;

    /// <summary>Writes a message to the engine's console and tells the listeners.</summary>
    public static void Write(LogKind kind, string text)
    {
        (kind == LogKind.Log ? Console.Out : Console.Error).WriteLine(text);
        if (telling)
            return;
        telling = true;
        try
        {
            Log?.Invoke(kind, text);
        }
        finally
        {
            telling = false;
        }
    }

    /// <summary>Writes down what went wrong in code that the engine called; the frame goes on.</summary>
    internal static void Report(Exception e, string where) => Write(LogKind.Exception, $"{where}: {e.GetType().Name}: {e.Message}\n{e.StackTrace}");
}
