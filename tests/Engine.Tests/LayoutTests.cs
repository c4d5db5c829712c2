/*
 * Builds small trees of boxes on a TestScreen, lets the layout groups place them and compares
 * sizes and places. The layout runs either within MainLoop.Frame or at once through
 * Layout.RebuildNow. Group and Child make the boxes, and Place turns their positions into
 * distances from the top left. Dispose resets the loop, which the tests of the collection share.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Rows, columns and grids.</summary>
[Collection("engine")]
public sealed class LayoutTests : IDisposable
{
    readonly TestScreen screen = new();

    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void A_column_that_fits_its_height_stacks_its_children_and_is_as_high_as_they_need()
    {
        var column = Group<Column>(200, 10);
        (column.Spacing, column.Padding, column.Rect.Fit) = (5, new Padding(10, 20, 10, 30), Fit.Height);
        // Only first and last count at the start: the inactive child and the one without height
        // take neither room nor spacing. So last lies at 20 + 50 + 5 = 75.
        var first = Child(column, 100, 50);
        var hidden = Child(column, 100, 70);
        Child(column, 60, 0);
        var last = Child(column, 60, 40);
        hidden.Object.Active = false;
        MainLoop.Frame(0.02);
        Assert.Equal(20 + 50 + 5 + 40 + 30, column.Rect.Size.Y);
        Assert.Equal((new Vector2(10, 20), new Vector2(10, 75)), (Place(first), Place(last)));

        hidden.Object.Active = true;
        MainLoop.Frame(0.02);
        // Now the 70 of the shown child and one more spacing come before it: 75 + 70 + 5 = 150.
        Assert.Equal(new Vector2(10, 150), Place(last));
    }

    [Theory]
    // A row of 300: the middle child grows, or all are too wide and one may shrink to 20.
    [InlineData(50, 1, 50, 200, 50)]
    [InlineData(100, 0, 100, 100, 100)]
    [InlineData(120, 0, 120, 60, 120)]
    public void A_row_shares_out_what_is_left_and_what_is_missing(float size, float grow, float first, float middle, float last)
    {
        var row = Group<Row>(300, 40);
        // Three children of 50 leave 150 of the 300, and the middle one grows to 200. Three of 120
        // lack 60, which it alone gives up.
        var children = new[] { Child(row, size, 20), Child(row, size, 20), Child(row, size, 20) };
        (children[1].Grow, children[1].Smallest) = (grow, new Vector2(20, 20));
        Layout.RebuildNow(row.Rect);
        Assert.Equal([first, middle, last], children.Select(c => MathF.Round(c.Size.X, 2)));
        // A second run finds the sizes that were given, not those that the first has made of them.
        row.Rect.SizeDelta = new Vector2(3 * size, 40);
        Layout.RebuildNow(row.Rect);
        Assert.Equal([size, size, size], children.Select(c => c.Size.X));
    }

    [Fact]
    public void The_cells_of_a_grid_overrule_its_children()
    {
        // Three cells and two gaps fill the width: 3 * 70 + 2 * 10 = 230. The fourth child opens a
        // second line at 30 + 5, and the height becomes 65.
        var grid = Group<Grid>(230, 10);
        (grid.Cell, grid.Spacing, grid.Rect.Fit) = (new Vector2(70, 30), new Vector2(10, 5), Fit.Height);
        // The first child has no width and still gets a cell, or the third would not lie at 160.
        var children = Enumerable.Range(0, 4).Select(i => Child(grid, 10 * i, 999)).ToList();
        Layout.RebuildNow(grid.Rect);
        Assert.Equal((new Vector2(160, 0), new Vector2(0, 35)), (Place(children[2]), Place(children[3])));
        Assert.Equal((65, new Vector2(70, 30)), (grid.Rect.Size.Y, children[3].Size));
        (grid.Align, grid.AlignsLast) = (TextAnchor.UpperCenter, true);
        Layout.RebuildNow(grid.Rect);
        // The last line holds one cell, centred at (230 - 70) / 2 = 80; the full line stays.
        Assert.Equal((new Vector2(160, 0), new Vector2(80, 35)), (Place(children[2]), Place(children[3])));
    }

    [Fact]
    public void A_text_below_columns_makes_them_as_high_as_its_lines()
    {
        // Widths go down through Stretch and decide where the label wraps; its height must then
        // come up through both columns within one frame.
        var outer = Group<Column>(120, 10);
        (outer.Rect.Fit, outer.Stretch) = (Fit.Height, true);
        var inner = new SceneObject("Inner", outer.Object).Add<Column>();
        (inner.Rect.Fit, inner.Stretch) = (Fit.Height, true);
        var label = new SceneObject("Label", inner.Object).Add<TextLabel>();
        (label.Wrap, label.FontSize, label.Text, label.Rect.Fit) = (true, 20, "one", Fit.Height);
        MainLoop.Frame(0.02);
        var line = outer.Rect.Size.Y;
        Assert.InRange(line, 20, 30);
        label.Text = "several words that need more than one line";
        MainLoop.Frame(0.02);
        Assert.InRange(outer.Rect.Size.Y, 3 * line - 1, 5 * line + 1);
    }

    [Fact]
    public void A_moved_child_stays_where_it_was_put_until_the_layout_has_a_reason()
    {
        var column = Group<Column>(200, 100);
        var child = Child(column, 50, 50);
        MainLoop.Frame(0.02);
        // Moving a child does not make the column lay out again, but changing its Spacing does.
        child.AnchoredPosition = new Vector2(77, -33);
        MainLoop.Frame(0.02);
        Assert.Equal(new Vector2(77, 33), Place(child));
        column.Spacing = 1;
        MainLoop.Frame(0.02);
        Assert.Equal(Vector2.Zero, Place(child));
    }

    T Group<T>(float width, float height) where T : LayoutGroup, new() => screen.Box("Group", 0, 0, width, height).Object.Add<T>();

    UIRect Child(LayoutGroup group, float width, float height) => screen.Box("Child", 0, 0, width, height, group.Object);

    /// <summary>
    /// Anchored positions count upwards, so Y is turned round.
    /// </summary>
    static Vector2 Place(UIRect rect) => new(rect.AnchoredPosition.X, -rect.AnchoredPosition.Y);
}
