using System.Numerics;
using SkiaSharp;

namespace Vantorel;

/// <summary>Unfolds what lies around a place into one soft picture.</summary>
static class SurroundingPicture
{
    // The higher, the sharper is what gloss mirrors.
    const int Halvings = 6;

    /// <param name="isTurned">The whole world is turned about for that player.</param>
    public static byte[] Write(List<(Vector3 Way, Vector3 Color, float Share)> seen, bool isTurned)
    {
        using var picture = new SKBitmap(new SKImageInfo(Surrounding.Size, Surrounding.Size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (var y = 0; y < Surrounding.Size; y++)
            for (var x = 0; x < Surrounding.Size; x++)
            {
                var way = Surrounding.WayAt(x, y);
                var color = Vector3.Clamp(Soft(seen, isTurned ? way * new Vector3(-1, 1, -1) : way), Vector3.Zero, Vector3.One) * 255;
                picture.SetPixel(x, y, new SKColor((byte)color.X, (byte)color.Y, (byte)color.Z));
            }
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 92);
        return file.ToArray();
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
