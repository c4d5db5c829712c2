/*
 * Checks the widgets that show amounts: a counter that runs to its number, a bar that fills, a
 * price with its icon and a progress bar. Run moves time on, and the counter's own SmoothTime
 * serves as the measure, so those tests hold for whatever length the widget is set to. The counter
 * and the bar are found on the page, while the price and the progress bar are put together by
 * hand.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class CounterTests : WidgetTest
{
    [Fact]
    public void A_counter_counts_to_its_next_number()
    {
        var counter = Find<UISmoothTextCounter>("Counter");
        var finished = 0;
        counter.Finished.Subscribe(() => finished++);
        // The first number is shown at once and doesn't count as a finished run. Thousands are
        // parted by a no-break space.
        counter.CounterValue = 1000;
        Assert.Equal(("1\u00A0000", 0), (counter.Counter.text, finished));

        counter.Mask = "x{0}";
        counter.CounterValue = 2000;
        Run(counter.SmoothTime / 2);
        // Halfway from 1000 to 2000 is about 1500. The "x" of the mask and the no-break space are
        // taken out first, because int.Parse would fail on them.
        Assert.InRange(int.Parse(counter.Counter.text[1..].Replace("\u00A0", "")), 1400, 1600);
        Run(counter.SmoothTime / 2 + Step);
        Assert.Equal(("x2\u00A0000", 1), (counter.Counter.text, finished));

        // The number already shown starts no run, yet Finished is told at once.
        counter.CounterValue = 2000;
        Assert.Equal(2, finished);
    }

    [Fact]
    public void A_change_that_nobody_saw_is_counted_when_the_counter_is_shown()
    {
        var counter = Find<UISmoothTextCounter>("Counter");
        counter.CounterValue = 10;
        counter.Object.Active = false;
        // While hidden the text stays at 10. Showing the counter starts the run from there, so
        // halfway it has not reached 30.
        counter.CounterValue = 30;
        Assert.Equal("10", counter.Counter.text);
        counter.Object.Active = true;
        Run(counter.SmoothTime / 2);
        Assert.NotEqual("30", counter.Counter.text);
        Run(counter.SmoothTime);
        Assert.Equal("30", counter.Counter.text);
    }

    [Fact]
    public void A_hurried_run_takes_its_part_of_the_time()
    {
        var counter = Find<UISmoothTextCounter>("Counter");
        counter.CounterValue = 0;
        counter.ChangeSpeed(5);
        counter.CounterValue = 100;
        // A fifth of the usual time is enough at speed 5; the two steps more are a margin for the
        // last frame.
        Run(counter.SmoothTime / 5 + 2 * Step);
        Assert.Equal("100", counter.Counter.text);
    }

    [Fact]
    public void The_icon_beside_a_running_number_rests_as_it_was()
    {
        var counter = Find<UISmoothTextCounter>("Counter");
        counter.CounterValue = 0;
        counter.CounterValue = 100;
        Run(0.06);
        Assert.NotEqual(Vector3.One, counter.Icon!.Object.LocalScale);
        Run(1);
        Assert.Equal(Vector3.One, counter.Icon.Object.LocalScale);

        // A number that is set at once ends the run as well.
        counter.CounterValue = 0;
        Run(0.06);
        // Makes the next number count as a first one, which is shown without a run.
        counter.ResetInited();
        counter.CounterValue = 5;
        Run(0.06);
        Assert.Equal(Vector3.One, counter.Icon.Object.LocalScale);
    }

    [Fact]
    public void A_bar_tells_each_whole_number_once()
    {
        var bar = Find<UISmoothScale>("Bar");
        var told = new List<int>();
        // Values are held within the range, so -5 stands at 0. This comes before the event is
        // switched on and is not told.
        bar.SetValue(-5, 0, 3);
        bar.GenerateIntValueChangedOnSmoothEvent = true;
        bar.IntValueChangedOnSmoothCallback.Subscribe(reached => told.Add(reached.Value));
        // The 7 is held at 3. The bar passes 0, 1, 2 and 3 on its way, with the number it starts
        // from told too, and ends full.
        bar.SetValue(7, 0, 3);
        Run(1);
        Assert.Equal([0, 1, 2, 3], told);
        Assert.Equal(1, bar.Sprite!.FillAmount);
    }

    [Fact]
    public void A_price_shows_its_currency_on_the_side_that_was_asked_for()
    {
        var cost = new SceneObject("Cost", Page).Add<UIIconValueCostCounter>();
        cost.CounterGroup = new SceneObject("Group", cost.Object).Add<Row>();
        cost.ValueCounter = new SceneObject("Value", cost.CounterGroup.Object).Add<WzText>();
        cost.Icon = new SceneObject("Icon", cost.Object).Add<Image>();

        cost.SetupCost(new CostValueType(1200, ResourceType.redmin), iconFromRight: false, counterAlignment: TextAnchor.UpperRight);
        Assert.Equal(("1\u00A0200", true), (cost.ValueCounter.text, cost.Icon.Object.Active));
        Assert.Equal(26, cost.Icon.Rect.Size.Y);
        // The group was made before the icon and so stood at index 0. An icon on the left has to
        // come first, which moves the group to 1; the right alignment puts the pivot on the right
        // edge.
        Assert.Equal((1, new Vector2(1, 0.5f)), (cost.CounterGroup.Object.SiblingIndex, cost.Rect.Pivot));

        // Nothing stands for coins, so their amount stands alone.
        cost.SetupTextAndIcon("7", ResourceType.coins);
        Assert.Equal(("7", false), (cost.ValueCounter.text, cost.Icon.Object.Active));
        cost.SetupText("");
        Assert.Equal("", cost.ValueCounter.text);
    }

    /// <summary>
    /// A change of 0.005 is dropped and the width stays at 50, while one of 0.02 is taken over at
    /// once: 0.52 of 100 is 52.
    /// </summary>
    [Theory]
    [InlineData(0.505f, 50)]
    [InlineData(0.52f, 52)]
    public void Trifles_leave_a_progress_bar_as_it_is(float value, float width)
    {
        var bar = new SceneObject("Progress", Page).Add<UIProgressTileMotionHelper>();
        bar.TileImage = new SceneObject("Fill", bar.Object).Add<Image>();
        bar.TileMaterial = Resources.Load<Material>("running-light")!;
        bar.Object.Add<UIRect>().SizeDelta = new Vector2(100, 20);
        bar.Value = 0.5f;
        Run(Step);
        bar.Value = value;
        Assert.Equal(width, bar.TileImage.Rect.Size.X);
        // Zero hides the whole bar instead of leaving an empty one.
        bar.Value = 0;
        Assert.False(bar.Object.Active);
    }
}
