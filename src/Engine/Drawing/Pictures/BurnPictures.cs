using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What shaders read to let a body burn away or appear: spots of noise, and the colours of the edge from the outside in.</summary>
static class BurnPictures
{
    const int NoiseSize = 64, EdgeSize = 32;

    static readonly Lazy<byte[]> NoisePixels = new(DrawNoise);

    public static Texture Noise => field ??= Make("noise", NoiseSize, NoiseSize, NoisePixels.Value, repeats: true);
    public static Texture Fire => field ??= DrawEdge("#FFF6C8", "#FFB43C", "#E2502F", "#5A2A4A");
    public static Texture BlueFire => field ??= DrawEdge("#FFFFFF", "#C4F6FF", "#52BDFF", "#1E4FB4");
    public static Texture RedFire => field ??= DrawEdge("#FFFFFF", "#FFF0A6", "#FF9A32", "#A42038");

    /// <summary>Has another thread draw the noise, which takes as long as half a frame.</summary>
    public static void DrawAhead() => Task.Run(static () => NoisePixels.Value);

    // Three layers of soft spots, each half as large as the one before, that go on past the edges.
    static byte[] DrawNoise()
    {
        var chance = new Random(7);
        var height = new float[NoiseSize * NoiseSize];
        for (var (cells, weight) = (4, 0.55f); cells <= 16; cells *= 2, weight /= 2)
        {
            var spots = Enumerable.Range(0, cells * cells).Select(_ => chance.NextSingle()).ToArray();
            for (var i = 0; i < height.Length; i++)
            {
                var (x, y) = (i % NoiseSize * cells / (float)NoiseSize, i / NoiseSize * cells / (float)NoiseSize);
                var (left, top) = ((int)x, (int)y);
                var (right, down) = (Soft(x - left), Soft(y - top));
                height[i] += weight * float.Lerp(float.Lerp(Spot(left, top), Spot(left + 1, top), right),
                    float.Lerp(Spot(left, top + 1), Spot(left + 1, top + 1), right), down);
            }

            float Spot(int column, int row) => spots[row % cells * cells + column % cells];
        }
        // Every level from 0 to 1 has the same share of the picture, so that burning goes on evenly.
        var order = Enumerable.Range(0, height.Length).ToArray();
        Array.Sort(height, order);
        var pixels = new byte[height.Length * 4];
        for (var i = 0; i < order.Length; i++)
        {
            var level = (byte)(i * 255 / (order.Length - 1));
            (pixels[order[i] * 4], pixels[order[i] * 4 + 1], pixels[order[i] * 4 + 2], pixels[order[i] * 4 + 3]) = (level, level, level, 255);
        }
        return pixels;
    }

    static Texture DrawEdge(params string[] colors)
    {
        var stops = colors.Select(Colors.Parse).ToArray();
        var pixels = new byte[EdgeSize * 4];
        for (var i = 0; i < EdgeSize; i++)
        {
            var at = i * (stops.Length - 1) / (float)(EdgeSize - 1);
            var color = Rgba.From(Vector4.Lerp(stops[(int)at], stops[Math.Min((int)at + 1, stops.Length - 1)], at - (int)at));
            new[] { color.R, color.G, color.B, color.A }.CopyTo(pixels, i * 4);
        }
        return Make("edge", EdgeSize, 1, pixels, repeats: false);
    }

    static Texture Make(string name, int width, int height, byte[] pixels, bool repeats)
    {
        var texture = new Texture(width, height, repeats) { Name = name };
        texture.Write(0, 0, width, height, pixels);
        return texture;
    }

    static float Soft(float t) => t * t * (3 - 2 * t);
}
