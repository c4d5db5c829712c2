using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Places the rows of a <see cref="UIScrollList"/> one after the other, each with its <see cref="Margin"/>, and is as long as they are. Rows come and go
/// at both ends.
/// </summary>
public sealed class UILayout : Component
{
    // Where rows wait that nobody may see yet.
    const float OutOfSight = -10000;

    public LayoutType type = LayoutType.vertical;
    public Padding padding;
    public float spacing;

    /// <summary>Whether rows are as wide as the list, or as high as one that scrolls sideways.</summary>
    public bool fitSize;

    (Padding Padding, bool Out) cached;

    public enum LayoutType
    {
        horizontal,
        vertical,
    }

    /// <summary>In their order.</summary>
    public List<UIRect> rectChildren { get; } = [];

    public float contentSize { get; private set; }
    public float contentSizeWithoutPadding => contentSize - padding.Along(Axis);

    public static float GetChildSizeAlongAxis(UIRect child, int axis) =>
        Math.Max(Math.Max(Layout.MinimumSize(child, axis), Layout.PreferredSize(child, axis)), child.SizeDelta[axis]);

    public static float GetChildSizeAlongAxisWithMargins(UIRect child, int axis)
    {
        var margin = GetChildMargin(child);
        return GetChildSizeAlongAxis(child, axis) + (axis == 0 ? margin.horizontal : margin.vertical);
    }

    /// <summary>Places a row after the last one.</summary>
    public void Add(UIRect row)
    {
        if (rectChildren.Count == 0)
            PlaceFirst(row);
        else
        {
            var last = rectChildren[^1];
            Place(row, StartOf(last) + GetChildSizeAlongAxis(last, Axis) + After(last) + spacing + Before(row));
        }
        rectChildren.Add(row);
        CalculateContentSize();
    }

    /// <summary>Places a row before the first one; the others stay where they are until all are arranged.</summary>
    public void Insert(UIRect row)
    {
        if (rectChildren.Count == 0)
            PlaceFirst(row);
        else
            Place(row, StartOf(rectChildren[0]) - Before(rectChildren[0]) - spacing - After(row) - GetChildSizeAlongAxis(row, Axis));
        rectChildren.Insert(0, row);
        CalculateContentSize();
    }

    public void ArrangeChildren()
    {
        var at = padding.Before(Axis);
        foreach (var row in rectChildren)
        {
            // What is switched off keeps its room, but none around it.
            var (before, after) = row.Object.Active ? (Before(row), After(row)) : (0, 0);
            Place(row, at + before);
            at += before + GetChildSizeAlongAxis(row, Axis) + spacing + after;
        }
        CalculateContentSize();
    }

    public void CalculateContentSize()
    {
        contentSize = rectChildren is [.., var last]
            ? StartOf(last) + GetChildSizeAlongAxis(last, Axis) + After(last) + padding.Along(Axis) - padding.Before(Axis)
            : padding.Along(Axis);
        if (Rect.Size[Axis] != contentSize)
            Rect.SetSize(Axis, contentSize);
    }

    /// <summary>Forgets the rows. They stay where they are.</summary>
    public void Clear()
    {
        rectChildren.Clear();
        CalculateContentSize();
    }

    /// <summary>Makes a row as wide as the list, or as high.</summary>
    public void FitSize(UIRect row)
    {
        var across = 1 - Axis;
        row.SetSize(across, Rect.Size[across] - (cached.Out ? cached.Padding : padding).Along(across));
    }

    /// <summary>The next arrangement puts the rows where nobody sees them.</summary>
    [Given]
    public void SetPaddingOutOfScroll()
    {
        if (cached.Out)
            return;
        cached = (padding, true);
        padding = Axis == 1 ? padding with { Left = OutOfSight } : padding with { Top = OutOfSight };
    }

    [Given]
    public void ResetPadding()
    {
        if (cached.Out)
            padding = Axis == 1 ? padding with { Left = cached.Padding.Left } : padding with { Top = cached.Padding.Top };
        cached = default;
    }

    int Axis => (int)type;

    UIRect Rect => field ??= Object.Get<UIRect>()!;

    internal static Margin GetChildMargin(UIRect child) => child.Object.Get<Margin>() ?? child.Object.Add<Margin>();

    float Before(UIRect row) => Axis == 0 ? GetChildMargin(row).left : GetChildMargin(row).top;

    float After(UIRect row) => Axis == 0 ? GetChildMargin(row).right : GetChildMargin(row).bottom;

    float StartOf(UIRect row) => Axis == 0 ? row.AnchoredPosition.X : -row.AnchoredPosition.Y;

    void PlaceFirst(UIRect row) => Place(row, padding.Before(Axis) + Before(row));

    void Place(UIRect row, float start)
    {
        var place = Axis == 1 ? new Vector2(padding.Left, -start) : new Vector2(start, -padding.Top);
        if (row.AnchoredPosition != place)
            row.AnchoredPosition = place;
    }
}
