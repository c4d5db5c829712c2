/*
 * Draws three line pictures, each at its first use, and keeps them as textures. Make supplies a
 * clear canvas with its origin in the middle and a white pen 3 wide; the Draw methods add the
 * lines. They share that pen, so whoever changes its width decides how later lines look.
 */
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>Grids of light, white on nothing, that lie flat in the air around whoever is being built: a wheel, a plan of squares, a whirl of wind.</summary>
static class GridPictures
{
    const int Size = 128, Half = Size / 2;
    /// <summary>
    /// 59 of 64 pixels: the outermost lines are 6 wide and so end at 62, clear of the picture's
    /// edge.
    /// </summary>
    const float Rim = Half - 5;

    public static Texture Wheel => field ??= Make("grid-wheel", DrawWheel);
    public static Texture Squares => field ??= Make("grid-squares", DrawSquares);
    public static Texture Wind => field ??= Make("grid-wind", DrawWind);

    static void DrawWheel(SKCanvas canvas, SKPaint line)
    {
        const int Spokes = 8;
        DrawRings(canvas, line, Rim, Rim * 0.6f);
        for (var i = 0; i < Spokes; i++)
        {
            canvas.DrawLine(Rim * 0.3f, 0, Rim, 0, line);
            // The canvas turns, not the spoke: eight turns of 45 degrees add up.
            canvas.RotateDegrees(360f / Spokes);
        }
    }

    static void DrawSquares(SKCanvas canvas, SKPaint line)
    {
        const int Lines = 4;
        for (var i = 0; i <= Lines; i++)
        {
            // From one rim to the other in equal steps: -59, -29.5, 0, 29.5, 59.
            var at = Rim * (2f * i / Lines - 1);
            line.StrokeWidth = i is 0 or Lines ? 6 : 3;
            canvas.DrawLine(at, -Rim, at, Rim, line);
            canvas.DrawLine(-Rim, at, Rim, at, line);
        }
    }

    static void DrawWind(SKCanvas canvas, SKPaint line)
    {
        const int Gusts = 5;
        DrawRings(canvas, line, Rim, Rim * 0.4f);
        for (var i = 0; i < Gusts; i++)
        {
            // Each leaves the inner ring and nestles against the outer one.
            using var way = new SKPathBuilder();
            way.MoveTo(Rim * 0.4f, 0);
            // The end lies 0.996 of Rim from the middle, so the gust just touches the outer ring.
            way.QuadTo(Rim * 0.95f, Rim * 0.1f, Rim * 0.55f, Rim * 0.83f);
            using var gust = way.Detach();
            canvas.DrawPath(gust, line);
            canvas.RotateDegrees(360f / Gusts);
        }
    }

    static void DrawRings(SKCanvas canvas, SKPaint line, params ReadOnlySpan<float> radii)
    {
        foreach (var radius in radii)
        {
            // Exact comparison works because callers pass the constant Rim itself for the outer
            // ring.
            line.StrokeWidth = radius == Rim ? 6 : 3;
            canvas.DrawCircle(0, 0, radius, line);
        }
        // Spokes and gusts are drawn after the rings and rely on the thin pen.
        line.StrokeWidth = 3;
    }

    static Texture Make(string name, Action<SKCanvas, SKPaint> draw) => new(Size, Size, () =>
    {
        // Not disposed here, unlike canvas and pen, since it is handed to the texture.
        var picture = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, Color = SKColors.White };
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(Half, Half);
        draw(canvas, line);
        return picture;
    })
    { Name = name };
}
