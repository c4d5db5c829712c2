/*
 * Lines up a group's children along one axis, 0 for a row and 1 for a column, and sizes them
 * across the other. For an axis, the layout first calls Measure from the deepest group upwards, so
 * that the children's sizes are known, then Arrange from the top down, once the group's own size
 * is settled. Along its axis the sizes add up and PlaceAlong shares out the room; across it the
 * largest child counts and PlaceAcross sees to them singly.
 */
namespace Vantorel.Engine;

/// <summary>Rectangles one after the other; the base of <see cref="Row"/> and <see cref="Column"/>.</summary>
public abstract class LinearGroup(int along) : LayoutGroup
{
    float spacing;
    bool stretch;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>The children are as wide as the column, or as high as the row.</summary>
    public bool Stretch { get => stretch; set => Set(ref stretch, value); }

    protected internal override void Measure(int axis)
    {
        var (minimum, preferred) = (0f, 0f);
        foreach (var child in Children)
        {
            var (least, wanted) = (Layout.MinimumSize(child, axis), Layout.PreferredSize(child, axis));
            if (axis == along)
                (minimum, preferred) = (minimum + least, preferred + wanted);
            else
                (minimum, preferred) = (Math.Max(minimum, least), Math.Max(preferred, wanted));
        }
        var around = Padding.Along(axis) + (axis == along ? Gaps : 0);
        Report(axis, minimum + around, preferred + around);
    }

    protected internal override void Arrange(int axis)
    {
        var room = Rect.Size[axis] - Padding.Along(axis);
        if (axis == along)
            PlaceAlong(axis, room - Gaps);
        else
            PlaceAcross(axis, room);
    }

    /// <summary>
    /// Of three children with one empty and a spacing of 10, this is 10. The bound at 0 keeps a
    /// group without children from reporting a negative gap.
    /// </summary>
    float Gaps
    {
        get
        {
            var count = 0;
            foreach (var child in Children)
                count += TakesRoom(child) ? 1 : 0;
            return spacing * Math.Max(0, count - 1);
        }
    }

    // A label without a text leaves no gap either.
    bool TakesRoom(UIRect child) => child.Grow > 0 || Layout.PreferredSize(child, along) > 0;

    void PlaceAlong(int axis, float room)
    {
        var (minimum, preferred, grow) = (0f, 0f, 0f);
        foreach (var child in Children)
        {
            minimum += Layout.MinimumSize(child, axis);
            preferred += Layout.PreferredSize(child, axis);
            grow += child.Grow;
        }
        // Too much room goes to those who grow; of too little, each bears its part, down to its smallest size.
        var surplus = Math.Max(0, room - preferred);
        // Two children that want 100 and need at least 50, in a room of 150, give (200 - 150) /
        // (200 - 100) = 0.5, so both get 75. At 1 they stand at their smallest and may run past
        // the room.
        var squeeze = preferred > minimum ? Math.Clamp((preferred - room) / (preferred - minimum), 0, 1) : 0;
        var taken = grow > 0 ? room : preferred - (preferred - minimum) * squeeze;
        var from = Padding.Before(axis) + (room - taken) * FreeBefore(axis);
        foreach (var child in Children)
        {
            var length = Layout.PreferredSize(child, axis);
            length -= (length - Layout.MinimumSize(child, axis)) * squeeze;
            var allotted = child.Allotted;
            // A child that fits its content is stretched again when the layout reaches it. This
            // cap stops it from undoing the squeeze; infinity lifts a cap left by an earlier pass.
            allotted[axis] = squeeze > 0 ? length : float.PositiveInfinity;
            child.Allotted = allotted;
            if (grow > 0)
                length += surplus * child.Grow / grow;
            var share = child.Share;
            // The counterpart of the cap: a growing child that fits its content does not shrink
            // back below this length.
            share[axis] = child.Grow > 0 ? length : 0;
            child.Share = share;
            Place(child, axis, from, length);
            from += length + (TakesRoom(child) ? spacing : 0);
        }
    }

    void PlaceAcross(int axis, float room)
    {
        foreach (var child in Children)
        {
            var (least, wanted) = (Layout.MinimumSize(child, axis), Layout.PreferredSize(child, axis));
            // Wanting 100 with a least size of 40, a child gets 60 in a room of 60, but 40 in a
            // room of 30, and then overflows.
            var length = stretch ? room : Math.Min(wanted, Math.Max(least, room));
            var allotted = child.Allotted;
            allotted[axis] = length < wanted ? length : float.PositiveInfinity;
            child.Allotted = allotted;
            Place(child, axis, Padding.Before(axis) + (room - length) * FreeBefore(axis), length);
        }
    }
}

/// <summary>Rectangles from left to right.</summary>
public class Row() : LinearGroup(0);

/// <summary>Rectangles from top to bottom.</summary>
public class Column() : LinearGroup(1);
