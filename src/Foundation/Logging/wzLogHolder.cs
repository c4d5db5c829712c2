using System.Globalization;
using System.Text;

namespace Vantorel;

/// <summary>
/// Keeps the newest lines in memory, so that a support mail can carry them.
/// Warnings and errors have a place of their own, or chatter would push them out.
/// </summary>
public sealed class wzLogHolder(wzLogProvider clock) : wzLogInterface
{
    const int LOG_LIMIT = 2000;
    const int INTERESTING_LOGS_LIMIT = 2000;
    const wzLogLevels INTERESTING_MIN_LOG_LEVEL = wzLogLevels.WARN;

    readonly DateTime creationDate = DateTime.UtcNow;
    readonly CircularBuffer<LogRec> logs = new(LOG_LIMIT);
    readonly CircularBuffer<LogRec> interestingLogs = new(INTERESTING_LOGS_LIMIT);

    // What the head of a support mail tells of the build. The application fills it in when it starts.
    public string? BuildVersion { get; set; }
    public int BuildVersionNumber { get; set; } = -1;
    public int AiVersion { get; set; } = -1;
    public int MinAiVersion { get; set; } = -1;
    public bool DevelopBuild { get; set; }
    public string GitCommit { get; set; } = "";
    public string Platform { get; set; } = "";

    /// <summary>One line about the machine.</summary>
    public Func<string> SystemInfoData { get; set; } = () => Environment.OSVersion.VersionString;

    public void log(wzLogLevels log_level, string message)
    {
        var place = log_level is wzLogLevels.INTERNAL or >= INTERESTING_MIN_LOG_LEVEL ? interestingLogs : logs;
        lock (logs)
            place.Enqueue(new(clock.Time(), $"[{log_level}] {message}"));
    }

    /// <summary>The text for a support mail, to which more may be added.</summary>
    public StringBuilder Logs()
    {
        var text = new StringBuilder();
        text.Append("==========\n");
        text.Append(CultureInfo.InvariantCulture, $"[0] Game started at {creationDate} UTC\n");
        text.Append(CultureInfo.InvariantCulture, $"[0] Game started at {creationDate.ToLocalTime():yyyy-MM-dd HH:mm:ss \"GMT\"zzz}\n");
        text.Append(CultureInfo.InvariantCulture, $"[0] Game started {(float)clock.Time()} seconds ago\n");
        text.Append($"[0] Game version {BuildVersion ?? "N/A"}\n");
        text.Append($"[0] Game version number {BuildVersionNumber}\n");
        text.Append($"[0] Game ai version number {AiVersion}\n");
        text.Append($"[0] Game min ai version number {MinAiVersion}\n");
        text.Append($"[0] Game git commit {GitCommit}\n");
        text.Append($"[0] Game is develop build {DevelopBuild}\n");
        text.Append($"[0] Current platform {Platform}\n");
        text.Append($"[0] {SystemInfoData()}\n");
        text.Append("[0] Production build\n");
        text.Append("==========\n");
        LogRec[] all;
        lock (logs)
            all = [.. logs, .. interestingLogs];
        foreach (var record in all.OrderBy(r => r.TimeFromStart))
            text.Append(record.Message).Append('\n');
        return text;
    }

    readonly record struct LogRec(double TimeFromStart, string Message);
}
