namespace Vantorel.Engine;

/// <summary>
/// Gives rectangles their places and sizes where a row, a column, a grid or their content decides. It works once a frame on what
/// was marked dirty. A child that is moved stays where it was put until then.
/// </summary>
public static class Layout
{
    static readonly List<UIRect> Dirty = [];
    static readonly List<UIRect> Arranged = [];
    static bool arranging;

    /// <summary>The smallest length that a row or column leaves to a rectangle.</summary>
    public static float MinimumSize(UIRect rect, int axis) => rect.Smallest is { } smallest ? smallest[axis]
        : TakesSizeOfContent(rect, axis) && rect.Group != null ? Limited(rect, axis, rect.Group.Minimum(axis))
        : PreferredSize(rect, axis);

    /// <summary>
    /// The length that a rectangle wants: that of its content if it fits itself to that, or else the one it was given. A row or column that was given none
    /// wants what it holds.
    /// </summary>
    public static float PreferredSize(UIRect rect, int axis) => TakesSizeOfContent(rect, axis) ? ContentSize(rect, axis) : rect.OwnSize[axis];

    /// <summary>Has the arrangement of a rectangle, and of all that depends on it, renewed before this frame is drawn.</summary>
    public static void MarkDirty(UIRect rect)
    {
        if (arranging)
            return;
        while (rect.Object.Parent?.Rect is { } above && DependsOnChildren(above))
            rect = above;
        if (rect.LayoutDirty)
            return;
        rect.LayoutDirty = true;
        Dirty.Add(rect);
    }

    /// <summary>Does the same at once, for a rectangle and everything below it; its sizes can be read afterwards.</summary>
    public static void RebuildNow(UIRect rect)
    {
        if (arranging)
            return;
        arranging = true;
        try
        {
            Gather(rect);
            Arrange(0);
            Arrange(1);
        }
        finally
        {
            Arranged.Clear();
            arranging = false;
        }
    }

    internal static void Appeared(UIRect rect)
    {
        if (DependsOnChildren(rect))
            MarkDirty(rect);
        else
            ChildChanged(rect);
    }

    /// <summary>A child went, or wants another size.</summary>
    internal static void ChildChanged(UIRect child)
    {
        if (!child.Free && child.Object.Parent?.Rect is { } above && DependsOnChildren(above))
            MarkDirty(above);
    }

    internal static void Run()
    {
        for (var i = 0; i < Dirty.Count; i++)
            if (Dirty[i].LayoutDirty && Dirty[i].Works)
                RebuildNow(Dirty[i]);
            else
                Dirty[i].LayoutDirty = false;
        Dirty.Clear();
    }

    internal static void Reset()
    {
        Dirty.Clear();
        Arranged.Clear();
        arranging = false;
    }

    // What lies deeper is measured first, and placed last.
    static void Arrange(int axis)
    {
        for (var i = Arranged.Count - 1; i >= 0; i--)
            Arranged[i].Group?.Measure(axis);
        foreach (var one in Arranged)
        {
            if (Fits(one, axis))
                one.Stretch(axis, Math.Max(Math.Min(ContentSize(one, axis), one.Allotted[axis]), one.Share[axis]));
            one.Group?.Arrange(axis);
        }
    }

    static bool DependsOnChildren(UIRect rect) => rect.Group != null || rect.Fit != Fit.None;

    static bool Fits(UIRect rect, int axis) => (rect.Fit & (axis == 0 ? Fit.Width : Fit.Height)) != 0;

    static bool TakesSizeOfContent(UIRect rect, int axis) => Fits(rect, axis) || rect.Group != null && rect.OwnSize[axis] == 0;

    static float ContentSize(UIRect rect, int axis) => Limited(rect, axis, rect.Group?.Preferred(axis) ?? rect.Graphic?.PreferredSize(axis) ?? 0);

    static float Limited(UIRect rect, int axis, float size) => rect.Largest[axis] > 0 ? Math.Min(size, rect.Largest[axis]) : size;

    static void Gather(UIRect rect)
    {
        rect.LayoutDirty = false;
        if (DependsOnChildren(rect))
        {
            rect.Group?.FindChildren();
            Arranged.Add(rect);
        }
        foreach (var child in rect.Object.ChildList)
            if (child.Active && child.Alive() && child.Rect is { } below)
                Gather(below);
    }
}
