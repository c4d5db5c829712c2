using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// The one texture of the interface. Glyphs and drawings are painted into it at the size in pixels at which they are shown,
/// when they are first needed. When it is full it starts anew; larger if it may, and what is shown at once takes much of it.
/// </summary>
static class Atlas
{
    // Glyphs are kept at quarters of a pixel, so that letters stand evenly at any size.
    public const int Quarters = 4;

    // All screens of one evening find room in it: to start anew takes longer than a frame.
    const int FirstWidth = 2048, FirstHeight = 4096;
    const int LargestSide = 4096;

    // Pictures must not bleed into each other when they are stretched.
    const int Gap = 1;

    static readonly Dictionary<GlyphKey, AtlasPart> Glyphs = [];
    static readonly Dictionary<DrawingKey, AtlasPart> Drawings = [];
    static AtlasSkyline room = new(FirstWidth, FirstHeight);

    // What is painted in the frame in which it starts anew is what the screen really needs.
    static int startedIn = -1;
    static long neededPixels;

    /// <summary>Another number each time it has started anew; whatever was written with its coordinates is then out of date.</summary>
    public static int Version { get; private set; }

    public static Texture Texture { get; private set; } = new(FirstWidth, FirstHeight) { Name = "atlas" };

    /// <summary>The middle of a white spot, for whatever has a colour and no picture.</summary>
    public static Vector2 White
    {
        get
        {
            if (!Drawings.TryGetValue(default, out var spot))
                Drawings[default] = spot = Paint(0, 0, 2, 2, canvas => canvas.Clear(SKColors.White));
            return (spot.Low + spot.High) / 2;
        }
    }

    /// <summary>A glyph, or the outline around it when it has a width. Bright letters are a little fatter, or they would look thinner than dark ones.</summary>
    public static AtlasPart Glyph(FontFace face, ushort glyph, float size, int quarter, float outline, bool bright)
    {
        var key = new GlyphKey(face, glyph, size, quarter, outline, bright && outline == 0);
        if (!Glyphs.TryGetValue(key, out var part))
            part = Glyphs[key] = PaintGlyph(key);
        return part;
    }

    /// <summary>A drawing at a size in units, without counting what reaches beyond its edges.</summary>
    public static AtlasPart Drawing(Drawing drawing, Vector2 size, float density)
    {
        var key = new DrawingKey(drawing, Pixels(size.X * density), Pixels(size.Y * density), density);
        if (!Drawings.TryGetValue(key, out var part))
            part = Drawings[key] = PaintDrawing(key);
        return part;
    }

    public static void Reset()
    {
        Glyphs.Clear();
        Drawings.Clear();
        room = new AtlasSkyline(Texture.Width, Texture.Height);
        Version++;
    }

    static AtlasPart PaintGlyph(GlyphKey key)
    {
        var outline = key.Face.Outline(key.Glyph, key.Size);
        if (outline.IsEmpty)
            return default;
        outline.Offset((float)key.Quarter / Quarters, 0);
        var bounds = outline.TightBounds;
        // The outline is drawn once more a little lower, which makes it a small step.
        var drop = key.Outline * 0.6f;
        bounds.Inflate(key.Outline + (key.Bright ? 1 : 0), key.Outline + (key.Bright ? 1 : 0));
        var (left, top) = ((int)MathF.Floor(bounds.Left), (int)MathF.Floor(bounds.Top));
        var (right, bottom) = ((int)MathF.Ceiling(bounds.Right), (int)MathF.Ceiling(bounds.Bottom + drop));
        var letter = key.Bright ? key.Face.Letter(key.Glyph, key.Size) : null;
        return Paint(left, -bottom, right - left, bottom - top, canvas =>
        {
            canvas.Translate(-left, -top);
            using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
            if (key.Outline > 0)
            {
                paint.Style = SKPaintStyle.StrokeAndFill;
                paint.StrokeWidth = key.Outline * 2;
                paint.StrokeJoin = SKStrokeJoin.Round;
                canvas.Translate(0, drop);
                canvas.DrawPath(outline, paint);
                canvas.Translate(0, -drop);
            }
            if (letter == null)
                canvas.DrawPath(outline, paint);
            else
                canvas.DrawText(letter, (float)key.Quarter / Quarters, 0, paint);
            outline.Dispose();
            letter?.Dispose();
        });
    }

    static AtlasPart PaintDrawing(DrawingKey key)
    {
        var drawing = key.Drawing!;
        var pixels = new Vector2(key.Width, key.Height);
        // A frame may be a fraction of a pixel larger than asked for, so that it ends with a whole one.
        var (size, scale) = drawing.IsFrame ? (pixels / key.Density, new Vector2(key.Density)) : (drawing.Size, pixels / drawing.Size);
        var beyond = drawing.Beyond;
        var (left, top) = ((int)MathF.Ceiling(beyond.Left * scale.X), (int)MathF.Ceiling(beyond.Top * scale.Y));
        var (right, bottom) = ((int)MathF.Ceiling(beyond.Right * scale.X), (int)MathF.Ceiling(beyond.Bottom * scale.Y));
        var paint = drawing.Painting(size, scale);
        return Paint(-left, -bottom, left + key.Width + right, top + key.Height + bottom, canvas =>
        {
            canvas.Translate(left, top);
            paint(canvas);
        });
    }

    static AtlasPart Paint(int left, int bottom, int width, int height, Action<SKCanvas> paint)
    {
        var place = Place(width + Gap, height + Gap);
        Texture.Paint(place.X, place.Y, width, height, paint);
        var (wide, high) = ((float)Texture.Width, (float)Texture.Height);
        return new AtlasPart(
            new Vector2(place.X / wide, 1 - (place.Y + height) / high),
            new Vector2((place.X + width) / wide, 1 - place.Y / high),
            left, bottom, width, height);
    }

    static int Pixels(float length) => Math.Max(1, (int)MathF.Round(length));

    static (int X, int Y) Place(int width, int height)
    {
        if (room.Take(width, height) is not { } place)
        {
            var isTooSmall = neededPixels * 2 > Texture.Width * Texture.Height || width > Texture.Width || height > Texture.Height;
            if (isTooSmall && Texture.Width < LargestSide)
            {
                Texture.Dispose();
                Texture = new Texture(LargestSide, LargestSide) { Name = "atlas" };
            }
            else
            {
                Texture.Clear();
            }
            Reset();
            (startedIn, neededPixels) = (Clock.Frame, 0);
            place = room.Take(width, height) ?? throw new InvalidOperationException($"a picture of {width} by {height} pixels is too large for the atlas");
        }
        if (startedIn == Clock.Frame)
            neededPixels += width * height;
        return place;
    }

    readonly record struct GlyphKey(FontFace Face, ushort Glyph, float Size, int Quarter, float Outline, bool Bright);

    readonly record struct DrawingKey(Drawing? Drawing, int Width, int Height, float Density);
}
