using SkiaSharp;

namespace Vantorel;

/// <summary>
/// Stones in rows, every second row moved by half a stone: flagstones, planks or plates, by their size and the cut of their corners.
/// They lie on the ways, or everywhere.
/// </summary>
sealed class GroundPaving(ContentElement e, SKCanvas canvas, GroundWays ways, Random chance, SKColor path, SKRect area)
{
    readonly float[] stone = e.Numbers("stone", 1.1f, 0.725f);
    readonly float joint = e.Number("joint", 0.05f);
    readonly float cut = e.Number("cut", 0.24f);
    readonly float uneven = e.Number("uneven", 0.05f);
    readonly float missing = e.Number("missing", 0.34f);
    readonly bool everywhere = e.Flag("everywhere");
    readonly GroundTones tones = new(e, path, chance);
    readonly SKColor dark = new GroundTones(e, path, chance, "dark")[0].WithAlpha(150);
    readonly SKColor light = new GroundTones(e, path, chance, "light")[0].WithAlpha(150);

    public void Paint()
    {
        using var paint = new SKPaint { IsAntialias = true };
        var row = 0;
        for (var z = area.Top; z < area.Bottom; z += stone[1], row++)
            for (var x = area.Left + row % 2 * stone[0] / 2; x < area.Right; x += stone[0])
            {
                var distance = everywhere ? -1 : ways.Distance(x, z);
                // The edge of a way has lost some of its stones.
                if (distance > 0.1f || distance > -0.3f && chance.NextSingle() < missing)
                    continue;
                using var outline = Stone(x + Any(uneven), z + Any(uneven / 2), (stone[0] - Any(0, uneven)) / 2 - joint,
                    (stone[1] - Any(0, uneven)) / 2 - joint);
                Paint(outline, paint);
            }
    }

    void Paint(SKPath outline, SKPaint paint)
    {
        // The light stands behind the left shoulder: dark below to the right, a bright edge above to the left.
        canvas.Save();
        canvas.Translate(0.045f, -0.045f);
        paint.Color = dark;
        canvas.DrawPath(outline, paint);
        canvas.Restore();
        paint.Color = tones.Next();
        canvas.DrawPath(outline, paint);
        canvas.Save();
        canvas.ClipPath(outline, SKClipOperation.Intersect, antialias: true);
        canvas.Translate(0.035f, -0.035f);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 0.09f;
        paint.Color = light;
        canvas.DrawPath(outline, paint);
        paint.Style = SKPaintStyle.Fill;
        canvas.Restore();
    }

    SKPath Stone(float x, float z, float halfWidth, float halfHeight)
    {
        var (w, h) = (halfWidth * (1 - cut), halfHeight * (1 - cut));
        ReadOnlySpan<(float X, float Z)> corners =
            [(-w, -halfHeight), (w, -halfHeight), (halfWidth, -h), (halfWidth, h), (w, halfHeight), (-w, halfHeight), (-halfWidth, h), (-halfWidth, -h)];
        using var builder = new SKPathBuilder();
        foreach (var corner in corners)
        {
            var (atX, atZ) = (x + corner.X + Any(uneven), z + corner.Z + Any(uneven));
            if (corner == corners[0])
                builder.MoveTo(atX, atZ);
            else
                builder.LineTo(atX, atZ);
        }
        builder.Close();
        return builder.Detach();
    }

    float Any(float most) => Any(-most, most);

    float Any(float from, float to) => from + (to - from) * chance.NextSingle();
}
