using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// The start colour of particles: a colour, a gradient over the system's time from 0 to 1, or something by chance between
/// two of either. As text: <c>#fff</c>, <c>#fff..#ccf</c>, <c>#fff #f80</c>, <c>#fff #f80 .. #ccf #08f</c>.
/// </summary>
public sealed class Tint(Gradient first, Gradient second) : IParsable<Tint>
{
    public static readonly Tint White = new(Vector4.One);

    public Tint(Vector4 color) : this(Gradient.Constant(color)) { }

    public Tint(Gradient gradient) : this(gradient, gradient) { }

    /// <summary>It differs from particle to particle.</summary>
    public bool IsRandom => first != second;

    public Vector4 At(float time, float chance)
    {
        var color = first.At(time);
        return IsRandom ? Vector4.Lerp(color, second.At(time), chance) : color;
    }

    public static Tint Parse(string text)
    {
        var dots = text.IndexOf("..", StringComparison.Ordinal);
        return dots < 0 ? new Tint(Gradient.Parse(text)) : new Tint(Gradient.Parse(text[..dots]), Gradient.Parse(text[(dots + 2)..]));
    }

    static Tint IParsable<Tint>.Parse(string text, IFormatProvider? provider) => Parse(text);

    static bool IParsable<Tint>.TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Tint result) =>
        PlainValue.TryParse(text, out result);
}
