/*
 * Paints a portrait into the bytes of a WebP picture. Paint poses the figures, places camera and
 * light, and lets a TriangleCanvas find the nearest triangle for each part of a pixel. Resolve
 * shades these parts and averages them into two bitmaps, one of the figures and one of just their
 * glowing places. Floor makes a small bitmap of the shadow, and Finish lays everything over each
 * other and encodes it. Colours are multiplied by their alpha throughout.
 */
using System.Numerics;
using SkiaSharp;

namespace Vantorel;

/// <summary>Draws a portrait on the processor, so that the build needs no graphics: cut out, inked, with a soft shadow at its feet.</summary>
static class PortraitPainter
{
    /// <summary>Each pixel is made of so many by so many parts.</summary>
    public const int Parts = 4;

    // The window of a card's lantern, which is 105 units wide, with two pixels a unit.
    const int Width = 210, Height = 252;
    const string Window = "M27 0H183L210 27V240A12 12 0 0 1 198 252H12A12 12 0 0 1 0 240V27Z";

    // The shadow on the floor is soft enough for so many times fewer pixels.
    const int FloorStep = 3;

    static readonly SKColor Ink = SKColor.Parse("12122E");

    public static byte[] Paint(Portrait portrait, ModelSide side)
    {
        // Kept apart because the camera fits this figure alone into the picture, and haze is
        // counted from its farthest corner.
        PortraitCorner[] first = [.. portrait.Figures[0].Corners(side)];
        PortraitCorner[] corners = [.. first, .. portrait.Figures.Skip(1).SelectMany(f => f.Corners(side))];
        var camera = PortraitCamera.Look(portrait, first, (float)Width / Height);
        var light = new PortraitLight(camera, first, corners, portrait.IsLitFromRight);
        var seen = new TriangleCanvas(Width * Parts, Height * Parts);
        // Three corners in a row are one triangle, so number n finds its corners again from n * 3
        // on.
        for (var i = 0; i < corners.Length; i += 3)
            seen.Draw(i / 3, ToPicture(i), ToPicture(i + 1), ToPicture(i + 2));

        using var figures = Picture(Width, Height);
        using var glow = Picture(Width, Height);
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                Resolve(x, y);
        using var floor = portrait.HasFloor ? Floor(camera, light) : null;
        return Finish(figures, glow, floor);

        Vector4 ToPicture(int corner) => Vector4.Transform(corners[corner].Position, camera.ToClip);

        void Resolve(int x, int y)
        {
            var (color, lit) = (Vector4.Zero, Vector4.Zero);
            for (var part = 0; part < Parts * Parts; part++)
            {
                // Part 6 of 16 is column 2 of row 1. The same number picks the place on the lamp
                // in Shade.
                ref readonly var spot = ref seen[x * Parts + part % Parts, y * Parts + part / Parts];
                // Empty parts add neither colour nor alpha, so a pixel that is half covered ends
                // with an alpha of 0.5 and soft edges.
                if (spot.Triangle < 0)
                    continue;
                var at = PortraitCorner.Mix(corners[spot.Triangle * 3], corners[spot.Triangle * 3 + 1], corners[spot.Triangle * 3 + 2], spot.U, spot.V);
                // Clamped before averaging, so that no colour exceeds its alpha or overflows its
                // byte in Set.
                var shaded = new Vector4(Vector3.Clamp(light.Shade(at, part), Vector3.Zero, Vector3.One), 1);
                color += shaded;
                // The same limit from which PortraitLight shades a place without the lamp.
                if (at.Shine >= 0.75f)
                    lit += shaded;
            }
            Set(figures, x, y, color / (Parts * Parts));
            Set(glow, x, y, lit / (Parts * Parts));
        }
    }

    static SKBitmap Floor(in View camera, PortraitLight light)
    {
        var floor = Picture(Width / FloorStep, Height / FloorStep);
        Matrix4x4.Invert(camera.ToClip, out var back);
        for (var y = 0; y < floor.Height; y++)
            for (var x = 0; x < floor.Width; x++)
            {
                // The middle of the pixel in clip space, where y points up. Any depth in front of
                // the camera would do, as just the direction from the eye is used.
                var far = Vector4.Transform(new Vector4((x + 0.5f) / floor.Width * 2 - 1, 1 - (y + 0.5f) / floor.Height * 2, 0.5f, 1), back);
                var ahead = new Vector3(far.X, far.Y, far.Z) / far.W - camera.Eye;
                // Only a look downwards meets the ground at y = 0; other pixels stay clear. From
                // an eye at height 2 with ahead.Y = -0.5 the factor is -4, so the place is 4 times
                // ahead from the eye, at 2 - 2 = 0. A shade of 0.2 darkens by 0.3, and 0.62 is the
                // most.
                if (ahead.Y < 0)
                    Set(floor, x, y, new Vector4(0.13f, 0.12f, 0.30f, 1)
                        * MathF.Min(0.62f, light.FloorShade(camera.Eye - ahead * (camera.Eye.Y / ahead.Y)) * 1.5f));
            }
        return floor;
    }

    /// <summary>
    /// The order matters: the shadow lies under the ink, the ink under the figures, and the glow
    /// brightens what is there already.
    /// </summary>
    static byte[] Finish(SKBitmap figures, SKBitmap glow, SKBitmap? floor)
    {
        using var picture = Picture(Width, Height);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.ClipPath(SKPath.ParseSvgPathData(Window), antialias: true);
            using (var cutOut = SKImage.FromBitmap(figures))
            {
                if (floor != null)
                    using (var shadow = SKImage.FromBitmap(floor))
                        canvas.DrawImage(shadow, new SKRect(0, 0, Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
                // A soft shadow three times over itself is a line.
                using var line = SKImageFilter.CreateDropShadowOnly(0, 0, 0.9f, 0.9f, Ink);
                using var ink = new SKPaint { ImageFilter = line };
                // Where the shadow covers half, three layers cover 1 - 0.5 * 0.5 * 0.5 = 0.875. It
                // is drawn without the figure, which follows once on top.
                for (var i = 0; i < 3; i++)
                    canvas.DrawImage(cutOut, 0, 0, SKSamplingOptions.Default, ink);
                canvas.DrawImage(cutOut, 0, 0, SKSamplingOptions.Default);
            }
            // What is lit from inside lights the air around it.
            using var lights = SKImage.FromBitmap(glow);
            // Two blurs, a tight one and a wide one. Screen can brighten but not darken what lies
            // below.
            foreach (var (reach, strength) in new[] { (3f, 0.35f), (9f, 0.45f) })
            {
                using var blur = SKImageFilter.CreateBlur(reach, reach);
                using var haze = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Screen, ColorF = new SKColorF(1, 1, 1, strength) };
                canvas.DrawImage(lights, 0, 0, SKSamplingOptions.Default, haze);
            }
        }
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 92);
        return file.ToArray();
    }

    static SKBitmap Picture(int width, int height)
    {
        // Set writes straight into the memory, so it relies on this layout: four bytes in the
        // order red, green, blue, alpha.
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        return picture;
    }

    static void Set(SKBitmap picture, int x, int y, Vector4 color)
    {
        // Rows are found by RowBytes, which may be more than four times the width. Values must be
        // from 0 to 1; the 0.5 rounds, so 0.5 becomes 128 and 1 stays 255.
        var pixel = picture.GetPixelSpan().Slice(y * picture.RowBytes + x * 4, 4);
        for (var i = 0; i < 4; i++)
            pixel[i] = (byte)(color[i] * 255 + 0.5f);
    }
}
