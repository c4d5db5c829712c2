/*
 * Builds one text per message and passes it to the sinks registered for exactly that level, in the
 * order they were added. Log finds the sinks, lets Prefix assemble the enabled parts, then calls
 * each sink on the caller's thread. One lock covers the sink lists and the last readings from
 * which Prefix takes its differences.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Vantorel;

/// <summary>Puts time and frame before each line and hands it to the sinks of its level. Any thread may log.</summary>
public sealed class wzLogProvider
{
    const int NoticeableBytes = 100_000;

    static readonly long Start = Stopwatch.GetTimestamp();

    readonly Lock oneLine = new();
    readonly Dictionary<wzLogLevels, List<wzLogInterface>> loggers = [];
    double lastLogTime;
    int lastFrame;
    long lastMemoryUsage;

    public bool ShowDate { get; set; }
    public bool ShowTime { get; set; } = true;
    public bool ShowFrames { get; set; } = true;
    public bool ShowMemoryUsage { get; set; }

    /// <summary>Seconds since the start.</summary>
    public Func<double> Time { get; set; } = () => Stopwatch.GetElapsedTime(Start).TotalSeconds;

    /// <summary>The number of the frame, where there are frames.</summary>
    public Func<int> Frame { get; set; } = () => 0;

    /// <summary>The bytes in use.</summary>
    public Func<long> Memory { get; set; } = () => Environment.WorkingSet;

    /// <summary>
    /// The level is no threshold: a sink added for WARN gets no ERROR lines. Adding it twice writes
    /// each line twice.
    /// </summary>
    public void Add(wzLogLevels level, wzLogInterface sink)
    {
        lock (oneLine)
        {
            if (!loggers.TryGetValue(level, out var sinks))
                loggers[level] = sinks = [];
            sinks.Add(sink);
        }
    }

    /// <summary>Removes all sinks of exactly that class.</summary>
    public void RemoveLoggerClass(Type type)
    {
        lock (oneLine)
            foreach (var sinks in loggers.Values)
                sinks.RemoveAll(sink => sink.GetType() == type);
    }

    public void Log(wzLogLevels level, string message)
    {
        lock (oneLine)
        {
            // Leaves before Prefix, so a level without a list does not move the last readings.
            if (!loggers.TryGetValue(level, out var sinks))
                return;
            var line = Prefix() + message;
            // By index, since the lock lets its own thread in again: a sink that adds another here
            // would break a foreach.
            for (var i = 0; i < sinks.Count; i++)
                sinks[i].log(level, line);
        }
    }

    /// <summary>
    /// Call under the lock only. A part that is switched off keeps its last reading, so its next
    /// difference spans the gap.
    /// </summary>
    string Prefix()
    {
        var prefix = new StringBuilder();
        if (ShowDate)
            prefix.Append(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} ");
        if (ShowTime)
        {
            var time = Time();
            prefix.Append(CultureInfo.InvariantCulture, $"[{time:0.0000} +{time - lastLogTime:0.0000}] ");
            lastLogTime = time;
        }
        if (ShowFrames)
        {
            var frame = Frame();
            prefix.Append(CultureInfo.InvariantCulture, $"[{frame} +{frame - lastFrame}] ");
            lastFrame = frame;
        }
        if (ShowMemoryUsage)
        {
            // From 2097152 to 3145728 bytes the growth is 1048576, above the limit, so the line
            // gets the mark, "Mem: 3.00" and "+1.0000".
            var memory = Memory();
            var more = memory - lastMemoryUsage;
            prefix.Append(CultureInfo.InvariantCulture,
                $"[ {(more > NoticeableBytes ? " !!!!! " : "")}Mem: {memory / 1048576.0:0.00} +{more / 1048576.0:0.0000}] ");
            lastMemoryUsage = memory;
        }
        return prefix.ToString();
    }
}
