namespace Vantorel;

/// <summary>Lets the screen be seen again.</summary>
public sealed class CinematicaFadeInEvent : CinematicaEventBase
{
    /// <summary>In seconds.</summary>
    public float duration;

    public override void DoEvent() => App.get.FadeIn(duration);

    public override void Revert() => App.get.FadeOut(duration);
}
