using Limits = Vantorel.GlobalConstants.FormLoginInputConstants;

namespace Vantorel;

/// <summary>What a player may be called. The program and the server ask the same rule.</summary>
public static class PlayerName
{
    // A comma or a slash would break the texts in which worlds travel, and "<" begins what texts show as pictures and colours.
    const string Signs = " .&@$=^*-+_";

    /// <summary>What looks the same in the game's typeface, or nearly so.</summary>
    static readonly string[] Alike = ["Il1", "Oo0"];

    static readonly (string Latin, string Other)[] LookAlikes =
    [
        // Cyrillic
        ("ABCEHIJKMOPSTXY" + "aceijopsxy", "\u0410\u0412\u0421\u0415\u041D\u0406\u0408\u041A\u041C\u041E\u0420\u0405\u0422\u0425\u0423"
            + "\u0430\u0441\u0435\u0456\u0458\u043E\u0440\u0455\u0445\u0443"),
        // Greek
        ("ABEHIKMNOPTXYZo", "\u0391\u0392\u0395\u0397\u0399\u039A\u039C\u039D\u039F\u03A1\u03A4\u03A7\u03A5\u0396\u03BF"),
    ];

    /// <summary>Letters and digits of every script that the game's typeface can write, and some signs.</summary>
    public static bool Admits(char c) =>
        Signs.Contains(c) || char.IsLetterOrDigit(c) && c is <= '\u052F' or >= '\u0590' and <= '\u05FF' or >= '\u1E00' and <= '\u1FFF';

    /// <summary>Whether somebody can be called so: long enough, with something to read in it, and no blank but between two words.</summary>
    public static bool IsSound(string name) =>
        name.Length is >= Limits.MinLoginSymbolsCount and <= Limits.MaxLoginSymbolsCount
        && name.All(Admits) && name.Any(char.IsLetterOrDigit)
        && !name.StartsWith(' ') && !name.EndsWith(' ') && !name.Contains("  ") && HasPlainWords(name);

    /// <summary>Whether each word is written in one script: letters of another that look the same would make somebody else's name.</summary>
    public static bool HasPlainWords(string name)
    {
        var script = Script.None;
        foreach (var c in name)
        {
            if (!char.IsLetterOrDigit(c))
                script = Script.None;
            else if (char.IsLetter(c) && ScriptOf(c) is var own && script != own && script != Script.None)
                return false;
            else if (char.IsLetter(c))
                script = ScriptOf(c);
        }
        return true;
    }

    /// <summary>Names that look the same, written in other scripts.</summary>
    public static IEnumerable<string> DoublesOf(string name) =>
        LookAlikes.SelectMany(pair => (string[])[Swap(name, pair.Latin, pair.Other), Swap(name, pair.Other, pair.Latin)]).Where(other => other != name);

    /// <summary>All that a sign can be taken for, itself among them.</summary>
    public static string AlikeTo(char c) => Array.Find(Alike, signs => signs.Contains(c)) ?? $"{c}";

    /// <summary>Whether two names can be taken for each other. Capitals make no difference.</summary>
    public static bool AreAlike(string one, string other) =>
        one.Length == other.Length && one.Zip(other).All(static pair =>
            char.ToUpperInvariant(pair.First) == char.ToUpperInvariant(pair.Second) || AlikeTo(pair.First).Contains(pair.Second));

    static string Swap(string name, string from, string to) => string.Concat(name.Select(c => from.IndexOf(c) is >= 0 and var i ? to[i] : c));

    enum Script { None, Latin, Greek, Cyrillic, Hebrew }

    static Script ScriptOf(char c) => c switch
    {
        < '\u0370' or >= '\u1E00' and <= '\u1EFF' => Script.Latin,
        < '\u0400' or >= '\u1F00' => Script.Greek,
        < '\u0590' => Script.Cyrillic,
        _ => Script.Hebrew,
    };
}
