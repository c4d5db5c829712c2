using Vantorel.Engine;

namespace Vantorel;

/// <summary>A moment of a cinematic at which the game changes its pace.</summary>
public sealed class CinematicaFadeTimescaleEvent : Component
{
    /// <summary>In real seconds.</summary>
    public float duration;

    public float from, to = 1;
    public TimeScaleChanger.EasingType easingType;

    /// <summary>The next of these moments passes without slow motion.</summary>
    public static bool NoSlowMoOneTime { get; set; }

    public void DoEvent()
    {
        if (NoSlowMoOneTime)
            NoSlowMoOneTime = false;
        else
            TimeScaleChanger.ChangeTimeScale(to, duration, easingType, from);
    }

    protected override void OnDestroyed() => TimeScaleChanger.Stop();
}
