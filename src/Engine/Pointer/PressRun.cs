using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Presses at one place, each soon after the last. When the screen through which they have led is gone, what lay below it sleeps until the run is over: the
/// player aims anew, or pauses.
/// </summary>
public sealed class PressRun
{
    LeadsOn? through;
    float pause, moved;
    double pressedAt;
    Vector2 place;

    /// <summary>The player aims at something else.</summary>
    public void End() => through = null;

    /// <summary>The pointer has moved by so many pixels. A resting hand does, too, but not far.</summary>
    public void Move(float way) => moved += way;

    /// <summary>Whether a press counts for what it hits.</summary>
    /// <param name="at">Where, if it was aimed with a pointer.</param>
    public bool Takes(SceneObject hit, Vector2 at = default)
    {
        if (Clock.RealNow - pressedAt > pause || Math.Max(moved, Vector2.Distance(at, place)) > Pointer.DragThreshold)
            End();
        (pressedAt, place, moved) = (Clock.RealNow, at, 0);
        if (hit.Get<LeadsOn>() is { } onwards)
            (pause, through) = (through == null ? onwards.Pause : Math.Max(pause, onwards.Pause), onwards);
        return through == null || through.Works && CanvasGroup.LetsPointer(through.Object);
    }
}
