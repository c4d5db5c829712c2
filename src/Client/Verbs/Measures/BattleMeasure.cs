using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a frame of the fullest battle takes.</summary>
static class BattleMeasure
{
    const int WarmUp = 200;
    const int Frames = 600;

    /// <summary>The median in milliseconds, until the last pixel is drawn.</summary>
    public static double Time() => Median(() =>
    {
        MainLoop.Frame(1 / 60.0);
        Gpu.Finish();
    });

    /// <summary>The part of it that is not drawing, in milliseconds.</summary>
    public static double OwnCode()
    {
        Gpu.Muted = true;
        var time = Median(() => MainLoop.Frame(1 / 60.0), 64, 96); // clearing and copying take next to nothing
        Gpu.Muted = false;
        return time;
    }

    public static double DrawCalls() => Mean(() => Gpu.DrawCalls);

    /// <summary>Bytes of memory that are asked for.</summary>
    public static double Allocations() => Mean(GC.GetAllocatedBytesForCurrentThread);

    static double Median(Action frame, int width = 640, int height = 960)
    {
        Begin(width, height);
        var times = new List<double>(Frames);
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            frame();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        MainLoop.Reset();
        times.Sort();
        return times[Frames / 2];
    }

    // What a counter grows by in a frame.
    static double Mean(Func<long> counter)
    {
        Begin(640, 960);
        var before = counter();
        for (var i = 0; i < Frames; i++)
            MainLoop.Frame(1 / 60.0);
        var grown = counter() - before;
        MainLoop.Reset();
        return (double)grown / Frames;
    }

    static void Begin(int width, int height)
    {
        CrowdedArena.Build(width, height);
        for (var i = 0; i < WarmUp; i++)
            MainLoop.Frame(1 / 60.0);
    }
}
