using System.Diagnostics;

namespace Vantorel.Engine;

/// <summary>Game time, which can run slower or stand still, and real time, which cannot. Points in time are doubles, differences floats.</summary>
public static class Clock
{
    const double ShortestFrame = 0.000001;
    const double LongestFrame = 1.0 / 3;
    const double SpareSeconds = 0.005;
    const double UsualShare = 0.007;
    const float Smoothing = 0.2f;

    static long frameStart = Stopwatch.GetTimestamp();
    static double realAtFrameStart;
    static bool stepped;
    static int sharedIn;
    static long shareStart;
    static float nextScale = 1;
    static float scale = 1;

    /// <summary>How fast game time runs. A new value counts from the next frame.</summary>
    public static float Scale { get => nextScale; set => nextScale = Math.Max(0, value); }

    /// <summary>Game seconds since the last frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real seconds since the last frame, between a millionth and a third.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary><see cref="Delta"/> without its jitter.</summary>
    public static float SmoothDelta { get; private set; }

    /// <summary>Game time since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Real time since the start. It goes on within a frame, except where the frames have a fixed length.</summary>
    public static double RealNow => stepped ? realAtFrameStart : realAtFrameStart + Stopwatch.GetElapsedTime(frameStart).TotalSeconds;

    /// <summary>The number of this frame; the first one is 1.</summary>
    public static int Frame { get; private set; }

    /// <summary>Work that can wait may still go on in this frame. Frames of a fixed length always have time, so that they always do the same.</summary>
    public static bool HasTimeToSpare => FixedFrame != null || Elapsed < SpareSeconds;

    /// <summary>
    /// Work for which somebody waits may take its next step in this frame. All of it together has a share of every frame, however busy that is otherwise, and
    /// at least one step; frames of a fixed length have time for all.
    /// </summary>
    public static bool HasTimeForAwaited
    {
        get
        {
            if (FixedFrame != null && AwaitedShare > 0)
                return true;
            if (sharedIn == Frame)
                return AwaitedShare > 0 && Stopwatch.GetElapsedTime(shareStart).TotalSeconds < AwaitedShare;
            (sharedIn, shareStart) = (Frame, Stopwatch.GetTimestamp());
            return true;
        }
    }

    /// <summary>How much that is, in seconds. Tests take it away, to see what is half done.</summary>
    public static double AwaitedShare { get; set; } = UsualShare;

    /// <summary>Real seconds since this frame began.</summary>
    internal static double Elapsed => Stopwatch.GetElapsedTime(frameStart).TotalSeconds;

    /// <summary>The length of the next frame where it is not the time that really passed, as in pictures and tests.</summary>
    internal static double? FixedFrame { get; set; }

    internal static void Advance()
    {
        var now = Stopwatch.GetTimestamp();
        var passed = FixedFrame ?? Stopwatch.GetElapsedTime(frameStart, now).TotalSeconds;
        stepped = FixedFrame != null;
        frameStart = now;
        realAtFrameStart += passed;
        Frame++;
        scale = nextScale;
        UnscaledDelta = (float)Math.Clamp(passed, ShortestFrame, LongestFrame);
        Delta = UnscaledDelta * scale;
        SmoothDelta = Frame == 1 ? Delta : SmoothDelta + (Delta - SmoothDelta) * Smoothing;
        Now += (double)UnscaledDelta * scale;
    }

    internal static void Reset()
    {
        frameStart = Stopwatch.GetTimestamp();
        // No time passes before the first frame, however long a busy machine takes to get there.
        (realAtFrameStart, Now, Frame, stepped) = (0, 0, 0, true);
        (sharedIn, AwaitedShare) = (0, UsualShare);
        (nextScale, scale, Delta, UnscaledDelta, SmoothDelta) = (1, 1, 0, 0, 0);
    }
}
