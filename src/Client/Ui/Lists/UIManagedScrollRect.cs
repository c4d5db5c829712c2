using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The scroll view of lists and decks: it can be locked, and tells of the wheel and of the beginning of a drag.</summary>
public sealed class UIManagedScrollRect : UIScrollRect, IPointerExit
{
    /// <summary>Off where somebody else moves the content when the wheel turns by a notch.</summary>
    public bool MovesByNotches { get; set; } = true;

    /// <summary>What the bar beside the view shows, when the content is only a part of it.</summary>
    public IScrolledWhole? Whole { get; set; }

    /// <summary>Raised with how far the wheel has turned.</summary>
    public News<Vector2> ScrollEvent { get; } = new();

    public News BeginDragEvent { get; } = new();

    /// <summary>The player can neither drag nor use the wheel.</summary>
    public void Lock() => Locked = true;

    public void Unlock() => Locked = false;

    /// <summary>A touchpad turns by less at a time, and the content follows it exactly.</summary>
    public static bool IsNotch(Vector2 turn) => float.IsInteger(turn.X) && float.IsInteger(turn.Y);

    public void OnScroll(Vector2 delta) => ScrollEvent.Tell(delta);

    public override float Seen(int axis) => Whole?.Seen ?? base.Seen(axis);

    public override float Reached(int axis) => Whole == null ? base.Reached(axis) : Turned(Whole.Reached, axis);

    public override void Reach(int axis, float place)
    {
        if (Locked)
            return;
        // Whoever draws the bar has the content in his hand, too.
        BeginDragEvent.Tell();
        if (Whole == null)
            base.Reach(axis, place);
        else
            Whole.Reach(Turned(place, axis));
    }

    public override void OnWheel(PointerEvent e)
    {
        if (Locked)
            return;
        OnScroll(e.Wheel);
        if (MovesByNotches || !IsNotch(e.Wheel))
            base.OnWheel(e);
    }

    public override void OnDragPrepare(PointerEvent e)
    {
        base.OnDragPrepare(e);
        Moved.Raise(Vector2.Zero);
    }

    public override void OnDragBegin(PointerEvent e)
    {
        if (Locked)
            return;
        BeginDragEvent.Tell();
        base.OnDragBegin(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        base.OnDrag(e);
        // A quick hand reaches past the rows that lie ready. As long as more of them come, the content follows it all the way.
        while (IsDragged && Position is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 } && BringsMore())
            base.OnDrag(e);
    }

    public void OnPointerExit(PointerEvent e) => OnDragEnd(e);

    // Where the content lies says nothing: past its end, rounding can let it tremble for ever.
    bool BringsMore()
    {
        var before = (Content!.AnchoredPosition, Content.Size);
        Moved.Raise(Position);
        return before != (Content.AnchoredPosition, Content.Size);
    }

    // A view counts from the bottom, its content from the top.
    static float Turned(float place, int axis) => axis == 1 ? 1 - place : place;
}

/// <summary>All that is scrolled through, whether or not it exists at the moment. Places run from 0 at the first thing to 1 at the last.</summary>
public interface IScrolledWhole
{
    /// <summary>The part of it that can be seen.</summary>
    float Seen { get; }

    float Reached { get; }

    void Reach(float place);
}
