using System.Numerics;
using SkiaSharp;

namespace Vantorel;

/// <summary>Unfolds what lies around a place into one soft picture, as content/shaders/light.glsl reads it.</summary>
static class SurroundingPicture
{
    const int Size = 64;

    // The higher, the sharper is what gloss mirrors.
    const int Halvings = 6;

    /// <param name="isTurned">The whole world is turned about for that player.</param>
    public static byte[] Write(List<(Vector3 Way, Vector3 Color, float Share)> seen, bool isTurned)
    {
        using var picture = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
            {
                var way = WayAt(x, y);
                var color = Vector3.Clamp(Soft(seen, isTurned ? way * new Vector3(-1, 1, -1) : way), Vector3.Zero, Vector3.One) * 255;
                picture.SetPixel(x, y, new SKColor((byte)color.X, (byte)color.Y, (byte)color.Z));
            }
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 92);
        return file.ToArray();
    }

    /// <summary>The way into which a place of the picture looks, counted from its top left.</summary>
    static Vector3 WayAt(int x, int y)
    {
        var at = new Vector2(x + 0.5f, Size - y - 0.5f) / Size * 2 - Vector2.One;
        var up = 1 - MathF.Abs(at.X) - MathF.Abs(at.Y);
        if (up < 0)
            at = (Vector2.One - Vector2.Abs(new(at.Y, at.X))) * new Vector2(MathF.CopySign(1, at.X), MathF.CopySign(1, at.Y));
        return Vector3.Normalize(new(at.X, up, at.Y));
    }

    static Vector3 Soft(List<(Vector3 Way, Vector3 Color, float Share)> seen, Vector3 way)
    {
        var (sum, all) = (Vector3.Zero, 0f);
        foreach (var (where, color, share) in seen)
        {
            var near = Vector3.Dot(where, way);
            if (near <= 0.5f)
                continue;
            for (var i = 0; i < Halvings; i++)
                near *= near;
            sum += color * (near * share);
            all += near * share;
        }
        return sum / all;
    }
}
