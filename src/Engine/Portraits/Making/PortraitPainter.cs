using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>Draws one model on the processor, so that the build needs no graphics. The light is that of content/shaders/light.glsl.</summary>
static class PortraitPainter
{
    const int Width = 256, Height = 300;

    // So many times finer it is drawn before it is made smaller.
    const int Fineness = 4;
    const float Fov = 22;

    public static byte[] Paint(Model model, PortraitView view)
    {
        var canvas = new TriangleCanvas(Width * Fineness, Height * Fineness);
        var mesh = model.Mesh(ModelSide.Blue, 3);
        var camera = Look(mesh.Bounds, view);
        var light = new PortraitLight(camera);
        foreach (var corners in mesh.Corners.Chunk(3))
            canvas.Draw(camera.ToClip, corners[0], corners[1], corners[2], light.Shade);
        return Finish(canvas);
    }

    static View Look(Box body, PortraitView view)
    {
        var size = body.Size;
        var reach = MathF.Max(size.Y, MathF.Max(size.X, size.Z) * Height / Width * 0.92f);
        // The model looks along +z, towards whoever looks back at it.
        var turn = Turn.FromEuler(view.Height, 180 - view.Aside, 0);
        var middle = new Vector3(0, body.Min.Y + size.Y * view.Middle, (body.Min.Z + body.Max.Z) * 0.25f);
        var projection = Camera.Perspective(Fov, (float)Width / Height, 0.5f, 100);
        return new View(middle - Vector3.Transform(Vector3.UnitZ, turn) * reach * 3.15f / view.Closeness, turn, projection, 0);
    }

    static byte[] Finish(TriangleCanvas drawn)
    {
        using var fine = new SKBitmap(new SKImageInfo(drawn.Width, drawn.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        drawn.Pixels.CopyTo(fine.GetPixelSpan());
        using var body = SKImage.FromBitmap(fine);
        using var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(1f / Fineness);
            using var line = SKImageFilter.CreateDropShadowOnly(0, 0, 1.2f * Fineness, 1.2f * Fineness, SKColor.Parse("12122E"));
            using var ink = new SKPaint { ImageFilter = line };
            var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
            // A soft shadow three times over itself is a line.
            for (var i = 0; i < 3; i++)
                canvas.DrawImage(body, 0, 0, smooth, ink);
            canvas.DrawImage(body, 0, 0, smooth);
        }
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 92);
        return file.ToArray();
    }
}
