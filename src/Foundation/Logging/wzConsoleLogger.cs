namespace Vantorel;

/// <summary>Shows the log on the console. It writes to the error stream, since the program's verbs answer on the other one.</summary>
public sealed class wzConsoleLogger : wzLogInterface
{
    // Opened at once: later there may be too many open files for it.
    readonly TextWriter console = Console.Error;

    public void log(wzLogLevels log_level, string message)
    {
        if (log_level == wzLogLevels.INTERNAL)
            return;
        try
        {
            console.WriteLine($"{log_level} {message}");
        }
        catch (Exception)
        {
            // The log goes into a file on a full disk, perhaps. Whoever has something to tell goes on without it.
        }
    }
}
