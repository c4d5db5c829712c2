namespace Vantorel;

/// <summary>The log of the program. Every line has a level and the name of whoever wrote it.</summary>
public static class wzLog
{
    static readonly Dictionary<wzLogLevels, List<wzLogInterface>> Sinks = [];

    public static void Trace(string tag, string message) => Write(wzLogLevels.TRACE, tag, message);
    public static void Internal(string tag, string message) => Write(wzLogLevels.INTERNAL, tag, message);
    public static void Debug(string tag, string message) => Write(wzLogLevels.DEBUG, tag, message);
    public static void Info(string tag, string message) => Write(wzLogLevels.INFO, tag, message);
    public static void Warn(string tag, string message) => Write(wzLogLevels.WARN, tag, message);
    public static void Error(string tag, string message) => Write(wzLogLevels.ERROR, tag, message);
    public static void Fatal(string tag, string message) => Write(wzLogLevels.FATAL, tag, message);

    public static void Trace(object who, string message) => Trace(who.GetType().Name, message);
    public static void Internal(object who, string message) => Internal(who.GetType().Name, message);
    public static void Debug(object who, string message) => Debug(who.GetType().Name, message);
    public static void Info(object who, string message) => Info(who.GetType().Name, message);
    public static void Warn(object who, string message) => Warn(who.GetType().Name, message);
    public static void Error(object who, string message) => Error(who.GetType().Name, message);
    public static void Fatal(object who, string message) => Fatal(who.GetType().Name, message);

    public static void Error(Exception e) => Write(wzLogLevels.ERROR, e.Message + "\n" + e.StackTrace);

    public static void RegisterLog(wzLogLevels level, wzLogInterface sink)
    {
        if (!Sinks.TryGetValue(level, out var list))
            Sinks[level] = list = [];
        list.Add(sink);
    }

    static void Write(wzLogLevels level, string tag, string message) => Write(level, $"[{tag}] {message}");

    static void Write(wzLogLevels level, string line)
    {
        if (Sinks.TryGetValue(level, out var list))
            foreach (var sink in list)
                sink.log(level, line);
    }
}
