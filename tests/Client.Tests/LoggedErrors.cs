namespace Vantorel.Tests;

/// <summary>Keeps the errors that the game tells while a test plays it.</summary>
sealed class LoggedErrors : wzLogInterface
{
    readonly List<string> lines = [];

    public LoggedErrors() => wzLog.RegisterLog(wzLogLevels.ERROR, this);

    /// <summary>Those that say this were to be expected.</summary>
    public void Forgive(string words)
    {
        lock (lines)
            lines.RemoveAll(line => line.Contains(words));
    }

    public void AssertNone()
    {
        lock (lines)
            Assert.True(lines.Count == 0, string.Join('\n', lines));
    }

    // The server has threads of its own.
    public void log(wzLogLevels log_level, string message)
    {
        lock (lines)
            lines.Add(message);
    }
}
