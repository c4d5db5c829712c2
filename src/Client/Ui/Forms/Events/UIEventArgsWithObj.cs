/*
 * Carries one untyped object with an event and lets a handler read it as the type it expects. The
 * readers go through GetParameter, so null args, another kind of event and a null parameter all
 * fail alike. Numbers, flags and enums are parsed from the object's text form, while the struct
 * and class readers test its own type.
 */
using System.Globalization;

namespace Vantorel;

/// <summary>An event with one parameter. Reading it never fails: the answer is false, and the value that of "nothing".</summary>
public sealed class UIEventArgsWithObj(UIBase? sender, object? param) : UIEventArgs(sender)
{
    public object? param = param;

    public static object? GetParameter(UIEventArgs? args) => (args as UIEventArgsWithObj)?.param;

    public static bool GetParamInt(UIEventArgs? args, out int value)
    {
        var isNumber = int.TryParse(TextOf(args), NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
        // A failed TryParse leaves 0, which is replaced by -1. As -1 can also be sent, only the
        // result tells the two apart.
        value = isNumber ? value : -1;
        return isNumber;
    }

    public static bool GetParamFloat(UIEventArgs? args, out float value)
    {
        var isNumber = float.TryParse(TextOf(args), NumberStyles.Float, CultureInfo.InvariantCulture, out value);
        value = isNumber ? value : -1;
        return isNumber;
    }

    [Given] public static bool GetParamString(UIEventArgs? args, out string? value) => (value = TextOf(args)) != null;

    public static bool GetParamBool(UIEventArgs? args, out bool value) => bool.TryParse(TextOf(args), out value);

    public static bool GetParamEnum<T>(UIEventArgs? args, out T value) where T : struct, Enum => EnumUtils.TryParse(TextOf(args) ?? "", out value);

    /// <summary>A boxed value of exactly that type.</summary>
    public static bool GetParamStruct<T>(UIEventArgs? args, out T value) where T : struct
    {
        // Unboxing converts nothing: a boxed int 5 asked for as long gives false and 0.
        value = GetParameter(args) is T given ? given : default;
        return GetParameter(args) is T;
    }

    public static bool GetParamT<T>(UIEventArgs? args, out T? value) where T : class
    {
        value = GetParameter(args) as T;
        return value != null;
    }

    static string? TextOf(UIEventArgs? args) => GetParameter(args) is { } given ? StringUtils.TextForm(given) : null;
}
