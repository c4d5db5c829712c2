/*
 * Paints one shape of a drawing and tells how much room it takes. Drawing unites the Reach of its
 * shapes into the margin that the atlas adds around a picture, so whatever Paint puts outside the
 * outline must be counted in Reach too. Paint lays the picture lowest, then the fill, then the
 * line.
 */
using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>One shape of a drawing: an outline that is filled or followed by a line, or a picture.</summary>
sealed record DrawnShape(SKPath Outline)
{
    // A blur is seen as far as this many times its strength.
    const float BlurReach = 2.5f;

    public DrawnColor? Fill { get; init; }
    public DrawnColor? Line { get; init; }
    public float LineWidth { get; init; }
    public float Blur { get; init; }
    public Vector2 Move { get; init; }
    public SKImage? Picture { get; init; }

    public SKRect Reach
    {
        get
        {
            var reach = Outline.TightBounds;
            // Half of a line lies outside its outline: a blur of 4 and a line of width 2 give 4 *
            // 2.5 + 1 = 11.
            var around = Blur * BlurReach + (Line == null ? 0 : LineWidth / 2);
            reach.Inflate(around, around);
            reach.Offset(Move.X, Move.Y);
            return reach;
        }
    }

    public void Paint(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using var blur = Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Blur) : null;
        paint.MaskFilter = blur;
        canvas.Save();
        canvas.Translate(Move.X, Move.Y);
        if (Picture != null)
        {
            canvas.Save();
            canvas.ClipPath(Outline, SKClipOperation.Intersect, antialias: true);
            canvas.DrawImage(Picture, Outline.TightBounds, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
            canvas.Restore();
        }
        if (Fill != null)
            Paint(canvas, paint, Fill);
        if (Line != null)
        {
            // The fill must come before this, as both share one paint, which strokes from here on.
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = LineWidth;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.StrokeCap = SKStrokeCap.Round;
            Paint(canvas, paint, Line);
        }
        canvas.Restore();
    }

    void Paint(SKCanvas canvas, SKPaint paint, DrawnColor color)
    {
        using var shader = color.ShaderFor(Outline.TightBounds);
        paint.Shader = shader;
        // The paint's alpha also fades a shader, so beside one it must be opaque.
        paint.Color = shader == null ? color.First : SKColors.Black;
        canvas.DrawPath(Outline, paint);
        // The paint is used again after this shader is disposed.
        paint.Shader = null;
    }
}
