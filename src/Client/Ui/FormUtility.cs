using System.Numerics;
using Vantorel.Engine;
using Units = Vantorel.GlobalConstants.FormUtilityConstants;

namespace Vantorel;

/// <summary>Small operations that every screen uses.</summary>
public static class FormUtility
{
    const int Thousand = 1000;
    const int Million = 1_000_000;
    const int Billion = 1_000_000_000;

    // The layout is made for 640 x 960 units. Taller screens keep the width and wider ones the height.

    public static Vector2 GetNormalizedScreenSize() => Canvas.LayoutSize(Window.Width, Window.Height);

    [Given] public static Vector2 GetNormalizedSafeArea() => Canvas.LayoutSize(Window.SafeArea.Z, Window.SafeArea.W);

    /// <summary>How many pixels a length of the layout takes.</summary>
    [Given] public static float ConvertGuiResolutionToRealResolution(float in_guiResolution) => in_guiResolution * Window.Height / GetNormalizedScreenSize().Y;

    // Scene objects

    public static void SetLayer(int layer, SceneObject top) => ObjectLayer.SetLayerForObject(top, layer, includeChildren: true);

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

    /// <summary>Plays the default clip round and round, if there is one.</summary>
    /// <param name="usePureAnimation">It goes on while the game stands still.</param>
    [Given]
    public static void SetLoopAnimationAndPlay(ClipPlayer player, bool usePureAnimation)
    {
        if (player.Default is not { } clip || player[clip.Name] is not { } state)
            return;
        state.Loop = true;
        player.Play(clip.Name);
        player.Unscaled |= usePureAnimation;
    }

    [Given] public static string UppercaseFirst(string? s) => s.CapitalizeFirstLetter() ?? "";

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

    // Numbers

    /// <summary>A large number as a short one: "1.5 K". Up to a thousand it stands as it is.</summary>
    public static string FormatedDigitsToSeparatoredText(int number) => number switch
    {
        <= Thousand => StringUtils.TextForm(number),
        <= Million => Short(number, Thousand, Units.K),
        <= Billion => Short(number, Million, Units.M),
        _ => Short(number, Billion, Units.B),
    };

    /// <summary>Writes a value into a label, its digits grouped if wanted. Without a value the label keeps its text.</summary>
    [Given]
    public static void ControlFormatedDigitsText(WzText? label, string? value, bool toDigitNumber)
    {
        if (label != null && !string.IsNullOrEmpty(value))
            label.text = toDigitNumber ? L10N.ToDigitNumber(value) : value;
    }

    // Icons. All of these tell whether there was one.

    public static bool SetImageFromAtlas(Image? image, string iconId, bool resizeTargetByNativeSize = false, bool applyCustomPivot = false) =>
        AtlasManager.get.SetupImage(iconId, image, resizeTargetByNativeSize, applyCustomPivot);

    public static bool SetupImageToResourceIcon(ResourceType type, Image? image,
        IReadOnlyDictionary<ResourceType, UIIconValueCostCounter.IconSetup>? iconsSetup = null) =>
        (iconsSetup ?? CurrencyIcons.UIResourcesIconsDefault).TryGetValue(type, out var icon)
            && SetImageFromAtlas(image, icon.IconName, resizeTargetByNativeSize: true);

    public static bool SetupImageToCrystalIcon(CrystalType type, Image? image,
        IReadOnlyDictionary<CrystalType, UIIconValueCostCounter.IconSetup>? iconsSetup = null, bool resizeTargetByNativeSize = false) =>
        (iconsSetup ?? CurrencyIcons.UICrystallsIconsDefault).TryGetValue(type, out var icon)
            && SetImageFromAtlas(image, icon.IconName, resizeTargetByNativeSize);

    /// <summary>Nothing stands for no crystal, and so does an unknown name.</summary>
    public static CrystalType ConvertStringToCrystalType(string? value)
    {
        if (string.IsNullOrEmpty(value))
            return CrystalType.none;
        if (EnumUtils.TryParse<CrystalType>(value, out var type))
            return type;
        wzLog.Error(nameof(FormUtility), $"There is no crystal \"{value}\"");
        return CrystalType.none;
    }

    /// <summary>The one that belongs to a crystal of that size.</summary>
    public static T? ChooseCrystalObject<T>(CrystalType type, T small, T middle, T bigIcon, T boost) where T : class => type switch
    {
        CrystalType.none => null,
        CrystalType.statue_booster => boost,
        _ => ((int)type % 3) switch { 0 => small, 1 => middle, _ => bigIcon },
    };

    /// <summary>Greys out a button with its label, or gives both their looks back.</summary>
    [Given]
    public static void ControlButtonGrayscale(Button? button, WzText? text, WzFontStyle? textStyle, bool gray)
    {
        UIExtentions.SetGrayScale(button, gray);
        text?.WzFontStyle = textStyle;
    }

    static string Short(int number, int unit, string letter) =>
        $"{StringUtils.TextForm(Math.Round((double)number / unit, 2, MidpointRounding.AwayFromZero))} {letter}";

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
