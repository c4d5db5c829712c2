/*
 * Copies one loaded template ten times a round and returns the median round, leaving out the first
 * 2000.
 */
using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Making ten units from their template: the median, in milliseconds.</summary>
static class CopyMeasure
{
    const int Units = 10;
    const int WarmUp = 2000;
    const int Rounds = 100;

    public static double Take()
    {
        var unit = Resources.Load<SceneObject>("50010")!;
        var times = new List<double>();
        for (var round = 0; round < WarmUp + Rounds; round++)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Units; i++)
                unit.Copy();
            if (round >= WarmUp)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Runs after the time is taken, so clearing up is not counted.
            MainLoop.Reset();
        }
        times.Sort();
        // Of 100 sorted times, index 50 is the upper middle one.
        return times[Rounds / 2];
    }
}
