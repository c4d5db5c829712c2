using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Times the frames of the running game, each from its routines to those of the next, until it is disposed of.</summary>
sealed class FrameWatch : IDisposable
{
    readonly Routine watching;

    public FrameWatch() => watching = Routines.Start(Steps());

    public TimeSpan Longest { get; private set; }

    /// <summary>The longest that the collector stopped the game within one frame.</summary>
    public TimeSpan LongestPause { get; private set; }

    public void Forget() => (Longest, LongestPause) = (default, default);

    public void Dispose() => watching.Stop();

    IEnumerator<Wait?> Steps()
    {
        while (true)
        {
            var (start, paused) = (Stopwatch.GetTimestamp(), GC.GetTotalPauseDuration());
            yield return null;
            var frame = Stopwatch.GetElapsedTime(start);
            // Behind a closed curtain nothing moves that could stutter.
            if (frame > Longest && Scene.First<UIFormFadeInFadeOut>() is not { IsClosed: true })
                Longest = frame;
            LongestPause = Longer(LongestPause, GC.GetTotalPauseDuration() - paused);
        }

        static TimeSpan Longer(TimeSpan one, TimeSpan other) => one > other ? one : other;
    }
}
