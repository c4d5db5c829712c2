using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Where the content of a list stands behind its view, counted along the list, whether that runs downwards or to the right.</summary>
sealed class ScrollPlace(UIScrollList list)
{
    UIRect? view;

    public int Axis => list.scrollRect.Horizontal ? 0 : 1;

    public UIRect View => view ??= list.scrollRect.Object.Get<UIRect>()!;

    public float ViewLength => View.Size[Axis];

    /// <summary>How much of the content lies before the view.</summary>
    public float Scrolled
    {
        get => Axis == 1 ? Content.AnchoredPosition.Y : -Content.AnchoredPosition.X;
        set => Content.AnchoredPosition = Axis == 1 ? Content.AnchoredPosition with { Y = value } : Content.AnchoredPosition with { X = -value };
    }

    /// <summary>Where a rectangle stands in the one above it.</summary>
    public float Along(UIRect rect) => Axis == 1 ? -rect.AnchoredPosition.Y : rect.AnchoredPosition.X;

    public bool TopReached => Scrolled < 0;

    public bool BottomReached => list.ui_layout.contentSize - Scrolled < ViewLength;

    public void AlignByTop() => Scrolled = 0;

    public void AlignByBottom() => Scrolled = list.ui_layout.contentSize - ViewLength;

    /// <summary>So much was put before what is seen, which stays where it is, in the player's hand, too.</summary>
    public void MakeRoomBefore(float length) =>
        list.scrollRect.UpdateContentAchoredPosition(Axis == 1 ? new Vector2(0, length) : new Vector2(-length, 0));

    public bool Invisible(UIRect row) => Ends(View) is var (low, high) && Ends(row) is var (from, to) && (low >= to || high <= from);

    /// <summary>Whether it lies after the view, and not before it.</summary>
    public bool LiesAfter(UIRect row) => Axis == 1 ? Ends(row).High <= Ends(View).Low : Ends(row).Low >= Ends(View).High;

    /// <summary>Whether one of its edges can be seen.</summary>
    public bool Visible(UIRect row) => Ends(View) is var (low, high) && Ends(row) is var (from, to) && (low <= from && high >= from || low <= to && high >= to);

    public bool FullVisible(UIRect row)
    {
        var ((low, high), (from, to)) = (Ends(list.visibilityRect), Ends(row));
        // The last row ends where the view does, and the one may be rounded up and the other down.
        var rounding = (high - low) / 1000;
        return from >= low - rounding && to <= high + rounding;
    }

    UIRect Content => list.ui_layout.Object.Get<UIRect>()!;

    (float Low, float High) Ends(UIRect rect)
    {
        var (corner, axis) = (rect.Corner, Axis);
        return (rect.Object.ToWorld(new Vector3(corner, 0))[axis], rect.Object.ToWorld(new Vector3(corner + rect.Size, 0))[axis]);
    }
}
