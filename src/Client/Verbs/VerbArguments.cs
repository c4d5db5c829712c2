/*
 * Splits the typed text into words and options, and answers typed questions about them. The
 * constructor checks names, missing values and closed choices against the verb's Options. Numbers
 * and sizes are checked only when the verb asks through Whole, Seconds or Size, so a malformed one
 * that is not asked for goes unnoticed.
 */
using System.Globalization;

namespace Vantorel;

/// <summary>What was typed behind a verb, checked against the options that the verb declares.</summary>
public sealed class VerbArguments
{
    /// <summary>
    /// Switches are stored with an empty text, so that Has finds them. An option typed twice keeps
    /// its last value.
    /// </summary>
    readonly Dictionary<string, string> options = [];
    readonly List<string> words = [];

    public VerbArguments(Verb verb, ReadOnlySpan<string> typed)
    {
        for (var i = 0; i < typed.Length; i++)
        {
            if (!typed[i].StartsWith("--"))
            {
                words.Add(typed[i]);
                continue;
            }
            var name = typed[i][2..];
            // VerbOption is a struct, so a failed search gives its default, recognised by the null
            // Name.
            var known = verb.Options.FirstOrDefault(o => o.Name == name);
            if (known.Name == null)
                throw new VerbException($"There is no option --{name} here. {HelpHint(verb)}");
            // The value is the next item whatever it looks like, so "--seed -5" yields -5. The ++i
            // also keeps the loop from reading it again as a word.
            if (known.Value == null)
                options[name] = "";
            else if (++i == typed.Length)
                throw new VerbException($"--{name} needs a value: {known.Value}.");
            else if (known.Value.Contains('|') && !known.Value.Split('|').Contains(typed[i]))
                throw Wrong(name, typed[i], known.Value.Replace("|", " or "));
            else
                options[name] = typed[i];
        }
    }

    /// <summary>The words that are no options, in order.</summary>
    public IReadOnlyList<string> Words => words;

    public bool Has(string option) => options.ContainsKey(option);

    public string Text(string option, string otherwise) => options.GetValueOrDefault(option, otherwise);

    /// <summary>
    /// The fallback is returned without being held against least. Spaces, separators and numbers
    /// beyond the range of int are refused.
    /// </summary>
    public int Whole(string option, int otherwise, int least = int.MinValue) =>
        !options.TryGetValue(option, out var text) ? otherwise
        : int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) && value >= least ? value
        : throw Wrong(option, text, least == int.MinValue ? "a whole number" : $"a whole number from {least}");

    /// <summary>
    /// The decimal sign is a point on every machine. Negative numbers fail the comparison, and so
    /// does NaN.
    /// </summary>
    public double Seconds(string option, double otherwise) =>
        !options.TryGetValue(option, out var text) ? otherwise
        : double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && value >= 0 ? value
        : throw Wrong(option, text, "a number of seconds");

    /// <summary>A size such as 640x960.</summary>
    public (int Width, int Height) Size(string option, int width, int height)
    {
        if (!options.TryGetValue(option, out var text))
            return (width, height);
        // "640x960" gives two sides, each of which must lie from 1 to 8192; "640" or "640X960"
        // gives one part and is refused.
        var sides = text.Split('x');
        return sides.Length == 2 && int.TryParse(sides[0], out var w) && int.TryParse(sides[1], out var h) && w is > 0 and <= 8192 && h is > 0 and <= 8192
            ? (w, h)
            : throw Wrong(option, text, "a size such as 640x960");
    }

    public static string HelpHint(Verb verb) => $"See: {string.Join(' ', new[] { verb.Name, "--help" }.Where(w => w != ""))}";

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write "throw Wrong(...)"
    /// inside an expression.
    /// </summary>
    static VerbException Wrong(string option, string text, string expected) => new($"--{option} takes {expected}, not \"{text}\".");
}
