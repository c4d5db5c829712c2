namespace Vantorel;

/// <summary>How much a log line matters. The names are part of the lines that support reads.</summary>
public enum wzLogLevels
{
    TRACE = -100,
    INTERNAL = -1,
    DEBUG = 0,
    INFO = 1,
    WARN = 2,
    ERROR = 3,
    FATAL = 4,
}
