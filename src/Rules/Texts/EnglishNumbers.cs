using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>Turns the mark ~ behind a number into the ending of 1st, 2nd, 3rd, 4th.</summary>
static partial class EnglishNumbers
{
    public static string Mark(string text)
    {
        if (!text.Contains('~'))
            return text;
        text = MarkedNumber().Replace(text, m => WithSuffix(m.Groups[1].Value));
        // Behind a placeholder it waits for the number; elsewhere it is a slip.
        return StrayMark().Replace(text, "");
    }

    public static string WithSuffix(string digits) => digits + digits switch
    {
        "" => "",
        [.., '1', _] => "th",
        [.., '1'] => "st",
        [.., '2'] => "nd",
        [.., '3'] => "rd",
        _ => "th",
    };

    [GeneratedRegex("([0-9]+)~")]
    private static partial Regex MarkedNumber();

    [GeneratedRegex("(?<=[^0-9}])~")]
    private static partial Regex StrayMark();
}
