using System.Threading.Channels;

namespace Vantorel;

/// <summary>
/// Shows the log on the console. It writes to the error stream, since the program's verbs answer on the other one. Nobody waits for a terminal that stands
/// still, and a line that can't be written harms nobody.
/// </summary>
public sealed class wzConsoleLogger : wzLogInterface
{
    const int MostWaiting = 10_000;

    static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(1);

    // Opened at once: later there may be too many open files for it.
    readonly TextWriter console = Console.Error;
    readonly Channel<string> lines = Channel.CreateBounded<string>(MostWaiting);
    readonly Thread thread;

    public wzConsoleLogger()
    {
        thread = new(Write) { Name = "Log", IsBackground = true };
        thread.Start();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Finish();
    }

    public void log(wzLogLevels log_level, string message)
    {
        if (log_level != wzLogLevels.INTERNAL)
            lines.Writer.TryWrite($"{log_level} {message}");
    }

    /// <summary>Waits for what is still to be written, but not for ever.</summary>
    public void Finish()
    {
        lines.Writer.TryComplete();
        thread.Join(LongestGoodbye);
    }

    void Write()
    {
        while (lines.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
            while (lines.Reader.TryRead(out var line))
                try
                {
                    console.WriteLine(line);
                }
                catch (Exception)
                {
                    // The log goes into a file on a full disk, perhaps: there is nobody to tell.
                }
    }
}
