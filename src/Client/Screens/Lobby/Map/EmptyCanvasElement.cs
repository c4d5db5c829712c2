using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Ground of the screen that nobody sees. A scroll is dragged on it, and goes to the segment that is pressed.</summary>
public sealed class EmptyCanvasElement : Graphic, IDragBegin, IDrag, IDragEnd, IWheel, IPointerClick, IPointerEnter, IPointerExit
{
    bool isPointedAt, isTouchpad;
    float turned;

    public ArenaSnapScrollBase Scroll = null!;

    public void OnDragBegin(PointerEvent e) => Scroll.OnBeginDrag();

    /// <summary>The segments lie one behind the other and side by side: either way brings the next one.</summary>
    public void OnDrag(PointerEvent e) => Scroll.OnDrag(new Vector2(e.Delta.X + e.Delta.Y));

    public void OnDragEnd(PointerEvent e) => Scroll.OnEndDrag();

    /// <summary>Each step of the wheel goes to the next segment. A touchpad turns by small parts of one, which add up while nothing travels.</summary>
    public void OnWheel(PointerEvent e)
    {
        // Among its parts there is a whole step now and then.
        isTouchpad = !UIManagedScrollRect.IsNotch(e.Wheel) || isTouchpad && Scroll.IsTravelling;
        turned = !isTouchpad ? e.Wheel.Y : Scroll.IsTravelling ? 0 : turned + e.Wheel.Y;
        if (MathF.Abs(turned) < 1)
            return;
        GoTo(Scroll.CurrentLogicSegmentIndex + MathF.Sign(turned));
        turned = 0;
    }

    public void OnPointerClick(PointerEvent? e)
    {
        if (e != null && Scroll.SegmentSeenAt(e.Position) is { } pressed && pressed != Scroll.CurrentLogicSegmentIndex)
            GoTo(pressed);
    }

    public void OnPointerEnter(PointerEvent e) => isPointedAt = true;

    public void OnPointerExit(PointerEvent e) => isPointedAt = false;

    protected override void OnFrame() => Scroll.OnPointedAt(isPointedAt ? Scroll.SegmentSeenAt(Input.Mouse) : null);

    void GoTo(int segment)
    {
        Scroll.OnBeginDrag();
        Scroll.SnapToPosition(segment);
    }
}
