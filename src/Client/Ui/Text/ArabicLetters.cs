using System.Text;

namespace Vantorel;

/// <summary>Gives Arabic and Persian letters the form that they have beside their neighbours, and digits the Persian one.</summary>
static class ArabicLetters
{
    const char Lam = 'ل';
    const int Isolated = 0, Final = 1, Initial = 2, Medial = 3;

    /// <summary>Each letter's first form, and how many it has: one that joins nothing, two that join only the letter before, four that join both.</summary>
    static readonly Dictionary<char, (char First, int Count)> Forms = ReadForms(
        ("ءآأؤإئابةتثجحخدذرزسشصضطظعغ", 0xFE80, "12222424244444222244444444"),
        ("فقكلمنهوىي", 0xFED1, "4444444224"),
        ("پ", 0xFB56, "4"), ("چ", 0xFB7A, "4"), ("ژ", 0xFB8A, "2"), ("کگ", 0xFB8E, "44"), ("ی", 0xFBFC, "4"));

    /// <summary>Lam and a following Alef are one sign.</summary>
    static readonly Dictionary<char, (char First, int Count)> LamWith = ReadForms(("آأإا", 0xFEF5, "2222"));

    public static string Join(string text)
    {
        var joined = new StringBuilder(text.Length);
        var inTag = false;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            inTag = letter == '<' || inTag && letter != '>';
            if (!inTag && char.IsAsciiDigit(letter))
                joined.Append((char)('۰' + letter - '0'));
            else if (letter == Lam && Next(text, i) is var next and >= 0 && LamWith.TryGetValue(text[next], out var pair))
            {
                joined.Append((char)(pair.First + (JoinsBefore(text, i) ? Final : Isolated)));
                i = next;
            }
            else if (Forms.TryGetValue(letter, out var forms))
                joined.Append((char)(forms.First + FormOf(text, i, forms.Count)));
            else
                joined.Append(letter);
        }
        return joined.ToString();
    }

    static int FormOf(string text, int at, int count)
    {
        var before = count > 1 && JoinsBefore(text, at);
        var after = count == 4 && Next(text, at) is var next and >= 0 && Forms.TryGetValue(text[next], out var following) && following.Count > 1;
        return before ? after ? Medial : Final : after ? Initial : Isolated;
    }

    static bool JoinsBefore(string text, int at)
    {
        do
            at--;
        while (at >= 0 && IsMark(text[at]));
        return at >= 0 && Forms.TryGetValue(text[at], out var previous) && previous.Count == 4;
    }

    static int Next(string text, int at)
    {
        do
            at++;
        while (at < text.Length && IsMark(text[at]));
        return at < text.Length ? at : -1;
    }

    // Vowel signs stand above and below letters, which join all the same.
    static bool IsMark(char sign) => sign is >= '\u064B' and <= '\u0652';

    static Dictionary<char, (char, int)> ReadForms(params ReadOnlySpan<(string Letters, int First, string Counts)> rows)
    {
        var forms = new Dictionary<char, (char, int)>();
        foreach (var (letters, first, counts) in rows)
        {
            var next = first;
            for (var i = 0; i < letters.Length; i++)
            {
                forms[letters[i]] = ((char)next, counts[i] - '0');
                next += counts[i] - '0';
            }
        }
        return forms;
    }
}
