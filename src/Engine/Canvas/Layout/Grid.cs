using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Rectangles in rows from the top left, all of one size, whatever size they had.</summary>
public sealed class Grid : LayoutGroup
{
    Vector2 cell = new(100);
    Vector2 spacing;
    int columns;
    bool alignsLast;

    public Vector2 Cell { get => cell; set => Set(ref cell, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>How many stand in a row; 0 for as many as there is room for.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>A last row that is not full stands where <see cref="LayoutGroup.Align"/> says, and not below the first columns.</summary>
    public bool AlignsLast { get => alignsLast; set => Set(ref alignsLast, value); }

    protected internal override void Measure(int axis)
    {
        var cells = axis == 1 ? Rows
            : columns > 0 ? Math.Min(columns, Children.Count)
            : Children.Count;
        var preferred = Length(axis, cells);
        Report(axis, axis == 0 && columns == 0 ? Length(axis, Math.Min(1, cells)) : preferred, preferred);
    }

    protected internal override void Arrange(int axis)
    {
        var inRow = InRow;
        var cells = axis == 0 ? Math.Min(inRow, Children.Count) : Rows;
        var from = Padding.Before(axis) + Math.Max(0, Rect.Size[axis] - Length(axis, cells)) * FreeBefore(axis);
        var full = Children.Count - Children.Count % inRow;
        var missing = alignsLast && axis == 0 && full > 0 ? inRow - Children.Count % inRow : 0;
        for (var i = 0; i < Children.Count; i++)
        {
            var before = axis == 1 ? i / inRow : i % inRow + (i < full ? 0 : missing * FreeBefore(axis));
            Place(Children[i], axis, from + before * (cell[axis] + spacing[axis]), cell[axis]);
        }
    }

    int InRow => columns > 0 ? columns
        : Math.Max(1, (int)((Rect.Size.X - Padding.Along(0) + spacing.X) / (cell.X + spacing.X)));

    int Rows => (Children.Count + InRow - 1) / InRow;

    float Length(int axis, int cells) => Padding.Along(axis) + cells * cell[axis] + Math.Max(0, cells - 1) * spacing[axis];
}
