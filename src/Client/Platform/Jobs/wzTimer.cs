using Vantorel.Engine;

namespace Vantorel;

/// <summary>Real frame times and short delays, whatever speed the game runs at.</summary>
public static class wzTimer
{
    public static float DeltaTime => Clock.UnscaledDelta;

    /// <summary>The same: frame times are not smoothed here.</summary>
    public static float SmoothDeltaTime => Clock.UnscaledDelta;

    /// <summary>Steps to wait for inside another routine.</summary>
    public static IEnumerator<Wait?> Wait(float seconds)
    {
        var start = Clock.RealNow;
        while (Clock.RealNow - start < seconds)
            yield return null;
    }

    /// <summary>Calls back after that time, never within this call.</summary>
    public static void Wait(float seconds, Action callback) => After(Engine.Wait.Real(seconds), callback);

    public static void WaitEndOfFrame(Action callback) => After(Engine.Wait.EndOfFrame, callback);

    public static void SkipFrame(Action callback) => After(null, callback);

    static void After(Wait? wait, Action callback)
    {
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return wait;
            callback();
        }
    }
}
