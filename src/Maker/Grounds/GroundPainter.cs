/*
 * Turns the description of one ground into a WebP picture. Paint sizes the bitmap and sets the
 * canvas to metres with the arena's middle at 0, then the constructor does all the painting: it
 * fills with turf and lets Follow hand each child to Put, in the order written, so later layers
 * cover earlier ones. The kinds area and use lead back into Follow. Scattering layers and paving
 * share one seeded Random, so the same texts scatter alike, and one draw more or less shifts all
 * that follow.
 */
using SkiaSharp;

namespace Vantorel;

/// <summary>Paints a ground layer by layer, in the metres of the arena: x from the left crew to the right, z across.</summary>
sealed class GroundPainter
{
    const int PixelsAMetre = 56;
    const float Degree = 180 / MathF.PI;

    readonly GroundTexts texts;
    readonly SKCanvas canvas;
    readonly Random chance;
    readonly SKColor turf, path;
    readonly SKRect area;
    readonly string name;

    GroundPainter(GroundTexts texts, SKCanvas canvas, string name, SKRect area)
    {
        var ground = texts.Ground(this.name = name);
        (this.texts, this.canvas, this.area) = (texts, canvas, area);
        chance = new Random(ground.Whole("seed", 3));
        turf = SKColor.Parse(ground.Needed("turf"));
        path = SKColor.Parse(ground.Needed("path"));
        ground.End();
        canvas.Clear(turf);
        Follow(ground);
    }

    /// <summary>The picture as a file.</summary>
    public static byte[] Paint(GroundTexts texts, string name)
    {
        var ground = texts.Ground(name);
        var size = ground.Numbers("size", 39, 26);
        // Centred on 0: the default 39 by 26 reaches from -19.5 to 19.5 in x and from -13 to 13 in
        // z, and makes 2184 by 1456 pixels.
        var area = SKRect.Create(-size[0] / 2, -size[1] / 2, size[0], size[1]);
        var (width, height) = ((int)(area.Width * PixelsAMetre), (int)(area.Height * PixelsAMetre));
        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Scale(PixelsAMetre);
            // Comes after the scaling, so it counts in metres and brings the area's corner, such
            // as (-19.5, -13), to pixel 0, 0.
            canvas.Translate(-area.Left, -area.Top);
            _ = new GroundPainter(texts, canvas, name, area);
        }
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 90);
        return file.ToArray();
    }

    void Follow(ContentElement layers)
    {
        foreach (var layer in layers.Children)
            Put(layer);
    }

    void Put(ContentElement e)
    {
        switch (e.Kind)
        {
            case "use": Follow(texts.Layer(e.Needed("layer"), e)); break;
            case "area": Area(e); break;
            case "rays": Rays(e); break;
            case "blots": Blots(e); break;
            case "blot": Blot(e); break;
            case "bands": Bands(e); break;
            case "strokes": Strokes(e); break;
            case "worn": Worn(e); break;
            case "paving": new GroundPaving(e, canvas, texts.Ways, chance, path, area).Paint(); break;
            case "mosaic": Mosaic(e); break;
            case "things": Things(e); break;
            case "circle": Circle(e); break;
            case "shadows": Shadows(e); break;
            case "tint": Tint(e); break;
            case "rim": Rim(e); break;
            default:
                throw e.Fault($"<{e.Kind}> paints nothing; there are area, rays, blots, blot, bands, strokes, worn, paving, mosaic, things, circle, shadows, "
                    + "tint, rim and use");
        }
        e.End();
    }

    // Its colour, its own layers on that, and a kerb around them: whole, or of single stones as long as "stones" says.
    void Area(ContentElement e)
    {
        using var outline = GroundArea.Outline(e, texts.Ways);
        canvas.Save();
        // Only the clip changes, not the coordinates: layers within still scatter over the whole
        // arena, and of their n only what falls inside the outline shows.
        canvas.ClipPath(outline, antialias: true);
        canvas.DrawColor(new GroundTones(e, turf, chance)[0], SKBlendMode.SrcOver);
        Follow(e);
        canvas.Restore();
        if (e.Text("kerb") == null)
            return;
        // Drawn once the clip is lifted, since half of the line lies outside the outline.
        var kerb = new GroundTones(e, path, chance, "kerb");
        using var paint = Pen(kerb[0], e.Number("width", 0.2f));
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(outline, paint);
        // Dashes of stone and gap in metres, laid on the first line at 0.62 of its width, 0.124 on
        // 0.2, so kerb[0] stays visible as joints and edges. A kerb of one colour gives the same
        // tone for both, and at full alpha the stones vanish into it.
        using var stones = SKPathEffect.CreateDash(e.Numbers("stones", 0.42f, 0.08f), 0);
        (paint.PathEffect, paint.Color) = (stones, kerb[1]);
        paint.StrokeWidth *= 0.62f;
        canvas.DrawPath(outline, paint);
    }

    // Wedges around a middle, in the colours by turns: a sun, a shell, the roof of a bandstand.
    void Rays(ContentElement e)
    {
        var tones = new GroundTones(e, turf, chance);
        var (radius, count) = (e.Number("r", 1), e.Whole("n", 16));
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (x, z) in Places(e))
            for (var i = 0; i < count; i++)
            {
                // The indexer stops at the last colour, so the remainder is what makes them take
                // turns. Wedge i is centred on i * 360 / count degrees: of 16, the first spans
                // -11.25 to 11.25.
                paint.Color = tones[i % tones.Count];
                canvas.DrawArc(new SKRect(x - radius, z - radius, x + radius, z + radius), (i - 0.5f) * 360 / count, 360f / count, useCenter: true, paint);
            }
    }

    // Soft spots of colour all over.
    void Blots(ContentElement e)
    {
        var tones = new GroundTones(e, turf, chance);
        var size = e.Numbers("r", 1.2f, 3.6f);
        for (var i = e.Whole("n", 0); i > 0; i--)
            Spot(Any(area.Left, area.Right), Any(area.Top, area.Bottom), Any(size), tones.Next(), Any(0.8f, 1.6f));
    }

    void Blot(ContentElement e)
    {
        // Neither the first tone nor Places draws from chance, so a blot can be added or moved
        // without disturbing the scattered layers after it.
        var color = new GroundTones(e, turf, chance)[0];
        foreach (var (x, z) in Places(e))
            Spot(x, z, e.Number("r", 1), color, e.Number("wide", 1));
    }

    // Mown stripes across the field, by which a player judges distance.
    void Bands(ContentElement e)
    {
        using var paint = new SKPaint { Color = new GroundTones(e, turf, chance)[0] };
        var width = e.Number("width", 2);
        // Starts at a whole multiple of stripe and gap, at or left of the edge, so the stripes
        // keep their place relative to x = 0 whatever the arena's size. Width 2 and a left edge of
        // -19.5 give floor(-4.875) * 4 = -20.
        for (var x = MathF.Floor(area.Left / width / 2) * width * 2; x < area.Right; x += width * 2)
            canvas.DrawRect(x, area.Top, width, area.Height, paint);
    }

    // Grass, scratches, snow drifts: short lines that lean one way.
    void Strokes(ContentElement e)
    {
        var tones = new GroundTones(e, turf, chance);
        var (length, width, lean) = (e.Numbers("length", 0.1f, 0.22f), e.Numbers("width", 0.03f, 0.06f), e.Number("lean", -32) / Degree);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (var i = e.Whole("n", 0); i > 0; i--)
        {
            var (x, z, reach) = (Any(area.Left, area.Right), Any(area.Top, area.Bottom), Any(length));
            paint.StrokeWidth = Any(width);
            paint.Color = tones.Next();
            canvas.DrawLine(x, z, x + MathF.Cos(lean) * reach, z + MathF.Sin(lean) * reach, paint);
        }
    }

    // Trodden earth under and beside the paving.
    void Worn(ContentElement e)
    {
        var color = new GroundTones(e, path, chance)[0];
        const float Step = 0.35f;
        // Spots of at least 0.4 on a grid of 0.35 overlap into one patch, and the jitter breaks up
        // the grid. Without ways Distance is 9 everywhere and nothing is painted.
        for (var x = area.Left; x < area.Right; x += Step)
            for (var z = area.Top; z < area.Bottom; z += Step)
                if (texts.Ways.Distance(x, z) < 0.35f)
                    Spot(x + Any(-0.1f, 0.1f), z + Any(-0.1f, 0.1f), Any(0.4f, 0.7f), color, 1);
    }

    // The compass before a main tower, in its side's colour.
    void Mosaic(ContentElement e)
    {
        var tones = new GroundTones(e, path, chance);
        var radius = e.Number("r", 1.6f);
        foreach (var (x, z) in Places(e))
        {
            canvas.Save();
            canvas.Translate(x, z);
            // The measures below belong to a compass of radius 1.62 and are scaled to the wanted
            // one. The discs go from large to small, as each leaves only a ring of the one before:
            // 0.10, then 0.22 wide.
            canvas.Scale(radius / 1.62f);
            Disc(1.62f, tones[0]);
            Disc(1.52f, tones[1]);
            Disc(1.30f, tones[2]);
            for (var i = 0; i < 8; i++)
            {
                canvas.Save();
                canvas.RotateDegrees(i * 45);
                Shape(tones[i % 2 == 0 ? 3 : 4], (0, -0.22f), (i % 2 == 0 ? 1.26f : 0.80f, 0), (0, 0.22f));
                canvas.Restore();
            }
            Disc(0.26f, tones[5]);
            canvas.Restore();
        }
    }

    // Pebbles, flowers, tufts beside the ways; each throws a small shadow.
    void Things(ContentElement e)
    {
        var tones = new GroundTones(e, turf, chance);
        var (radius, together, shade) = (e.Number("r", 0.07f), e.Whole("together", 1), new GroundTones(e, turf, chance, "shade")[0].WithAlpha(100));
        for (var i = e.Whole("n", 0); i > 0; i--)
        {
            var (x, z) = (Any(area.Left + 2, area.Right - 2), Any(area.Top + 2, area.Bottom - 2));
            // What lands on or close to the ways, or within 1.4 of the line x = 0, is dropped and
            // not thrown again, so n counts the tries and not what appears.
            if (texts.Ways.Distance(x, z) < 0.25f || MathF.Abs(x) < 1.4f)
                continue;
            for (var k = 0; k < together; k++)
            {
                var (dx, dz) = together == 1 ? (0, 0) : (Any(-0.3f, 0.3f), Any(-0.3f, 0.3f));
                // Falls to larger x and smaller z, as the shadows of the paving and of the models
                // do.
                Oval(x + dx + radius * 0.6f, z + dz - radius * 0.4f, radius * 1.1f, shade);
                Oval(x + dx, z + dz, radius, tones.Next());
            }
        }
    }

    void Circle(ContentElement e)
    {
        using var paint = Pen(new GroundTones(e, turf, chance)[0], e.Number("width", 0.1f));
        foreach (var (x, z) in Places(e))
            canvas.DrawCircle(x, z, e.Number("r", 1), paint);
    }

    // Of what the arena's models have standing there.
    void Shadows(ContentElement e)
    {
        var library = ModelLibrary.Load();
        // ModelsOn also feeds the recipe, so a changed model has the ground painted again. The
        // tone's alpha is laid over all shadows at once, which keeps overlapping ones from getting
        // darker.
        StandingShadows.Paint(canvas, area,
            [.. GroundTexts.ModelsOn(name).SelectMany(model => new ModelBuilder(library, library.Model(model), ModelDensity.Normal, 1).Triangles)],
            new GroundTones(e, turf, chance)[0]);
    }

    // A breath of the owner's colour that grows from the gap outwards.
    void Tint(ContentElement e)
    {
        var color = new GroundTones(e, turf, chance)[0];
        var reach = e.Numbers("from", 2, 17);
        // Transparent up to the first x and full from the second on: with 2 and 17, half at 9.5.
        // The sign of the second picks the half of the arena to fill, so the left side is written
        // as -2 -17.
        using var shader = SKShader.CreateLinearGradient(new(reach[0], 0), new(reach[1], 0), [color.WithAlpha(0), color], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(reach[1] > 0 ? SKRect.Create(0, area.Top, area.Right, area.Height)
            : SKRect.Create(area.Left, area.Top, -area.Left, area.Height), paint);
    }

    // Dark along the kerb.
    void Rim(ContentElement e)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.18f);
        using var paint = Pen(new GroundTones(e, turf, chance)[0], e.Number("width", 0.95f));
        paint.MaskFilter = blur;
        var points = e.Numbers("pts");
        // The pts give one outline; the second pass turns it half round the middle, so (-3, 5)
        // becomes (3, -5) and both sides stay alike.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            using var builder = new SKPathBuilder();
            for (var i = 0; i < points.Length; i += 2)
                if (i == 0)
                    builder.MoveTo(points[i] * side, points[i + 1] * side);
                else
                    builder.LineTo(points[i] * side, points[i + 1] * side);
            builder.Close();
            using var outline = builder.Detach();
            canvas.DrawPath(outline, paint);
        }
    }

    void Spot(float x, float z, float radius, SKColor color, float wide)
    {
        using var shader = SKShader.CreateRadialGradient(new(0, 0), radius, [color, color.WithAlpha(0)], [0.15f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.Save();
        // Moved before it is stretched, so wide acts around the spot's own middle and only along
        // x, and the fading stretches with it.
        canvas.Translate(x, z);
        canvas.Scale(wide, 1);
        canvas.DrawCircle(0, 0, radius, paint);
        canvas.Restore();
    }

    void Disc(float radius, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawCircle(0, 0, radius, paint);
    }

    void Oval(float x, float z, float radius, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawOval(x, z, radius * 1.2f, radius, paint);
    }

    void Shape(SKColor color, params ReadOnlySpan<(float X, float Z)> corners)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(corners[0].X, corners[0].Z);
        foreach (var (x, z) in corners[1..])
            builder.LineTo(x, z);
        builder.Close();
        using var outline = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(outline, paint);
    }

    static SKPaint Pen(SKColor color, float width) => new() { IsAntialias = true, IsStroke = true, Color = color, StrokeWidth = width };

    static IEnumerable<(float X, float Z)> Places(ContentElement e)
    {
        // Runs only once the caller starts to loop, not at the call. A last number without a
        // partner is left out: 1 2 3 gives just (1, 2).
        e.Needed("at");
        var at = e.Numbers("at");
        for (var i = 0; i + 1 < at.Length; i += 2)
            yield return (at[i], at[i + 1]);
    }

    float Any(float from, float to) => from + (to - from) * chance.NextSingle();

    /// <summary>
    /// One number alone is both ends, a fixed value, yet still takes a draw, so making it a range
    /// leaves the later draws in step.
    /// </summary>
    float Any(float[] range) => Any(range[0], range[^1]);
}
