using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a frame of a full battle takes.</summary>
static class BattleMeasure
{
    const int WarmUp = 200;
    const int Frames = 600;

    /// <summary>The median in milliseconds, until the last pixel is drawn.</summary>
    public static double Time()
    {
        CrowdedArena.Build();
        var times = new List<double>();
        for (var frame = 0; frame < WarmUp + Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
            if (frame >= WarmUp)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        MainLoop.Reset();
        times.Sort();
        return times[Frames / 2];
    }

    /// <summary>Bytes of memory that a frame asks for once everything has come to rest.</summary>
    public static double Allocations()
    {
        CrowdedArena.Build();
        for (var frame = 0; frame < WarmUp; frame++)
            MainLoop.Frame(1 / 60.0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++)
            MainLoop.Frame(1 / 60.0);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        MainLoop.Reset();
        return (double)allocated / Frames;
    }
}
