using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a frame takes while a part of the Captain is changed, with the whole screen over him.</summary>
static class HangarMeasure
{
    // Until the player asks for the change, and from there until another part sits in its place.
    const int Before = 145, Change = 380;

    /// <summary>The median in milliseconds, until the last pixel is drawn.</summary>
    public static double Time()
    {
        Window.OpenHidden(640, 960);
        MainLoop.Reset();
        Singletons.Reset();
        new HangarChoiceShot().Build();
        Take(Before);
        var times = Take(Change);
        Array.Sort(times);
        MainLoop.Reset();
        return times[Change / 2];
    }

    static double[] Take(int frames)
    {
        var times = new double[frames];
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times;
    }
}
