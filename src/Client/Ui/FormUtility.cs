using System.Numerics;
using Vantorel.Engine;
using Units = Vantorel.GlobalConstants.FormUtilityConstants;

namespace Vantorel;

/// <summary>Small operations that every screen uses.</summary>
public static partial class FormUtility
{
    // The layout is made for 640 x 960 units. Taller screens keep the width and wider ones the height.

    public static Vector2 GetNormalizedScreenSize() => Canvas.LayoutSize(Window.Width, Window.Height);

    public static Vector2 GetNormalizedSafeArea() => Canvas.LayoutSize(Window.SafeArea.Z, Window.SafeArea.W);

    /// <summary>How many pixels a length of the layout takes.</summary>
    public static float ConvertGuiResolutionToRealResolution(float in_guiResolution) => in_guiResolution * Window.Height / GetNormalizedScreenSize().Y;

    // Scene objects

    public static void SetLayer(int layer, SceneObject top)
    {
        top.Layer = layer;
        foreach (var child in top.Children)
            SetLayer(layer, child);
    }

    /// <summary>The object's component of that class; it gets one when it has none.</summary>
    public static T AddComponent<T>(SceneObject to) where T : Component, new() => to.Get<T>() ?? to.Add<T>();

    /// <summary>Lets the pointer through everything here and below.</summary>
    public static void SwitchOffRaycastTarget(SceneObject? top)
    {
        var graphics = new List<Graphic>();
        top?.GetAllBelow(graphics, inactiveToo: true);
        foreach (var graphic in graphics)
            graphic.PointerTarget = false;
    }

    // Durations in seconds

    /// <summary>The largest unit and the next one, even when there is none of the second.</summary>
    public static string FormatSecondsForShield(int seconds)
    {
        var time = new Duration(seconds);
        return Math.Abs(seconds) switch
        {
            >= Duration.Week => $"{seconds / Duration.Week}{Units.w} {time.Days % 7}{Units.d}",
            >= Duration.Day => $"{time.Days}{Units.d} {time.Hours}{Units.h}",
            >= Duration.Hour => $"{time.Hours}{Units.h} {time.Minutes}{Units.m}",
            >= Duration.Minute => $"{time.Minutes}{Units.m} {time.Seconds}{Units.s}",
            _ => $"{time.Seconds}{Units.s}",
        };
    }

    /// <summary>The largest unit, and the next one if there is any of it. Nothing is written for no time at all.</summary>
    public static string FormatSecondsTwoMaxNoZeros(int seconds, bool fullName, bool includeSeconds)
    {
        var time = new Duration(seconds);
        var days = Piece(time.Days, TimeMemberType.day, Units.d);
        var hours = Piece(time.Hours, TimeMemberType.hour, Units.h);
        var minutes = Piece(time.Minutes, TimeMemberType.minute, Units.m);
        var rest = includeSeconds ? Piece(time.Seconds, TimeMemberType.second, Units.s) : "";
        var (first, second) = days != "" ? (days, hours) : hours != "" ? (hours, minutes) : (minutes, rest);
        return first == "" ? second : second == "" ? first : first + " " + second;

        string Piece(int count, TimeMemberType type, string unit) =>
            count <= 0 ? "" : fullName ? L10N.GetPluralOfTimeMemberTypeEnum(count, type) : $"{count}{unit}";
    }

    /// <summary>All units from the largest one down to seconds, those without any too.</summary>
    /// <param name="returnThree">At most three: with days there are no seconds, without days no zeros between.</param>
    public static string FormatSeconds(int seconds, bool returnThree, bool shortTimeNames)
    {
        var time = new Duration(seconds);
        var hasDays = time.Days != 0;
        var hasHours = time.Hours != 0 || hasDays;
        var hasMinutes = time.Minutes != 0 || hasHours;
        var text = "";
        if (hasDays)
            text += DayPiece(time.Days, shortTimeNames);
        if (hasHours)
            text += Piece(time.Hours, Units.h, Units.hrsp) + " ";
        if (hasDays && returnThree)
            return text + Piece(time.Minutes, Units.m, Units.minp);
        if (hasMinutes)
            text += Piece(time.Minutes, Units.m, Units.minp) + " ";
        return text + Piece(time.Seconds, Units.s, Units.secp);

        string Piece(int count, string unit, string word) => shortTimeNames ? $"{count}{unit}" : $"{count} {word}";
    }

    /// <summary>Only units of which there are any. A blank stands after each but the seconds, the last one too.</summary>
    /// <param name="returnThree">With days there are no seconds.</param>
    public static string FormatSecondsWithoutZeros(int seconds, bool returnThree, bool shortTimeNames)
    {
        var time = new Duration(seconds);
        var isShort = returnThree && time.Days != 0;
        var text = time.Days != 0 ? DayPiece(time.Days, shortTimeNames) : "";
        if (time.Hours != 0)
            text += shortTimeNames ? $"{time.Hours}{Units.h} " : $"{time.Hours} {(seconds / Duration.Hour == 1 ? Units.hour : Units.hrsp)} ";
        if (time.Minutes != 0)
            text += shortTimeNames ? $"{time.Minutes}{Units.m}{(isShort ? "" : " ")}" : $"{time.Minutes} {Units.minp} ";
        if (time.Seconds != 0 && !isShort)
            text += shortTimeNames ? $"{time.Seconds}{Units.s}" : $"{time.Seconds} {Units.secp}{(returnThree ? "" : " ")}";
        return text;
    }

    static string DayPiece(int days, bool shortTimeNames) =>
        shortTimeNames ? $"{days}{Units.d} "
        : days == 1 ? Units.day + " "
        : $"{days} {L10N.GetPluralizedWithoutDigitalValue(Units.days, StringUtils.TextForm(days))} ";

    readonly record struct Duration(int All)
    {
        public const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;

        public int Days => All / Day;
        public int Hours => All % Day / Hour;
        public int Minutes => All % Hour / Minute;
        public int Seconds => All % Minute;
    }
}
