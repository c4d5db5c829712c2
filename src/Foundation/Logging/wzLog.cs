using System.Collections.Concurrent;

namespace Vantorel;

/// <summary>
/// The log of the program. Every line has a level and a tag: the name of whoever wrote it. The newest lines are kept for
/// support mails; other places hear of them once they are registered.
/// </summary>
public static class wzLog
{
    /// <summary>What stands before each line, and where the times in it come from.</summary>
    public static wzLogProvider Provider { get; } = new();

    static readonly wzLogLevels[] Levels = Enum.GetValues<wzLogLevels>().Order().ToArray();

    static readonly ConcurrentDictionary<string, bool> Said = new();
    static string lastThat = "VERY FIRST";
    static long lastMemory;
    static double lastStartDebug;

    [ThreadStatic] static bool isQuiet;
    [ThreadStatic] static LogShare? share;

    static wzLog() => Register(Holder);

    /// <summary>The lines that a support mail carries.</summary>
    public static wzLogHolder Holder { get; } = new(Provider);

    public static void Trace(string tag, string message) => Write(wzLogLevels.TRACE, tag, message);
    public static void Internal(string tag, string message) => Write(wzLogLevels.INTERNAL, tag, message);
    public static void Debug(string tag, string message) => Write(wzLogLevels.DEBUG, tag, message);
    public static void Info(string tag, string message) => Write(wzLogLevels.INFO, tag, message);
    public static void Warn(string tag, string message) => Write(wzLogLevels.WARN, tag, message);
    public static void Error(string tag, string message) => Write(wzLogLevels.ERROR, tag, message);
    public static void Fatal(string tag, string message) => Write(wzLogLevels.FATAL, tag, message);

    [Given] public static void Trace(object who, string message) => Trace(who.GetType().Name, message);
    public static void Internal(object who, string message) => Internal(who.GetType().Name, message);
    public static void Debug(object who, string message) => Debug(who.GetType().Name, message);
    public static void Info(object who, string message) => Info(who.GetType().Name, message);
    public static void Warn(object who, string message) => Warn(who.GetType().Name, message);
    public static void Error(object who, string message) => Error(who.GetType().Name, message);
    public static void Fatal(object who, string message) => Fatal(who.GetType().Name, message);

    /// <summary>With its type, what it was caused by, and where it happened.</summary>
    public static void Error(Exception e) => Pass(wzLogLevels.ERROR, e.ToString());

    /// <summary>For what this machine lacks and may be asked for again and again.</summary>
    public static void InfoOnce(string tag, string message)
    {
        if (Said.TryAdd(tag + message, true))
            Info(tag, message);
    }

    [Given] public static void LineNumber(object who, int line) => Debug(who, $"{line}");

    /// <summary>Takes what went wrong in the engine.</summary>
    public static void GlobalLogHandler(string text) => Error("Global", text);

    public static void RegisterLog(wzLogLevels level, wzLogInterface sink) => Provider.Add(level, sink);

    /// <summary>Shows all lines but the INTERNAL ones on the console too. Each further call shows them once more.</summary>
    /// <param name="least">The lowest level that is shown.</param>
    public static void addConsoleLoggers(wzLogLevels least = wzLogLevels.TRACE) => Register(new wzConsoleLogger(), least);

    public static void removeConsoleLoggers() => Provider.RemoveLoggerClass(typeof(wzConsoleLogger));

    /// <summary>For work that nobody asks about unless it fails: from now on the present thread writes only that.</summary>
    public static void KeepQuiet() => isQuiet = true;

    /// <summary>Does what somebody wants: all that the present thread writes meanwhile is their part of the log.</summary>
    public static T For<T>(LogShare somebody, Func<T> work)
    {
        var before = share;
        share = somebody;
        try
        {
            return work();
        }
        finally
        {
            share = before;
        }
    }

    /// <summary>Measures stretches of the start: each call tells time and memory since the one before, whose name it writes.</summary>
    [Given]
    public static void StartDebug(string that, string message)
    {
        var (memory, time) = (Provider.Memory() >> 20, Provider.Time());
        Provider.Log(wzLogLevels.ERROR,
            $"[{lastThat}] [mem diff = {memory - lastMemory}][time diff = {(float)(time - lastStartDebug)}][total mem = {memory}] {message}");
        (lastThat, lastMemory, lastStartDebug) = (that, memory, time);
    }

    static void Register(wzLogInterface sink, wzLogLevels least = wzLogLevels.TRACE)
    {
        foreach (var level in Levels)
            if (level >= least)
                Provider.Add(level, sink);
    }

    static void Write(wzLogLevels level, string tag, string message)
    {
        if (!isQuiet || level >= wzLogLevels.WARN)
            Pass(level, $"[{tag}] {message}");
    }

    static void Pass(wzLogLevels level, string line)
    {
        if ((share == null ? line : share.Fit(level, line)) is { } fitting)
            Provider.Log(level, fitting);
    }
}
