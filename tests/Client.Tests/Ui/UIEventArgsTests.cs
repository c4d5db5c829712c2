/*
 * Checks how the parameters of UI events are read. The readers take any event, return whether the
 * value could be read and hand it out through out parameters, so callers must look at the answer
 * before they use the value.
 */
namespace Vantorel.Tests;

public sealed class UIEventArgsTests
{
    /// <summary>
    /// The number 12 and the text "12" read alike. What is no number, or null, gives false and -1.
    /// </summary>
    [Theory]
    [InlineData("12", true, 12)]
    [InlineData(12, true, 12)]
    [InlineData("abc", false, -1)]
    [InlineData(null, false, -1)]
    public void A_number_is_read_from_the_text_of_the_parameter(object? param, bool isNumber, int value) =>
        Assert.Equal((isNumber, value), (UIEventArgsWithObj.GetParamInt(new UIEventArgsWithObj(null, param), out var read), read));

    [Fact]
    public void What_is_not_there_is_told_by_the_answer()
    {
        // A plain event carries no parameter and is refused like a wrong one, without an
        // exception.
        Assert.False(UIEventArgsWithObj.GetParamInt(new UIEventArgs(null), out var number));
        Assert.Equal(-1, number);
        Assert.True(UIEventArgsWithObj.GetParamBool(new UIEventArgsWithObj(null, "true"), out var flag) && flag);
        // A 1 does not pass for true, although the text "true" does.
        Assert.False(UIEventArgsWithObj.GetParamBool(new UIEventArgsWithObj(null, 1), out _));
        Assert.True(UIEventArgsWithObj.GetParamFloat(new UIEventArgsWithObj(null, 0.5f), out var part) && part == 0.5f);
    }

    [Fact]
    public void A_record_with_another_number_of_parameters_is_refused()
    {
        var three = new UIEventArgsWithObjects(null, "title", "message", "button");
        Assert.True(UIEventArgsWithObjects.GetMessageBoxArguments(three, out var title, out _, out string button));
        Assert.Equal(("title", "button"), (title, button));
        // Five parameters fit neither the short form with three nor the full one with six, so
        // nothing is read.
        Assert.False(UIEventArgsWithObjects.GetMessageBoxArguments(new UIEventArgsWithObjects(null, "a", "b", "c", "d", "e"), out _, out _, out string _));
        var full = new UIEventArgsWithObjects(null, "title", "message", 1, 2, "YesClose", "go");
        Assert.True(UIEventArgsWithObjects.GetMessageBoxArguments(full, out _, out _, out _, out _, out UIFormMessageBox.ButtonsSetup buttons, out _));
        // The buttons came as the text "YesClose" and are turned into the enum value of that name.
        Assert.Equal(UIFormMessageBox.ButtonsSetup.YesClose, buttons);
    }

    /// <summary>
    /// The first text is empty and the second is "b", so only the first of the two flags decides
    /// the result.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void An_empty_text_counts_only_where_it_may(bool firstCanBeEmpty, bool isRead) =>
        Assert.Equal(isRead, UIEventArgsWithObjects.GetTwoStringArguments(new UIEventArgsWithObjects(null, "", "b"), out _, out _, firstCanBeEmpty, false));
}
