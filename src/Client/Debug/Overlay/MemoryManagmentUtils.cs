using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks the system how much memory the game takes.</summary>
public sealed class MemoryManagmentUtils : ClassSingleton<MemoryManagmentUtils>
{
    /// <summary>Asking takes time, so it is done only with this switch, in a speed test, or while the figures are on the screen.</summary>
    public static bool ENABLE_ANDROID_MEMORY_STAT;

    long peak;

    /// <summary>In bytes.</summary>
    public readonly record struct Stat(long usedSysMemory, long freeSysMemory, long peakSysMemory, long totalSysMemory)
    {
        public int UsedMegabytes => (int)(usedSysMemory >> 20);

        public override string ToString() => $"[MemoryStat] su: {usedSysMemory}, sf {freeSysMemory}, sp {peakSysMemory}, st {totalSysMemory}";
    }

    public Stat MemInfo()
    {
        if (!ENABLE_ANDROID_MEMORY_STAT && !FpsCounter.get.IsShown && !BenchmarkTool.BenchmarkInProcess())
            return new(0, 0, peak, 0);
        var (used, total) = (Environment.WorkingSet, (long)Device.MemoryMb << 20);
        peak = Math.Max(peak, used);
        return new(used, total - used, peak, total);
    }
}
