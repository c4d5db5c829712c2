/*
 * Checks the sums by which two layouts place rows of known size: UILayout, which runs down or to
 * the right, and the vertical group inside a scroll view. Rows are built by Row and given margins,
 * the layout is recalculated, and positions and total length are compared with numbers worked out
 * by hand. No frames run; ArrangeChildren and Recalculate do the work when called.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Rows one after the other, with room around each.</summary>
public sealed class RowLayoutTests : EngineTest
{
    readonly SceneObject content = new("Content");

    /// <summary>
    /// Only margins along the axis count. Downwards: 10 + 4 = 14, then 14 + 100 + 6 + 5 = 125, and
    /// 125 + 50 + 20 = 195. To the right: 0 + 8 = 8, then 8 + 100 + 5 + 2 = 115, and 115 + 50 + 3 =
    /// 168.
    /// </summary>
    [Theory]
    [InlineData(UILayout.LayoutType.vertical, "0,-14 0,-125", 195)]
    [InlineData(UILayout.LayoutType.horizontal, "8,-10 115,-10", 168)]
    public void Rows_are_placed_the_same_way_whichever_end_they_come_in_at(UILayout.LayoutType type, string places, float length)
    {
        foreach (var order in (ReadOnlySpan<string>)["add", "insert"])
        {
            var layout = new SceneObject("Layout").Add<UILayout>();
            layout.Object.Add<UIRect>().SizeDelta = new(300);
            (layout.type, layout.spacing, layout.padding) = (type, 5, new(0, 10, 3, 20));
            var (first, second) = (Row(layout.Object, 100), Row(layout.Object, 50));
            (first.Object.Add<Margin>().top, first.Object.Get<Margin>()!.left, first.Object.Get<Margin>()!.bottom) = (4, 8, 6);
            (second.Object.Add<Margin>().left, second.Object.Get<Margin>()!.right) = (2, 0);
            if (order == "add")
                layout.Add(first);
            layout.Add(second);
            if (order == "insert")
                layout.Insert(first);
            layout.ArrangeChildren();
            Assert.Equal(places, string.Join(" ", layout.rectChildren.Select(row => $"{row.AnchoredPosition.X},{row.AnchoredPosition.Y}")));
            Assert.Equal(length, layout.contentSize);
            layout.Clear();
            Assert.Equal(layout.padding.Along((int)type), layout.contentSize);
        }
    }

    [Fact]
    public void A_group_keeps_the_room_of_a_row_that_is_switched_off_but_none_around_it()
    {
        var group = content.Add<UIVerticalScrollLayoutGroup>();
        (group.Spacing, group.Padding) = (5, new(10, 10, 10, 10));
        group.Rect.SetSize(0, 200);
        var rows = new[] { Row(content, 40), Row(content, 40), Row(content, 40) };
        rows[1].Object.Add<Margin>().top = 7;
        group.Recalculate();
        // Three rows of 40, two gaps of 5, padding of 20 and the margin of 7 make 157; the width
        // is 200 less 20. Switched off, the middle row loses only its margin, which gives 150, and
        // without forced width the rows return to their own 60.
        Assert.Equal((157f, 180f), (group.contentSize, rows[0].Size.X));
        rows[1].Object.Active = false;
        group.childForceExpandWidth = false;
        group.Recalculate();
        Assert.Equal((150f, 60f), (group.contentSize, rows[0].Size.X));
    }

    static UIRect Row(SceneObject parent, float length)
    {
        var row = new SceneObject("Row", parent).Add<UIRect>();
        // Anchored at the parent's upper left corner, so positions read as offsets from there,
        // with downwards negative.
        row.AnchorMin = row.AnchorMax = row.Pivot = new Vector2(0, 1);
        row.SizeDelta = parent.Get<UILayout>() == null ? new(60, length) : new(length);
        return row;
    }
}
