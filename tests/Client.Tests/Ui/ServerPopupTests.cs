/*
 * Checks popups made from server data and from refused connections. Each test shows a popup
 * through App or NetworkHost, lets it open, and then looks at whether it closes, where its button
 * lies or what its texts say.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>What the server has to say, and what a press does.</summary>
public sealed class ServerPopupTests : FormTest
{
    [Theory]
    [InlineData("warning", 0, false)]
    [InlineData("warning", 2, true)]
    [InlineData("info", 0, false)]
    public void Only_a_countdown_that_has_time_answers_by_itself(string type, int seconds, bool answers)
    {
        // With 0 seconds no countdown is sent at all, so the popup has to wait for a press.
        var countdown = seconds > 0 ? new PopupWarningParam { total_time = seconds } : null;
        App.get.ShowPopups([new() { popup_type = type, title = "t", warning_param = countdown, buttons = [new() { text = "b" }] }]);
        Settle();
        // Which of the two forms comes depends on the type, so either will do.
        Assert.NotNull(Shown<UIFormPopup>() ?? Shown<UIFormPopupWarning>());
        Frames(40);
        Assert.Equal(answers, (Shown<UIFormPopup>() ?? Shown<UIFormPopupWarning>()) == null);
    }

    [Fact]
    public void A_very_long_popup_keeps_its_button_on_the_screen()
    {
        // 90 times 33 characters make 2970, and the title is a single word of 80 wide letters that
        // offers no place to break.
        var words = string.Concat(Enumerable.Repeat("The harbour closes for a moment. ", 90));
        App.get.ShowPopups([new() { title = new('M', 80), description = words, localized = true, buttons = [new() { text = "b" }] }]);
        Settle();
        var popup = Shown<UIFormPopup>()!;
        Assert.InRange(PlaceOf(popup.ButtonBottom.Object).Y, 60, 300);
        Assert.InRange(popup.TitleTextSprite.rectTransform.Size.X, 300, 420);
        Click(popup.ButtonBottom.Object);
        Settle();
        Assert.Null(Shown<UIFormPopup>());
    }

    /// <summary>
    /// Built from the enum, so a new reason for a refusal is tested without a change here.
    /// </summary>
    public static TheoryData<ConnectionPopup> Refusals => [.. Enum.GetValues<ConnectionPopup>()];

    [Theory]
    [MemberData(nameof(Refusals))]
    public void Whoever_is_not_let_in_reads_why_in_his_language(ConnectionPopup refusal)
    {
        RulesContext.Client.Config.CurrentLocale = "ru";
        new NetworkHost().ShowConnectionPopup(refusal);
        Settle();
        var popup = Shown<UIFormPopup>()!;
        var words = $"{popup.TitleTextSprite.text} {popup.MessageTextSprite.text} {popup.ButtonBottom.Text}";
        // A Latin letter betrays a text that was not translated. The data folder is taken out
        // first, since a path may hold such letters in any language.
        Assert.DoesNotContain(words.Replace(Device.DataFolder, ""), char.IsAsciiLetter);
    }
}
