using System.Globalization;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// What a shape is painted with: "ink", "#12142E" or, made fainter, "ink/.5". Several colours pass over into each other from top
/// to bottom, each at its height if it says so: "white/.3 white/0@.4 ink/.2". Heights over 1 are not parts but units.
/// </summary>
sealed class DrawnColor
{
    readonly SKColor[] colors;
    readonly float[] heights;

    DrawnColor(SKColor[] colors, float[] heights) => (this.colors, this.heights) = (colors, heights);

    public SKColor First => colors[0];

    public static DrawnColor Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            throw new FormatException("a colour is missing");
        var colors = new SKColor[words.Length];
        var heights = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            var (rest, height) = SplitOff(words[i], '@', words.Length == 1 ? 0 : i / (words.Length - 1f));
            var (name, alpha) = SplitOff(rest, '/', 1);
            var color = Colors.Parse(name);
            colors[i] = (SKColor)new SKColorF(color.X, color.Y, color.Z, color.W * alpha);
            heights[i] = height;
        }
        return new DrawnColor(colors, heights);

        static (string, float) SplitOff(string word, char mark, float otherwise)
        {
            var at = word.IndexOf(mark);
            return at < 0 ? (word, otherwise) : (word[..at], float.Parse(word.AsSpan(at + 1), CultureInfo.InvariantCulture));
        }
    }

    public SKShader? ShaderFor(SKRect bounds) => colors.Length == 1 ? null
        : SKShader.CreateLinearGradient(new SKPoint(0, bounds.Top), new SKPoint(0, bounds.Bottom), colors,
            [.. heights.Select(h => h <= 1 ? h : Math.Min(1, h / bounds.Height))], SKShaderTileMode.Clamp);
}
