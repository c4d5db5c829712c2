namespace Vantorel;

/// <summary>How well the machine keeps up with the game. So far nobody measures it, and every machine counts as a fast one.</summary>
public sealed class PerformanceMonitor : MonoSingleton<PerformanceMonitor>
{
    /// <summary>0 for a fast machine, 1 for a middling one, 2 for a slow one.</summary>
    public int CurrentStatus { get; set; }
}
