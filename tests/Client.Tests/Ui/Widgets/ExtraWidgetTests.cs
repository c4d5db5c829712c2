/*
 * Tests a row menu, a line of stars and a weighted animation on one UIFormExtras, which the
 * constructor opens and lets settle. The tests let frames pass and then read positions, active
 * objects or state names from the scene.
 */
using Vantorel.Engine;
using Mode = Vantorel.UIButtonsMenu.VerticalAlingmentMode;

namespace Vantorel.Tests;

/// <summary>Widgets that no screen wears yet.</summary>
public sealed class ExtraWidgetTests : FormTest
{
    readonly UIFormExtras form;

    public ExtraWidgetTests()
    {
        form = Open<UIFormExtras>();
        Settle();
    }

    [Theory]
    [InlineData(0, null, "level with the top")]
    [InlineData(1, null, "inside")]
    [InlineData(2, null, "level with the bottom")]
    [InlineData(1, Mode.Bottom, "level with the bottom")]
    public void A_menu_stays_within_its_list(int row, Mode? wanted, string where)
    {
        var list = form.List.Object.Get<UIRect>()!;
        var rows = form.List.Content!.Object.Children;
        form.Menu.SetupButtons(rows[row].Get<UIRect>()!, ["a", "b", "c", "d"], form.List, wanted, pinned: true);
        form.Menu.Show();
        Frames(2);
        var (menu, seen) = (Edges(form.Menu.Rect), Edges(list));
        // Four labels are given, but only three buttons may be active.
        Assert.Equal(3, form.Menu.Object.Childrens().Count(one => one.Active && one.Get<UIMenuButton>() != null));
        // Edges less than one unit apart count as level, and the top is compared first.
        Assert.Equal(where, Math.Abs(menu.Top - seen.Top) < 1 ? "level with the top"
            : Math.Abs(menu.Bottom - seen.Bottom) < 1 ? "level with the bottom"
            : "inside");
    }

    [Fact]
    public void Stars_come_one_after_the_other_and_a_reset_stops_them()
    {
        var told = 0;
        form.Stars.ReInit();
        form.Stars.OnAnimationCompleted.Subscribe(_ => told++);
        // One star counts as shown already, so going to three brings in only the second and the
        // third. The first stays hidden because ReInit hid them all.
        form.Stars.SetLastObjectsCount(1);
        form.Stars.UpdateObjects(3);
        Frames(3);
        Assert.Equal([false, true, false], Shown());
        Frames(12);
        Assert.Equal([false, true, true], Shown());
        Assert.Equal(1, told);

        form.Stars.ShowObjects(0, 3);
        Frames(2);
        form.Stars.ReInit();
        Frames(10);
        Assert.Equal([false, false, false], Shown());
        // Five is more than the three stars there are. The two full ones are counted from the
        // right, so the first star is the dim one.
        form.Stars.ShowObjectsWithoutAnimations(5, 2, alpha1LeftToRight: false);
        Assert.Equal([0.65f, 1, 1], form.Stars.Objects.Select(star => star.Color.W));

        IEnumerable<bool> Shown() => form.Stars.Objects.Select(star => star.Object.Active);
    }

    static (float Bottom, float Top) Edges(UIRect rect)
    {
        Span<System.Numerics.Vector3> corners = stackalloc System.Numerics.Vector3[4];
        rect.Corners(corners);
        // Corner 0 is a lower one and corner 2 an upper one.
        return (corners[0].Y, corners[2].Y);
    }

    [Fact]
    public void Chance_goes_on_by_its_weights()
    {
        var dancer = form.Object.Childrens().First(one => one.Name == "Dancer").Get<Animator>()!;
        var (hops, spins, last) = (0, 0, "");
        for (var i = 0; i < 4000; i++)
        {
            Frames(1);
            // Counts entries into a state and not frames, so a state that lasts for many frames
            // adds one.
            if (dancer.StateName() == last)
                continue;
            last = dancer.StateName();
            (hops, spins) = (hops + (last == "Hop" ? 1 : 0), spins + (last == "Spin" ? 1 : 0));
        }
        // The cast keeps the fraction, since whole numbers would turn 7 / 2 into 3. The range is
        // wide because the order is left to chance.
        Assert.InRange((float)hops / spins, 2, 4.5f);
    }
}
