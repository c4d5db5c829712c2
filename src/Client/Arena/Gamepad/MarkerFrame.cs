using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The bright frame around the control that a press of the gamepad would mean. It glides from one to the next, and breathes.</summary>
public sealed class MarkerFrame : Component
{
    const float Gliding = 20, Fading = 10;

    /// <summary>In units of the layout: how far it lies outside of the control, and how much of that comes and goes.</summary>
    const float Margin = 11, Breath = 1.6f;

    const float BreathsPerSecond = 0.8f;

    // Larger than a mere picture: it lies around whole windows, too.
    Vector2 low, high;

    public UIRect Place = null!;
    public CanvasGroup Group = null!;

    public void Hide() => Group.Alpha = 0;

    /// <param name="control">None, or one that is covered: then it fades.</param>
    /// <param name="screen">Lies over the whole screen, as the frame's parent does.</param>
    public void StandAround(UINavigation? control, UIRect screen, Camera camera)
    {
        var isSeen = control.Alive() && !control.IsAway();
        var step = Fading * Clock.UnscaledDelta;
        if (isSeen)
        {
            var (from, to) = control!.Framed;
            screen.ScreenToLocal(from, camera, out var left);
            screen.ScreenToLocal(to, camera, out var right);
            var part = Group.Alpha == 0 ? 1 : Math.Min(1, Gliding * Clock.UnscaledDelta);
            (low, high) = (Vector2.Lerp(low, left, part), Vector2.Lerp(high, right, part));
        }
        Group.Alpha = Math.Clamp(Group.Alpha + (isSeen ? step : -step), 0, 1);
        var margin = Margin + Breath * MathF.Sin((float)(Clock.RealNow * BreathsPerSecond % 1) * MathF.Tau);
        Place.AnchoredPosition = (low + high) / 2;
        Place.SizeDelta = high - low + new Vector2(2 * margin);
    }
}
