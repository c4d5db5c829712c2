using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Frames in which a list of 5,000 rows of mixed heights is flung from end to end, up to where the graphics card begins.</summary>
static class ListMeasure
{
    const int Width = 640;
    const int Height = 960;
    const int Rows = 5000;
    const int WarmUp = 600;
    const int Frames = 600;

    // As fast as a strong flick
    static readonly Vector2 Fling = new(0, 4000);

    /// <summary>The median, in milliseconds.</summary>
    public static double Time()
    {
        var times = new List<double>();
        Run(frame => times.Add(Stopwatch.GetElapsedTime(frame.Start).TotalMilliseconds));
        times.Sort();
        return times[Frames / 2];
    }

    /// <summary>On the average, after the player has seen every kind of row.</summary>
    public static double Bytes()
    {
        var bytes = 0L;
        Run(frame => bytes += GC.GetAllocatedBytesForCurrentThread() - frame.Bytes);
        return bytes / (double)Frames;
    }

    static void Run(Action<(long Start, long Bytes)> measure)
    {
        Window.Resize(Width, Height);
        var list = KitSheet.Place("KitLists").GetBelow<UIScrollList>()!;
        list.Refresh(LetterExample.Letters(Rows));
        for (var frame = 0; frame < WarmUp + Frames; frame++)
        {
            list.scrollRect.Velocity = Fling;
            var before = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            MainLoop.Frame(1 / 60.0);
            if (frame >= WarmUp)
                measure(before);
        }
        MainLoop.Reset();
        Singletons.Reset();
    }
}
