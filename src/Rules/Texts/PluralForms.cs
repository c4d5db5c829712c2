using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>Resolves groups such as {0: card, cards}: the number of the parameter, then one to four forms of the word.</summary>
static partial class PluralForms
{
    static readonly string[] FormNames = ["one", "few", "many", "other"];

    /// <param name="parameters">The counts, as texts.</param>
    /// <param name="digits">How a count is written; null leaves it out.</param>
    /// <param name="rightToLeft">Whether groups may be written from the right: {cards, card :0}.</param>
    public static string Resolve(string text, string?[] parameters, Func<int, string>? digits, bool rightToLeft, string language)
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
                var forms = FormNames.Select(name => group.Groups[name].Value).TakeWhile((form, i) => i == 0 || form != "").ToList();
                // Written from the right, a form keeps the blank behind its comma.
                var word = forms[count < 0 ? 0 : Math.Min(Form(count, language), forms.Count - 1)].TrimStart();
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

    /// <summary>Which of a word's forms stands behind the count; the last one that there is, where a text has fewer.</summary>
    static int Form(int count, string language) => language switch
    {
        // 1 and 21 карта, 2 and 22 карты, 5 and 11 карт
        "ru" => (count % 10, count % 100) switch
        {
            (1, not 11) => 0,
            ( >= 2 and <= 4, not (>= 12 and <= 14)) => 1,
            _ => 2,
        },
        // 0 carte, 1 carte, 2 cartes
        "fr" or "ptbr" or "fa" or "hi" => count < 2 ? 0 : 1,
        _ => count == 1 ? 0 : 1,
    };

    // The second comma is the Arabic one.
    [GeneratedRegex(@"\{\s*(?<par_index>(\d+))\s*[:]\s*(?<one>([^,\u060C]*?))([,\u060C]\s*(?<few>([^,\u060C]*?)))?([,\u060C]\s*(?<many>([^,\u060C]*?)))?"
        + @"([,\u060C]\s*(?<other>([^,\u060C]*?)))?\}")]
    private static partial Regex Groups();

    [GeneratedRegex(@"\{((?<other>([^,]*?))\s*[,\u060C])?((?<many>([^,\u060C]*?))\s*[,\u060C])?((?<few>([^,\u060C]*?))\s*[,\u060C])?"
        + @"(?<one>([^,\u060C]*?))\s*[:]\s*(?<par_index>(\d+))\}", RegexOptions.RightToLeft)]
    private static partial Regex RightToLeftGroups();
}
