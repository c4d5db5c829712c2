/*
 * Lays rows out along one axis, 0 from left to right and 1 from top to bottom, which the two
 * sealed classes choose. Measure collects the rows anew and sums sizes, margins and gaps into the
 * length of the group. Arrange walks that same collected list to place them, so the list must be
 * up to date by then. Both use the same helpers for sizes and margins, which keeps the length and
 * the places in agreement.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Arranges the rows of a list whose rows all exist, each with its <see cref="Margin"/>, and is as long as they are. A row that is switched off keeps its
/// room.
/// </summary>
public abstract class UIScrollLayoutGroup(int along) : LayoutGroup
{
    readonly List<UIRect> rectChildren = [];
    float spacing;
    bool forceExpand = true;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    public float contentSize { get; private set; }
    [Given] public float contentSizeWithoutPadding { get; private set; }

    [Given] public IReadOnlyList<UIRect> RectChildren => rectChildren;

    public static float GetChildSizeAlongAxis(UIRect child, int axis) => Math.Max(Layout.MinimumSize(child, axis), Layout.PreferredSize(child, axis));

    /// <summary>Arranges the rows at once.</summary>
    public void Recalculate() => Layout.RebuildNow(Rect);

    public void UpdateRectChildren()
    {
        rectChildren.Clear();
        foreach (var child in Object.Children)
            if (child.Alive() && child.Get<UIRect>() is { } rect)
                rectChildren.Add(rect);
    }

    /// <summary>Whether the rows fill the group across.</summary>
    protected bool ForceExpand { get => forceExpand; set => Set(ref forceExpand, value); }

    protected override void Measure(int axis)
    {
        UpdateRectChildren();
        if (axis != along)
            return;
        // Each row below adds a gap after itself, so the one too many is taken off beforehand.
        // Three rows of 40 without margins, with spacing 5 and padding 10, give 10 - 5 + 3 * 45 =
        // 140; without rows only the padding is left.
        var total = Padding.Along(axis) - (rectChildren.Count > 0 ? spacing : 0);
        foreach (var child in rectChildren)
        {
            var (before, after) = Margins(child, axis);
            total += before + GetChildSizeAlongAxis(child, axis) + after + spacing;
        }
        (contentSize, contentSizeWithoutPadding) = (total, total - Padding.Along(axis));
        Report(axis, total, total);
        Rect.SetSize(axis, total);
    }

    protected override void Arrange(int axis)
    {
        var at = Padding.Before(axis);
        foreach (var child in rectChildren)
        {
            var (before, after) = Margins(child, axis);
            // Across, a stretched row gets what padding and its own margins leave: 300 with
            // padding 20 and margins of 5 and 5 gives 270.
            var size = axis != along && forceExpand ? Rect.Size[axis] - Padding.Along(axis) - before - after : GetChildSizeAlongAxis(child, axis);
            Place(child, axis, at + before, size);
            if (axis == along)
                at += before + size + spacing + after;
        }
    }

    static (float Before, float After) Margins(UIRect child, int axis)
    {
        var margin = UILayout.GetChildMargin(child);
        // A row that is switched off loses its margins, while its size and one spacing still
        // count.
        return !child.Object.Active ? default : axis == 0 ? (margin.left, margin.right) : (margin.top, margin.bottom);
    }
}

/// <summary>Rows from top to bottom.</summary>
public sealed class UIVerticalScrollLayoutGroup() : UIScrollLayoutGroup(1)
{
    public bool childForceExpandWidth { get => ForceExpand; set => ForceExpand = value; }
}

/// <summary>Rows from left to right.</summary>
public sealed class UIHorizontalScrollLayoutGroup() : UIScrollLayoutGroup(0)
{
    [Given] public bool childForceExpandHeight { get => ForceExpand; set => ForceExpand = value; }
}
