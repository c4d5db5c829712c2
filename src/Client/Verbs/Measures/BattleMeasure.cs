using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a frame of the fullest battle takes.</summary>
static class BattleMeasure
{
    const int WarmUp = 300;
    const int Frames = 600;

    static readonly Lazy<Figures> Usual = new(() => Take(640, 960));

    /// <summary>The median in milliseconds, until the last pixel is drawn.</summary>
    public static double Time() => Usual.Value.Time;

    /// <summary>The step of <see cref="Shaders.Quality"/> at which that was drawn: the one with which a player begins on this machine.</summary>
    public static double Quality() => Usual.Value.Quality;

    public static double WideTime() => Take(1600, 900).Time;

    /// <summary>The part of it that is not drawing, in milliseconds.</summary>
    public static double OwnCode()
    {
        Gpu.Muted = true;
        Take(64, 96); // until everything is compiled
        var time = Take(64, 96).Time; // clearing and copying take next to nothing
        Gpu.Muted = false;
        return time;
    }

    public static double DrawCalls() => Usual.Value.DrawCalls;

    /// <summary>Bytes of memory that are asked for.</summary>
    public static double Allocations() => Usual.Value.Bytes;

    static Figures Take(int width, int height)
    {
        CrowdedArena.Build(width, height);
        for (var i = 0; i < WarmUp; i++)
            MainLoop.Frame(1 / 60.0);
        var times = new double[Frames];
        var (calls, bytes) = (Gpu.DrawCalls, GC.GetAllocatedBytesForCurrentThread());
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        (calls, bytes) = (Gpu.DrawCalls - calls, GC.GetAllocatedBytesForCurrentThread() - bytes);
        Array.Sort(times);
        var figures = new Figures(times[Frames / 2], (double)calls / Frames, (double)bytes / Frames, Shaders.Quality);
        MainLoop.Reset();
        return figures;
    }

    sealed record Figures(double Time, double DrawCalls, double Bytes, int Quality);
}
