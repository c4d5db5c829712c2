/*
 * Turns numbers into a PropertyText: the finished text, the raw numbers for a widget that counts,
 * and the format that joins them. Each converter builds a format with numbered places, lets Wrap
 * set it into a parent text if there is one, and has Fill put the digits in. The variants with
 * green take the next level's full value, work out the gain themselves and fall back to the plain
 * variant when there is none. PropertyValues calls the converters, while LuaLineData builds its
 * own formats and uses only Fill and Seconds.
 */
using System.Globalization;
using static Vorrak.InfoSetup.InfoData;

namespace Vorrak;

/// <summary>
/// Writes the numbers of a card, and behind them in green what the next level adds. A unit ("%", " m", " s") stands behind every number; a count of targets
/// behind the value: "50 x3 +10".
/// </summary>
static class PropertyFormats
{
    // Short, so that it fits "1" as well as "1.5".
    public static string Seconds => " " + GlobalConstants.FormUtilityConstants.s;

    /// <summary>
    /// The text holds a place for the number; filling it with nothing leaves the unit to append.
    /// </summary>
    public static string Metres => Fill(GlobalConstants.CardPropertiesConstants.MetresFormat, "");

    /// <param name="parentOneParamFormatStr">A text with a place for the number.</param>
    public static PropertyText ConvertToStringIntValue(int value, string unit = "", int multipleTargets = 0, string? parentOneParamFormatStr = null)
    {
        // The count belongs to the format, not to the counted numbers: 50 with three targets gives
        // "{0} x3", and only the 50 can run.
        var format = Wrap("{0}" + unit + Times(multipleTargets), parentOneParamFormatStr);
        return new(Fill(format, L10N.ToDigitNumber(value)), new() { Result = true, FloorToIntAll = true, ToDigitNumbers = true, Value1 = value }, format);
    }

    /// <summary>
    /// The upgrade is the next level's whole value, not the gain: 100 and 110 give "100#G+10##".
    /// </summary>
    public static PropertyText ConvertToStringIntValuePlusGreen(int value, int upgrade, string unit = "", int multipleTargets = 0,
        string? parentOneParamFormatStr = null)
    {
        var delta = Round(upgrade - value);
        if (delta == 0)
            return ConvertToStringIntValue(value, unit, multipleTargets, parentOneParamFormatStr);
        var count = Times(multipleTargets);
        // The space is added only behind a count, giving "50 x3 #G+10##"; without a count the gain
        // follows the value directly.
        var format = Wrap("{0}" + unit + count + (count == "" ? "" : " ") + "#G+{1}" + unit + "##", parentOneParamFormatStr);
        return new(Fill(format, L10N.ToDigitNumber(value), L10N.ToDigitNumber(delta)),
            new() { Result = true, FloorToIntAll = true, ToDigitNumbers = true, Value1 = value, Value2 = delta }, format);
    }

    public static PropertyText ConvertToStringFloatValue(float value, string unit = "", string? parentOneParamFormatStr = null)
    {
        // With neither unit nor parent the format stays null, which tells readers of PropertyText
        // that the text is the number alone.
        var format = unit == "" ? parentOneParamFormatStr : Wrap("{0}" + unit, parentOneParamFormatStr);
        var text = L10N.ToDigitNumber(value);
        return new(format == null ? text : Fill(format, text), new() { Result = true, ToDigitNumbers = true, Value1 = value }, format);
    }

    public static PropertyText ConvertToStringFloatValuePlusGreen(float value, float upgrade, string unit = "")
    {
        // Rounded before the subtraction, so that the gain is measured from the same number that
        // is written.
        value = Round(value);
        var delta = Round(upgrade - value);
        if (delta == 0)
            return ConvertToStringFloatValue(value, unit);
        var format = "{0}" + unit + "#G+{1}" + unit + "##";
        return new(Fill(format, L10N.ToDigitNumber(value), L10N.ToDigitNumber(delta)),
            new() { Result = true, ToDigitNumbers = true, Value1 = value, Value2 = delta }, format);
    }

    /// <summary>What lies between two numbers.</summary>
    public static PropertyText ConvertToStringTwoIntValuesFormatMinus(int value, int value2, string unit = "", int multipleTargets = 0,
        string? parentOneParamFormatStr = null)
    {
        // The unit stands behind both ends: 10 and 20 with "%" read "10%-20%".
        var format = Wrap("{0}" + unit + "-{1}" + unit + Times(multipleTargets), parentOneParamFormatStr);
        return new(Fill(format, L10N.ToDigitNumber(value), L10N.ToDigitNumber(value2)),
            new() { Result = true, FloorToIntAll = true, ToDigitNumbers = true, Value1 = value, Value2 = value2 }, format);
    }

    public static PropertyText ConvertToStringTwoIntValuesFormatMinusPlusGreenFormatSlash(int value, int value2, int upgrade, int upgrade2, string unit = "",
        int multipleTargets = 0, string? parentOneParamFormatStr = null)
    {
        var (delta, delta2) = (Round(upgrade - value), Round(upgrade2 - value2));
        // One changed end is enough to show both gains, so 10-20 growing to 10-25 reads
        // "10-20#G+0/5##".
        return delta == 0 && delta2 == 0 ? ConvertToStringTwoIntValuesFormatMinus(value, value2, unit, multipleTargets, parentOneParamFormatStr)
            : GetTwoParamsGreen(value, value2, delta, delta2, unit, multipleTargets, parentOneParamFormatStr);
    }

    /// <summary>
    /// Takes gains already worked out, unlike the methods above, which take the next level's
    /// values. The unit is written once behind the range, and only the first two numbers are marked
    /// for flooring.
    /// </summary>
    public static PropertyText GetTwoParamsGreen(int value, int value2, float delta, float delta2, string unit = "", int multipleTargets = 0,
        string? parentOneParamFormatStr = null)
    {
        var count = Times(multipleTargets);
        var format = Wrap("{0}-{1}" + unit + count + (count == "" ? "" : " ") + "#G+{2}/{3}" + unit + "##", parentOneParamFormatStr);
        return new(Fill(format, L10N.ToDigitNumber(value), L10N.ToDigitNumber(value2), L10N.ToDigitNumber(delta), L10N.ToDigitNumber(delta2)),
            new()
            {
                Result = true,
                ToDigitNumbers = true,
                FloorToInt1 = true,
                FloorToInt2 = true,
                Value1 = value,
                Value2 = value2,
                Value3 = delta,
                Value4 = delta2,
            }, format);
    }

    public static PropertyText GetXCountFormat(int value) =>
        ConvertToStringIntValue(value, parentOneParamFormatStr: GlobalConstants.DialogStrings.XCountFormat);

    /// <summary>A format whose places are all given.</summary>
    public static string Fill(string format, params ReadOnlySpan<string> numbers)
    {
        // Places are replaced one by one, so other braces in a text do no harm, as they would in
        // string.Format. A number without a place is dropped; LuaLineData counts on this when it
        // passes a gain of zero to a format that has only {0}.
        for (var i = 0; i < numbers.Length; i++)
            format = format.Replace(string.Create(CultureInfo.InvariantCulture, $"{{{i}}}"), numbers[i]);
        return format;
    }

    /// <summary>
    /// One target still gives " x1"; zero and below give nothing, which the callers test for to
    /// decide on a space.
    /// </summary>
    static string Times(int targets) => targets >= 1 ? string.Create(CultureInfo.InvariantCulture, $" x{targets}") : "";

    /// <summary>
    /// Puts the whole format where the parent has {0}. Later places such as {1} survive inside it
    /// and are filled afterwards, so the parent itself should use only {0}.
    /// </summary>
    static string Wrap(string format, string? parent) => string.IsNullOrEmpty(parent) ? format : parent.Replace("{0}", format);
}
