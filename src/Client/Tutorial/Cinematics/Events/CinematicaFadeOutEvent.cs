/*
 * Leaves the fade to the app; if Revertable, its destruction fades in over the same duration.
 */
namespace Vantorel;

/// <summary>Covers the screen.</summary>
public sealed class CinematicaFadeOutEvent : CinematicaEventBase
{
    /// <summary>In seconds.</summary>
    public float duration;

    public override void DoEvent() => App.get.FadeOut(duration);

    public override void Revert() => App.get.FadeIn(duration);
}
