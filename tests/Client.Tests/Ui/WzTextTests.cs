/*
 * Checks how a label turns the game's mark-up into shown text, and the helpers that format
 * durations and pick font sizes. The constructor stops the server clock at a known second before
 * it makes the label, so that times come out the same on every run. Tests write the label's text
 * and read back the formatted result; those about running times move the clock by hand and then
 * run frames, in which the label refreshes itself.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>The game's own mark-up, and what a label does with it.</summary>
public sealed class WzTextTests : FormTest
{
    /// <summary>
    /// Counted in seconds, while ServerTime gives milliseconds, hence the factor of 1000 wherever
    /// the clock is set.
    /// </summary>
    const int Now = 1_767_225_600;

    readonly WzText label;

    public WzTextTests()
    {
        RulesContext.Client.ServerTime = () => Now * 1000L;
        label = new SceneObject("Label", UIFormManager.Instance.GetActiveCanvas().Object).Add<WzText>();
    }

    /// <summary>
    /// Times are measured against Now: 1767229260 is 3660 seconds later, so "in 1h 1m", and
    /// 1767225540 is 60 earlier, so "1m ago". Zero and words that are no number give nothing, which
    /// leaves just the space between them. In the nested row the first ## ends the time and the
    /// second the colour. A colour that is never closed stays as typed.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("it\u00B4s", "its")]
    [InlineData("#Rred## and #zwhite##", "<color=#FF0000FF>red</color> and <color=#FFFFFFFF>white</color>")]
    [InlineData("#Gtwo\nlines##", "<color=#4FB90FFF>two\nlines</color>")]
    [InlineData("#Ropen", "#Ropen")]
    [InlineData("in 90[t]", "in 1m 30s")]
    [InlineData("in [t]", "in ")]
    [InlineData("<sprite=minerals> <sprite=redmin>", "<sprite name=minerals> <sprite=redmin>")]
    [InlineData("#@1767229260##", "in 1h 1m")]
    [InlineData("#@1767225540##", "1m ago")]
    [InlineData("#@1767225630##", "in 30s")]
    [InlineData("#B#@1767229200####", "<color=#48A2FFFF>in 1h</color>")]
    [InlineData("#@0## #@soon##", " ")]
    public void Mark_up_is_written_out(string given, string shown)
    {
        label.text = given;
        Assert.Equal(shown, label.text);
        Assert.Equal(given, label.UnformattedText);
    }

    [Theory]
    [InlineData("<sprite name=gem>")]
    [InlineData("#Rred## #@1767229200## 90[t]")]
    [InlineData("<color=#FF0000>x</color>##")]
    public void What_players_write_is_shown_as_typed(string typed)
    {
        // With mark-up off the raw text is measured as it stands. This width is the yardstick: had
        // any of the typed tags been obeyed later, the text would come out at another width.
        label.Label.TakesMarkUp = false;
        label.text = "";
        label.Label.Text = typed;
        var width = label.GetTextWidth();
        label.Label.TakesMarkUp = true;

        // Within a text of ours, and alone
        label.text = $"#G{WzText.AsTyped(typed)}##";
        Assert.Equal(width, label.GetTextWidth(), 0.01);
        label.Plain = true;
        label.text = typed;
        Assert.Equal((typed, width), (label.text, label.GetTextWidth()));
    }

    [Fact]
    public void Small_print_grows_while_the_window_is_narrowed()
    {
        label.fontSize = 10;
        Assert.Equal(10, label.fontSize);
        // The label reports the enlarged size, yet keeps the one it was given: back at the old
        // window size it is 10 again.
        Window.Resize(360, 640);
        Frames(2);
        Assert.InRange(label.fontSize, 12, 16);
        Window.Resize(640, 960);
        Frames(2);
        Assert.Equal(10, label.fontSize);
    }

    [Fact]
    public void A_grey_label_has_one_colour()
    {
        label.text = "#Rred##";
        // Grey takes the colour tags out of the formatted text. The given text is kept, so
        // switching back restores them.
        label.GrayScale = true;
        Assert.Equal("red", label.text);
        label.GrayScale = false;
        Assert.Equal("<color=#FF0000FF>red</color>", label.text);
    }

    [Fact]
    public void Times_count_while_the_label_is_seen()
    {
        var passed = 0;
        label.TimeBecameInThePast.Subscribe(_ => passed++);
        label.SetEmptyTimeFormatStrings();
        label.TimeFormat = TimeFormatType.DHMS;
        label.text = $"#@{Now + 2}##";
        Assert.Equal("2s", label.text);
        for (var second = 1; second <= 4; second++)
        {
            // A fresh variable for each pass, so that the clock set here keeps the second of its
            // own pass.
            var now = Now + second;
            RulesContext.Client.ServerTime = () => now * 1000L;
            Frames(11);
        }
        // The time was 2 seconds ahead and is now 2 seconds past. With the format strings emptied
        // both read "2s".
        Assert.Equal("2s", label.text);
        Assert.InRange(passed, 2, 4);
        // A hidden label is not refreshed: 97 seconds past would otherwise read differently.
        label.Object.Active = false;
        RulesContext.Client.ServerTime = () => (Now + 99) * 1000L;
        Frames(20);
        Assert.Equal("2s", label.text);
    }

    /// <summary>Whoever hears it may rebuild the screen that is just being written, and must not stop the others' clocks.</summary>
    [Fact]
    public void A_passed_time_is_told_once_and_late_in_the_frame()
    {
        Frames(15);
        var passed = 0;
        // The listener counts and then throws. The second call and the new text below show that an
        // exception does not end the label's refreshing.
        label.TimeBecameInThePast.Subscribe(_ => throw new InvalidOperationException($"heard {++passed}"));
        label.text = $"#@{Now - 60}##";
        // Setting the text does not call listeners on the spot; they hear of it in a later frame.
        Assert.Equal(0, passed);
        Frames(3);
        Assert.Equal(1, passed);
        RulesContext.Client.ServerTime = () => (Now + 60) * 1000L;
        Frames(11);
        Assert.Equal(("2m ago", 2), (label.text, passed));
    }

    /// <summary>Labels may leave while all are counted on, and none is passed over.</summary>
    [Fact]
    public void A_label_that_goes_does_not_stop_the_next_one()
    {
        var second = new SceneObject("Second", label.Object.Parent).Add<WzText>();
        // The first label switches itself off while the labels are being gone through; the second
        // must still reach 120 seconds, "2m ago".
        label.TimeBecameInThePast.Subscribe(static one => one.Object.Active = false);
        label.text = second.text = $"#@{Now - 60}##";
        Frames(2);
        RulesContext.Client.ServerTime = () => (Now + 60) * 1000L;
        Frames(11);
        Assert.Equal("2m ago", second.text);
    }

    [Fact]
    public void What_is_said_of_the_label_itself_wins_until_another_style_is_chosen()
    {
        var (title, small) = (Resources.Load<WzFontStyle>("title")!, Resources.Load<WzFontStyle>("small")!);
        label.WzFontStyle = title;
        (label.fontSize, label.color) = (33, new(1, 0, 0, 1));
        Assert.Equal((33, new(1, 0, 0, 1), title.OutlinePreset), (label.Label.FontSize, label.Label.Color, label.Label.Material));
        label.WzFontStyle = small;
        Assert.Equal((small.FontSize, small.Color, null), (label.Label.FontSize, label.Label.Color, label.Label.Material));
    }

    /// <summary>Letters are joined; Latin words and numbers run against the rest.</summary>
    [Theory]
    [InlineData("بيت", "\uFE91\uFEF4\uFE96")]
    [InlineData("لا", "\uFEFB")]
    [InlineData("بيت abc", "\uFE91\uFEF4\uFE96 cba")]
    public void Arabic_is_prepared_for_its_direction(string given, string shown)
    {
        // Drawn from right to left, a Latin word has to be stored backwards to be read properly,
        // so "abc" becomes "cba".
        label.ForceRTL = true;
        label.text = given;
        Assert.Equal(shown, label.text);
    }

    [Theory]
    [InlineData(25, 30)]
    [InlineData(30, 30)]
    [InlineData(41, null)]
    public void The_smallest_entry_that_is_large_enough_serves_a_size(float size, int? entry)
    {
        // The entries are out of order on purpose of the check: 25 must find 30, not the 40 that
        // comes first. An equal size fits, and beyond the largest there is null.
        var table = new WzFontBestFitTable { SizeToPresetMaps = [new() { size = 40 }, new() { size = 20 }, new() { size = 30 }] };
        Assert.Equal(entry, table.GetMap(size)?.size);
    }

    /// <summary>
    /// From a minute up two units are shown, the second even at zero: 604800 seconds are 7 days,
    /// "1w 0d".
    /// </summary>
    [Theory]
    [InlineData(59, "59s")]
    [InlineData(60, "1m 0s")]
    [InlineData(86400, "1d 0h")]
    [InlineData(604800, "1w 0d")]
    public void A_shield_shows_the_next_unit_even_when_there_is_none_of_it(int seconds, string shown) =>
        Assert.Equal(shown, FormUtility.FormatSecondsForShield(seconds));

    /// <summary>
    /// 86405 seconds are a day and 5 seconds. Cut to three units this loses the seconds; 3605 has
    /// just three units and keeps them.
    /// </summary>
    [Theory]
    [InlineData(86405, false, "1 day 0 hours 0 minutes 5 seconds")]
    [InlineData(86405, true, "1 day 0 hours 0 minutes")]
    [InlineData(3605, true, "1 hours 0 minutes 5 seconds")]
    public void Long_durations_keep_zeros_between(int seconds, bool returnThree, string shown) =>
        Assert.Equal(shown, FormUtility.FormatSeconds(seconds, returnThree, shortTimeNames: false));

    /// <summary>
    /// The space after the last unit is part of the result.
    /// </summary>
    [Theory]
    [InlineData(3600, "1 hour ")]
    [InlineData(7200, "2 hours ")]
    public void Without_zeros_an_hour_is_one_hour(int seconds, string shown) =>
        Assert.Equal(shown, FormUtility.FormatSecondsWithoutZeros(seconds, returnThree: false, shortTimeNames: false));
}
