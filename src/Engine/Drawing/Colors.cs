/*
 * Turns a colour's text into four numbers from 0 to 1. Parse looks up a text without # among the
 * interface's names, and hands whatever isn't found there to TryRead, which knows only hex digits.
 * The names come from a palette file that is read at the first need and then kept.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Colours are four numbers from 0 to 1: red, green, blue and how opaque they are.</summary>
public static class Colors
{
    const string NamesFile = "palettes/interface.xml";

    static Dictionary<string, Vector4> Named => field ??= ReadNames();

    /// <summary>Reads <c>#rgb</c>, <c>#rgba</c>, <c>#rrggbb</c>, <c>#rrggbbaa</c> or the name of a colour of the interface.</summary>
    public static Vector4 Parse(string text)
    {
        if (!text.StartsWith('#') && Named.TryGetValue(text, out var known))
            return known;
        return TryRead(text.AsSpan().TrimStart('#'), out var color) ? color
            : throw new FormatException($"\"{text}\" is no colour, which is written #rrggbb or #rrggbbaa{Spelling.Hint(text, Named.Keys)}");
    }

    /// <summary>Reads what stands behind the #.</summary>
    internal static bool TryRead(ReadOnlySpan<char> digits, out Vector4 color)
    {
        color = default;
        if (digits.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        var width = digits.Length < 6 ? 4 : 8;
        var full = (1u << width) - 1;
        // Without a digit for alpha a full one is shifted in: f80 becomes f80f, and 15, 8, 0, 15
        // divided by 15 give (1, 0.53, 0, 1).
        if (digits.Length is 3 or 6)
            bits = bits << width | full;
        color = new Vector4(bits >> 3 * width & full, bits >> 2 * width & full, bits >> width & full, bits & full) / full;
        return true;
    }

    static Dictionary<string, Vector4> ReadNames()
    {
        var names = new Dictionary<string, Vector4>();
        foreach (var color in ContentElement.Load(NamesFile).Children.SelectMany(palette => palette.Children))
        {
            // With the # in front Parse reads valid digits without asking Named, which is still
            // being filled here. Of two equal names the later colour stays.
            names[color.Needed("name")] = color.Read("hex", hex => Parse("#" + hex), default);
            color.End();
        }
        return names;
    }
}
