using Lua;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Slows the game down for a moment, or brings it back to its pace. One change at a time; the next one takes over where it stands.</summary>
public static class TimeScaleChanger
{
    static readonly PaceHold hold = new();
    static Job? job;

    public enum EasingType { Step = 0, Linear = 1, Sine = 2, Quadratic = 3, Cubic = 4, Quartic = 5, Quintic = 6 }

    /// <param name="duration">In real seconds, so that the change also ends where it stops the game.</param>
    /// <param name="from">0 for the present pace.</param>
    [LuaMember]
    public static void ChangeTimeScale(float targetTimeScale, float duration, EasingType easingType, float from)
    {
        Stop();
        job = Job.make(Steps(targetTimeScale, duration, easingType, from));
    }

    /// <summary>The game keeps the pace that it has now.</summary>
    [LuaMember]
    public static void Stop() => JobHelper.kill_job(job);

    /// <summary>The game has its usual pace again, as far as it was changed here.</summary>
    public static void End()
    {
        Stop();
        hold.End();
    }

    static IEnumerator<Wait?> Steps(float to, float duration, EasingType easing, float from)
    {
        if (from == 0)
            from = hold.Pace;
        for (var passed = 0f; passed < duration; passed += Clock.UnscaledDelta)
        {
            hold.Begin(float.Lerp(from, to, EaseOut(passed / duration, easing)));
            yield return null;
        }
        hold.Begin(to);
    }

    static float EaseOut(float part, EasingType easing) => easing switch
    {
        EasingType.Step => part < 0.5f ? 0 : 1,
        EasingType.Linear => part,
        EasingType.Sine => MathF.Sin(part * MathF.PI / 2),
        // The powers stand in the order of their names.
        _ => 1 - MathF.Pow(1 - part, (int)easing - 1),
    };
}
