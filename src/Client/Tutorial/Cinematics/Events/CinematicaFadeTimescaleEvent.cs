namespace Vantorel;

/// <summary>Changes the game's pace.</summary>
public sealed class CinematicaFadeTimescaleEvent : CinematicaEventBase
{
    /// <summary>In real seconds.</summary>
    public float duration;

    public float from, to = 1;
    public TimeScaleChanger.EasingType easingType;

    /// <summary>The next of these events passes without slow motion.</summary>
    public static bool NoSlowMoOneTime { get; set; }

    public override void DoEvent()
    {
        if (NoSlowMoOneTime)
            NoSlowMoOneTime = false;
        else
            TimeScaleChanger.ChangeTimeScale(to, duration, easingType, from);
    }

    // There is nothing to undo: whoever ends a film gives the pace back.
    protected override void OnDestroyed() => TimeScaleChanger.Stop();
}
