using System.Diagnostics.CodeAnalysis;

namespace Vantorel.Engine;

/// <summary>
/// A start value of particles: a number, a curve over the system's time from 0 to 1, or something by chance between two of
/// either. As text: <c>2</c>, <c>2..3</c>, <c>0:1 1:4</c>, <c>0:1 1:4 .. 0:2 1:5</c>.
/// </summary>
public sealed class Amount(Curve least, Curve most) : IParsable<Amount>
{
    public Amount(float value) : this(Curve.Constant(value)) { }

    public Amount(float least, float most) : this(Curve.Constant(least), Curve.Constant(most)) { }

    public Amount(Curve curve) : this(curve, curve) { }

    /// <summary>It differs from particle to particle.</summary>
    public bool IsRandom => least != most;

    // Every emitter begins with these.
    static readonly Amount Zero = new(0f), One = new(1f);

    public static implicit operator Amount(float value) => value switch
    {
        0 => Zero,
        1 => One,
        _ => new(value),
    };

    public static Amount operator *(Amount amount, float factor) => amount.Map(v => v * factor);

    public static Amount operator +(Amount amount, float more) => amount.Map(v => v + more);

    /// <param name="time">The system's time, from 0 to 1.</param>
    /// <param name="chance">From 0, the least, to 1, the most.</param>
    public float At(float time, float chance)
    {
        var low = least.At(time);
        return IsRandom ? low + (most.At(time) - low) * chance : low;
    }

    public static Amount Parse(string text)
    {
        var dots = text.IndexOf("..", StringComparison.Ordinal);
        return dots < 0 ? new Amount(Curve.Parse(text)) : new Amount(Curve.Parse(text[..dots]), Curve.Parse(text[(dots + 2)..]));
    }

    static Amount IParsable<Amount>.Parse(string text, IFormatProvider? provider) => Parse(text);

    static bool IParsable<Amount>.TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Amount result) =>
        PlainValue.TryParse(text, out result);

    Amount Map(Func<float, float> value)
    {
        var low = least.Map(value);
        return new Amount(low, IsRandom ? most.Map(value) : low);
    }
}
