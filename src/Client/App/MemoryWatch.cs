using Vantorel.Engine;

namespace Vantorel;

/// <summary>Notices that the machine runs short of memory, by what the runtime has seen when it last collected.</summary>
/// <param name="warn">Called once for each time that it does.</param>
sealed class MemoryWatch(Action<string> warn)
{
    const float Pause = 5;

    /// <summary>
    /// Many machines are always as full as the runtime calls high, nine tenths, and run well. What wavers above that is still the same shortage.
    /// </summary>
    const double Short = 1.05;

    bool isShort;

    public IEnumerator<Wait?> Steps()
    {
        // Nothing is freed before: everything has just been loaded.
        yield return Wait.Real(Pausing.ON_LOW_MEMORY_THROTTLE);
        while (true)
        {
            var seen = GC.GetGCMemoryInfo();
            Look(seen.MemoryLoadBytes, seen.HighMemoryLoadThresholdBytes);
            yield return Wait.Real(Pause);
        }
    }

    /// <param name="used">By all programs together.</param>
    internal void Look(long used, long high)
    {
        var wasShort = isShort;
        isShort = used > high * (wasShort ? 1 : Short);
        if (isShort && !wasShort)
            warn($"{used >> 20} MB are in use");
    }
}
