using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Colours are four numbers from 0 to 1: red, green, blue and how opaque they are.</summary>
public static class Colors
{
    static readonly Dictionary<string, Vector4> Named = [];

    /// <summary>Lets a colour be called by a name wherever one is written.</summary>
    public static void Name(string name, Vector4 color) => Named[name] = color;

    /// <summary>Reads <c>#rgb</c>, <c>#rgba</c>, <c>#rrggbb</c>, <c>#rrggbbaa</c> or the name of a colour.</summary>
    public static Vector4 Parse(string text)
    {
        if (Named.TryGetValue(text, out var named))
            return named;
        var digits = text.AsSpan().TrimStart('#');
        if (digits.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
            throw new FormatException($"\"{text}\" is no colour, which is written #rrggbb or #rrggbbaa");
        var width = digits.Length < 6 ? 4 : 8;
        var full = (1u << width) - 1;
        if (digits.Length is 3 or 6)
            bits = bits << width | full;
        return new Vector4(bits >> 3 * width & full, bits >> 2 * width & full, bits >> width & full, bits & full) / full;
    }
}
