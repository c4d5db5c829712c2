/*
 * Rewrites a label's text into engine mark-up by running several passes over one string, most of
 * them entered only when their marker occurs. Write drives the chain: the generated patterns find
 * the tags, while Time, Colored and Icon work out each replacement from the label's settings.
 * Nothing is kept between calls; the two returned flags say whether stamps were found and whether
 * one has been reached.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The game's own mark-up: "#@1767225600##" counts to that second of the server's clock, "90[t]" is a duration, "#R...##" colours a
/// text, "&lt;sprite=minerals&gt;" shows an icon. The order in which these are read is part of it: a colour can stand around a time.
/// </summary>
static partial class WzTextFormat
{
    /// <summary>The colour of prices that can't be paid.</summary>
    const string Orange = "O";

    const int Minute = 60;

    /// <summary>Puts a text into the mark-up that the engine draws.</summary>
    public static (string Text, bool HasTimes, bool HasPassedTime) Write(string text, WzText label)
    {
        var (hasTimes, hasPassedTime) = (false, false);
        text = text.Replace("\u00B4", "");
        if (text.Contains("#@"))
            text = TimeStamp().Replace(text, match =>
            {
                hasTimes = true;
                return Time(match.Groups[1].Value, label, ref hasPassedTime);
            });
        if (label.IsRTL())
            text = RightToLeft.Prepare(text);
        // A bare "[t]" or a number too large for an int gives null, and the whole tag vanishes.
        if (text.Contains("[t]"))
            text = Duration().Replace(text, match => Number(match.Groups[1].Value) is { } seconds
                ? FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true)
                : "");
        if (label.CanColorByTags && text.Contains('#'))
            text = ColorTag().Replace(text, match => label.GrayScale ? match.Groups[2].Value : Colored(match, label.WzFontStyle?.DearColor));
        if (text.Contains("<sprite="))
            text = InlineSprite().Replace(text, match => $"<sprite name={Icon(match.Groups[1].Value, label.GrayScale)}>", count: 1);
        return (text, hasTimes, hasPassedTime);
    }

    /// <summary>
    /// Ask this of the raw text, since Write can turn the tag it looks for into a colour.
    /// </summary>
    public static bool HasDearPrice(string text) => text.Contains('#' + Orange);

    static string Time(string stamp, WzText label, ref bool hasPassed)
    {
        // An unreadable or zero stamp leaves no text, though Write has already set hasTimes for
        // it.
        if (Number(stamp) is not { } at || at == 0)
            return "";
        // With the server at 1000, stamp 940 gives 60 and the past format, 1060 gives -60 and the
        // future one; zero counts as passed. The flag is or-ed so that a later stamp still ahead
        // can't clear it.
        var passed = RulesContext.Client.ServerTimeSec - at;
        hasPassed |= passed >= 0;
        var (own, usual) = passed >= 0
            ? (label.TimeInPast, GlobalConstants.DialogStrings.TimeInPastFormat)
            : (label.TimeInFuture, GlobalConstants.DialogStrings.TimeInFutureFormat);
        return (own == "" ? usual : own).Replace("{0}", Written(Math.Abs(passed), label.TimeFormat));
    }

    /// <summary>
    /// Expects seconds without a sign, which Time ensures. Where seconds depend on Minute, 59 still
    /// includes them and 60 does not.
    /// </summary>
    static string Written(int seconds, TimeFormatType format) => format switch
    {
        // Of the last minute nothing else is left to tell.
        TimeFormatType.DHMSFirstTwoValuesNoZeros => FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: seconds < Minute),
        TimeFormatType.DHMSFirstTwoValuesNoZerosIncludeSeconds => FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true),
        TimeFormatType.DHMSFirstTwoValuesNoZerosFullName => FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: true, includeSeconds: seconds < Minute),
        TimeFormatType.DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds => FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: true, includeSeconds: true),
        TimeFormatType.DHMSNoZeros => FormUtility.FormatSecondsWithoutZeros(seconds, returnThree: false, shortTimeNames: true),
        TimeFormatType.DHMSNoZerosReturnThree => FormUtility.FormatSecondsWithoutZeros(seconds, returnThree: true, shortTimeNames: true),
        TimeFormatType.DHMSNoZerosFullName => FormUtility.FormatSecondsWithoutZeros(seconds, returnThree: false, shortTimeNames: false),
        TimeFormatType.DHMSNoZerosReturnThreeFullName => FormUtility.FormatSecondsWithoutZeros(seconds, returnThree: true, shortTimeNames: false),
        TimeFormatType.DHMS => FormUtility.FormatSeconds(seconds, returnThree: false, shortTimeNames: true),
        TimeFormatType.DHMSReturnThree => FormUtility.FormatSeconds(seconds, returnThree: true, shortTimeNames: true),
        TimeFormatType.DHMSFullName => FormUtility.FormatSeconds(seconds, returnThree: false, shortTimeNames: false),
        TimeFormatType.DHMSReturnThreeFullName => FormUtility.FormatSeconds(seconds, returnThree: true, shortTimeNames: false),
        _ => FormUtility.FormatSecondsForShield(seconds),
    };

    static int? Number(string digits) => int.TryParse(digits, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    static string Colored(Match tag, Vector4? dear)
    {
        var (letter, text) = (tag.Groups[1].Value, tag.Groups[2].Value);
        // Components from 0 to 1 become two hex digits each, cut rather than rounded: 0.5 gives
        // 127, written 7F. An unmapped letter is white, and the label's own colour can replace
        // only O.
        var color = (letter == Orange && dear is { } own ? own : GlobalConstants.WzTextTagsColorMapping.GetValueOrDefault(letter, Vector4.One)) * byte.MaxValue;
        return $"<color=#{(int)color.X:X2}{(int)color.Y:X2}{(int)color.Z:X2}{(int)color.W:X2}>{text}</color>";
    }

    // An icon without a grey twin stays as it is.
    static string Icon(string name, bool grayScale) => grayScale && Sprite.Named(name + "_grayscale") != null ? name + "_grayscale" : name;

    [GeneratedRegex("#@(.+?)##")]
    private static partial Regex TimeStamp();

    [GeneratedRegex(@"(\d*)\[t\]")]
    private static partial Regex Duration();

    /// <summary>
    /// The tag is one letter or underscore, not a digit, and its text ends at the first ##, so
    /// colours can't nest. Singleline lets it span line breaks.
    /// </summary>
    [GeneratedRegex(@"#([^\W\d])(.*?)##", RegexOptions.Singleline)]
    private static partial Regex ColorTag();

    [GeneratedRegex(@"<sprite=(\S+)>")]
    private static partial Regex InlineSprite();
}
