using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>
/// Prepares an Arabic or Persian text for a label that sets its letters from right to left: joins the letters, and turns round what
/// runs from left to right within it.
/// </summary>
static partial class RightToLeft
{
    const string PersianDigits = "۰۱۲۳۴۵۶۷۸۹";

    public static string Prepare(string text)
    {
        for (var digit = 0; digit < PersianDigits.Length; digit++)
            text = text.Replace(PersianDigits[digit], (char)('0' + digit));
        text = text.Replace('٬', ',');
        // Brackets and tags stand apart while runs of Latin letters are looked for.
        text = Bracket().Replace(text, match => match.Value == "(" ? " ) " : " ( ");
        text = TagMark().Replace(text, " $1 ");
        text = ArabicLetters.Join(TurnLatin(text));
        text = PaddedBracket().Replace(text, "$1");
        return PaddedTagMark().Replace(text, "$1");
    }

    static string TurnLatin(string text)
    {
        var pictures = new List<(int At, string Tag)>();
        text = Picture().Replace(text, match =>
        {
            pictures.Add((match.Index, match.Value));
            return "";
        });
        text = LatinRun().Replace(text, match =>
        {
            var run = match.Groups["M"];
            var turned = run.Value[^1] is ' ' or '+' ? run.Value[..^1] : run.Value;
            return match.Value[..(run.Index - match.Index)] + string.Concat(turned.Reverse()) + run.Value[turned.Length..];
        });
        foreach (var (at, tag) in pictures)
            text = text.Insert(Math.Min(at, text.Length), tag);
        return text.Trim();
    }

    [GeneratedRegex("[()]")]
    private static partial Regex Bracket();

    [GeneratedRegex("(#[BGR@YO#])")]
    private static partial Regex TagMark();

    [GeneratedRegex(@"<sprite name=\S+>\s?")]
    private static partial Regex Picture();

    [GeneratedRegex(@"((#[BGR@YO])|\s|^)(?<M>[^\p{IsArabic}^\#^\<^\>]{2,})")]
    private static partial Regex LatinRun();

    [GeneratedRegex(" ([()]) ")]
    private static partial Regex PaddedBracket();

    [GeneratedRegex(" (#[BGR@YO#]) ")]
    private static partial Regex PaddedTagMark();
}
