using System.Numerics;
using SkiaSharp;

namespace Vantorel;

/// <summary>The shadows of kerbs, trees and lamps. They stand there for good and the sun doesn't move, so their shadows are paint.</summary>
static class StandingShadows
{
    const int PixelsAMetre = 28;

    // What is lower throws none that could be seen.
    const float Lowest = 0.06f;

    /// <summary>Against the arena's light.</summary>
    static readonly Vector3 sun = new(-0.45f, 0.78f, 0.44f);

    /// <summary>Up to which height what casts a shadow has an edge so soft, in metres.</summary>
    static readonly (float Height, float Soft)[] layers = [(0.4f, 0.03f), (1, 0.07f), (2, 0.12f), (99, 0.2f)];

    /// <param name="triangles">All that stands there, in the ground's own metres.</param>
    public static void Paint(SKCanvas canvas, SKRect area, IReadOnlyList<ModelTriangle> triangles, SKColor color)
    {
        var info = new SKImageInfo((int)(area.Width * PixelsAMetre), (int)(area.Height * PixelsAMetre), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var all = SKSurface.Create(info);
        var from = Lowest;
        foreach (var (height, soft) in layers)
        {
            using var layer = SKSurface.Create(info);
            layer.Canvas.Scale(PixelsAMetre);
            layer.Canvas.Translate(-area.Left, -area.Top);
            foreach (var triangle in triangles)
                if (Height(triangle) is var top && top >= from && top < height)
                    Fill(layer.Canvas, triangle, color);
            using var shapes = layer.Snapshot();
            using var blur = SKImageFilter.CreateBlur(soft * PixelsAMetre, soft * PixelsAMetre);
            // Where two fall it is no darker.
            using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.SrcOver };
            all.Canvas.DrawImage(shapes, 0, 0, SKSamplingOptions.Default, paint);
            from = height;
        }
        using var shadows = all.Snapshot();
        using var shade = new SKPaint { ColorF = new SKColorF(1, 1, 1, color.Alpha / 255f) };
        canvas.DrawImage(shadows, area, new SKSamplingOptions(SKFilterMode.Linear), shade);
    }

    static float Height(in ModelTriangle triangle) => MathF.Max(triangle.A.Position.Y, MathF.Max(triangle.B.Position.Y, triangle.C.Position.Y));

    static void Fill(SKCanvas canvas, in ModelTriangle triangle, SKColor color)
    {
        using var paint = new SKPaint { Color = color.WithAlpha(255) };
        using var builder = new SKPathBuilder();
        builder.MoveTo(Fall(triangle.A));
        builder.LineTo(Fall(triangle.B));
        builder.LineTo(Fall(triangle.C));
        builder.Close();
        using var outline = builder.Detach();
        canvas.DrawPath(outline, paint);
    }

    static SKPoint Fall(in ModelCorner corner)
    {
        var height = MathF.Max(corner.Position.Y, 0) / sun.Y;
        return new(corner.Position.X - sun.X * height, corner.Position.Z - sun.Z * height);
    }
}
