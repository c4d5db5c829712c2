using System.Text.RegularExpressions;
using static Vantorel.GlobalConstants.FormLoginInputConstants;

namespace Vantorel;

/// <summary>What a player may type for a name. The server asks once more, see <see cref="PlayerName"/>.</summary>
static partial class NameFilter
{
    /// <summary>For a language whose own pattern is missing: without any, no letter could be typed.</summary>
    const string LatinAlone = @"[^A-Za-z\d\.&\@\$\<\>\=\^\*\-\+_]";

    static readonly TimeSpan Longest = TimeSpan.FromMilliseconds(50);

    /// <summary>Whether the server may suggest names. Those are English words.</summary>
    public static bool GenerateRandomNameAvailable() =>
        RulesContext.Client.Config is { ConfigLoaded: true } config && string.Equals(config.CurrentLocale, "en", StringComparison.OrdinalIgnoreCase)
            || Feature.FilterNamesChars;

    /// <summary>What is left of a text.</summary>
    /// <param name="hint">Says how to write, after a letter that can't be used.</param>
    public static string Filter(string text, out string hint)
    {
        var left = "";
        hint = "";
        foreach (var sign in text)
            if (Admits(left, sign, ref hint))
                left += sign;
        return left;
    }

    /// <summary>Whether a name that somebody suggests would do, and what of it.</summary>
    public static bool NameIsValid(string? name, out string filtered)
    {
        filtered = Filter(name ?? "", out _).TrimEnd();
        return filtered.Any(char.IsLetterOrDigit);
    }

    static bool Admits(string text, char sign, ref string hint)
    {
        bool isAllowed;
        if (Feature.FilterNamesChars)
            isAllowed = InputProxy.HasCharacter(sign) && PlayerName.Admits(sign) && (sign != ' ' || text is [.., not ' ']);
        else
        {
            isAllowed = !Matches(RegexLoginFilter is { Length: > 0 } own ? own : LatinAlone, sign);
            hint = !isAllowed && OtherScript().IsMatch($"{sign}") ? TypeInEnglish : hint;
        }
        return isAllowed && text.Length < MaxLoginSymbolsCount && !(AlwaysLoginSymbolsFilter is { Length: > 0 } always && Matches(always, sign));
    }

    // The patterns mean digits and letters of Latin alone.
    static bool Matches(string pattern, char sign) => Regex.IsMatch($"{sign}", pattern, RegexOptions.ECMAScript, Longest);

    [GeneratedRegex(@"[\w-[\dA-Za-z_]]")]
    private static partial Regex OtherScript();
}
