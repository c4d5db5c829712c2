namespace Vantorel;

/// <summary>A place where log lines go.</summary>
public interface wzLogInterface
{
    void log(wzLogLevels log_level, string message);
}
