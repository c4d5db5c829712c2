/*
 * Turns key colours written as text into a colour for any moment. Parse makes one key per word,
 * and At walks the keys in their stored order and blends the two around the time asked for.
 * Nothing sorts the keys, so whoever writes or passes them must put them in ascending time.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A colour over time; outside its keys it keeps the first or last colour. As text: <c>0:#fff 1:#ff90</c>, time and
/// colour of each key, or colours alone, which then lie evenly between 0 and 1.
/// </summary>
public sealed class Gradient : IParsable<Gradient>
{
    readonly (float Time, Vector4 Color)[] keys;

    public Gradient(params (float Time, Vector4 Color)[] keys) => this.keys = keys;

    public static Gradient Constant(Vector4 color) => new((0, color));

    public IReadOnlyList<(float Time, Vector4 Color)> Keys => keys;

    public Vector4 At(float time)
    {
        // Without keys, as after parsing blank text, the answer is opaque white.
        if (keys.Length == 0)
            return Vector4.One;
        for (var i = 0; i < keys.Length; i++)
        {
            // Stops at the first key not earlier than the time. Where two keys share 0.5, exactly
            // 0.5 gives the first one's colour and anything later blends on from the second.
            if (time > keys[i].Time)
                continue;
            if (i == 0 || keys[i].Time <= keys[i - 1].Time)
                return keys[i].Color;
            var (from, to) = (keys[i - 1], keys[i]);
            return Vector4.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Color;
    }

    public static Gradient Parse(string text)
    {
        var words = text.Split([' ', ',', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
        var keys = new (float, Vector4)[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            var colon = words[i].IndexOf(':');
            // Three words get 0, 0.5 and 1; a lone word gets 0, which avoids dividing by zero. A
            // time written before a colon replaces this value for its own key only.
            var time = words.Length == 1 ? 0 : (float)i / (words.Length - 1);
            if (colon >= 0 && !float.TryParse(words[i][..colon], NumberStyles.Float, CultureInfo.InvariantCulture, out time))
                throw new FormatException($"\"{words[i]}\" is no key of a gradient, which is written time:colour");
            keys[i] = (time, Colors.Parse(words[i][(colon + 1)..]));
        }
        return new Gradient(keys);
    }

    static Gradient IParsable<Gradient>.Parse(string text, IFormatProvider? provider) => Parse(text);

    static bool IParsable<Gradient>.TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Gradient result) =>
        PlainValue.TryParse(text, out result);
}
