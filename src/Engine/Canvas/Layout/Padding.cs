using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vantorel.Engine;

/// <summary>Room kept free along the edges. In templates: one number for all, two for sides and ends, or left, top, right and bottom.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom) : IParsable<Padding>
{
    public float Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Before the first child along an axis: at the left, or at the top.</summary>
    public float Before(int axis) => axis == 0 ? Left : Top;

    public static Padding Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var padding) ? padding : throw new FormatException($"\"{text}\" is no padding: one, two or four numbers are");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Padding padding)
    {
        padding = default;
        var words = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Span<float> numbers = stackalloc float[4];
        for (var i = 0; i < words.Length; i++)
            if (i == numbers.Length || !float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return false;
        padding = words.Length switch
        {
            1 => new Padding(numbers[0], numbers[0], numbers[0], numbers[0]),
            2 => new Padding(numbers[0], numbers[1], numbers[0], numbers[1]),
            _ => new Padding(numbers[0], numbers[1], numbers[2], numbers[3]),
        };
        return words.Length is 1 or 2 or 4;
    }
}
