/*
 * Carries a list of untyped values with an event and unpacks it by position into typed out
 * parameters. Each reader first has Of check the kind of event and the exact number of values,
 * then takes texts, flags and enum members through Text, Flag and Member. The order in which the
 * sender lists the values is therefore a contract with the reader. The out parameters are filled
 * even when the answer is false, so a handler must look at the result first.
 */
namespace Vantorel;

/// <summary>
/// An event with any number of parameters. Whoever reads it says how many it must have; with another number, or with one that is not
/// what it should be, the answer is false.
/// </summary>
[Given]
public sealed class UIEventArgsWithObjects(UIForm? sender, params object?[]? parameters) : UIEventArgs(sender)
{
    public object?[]? parameters = parameters;

    public static bool GetMessageBoxArguments(UIEventArgs? args, out string title, out string message, out object? yesCallbackParam,
        out object? noCallbackParam, out UIFormMessageBox.ButtonsSetup buttonsMode, out string yesButtonText)
    {
        // The order is title, message, yes parameter, no parameter, buttons mode, yes text. Five
        // values, or seven, read as none at all.
        var given = Of(args, 6);
        (title, message, yesCallbackParam, noCallbackParam, yesButtonText) = (Text(given, 0), Text(given, 1), given?[2], given?[3], Text(given, 5));
        var isMode = Member(given, 4, out buttonsMode);
        // An unreadable mode becomes YesNo, but the result stays false.
        buttonsMode = isMode ? buttonsMode : UIFormMessageBox.ButtonsSetup.YesNo;
        return isMode && title != "" && message != "" && yesCallbackParam != null && noCallbackParam != null && yesButtonText != "";
    }

    public static bool GetMessageBoxArguments<T>(UIEventArgs? args, out string title, out string msg, out string button, out T yesParam) where T : struct, Enum
    {
        var given = Of(args, 4);
        (title, msg, button) = (Text(given, 0), Text(given, 1), Text(given, 2));
        return Member(given, 3, out yesParam) && title != "" && msg != "" && button != "";
    }

    public static bool GetMessageBoxArguments<T>(UIEventArgs? args, out string p1, out string p2, out T p3) where T : struct, Enum
    {
        var given = Of(args, 3);
        (p1, p2) = (Text(given, 0), Text(given, 1));
        return Member(given, 2, out p3) && p1 != "" && p2 != "";
    }

    public static bool GetMessageBoxArguments(UIEventArgs? args, out string p1, out string p2, out string p3)
    {
        var given = Of(args, 3);
        (p1, p2, p3) = (Text(given, 0), Text(given, 1), Text(given, 2));
        return p1 != "" && p2 != "" && p3 != "";
    }

    public static bool GetMessageBoxArguments(UIEventArgs? args, out string p1, out string p2, out string p3, out bool p4, out string p5)
    {
        var given = Of(args, 5);
        (p1, p2, p3, p5) = (Text(given, 0), Text(given, 1), Text(given, 2), Text(given, 4));
        // The last text, p5, is not checked: it may be empty and the answer still be true.
        return Flag(given, 3, out p4) && p1 != "" && p2 != "" && p3 != "";
    }

    public static bool GetMessageBoxArguments(UIEventArgs? args, out string p1, out string p2, out string p3, out bool p4)
    {
        var given = Of(args, 4);
        (p1, p2, p3) = (Text(given, 0), Text(given, 1), Text(given, 2));
        return Flag(given, 3, out p4) && p1 != "" && p2 != "" && p3 != "";
    }

    public static bool GetMessageBoxArguments(UIEventArgs? args, out string p1, out bool p2)
    {
        var given = Of(args, 2);
        p1 = Text(given, 0);
        return Flag(given, 1, out p2) && p1 != "";
    }

    public static bool GetTArgument<T>(UIEventArgs? args, out T p1) where T : struct, Enum => Member(Of(args, 1), 0, out p1);

    public static bool GetTwoTArguments<T>(UIEventArgs? args, out T? p1, out T? p2)
    {
        var given = Of(args, 2);
        (p1, p2) = (given?[0] is T first ? first : default, given?[1] is T second ? second : default);
        // Both must be of type T, and null never is. With T as string, "a" and 5 give "a", null
        // and false.
        return given is [T, T];
    }

    public static bool GetTwoStringArguments(UIEventArgs? args, out string p1, out string p2, bool p1CanBeEmpty, bool p2CanBeEmpty)
    {
        var given = Of(args, 2);
        (p1, p2) = (Text(given, 0), Text(given, 1));
        // The null check matters when both texts may be empty: without it, a wrong number of
        // values would pass as two empty texts.
        return given != null && (p1CanBeEmpty || p1 != "") && (p2CanBeEmpty || p2 != "");
    }

    /// <summary>
    /// Null stands for every mismatch: no args, another kind of event, a null array or another
    /// length. After it, an index below count can't run out of range, so a reader that takes one
    /// more value must raise its count too.
    /// </summary>
    static object?[]? Of(UIEventArgs? args, int count) => args is UIEventArgsWithObjects { parameters: { } given } && given.Length == count ? given : null;

    static string Text(object?[]? given, int index) => StringUtils.TextForm(given?[index]);

    /// <summary>
    /// Parsed from text, without regard to case; value is false when that fails, so the result must
    /// be read with it.
    /// </summary>
    static bool Flag(object?[]? given, int index, out bool value) => bool.TryParse(Text(given, index), out value);

    static bool Member<T>(object?[]? given, int index, out T value) where T : struct, Enum => EnumUtils.TryParse(Text(given, index), out value);
}
