using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets a rectangle of the window's right edge make room for the buttons of the corner, and take it back when they go.</summary>
public sealed class CornerKeeper : Component
{
    const float SlideTime = 0.16f;

    /// <summary>How far from the edge it stands beside buttons, and without them.</summary>
    public float Beside, Alone;

    float part;

    protected override void OnEnabled() => Place(CornerHold.IsAny ? 1 : 0);

    protected override void OnFrame()
    {
        var target = CornerHold.IsAny ? 1 : 0;
        if (part != target)
            Place(Math.Clamp(part + (target - part > 0 ? 1 : -1) * Clock.UnscaledDelta / SlideTime, 0, 1));
    }

    void Place(float now)
    {
        part = now;
        var rect = Object.Get<UIRect>()!;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = -(Alone + (Beside - Alone) * part) };
    }
}
