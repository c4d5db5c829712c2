namespace Vantorel.Engine;

/// <summary>
/// Arranges the rectangles right below its own. The layout measures widths and places along them, then does the same for
/// heights, since a text is as high as its width demands. Axis 0 runs to the right, axis 1 downwards.
/// </summary>
public abstract class LayoutGroup : Component
{
    readonly List<UIRect> children = [];
    readonly float[] minimum = new float[2];
    readonly float[] preferred = new float[2];
    Padding padding;
    TextAnchor align;

    public Padding Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children stand in room that they do not fill.</summary>
    public TextAnchor Align { get => align; set => Set(ref align, value); }

    public UIRect Rect => Object.Rect!;

    internal float Minimum(int axis) => minimum[axis];
    internal float Preferred(int axis) => preferred[axis];

    /// <summary>The children that it arranges: those that are active and not free.</summary>
    protected List<UIRect> Children => children;

    /// <summary>Finds out how much room the children need, and tells it with <see cref="Report"/>.</summary>
    protected internal abstract void Measure(int axis);

    /// <summary>Places the children in the room there is.</summary>
    protected internal abstract void Arrange(int axis);

    protected void Report(int axis, float minimumSize, float preferredSize) =>
        (minimum[axis], preferred[axis]) = (minimumSize, preferredSize);

    /// <summary>Places a child at a distance from the left or upper edge.</summary>
    protected static void Place(UIRect child, int axis, float from, float length)
    {
        var edge = axis == 0 ? 0 : 1;
        var (low, high) = (child.AnchorMin, child.AnchorMax);
        low[axis] = high[axis] = edge;
        (child.AnchorMin, child.AnchorMax) = (low, high);
        child.Stretch(axis, length);
        var position = child.AnchoredPosition;
        position[axis] = axis == 0 ? from + length * child.Pivot.X : -from - length * (1 - child.Pivot.Y);
        if (position != child.AnchoredPosition)
            child.AnchoredPosition = position;
    }

    /// <summary>What part of the free room lies before the children: 0 at the left or top, 0.5 in the middle.</summary>
    protected float FreeBefore(int axis) => (axis == 0 ? (int)align % 3 : (int)align / 3) * 0.5f;

    /// <summary>Stores a setting that the arrangement depends on.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Layout.MarkDirty(Rect);
    }

    internal void FindChildren()
    {
        children.Clear();
        foreach (var child in Object.ChildList)
            if (child.Active && child.Alive() && child.Rect is { Free: false } rect)
                children.Add(rect);
    }

    internal override void OnAttached()
    {
        (Object.Rect ?? Object.Add<UIRect>()).Group = this;
    }

    protected override void OnEnabled() => Layout.MarkDirty(Rect);
}
