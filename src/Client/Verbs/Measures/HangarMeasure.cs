using System.Diagnostics;
using Vantorel.Engine;
using Vorrak.Hangar;

namespace Vantorel;

/// <summary>What a frame takes while a part of the Captain is changed.</summary>
static class HangarMeasure
{
    // The first change lets everything be loaded that the second one shows.
    const int WholeChange = 500;

    /// <summary>The median in milliseconds, until the last pixel is drawn.</summary>
    public static double Time()
    {
        Window.OpenHidden(640, 960);
        MainLoop.Reset();
        Singletons.Reset();
        new HangarHandShot().Build();
        Take();
        Routines.Start(HangarHandShot.Change(ArenaHangarMgr.instance.HangarVC!));
        var times = Take();
        Array.Sort(times);
        MainLoop.Reset();
        return times[WholeChange / 2];
    }

    static double[] Take()
    {
        var times = new double[WholeChange];
        for (var i = 0; i < WholeChange; i++)
        {
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times;
    }
}
