using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a frame of the lobby takes, while the player looks around and while he does nothing.</summary>
static class LobbyMeasure
{
    const int WarmUp = 300;
    const int Frames = 600;

    static readonly Lazy<(double Time, double Bytes)> Figures = new(Take);

    /// <summary>The median in milliseconds while the view turns, until the last pixel is drawn.</summary>
    public static double Time() => Figures.Value.Time;

    /// <summary>At rest, bytes of memory that are asked for.</summary>
    public static double Allocations() => Figures.Value.Bytes;

    static (double, double) Take()
    {
        Window.OpenHidden(640, 960);
        MainLoop.Reset();
        Singletons.Reset();
        new BridgeAtRestShot().Build();
        Run(WarmUp);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        Run(Frames);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;

        var view = ArenaLobbyMgr.instance.Cockpit!.DragRotationScroll;
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            view.SetLogicPosition(new Vector2(MathF.Sin(i / 60f), MathF.Sin(i / 47f)));
            var start = Stopwatch.GetTimestamp();
            Run(1);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        MainLoop.Reset();
        return (times[Frames / 2], (double)bytes / Frames);
    }

    static void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
        }
    }
}
