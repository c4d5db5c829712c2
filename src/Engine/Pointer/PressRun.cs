using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Presses at one place, each soon after the last. When the screen through which they have led is gone, what lay below it sleeps until the run is over: the
/// player aims anew, pauses, or insists.
/// </summary>
public sealed class PressRun
{
    /// <summary>Whoever presses what sleeps, and sees nothing happen, tries again so soon. Whoever still clicks through the screen is in no such hurry.</summary>
    const float Insists = 0.7f;

    /// <summary>So many pauses after the screen has gone, whoever still presses once in each has seen what he presses.</summary>
    const int Longest = 2;

    /// <summary>How far apart a finger lands that means one place, in inches.</summary>
    const float Fingertip = 0.4f;

    LeadsOn? through;
    SceneObject? clicked;
    float pause, moved;
    double ledOnAt, pressedAt;
    Vector2 place;

    /// <summary>The player aims at something else.</summary>
    public void End() => (through, clicked) = (null, null);

    /// <summary>The pointer has moved by so many pixels. A resting hand does, too, but not far.</summary>
    public void Move(float way) => moved += way;

    /// <summary>A press with the pointer has counted, and ended where it began.</summary>
    public void Click(SceneObject one) => clicked = one;

    /// <summary>Whether a press counts for what it hits.</summary>
    /// <param name="at">Where, if it was aimed with a pointer.</param>
    public bool Takes(SceneObject hit, Vector2 at = default, bool byFinger = false)
    {
        var (now, since) = (Clock.RealNow, Clock.RealNow - pressedAt);
        var isAimedAnew = Math.Max(moved, Vector2.Distance(at, place)) > (byFinger ? Fingertip * Window.Dpi : Pointer.DragThreshold);
        if (isAimedAnew || since > pause || now - ledOnAt > (since < Insists ? pause : Longest * pause))
            through = null;
        // Both halves of a double click mean what the first has hit, and not what has opened in its place.
        var isSecondHalf = !isAimedAnew && since < LeadsOn.DoubleClick && clicked != null && clicked != hit;
        (pressedAt, place, moved, clicked) = (now, at, 0, null);
        if (hit.Get<LeadsOn>() is { } onwards)
        {
            pause = through == null ? onwards.Pause : Math.Max(pause, onwards.Pause);
            (through, ledOnAt) = (onwards, now);
        }
        return !isSecondHalf && (through == null || through.Works && CanvasGroup.LetsPointer(through.Object));
    }
}
