using System.Diagnostics;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>Holds the frames back where the machine could draw more of them than the game counts on.</summary>
static class FrameLimiter
{
    const int MostFrames = 60;

    static long due, hurriesUntil;

    /// <summary>The fewest seconds from one frame to the next.</summary>
    public static double Length => 1.0 / (Window.FrameCap > 0 ? Math.Min(Window.FrameCap, MostFrames) : MostFrames);

    public static void Hurry(float seconds) => hurriesUntil = Stopwatch.GetTimestamp() + (long)(seconds * Stopwatch.Frequency);

    public static void Wait()
    {
        var now = Stopwatch.GetTimestamp();
        if (Clock.FixedFrame != null || now < hurriesUntil)
            return;
        var length = (long)(Stopwatch.Frequency * Length);
        // Each frame is due one length after the last one was, so that late and early ones even out; a longer delay is not made up for.
        due = Math.Max(due + length, now - length / 4);
        if (due > now)
            SDL_DelayPrecise((ulong)((due - now) * 1e9 / Stopwatch.Frequency));
    }
}
