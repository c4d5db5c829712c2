using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>What a field makes of a text.</summary>
static partial class TypedText
{
    /// <summary>One blank between words, and no more signs than allowed. Lines stay, empty ones too.</summary>
    /// <param name="longest">0 or less sets no limit.</param>
    public static string Fit(string text, int longest)
    {
        text = Blanks().Replace(text, " ");
        if (longest <= 0 || text.Length <= longest)
            return text;
        // Half a sign would be none.
        return text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
    }

    [GeneratedRegex(@"[^\S\n]{2,}")]
    private static partial Regex Blanks();
}
