using Vantorel.Engine;

namespace Vorrak;

/// <summary>Ground of the screen that nobody sees, and on which a scroll is dragged.</summary>
public sealed class EmptyCanvasElement : Graphic, IDragBegin, IDrag, IDragEnd, IWheel
{
    public ArenaSnapScrollBase Scroll = null!;

    public void OnDragBegin(PointerEvent e) => Scroll.OnBeginDrag();

    public void OnDrag(PointerEvent e) => Scroll.OnDrag(e);

    public void OnDragEnd(PointerEvent e) => Scroll.OnEndDrag();

    /// <summary>Each step of the wheel goes to the next segment.</summary>
    public void OnWheel(PointerEvent e)
    {
        if (e.Wheel.Y == 0)
            return;
        var next = Scroll.CurrentLogicSegmentIndex + (e.Wheel.Y > 0 ? 1 : -1);
        Scroll.OnBeginDrag();
        Scroll.SnapToPosition(next);
    }
}
