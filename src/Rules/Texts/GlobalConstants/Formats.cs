/*
 * Collects composite formats for string.Format, which puts arguments in place of {0}, {1} and so
 * on, together with a few symbols and sample texts. Everything else in a format, such as #G, #@ or
 * <sprite=coins>, passes through string.Format untouched and is left for the label to read. An
 * opening tag such as #G needs its own ## to close it. The two methods at the end return formats
 * as well, not finished names: the caller still has to fill in {0}. A role without a case gets the
 * #W format.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    // Formats that read the same in every language. Colours, times and icons are the mark-up of labels.
    public const string AT_CHAR = "@";
    public const string Percentage = "%";
    public const string DoubleSpace = "  ";
    public const string StarSymbol = "\u2605";
    /// <summary>
    /// The same star as StarSymbol, but as a char; change the two together.
    /// </summary>
    public const char SpecialGlyph_Fame = '\u2605';
    public const char SpecialGlyph_Timer = '\u231A';
    public const char SpecialGlyph_Sword = '\u2694';

    public const string EmptyTimerStringsWzfLabel = "{0}";
    public const string FormatOneParameterNoColor = "{0}";
    /// <summary>
    /// The quotes are part of the result: Jane becomes "Jane" in straight double quotes.
    /// </summary>
    public const string FormatOneParamDoubleTilda = "\"{0}\"";
    /// <summary>
    /// Picks the second argument alone. string.Format still needs two arguments here, three for {2}
    /// and four for {3} below, or it throws a FormatException.
    /// </summary>
    public const string SecondParameterNoColor = "{1}";
    public const string ThirdParameterNoColor = "{2}";
    public const string ForthParameterNoColor = "{3}";
    public const string OneParamsR8 = "{0}r8";

    public const string FormatOneParameterPlusNoColor = "+{0}";
    public const string ParamWithPlus = "+{0}";
    public const string ParamWithMinus = "-{0}";
    public const string ParamWithPercentage = "{0}%";
    public const string ParamWithPlusPercentage = "+{0}%";
    public const string ParamXFormat = "{0} x{1}";
    public const string ParamXFormatSpaceEnd = "{0} x{1} ";
    public const string ParamWithPercentageXFormat = "{0}% x{1}";
    public const string ParamWithPercentageXFormatSpaceEnd = "{0}% x{1} ";
    /// <summary>
    /// The space in front belongs to the text, so the result can follow a value directly: "20" and
    /// then 5 read "20 (-5)".
    /// </summary>
    public const string RoundBracketsMinusValue = " (-{0})";

    public const string FormatTwoParameterNoColor = "{0} {1}";
    public const string FormatTwoParameterNoColorNoSpaces = "{0}{1}";
    /// <summary>
    /// U+00A0 is a no-break space: it looks like the space in FormatTwoParameterNoColor but keeps
    /// both values on one line when the text wraps.
    /// </summary>
    public const string FormatTwoParameterNoBreakingSpacesNoColor = "{0}\u00A0{1}";
    public const string FormatTwoParametersWithBracketForFirst = "({0}) {1}";
    public const string FormatTwoParametersWithBracketForSecondNoColor = "{0} ({1})";
    public const string TwoParamsSlash = "{0}/{1}";
    /// <summary>
    /// Parts the values by a line break, not by a slash.
    /// </summary>
    public const string TwoParamsSlashN = "{0}\n{1}";
    public const string TwoParamsMinus = "{0} - {1}";
    public const string TwoParamsMinusNoSpaces = "{0}-{1}";
    public const string TwoParamsMinusNoSpacesXFormat = "{0}-{1} {3}";
    public const string TwoParamsMinusNoSpacesPercents = "{0}%-{1}%";
    public const string TwoParamsMinusNoSpacesPercentsXFormat = "{0}%-{1}% x{3}";

    /// <summary>
    /// Shows at most one decimal and drops it when it is zero: 2.0 gives "2" and 1.26 gives "1.3".
    /// The decimal sign follows the culture passed to string.Format, or the current one.
    /// </summary>
    public const string MillisecondsFormatOneParam = "{0:0.#}";
    public const string MillisecondsFormatTwoParams = "{0:0.#}{1}";

    public const string FormatOneParameterBlue = "#B{0}##";
    public const string FormatOneParameterTimer = "#@{0}##";
    public const string NotEnoughResourcesFormat = "#O{0}##";
    public const string Format1stPlusNextStr2ndParameterTimer = "{0}\n#@{1}##";
    /// <summary>
    /// Two tags are open around {1}, #B and #@, so it takes two ## to close them.
    /// </summary>
    public const string Format1stPlusNextStr2ndParameterTimerBlue = "{0}\n#B#@{1}####";

    // A value, and in colour what the next level adds to it.
    public const string FormatTwoParametersGreen = "{0}#G+{1}##";
    /// <summary>
    /// The minus is written by the format, so pass the size of the change without a sign: 10 and 2
    /// give "10#G-2##", while -2 would give "10#G--2##".
    /// </summary>
    public const string FormatTwoParametersMinusGreen = "{0}#G-{1}##";
    public const string FormatTwoParametersGreenNoPlus = "{0}#G{1}##";
    public const string FormatTwoParametersGreenPercents = "{0}%#G+{1}%##";
    public const string FormatTwoParametersGreenPercentsXFormat = "{0}%#G+{1}%##";
    public const string FormatTwoParametersGreenNoPlusWithBracket = "({0})#G{1}##";
    public const string FormatTwoParametersRoundBracketsGreen = "{0} #G({1})##";
    /// <summary>
    /// Takes four values, a range and then the two additions to it: 10, 12, 1 and 2 give
    /// "10-12#G+1/2##".
    /// </summary>
    public const string FormatTwoParametersGreenTwoParametersSlash = "{0}-{1}#G+{2}/{3}##";
    public const string FormatTwoParametersGreenTwoParametersSlashPercents = "{0}-{1}%#G+{2}/{3}%##";
    public const string FormatTwoParametersWithBracketForSecondAndBuffGreen = "{0} ({1})#G+{2}##";
    /// <summary>
    /// Both additions stand inside one pair of tags, so they share a colour: 5, 6, 1 and 2 give "5
    /// (6)#G+1+2##".
    /// </summary>
    public const string FormatTwoParametersWithBracketForSecondAndTwoBuffGreen = "{0} ({1})#G+{2}+{3}##";
    public const string FormatThreeParametersGreen = "{0}#G+{1}+{2}##";
    public const string FormatTwoParametersBlue = "{0}#B+{1}##";
    public const string FormatThreeParametersBlue = "{0}#B+{1}+{2}##";

    /// <summary>
    /// These three are finished tags without a place for a number; the formats after them take the
    /// amount as {0}.
    /// </summary>
    public const string MineralsCostTag = "<sprite=minerals>";
    public const string CoinsCostTag = "<sprite=coins>";
    public const string RedminssCostTag = "<sprite=redmin>";
    public const string PlusMineralsCostTagFormat = "+{0}<sprite=minerals>";
    public const string PlusRedminsCostTagFormat = "+{0}<sprite=redmin>";
    public const string FameCounterTagFormat = "{0} <sprite name=fame>";

    /// <summary>To see how a layout takes a long text.</summary>
    public const string LoremIpsumString =
        "Lorem ipsum dolor sit amet, consectetur adipisicing elit, sed do eiusmod tempor incididunt ut labore et dolore magna aliqua. Ut enim ad "
            + "minim veniam, quis nostrud exercitation ullamco laboris nisi ut aliquip ex ea commodo consequat. " +
        "Duis aute irure dolor in reprehenderit in voluptate velit esse cillum dolore eu fugiat nulla pariatur. Excepteur sint occaecat cupidatat non "
            + "proident, sunt in culpa qui officia deserunt mollit anim id est laborum.";

    /// <summary>The same in 15 lines.</summary>
    public const string LoremIpsumStringWithNewlines =
        "Lorem ipsum dolor sit amet,\n" +
        "consectetur adipisicing elit, sed\n" +
        "do eiusmod tempor incididunt ut\n" +
        "labore et dolore magna aliqua. Ut\n" +
        "enim ad minim veniam, quis\n" +
        "nostrud exercitation ullamco\n" +
        "laboris nisi ut aliquip ex ea\n" +
        "commodo consequat. Duis aute\n" +
        "irure dolor in reprehenderit in\n" +
        "voluptate velit esse cillum\n" +
        "dolore eu fugiat nulla pariatur.\n" +
        "Excepteur sint occaecat cupidatat\n" +
        "non proident, sunt in culpa qui\n" +
        "officia deserunt mollit anim id\n" +
        "est laborum.";

    /// <summary>The colour in which a chat shows a member's name.</summary>
    public static string GetSquadNameColorTagFormatStr(SquadMemberRole role) => role switch
    {
        SquadMemberRole.commander => "#R{0}##",
        SquadMemberRole.general => "#O{0}##",
        SquadMemberRole.major => "#B{0}##",
        SquadMemberRole.sergeant => "#G{0}##",
        _ => "#W{0}##",
    };

    /// <summary>The colour in which the chat of everybody shows a squad's name.</summary>
    public static string GetGlobalChatSquadNameColorTagFormatStr(bool ourSquad) => ourSquad ? "#G{0}##" : "#W{0}##";
}
