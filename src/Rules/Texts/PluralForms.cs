using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>Resolves groups such as {0: card, cards}: the number of the parameter, then one to four forms of the word.</summary>
static partial class PluralForms
{
    /// <param name="parameters">The counts, as texts.</param>
    /// <param name="digits">How a count is written; null leaves it out.</param>
    /// <param name="rightToLeft">Whether groups may be written from the right: {cards, card :0}.</param>
    /// <param name="english">Whether the first form is for 1 alone: 21 cards, where a Slavic language has 21 карта.</param>
    public static string Resolve(string text, string?[] parameters, Func<int, string>? digits, bool rightToLeft, bool english = false)
    {
        if (!text.Contains(':'))
            return text;
        var groups = Groups().Matches(text);
        if (groups.Count == 0 && rightToLeft)
            groups = RightToLeftGroups().Matches(text);
        try
        {
            // From the last to the first, so that the places of the others stay right.
            foreach (var group in groups.OrderByDescending(g => g.Index))
            {
                text = text.Remove(group.Index, group.Length);
                var count = Count(int.Parse(group.Groups["par_index"].Value), parameters);
                var one = group.Groups["one"].Value;
                var few = group.Groups["few"].Value;
                var word = count < 0 ? one
                    : english ? count == 1 || few == "" ? one : few
                    : Word(count, one, few, group.Groups["many"].Value, group.Groups["other"].Value);
                // Written from the right, a form keeps the blank behind its comma.
                word = word.TrimStart();
                text = text.Insert(group.Index, count < 0 || digits == null ? word : $"{digits(count)} {word}");
            }
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            wzLog.Error(e);
        }
        return text;
    }

    /// <summary>The count that a group refers to; -1 when there is no such parameter or it is no plain number.</summary>
    public static int Count(int index, string?[] parameters) =>
        index >= 0 && index < parameters.Length && parameters[index] is { Length: > 0 } text && text.All(char.IsAsciiDigit) ? int.Parse(text) : -1;

    /// <summary>The form for the count. Two forms follow the last digit too: 21 takes the first one.</summary>
    public static string Word(int count, string one, string few, string many, string other) => (count % 10, count % 100) switch
    {
        (1, not 11) => one,
        _ when few == "" => one,
        ( >= 2 and <= 4, not (>= 12 and <= 14)) => few,
        _ when many == "" => few,
        (0 or > 4, _) or (_, >= 11 and <= 14) => many,
        _ => other == "" ? many : other,
    };

    // The second comma is the Arabic one.
    [GeneratedRegex(@"\{\s*(?<par_index>(\d+))\s*[:]\s*(?<one>([^,\u060C]*?))([,\u060C]\s*(?<few>([^,\u060C]*?)))?([,\u060C]\s*(?<many>([^,\u060C]*?)))?"
        + @"([,\u060C]\s*(?<other>([^,\u060C]*?)))?\}")]
    private static partial Regex Groups();

    [GeneratedRegex(@"\{((?<other>([^,]*?))\s*[,\u060C])?((?<many>([^,\u060C]*?))\s*[,\u060C])?((?<few>([^,\u060C]*?))\s*[,\u060C])?"
        + @"(?<one>([^,\u060C]*?))\s*[:]\s*(?<par_index>(\d+))\}", RegexOptions.RightToLeft)]
    private static partial Regex RightToLeftGroups();
}
