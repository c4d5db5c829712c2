namespace Vantorel;

/// <summary>Shows the log on the console. It writes to the error stream, since the program's verbs answer on the other one.</summary>
public sealed class wzConsoleLogger : wzLogInterface
{
    public void log(wzLogLevels log_level, string message)
    {
        if (log_level != wzLogLevels.INTERNAL)
            Console.Error.WriteLine($"{log_level} {message}");
    }
}
