/*
 * Paints the effects' pictures once, with Skia, into a grid of square cells, and tells callers
 * which part of the texture belongs to a look. The first request for either material creates the
 * Texture, which gets the bitmap from Draw; both materials then share it. Draw walks the looks in
 * enum order and sets up a clipped canvas for each, with the origin in the cell's middle and y
 * downwards, so the small painting methods need not know where their cell is. Place must reckon
 * with the same order and grid as Draw.
 */
using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>Draws every <see cref="ParticleLook"/> into one texture, so that all effects can share a draw call.</summary>
static class ParticleAtlas
{
    const int Cell = 128;
    const int Columns = 4;
    /// <summary>
    /// Rounds up, so that a last row that is only partly filled still counts: with Picture at 27
    /// this is (27 + 3) / 4 = 7 rows, and the texture is 512 by 896 pixels.
    /// </summary>
    const int Rows = ((int)ParticleLook.Picture + Columns - 1) / Columns;
    const float Half = Cell / 2f;
    const string BlueSide = "4DB8FF", RedSide = "FF5638";

    /// <summary>What particles are drawn with unless they have a material of their own.</summary>
    public static Material Material => field ??= Make("Particles", "Sprite");

    /// <summary>The same for what lies under everybody's feet.</summary>
    public static Material GroundMaterial => field ??= Make("Marks", "Mark");

    /// <summary>Lower left and upper right corner of a look in the texture.</summary>
    public static (Vector2 Low, Vector2 High) Place(ParticleLook look)
    {
        // Picture has no cell of its own. It stands for the whole of another material's texture,
        // so it must leave before the grid is reckoned.
        if (look == ParticleLook.Picture)
            return (Vector2.Zero, Vector2.One);
        // Half a texel inside, or the neighbours would shine through.
        var size = new Vector2(1f / Columns, 1f / Rows);
        // Draw counts rows from the top, texture coordinates from the bottom, hence the reversal.
        // Bolt is 17, so it lies in column 1 and in row 4 from the top, which is row 7 - 1 - 4 = 2
        // from below.
        var low = new Vector2((int)look % Columns, Rows - 1 - (int)look / Columns) * size;
        // A box is white all over. Where two of them meet, a pixel's middle may lie a little outside of both, and a line would show.
        if (look == ParticleLook.Box)
            return (low + size / 2, low + size / 2);
        return (low + size * (0.5f / Cell), low + size * (1 - 0.5f / Cell));
    }

    static Material Make(string name, string shader)
    {
        var made = new Material(Shaders.Find(shader)) { Name = name };
        made.Set(ShaderNames.MainTexture, Texture);
        return made;
    }

    public static Texture Texture => field ??= new Texture(Cell * Columns, Cell * Rows, Draw) { Name = "particles" };

    /// <summary>
    /// The bitmap is handed over undisposed, as the caller still has to read it; only the canvas
    /// ends here.
    /// </summary>
    static SKBitmap Draw()
    {
        var picture = new SKBitmap(new SKImageInfo(Cell * Columns, Cell * Rows, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Clear(SKColors.Transparent);
            // Picture ends the loop, so a new look must stand before it in the enum, and needs a
            // case in the switch below, or its cell stays transparent.
            for (var look = ParticleLook.Soft; look < ParticleLook.Picture; look++)
            {
                canvas.Save();
                // The clip is given in pixels of the whole picture and so must come before the
                // shift. It keeps a painting from running into its neighbours, and lets Box fill
                // its cell with a plain DrawColor.
                canvas.ClipRect(SKRect.Create((int)look % Columns * Cell, (int)look / Columns * Cell, Cell, Cell));
                canvas.Translate((int)look % Columns * Cell + Half, (int)look / Columns * Cell + Half);
                Draw(canvas, look);
                // Takes back the clip and the shift, and also what a painting method has turned
                // without undoing it.
                canvas.Restore();
            }
        }
        return picture;
    }

    static void Draw(SKCanvas canvas, ParticleLook look)
    {
        switch (look)
        {
            case ParticleLook.Soft: Glow(canvas, Half - 2, (0, 255), (0.25f, 150), (0.6f, 38), (1, 0)); break;
            case ParticleLook.Disc: Glow(canvas, Half - 4, (0, 255), (0.82f, 255), (1, 0)); break;
            case ParticleLook.Ring: Glow(canvas, Half - 2, (0, 0), (0.66f, 0), (0.84f, 230), (0.9f, 255), (1, 0)); break;
            // Eight corners that take turns between a radius of 58 and one of about 17 make four
            // points, to the right, down, left and up.
            case ParticleLook.Star: Fill(canvas, Points(8, i => i % 2 == 0 ? Half - 6 : Half * 0.27f)); break;
            case ParticleLook.Puff: Puff(canvas, 1); break;
            case ParticleLook.Cloud: Puff(canvas, 9); break;
            case ParticleLook.Streak: Streak(canvas); break;
            case ParticleLook.Shadow: Glow(canvas, Half - 2, (0, 255), (0.45f, 225), (0.75f, 100), (1, 0)); break;
            case ParticleLook.Shard: Fill(canvas, [new(8 - Half, 6), new(-6, -Half * 0.45f), new(Half - 8, -8), new(10, Half * 0.4f)]); break;
            case ParticleLook.BlueFeet: Feet(canvas, BlueSide, corners: 0); break;
            case ParticleLook.RedFeet: Feet(canvas, RedSide, corners: 8); break;
            case ParticleLook.BlueRing: SideRing(canvas, BlueSide, corners: 0); break;
            case ParticleLook.RedRing: SideRing(canvas, RedSide, corners: 8); break;
            case ParticleLook.Scorch: Scorch(canvas); break;
            case ParticleLook.Plus: Plus(canvas); break;
            case ParticleLook.Rays: Rays(canvas); break;
            case ParticleLook.Dial: Dial(canvas); break;
            case ParticleLook.Arc: Arc(canvas); break;
            case ParticleLook.Bolt: Bolt(canvas); break;
            case ParticleLook.Moth: Moth(canvas); break;
            case ParticleLook.Hoop: Glow(canvas, Half - 2, (0, 0), (0.7f, 0), (0.9f, 50), (0.925f, 255), (0.975f, 255), (1, 0)); break;
            case ParticleLook.Pool: Glow(canvas, Half - 2, (0, 150), (0.7f, 190), (0.97f, 255), (1, 0)); break;
            case ParticleLook.Flake: Flake(canvas); break;
            case ParticleLook.Spiral: Spiral(canvas); break;
            case ParticleLook.Nut: Nut(canvas); break;
            case ParticleLook.Screw: Screw(canvas); break;
            case ParticleLook.Box: canvas.DrawColor(SKColors.White); break;
        }
    }

    /// <summary>
    /// Each stop is a share of the radius, rising from 0 to 1, with the opacity there; between two
    /// stops it changes evenly. In Soft the stop (0.6, 38) lies 0.6 * 62 = 37 pixels from the
    /// middle. The last stop is 0 in the looks above, so that the rim of the circle does not show.
    /// </summary>
    static void Glow(SKCanvas canvas, float radius, params (float Place, byte Alpha)[] stops)
    {
        using var shader = SKShader.CreateRadialGradient(
            default, radius, [.. stops.Select(s => White(s.Alpha))],
            [.. stops.Select(s => s.Place)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(0, 0, radius, paint);
    }

    // Each ball of it has a light middle and a shaded edge, so that it looks round whichever way it is turned.
    static void Puff(SKCanvas canvas, int seed)
    {
        const int Balls = 7;
        // A fixed seed gives the same picture at each start, while Puff and Cloud differ by
        // theirs. It only changes the sizes of the outer balls.
        var chance = new Random(seed);
        for (var i = 0; i < Balls; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Balls);
            // The middles lie 0.46 of Half from the centre and the radius stays below 0.49 of it,
            // so the puff reaches at most 61 of the 64 pixels.
            Ball(new SKPoint(cos * Half * 0.46f, sin * Half * 0.46f), Half * (0.32f + 0.17f * chance.NextSingle()), new SKColor(214, 206, 226));
        }
        // Comes last, to cover the place in the middle where the outer balls meet.
        Ball(default, Half * 0.56f, new SKColor(242, 238, 246));

        void Ball(SKPoint middle, float radius, SKColor edge)
        {
            using var shader = SKShader.CreateRadialGradient(middle, radius, [SKColors.White, edge], [0.5f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            canvas.DrawCircle(middle, radius, paint);
        }
    }

    static void Streak(SKCanvas canvas)
    {
        // Clear at the top and bottom and opaque along the middle line. Nothing changes from left
        // to right, so the pieces of a band, which runs along x, join without a seam.
        using var shader = SKShader.CreateLinearGradient(new(0, -Half), new(0, Half), [White(0), White(255), White(0)], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(-Half, 2 - Half, Cell, Cell - 4, paint);
    }

    // The shadow is thrown a little away from the light.
    static void Feet(SKCanvas canvas, string color, int corners)
    {
        var dark = SKColor.Parse("211F4D");
        // The middle is moved by (5, 4), about 6.4 pixels, and the radius is 52, so the shadow has
        // faded out at 58.4 pixels, inside the circle of 62 that it is painted with.
        using var shader = SKShader.CreateRadialGradient(
            new(5, 4), Half - 12, [dark.WithAlpha(214), dark.WithAlpha(176), dark.WithAlpha(0)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        using var shadow = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(0, 0, Half - 2, shadow);
        // The ring comes after the shadow, or the shadow would darken it.
        SideRing(canvas, color, corners);
    }

    /// <summary>
    /// With 0 corners it is a circle, otherwise a polygon. The colour is part of the picture here,
    /// unlike in the white looks.
    /// </summary>
    static void SideRing(SKCanvas canvas, string color, int corners)
    {
        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 9, Color = SKColor.Parse(color).WithAlpha(190) };
        if (corners == 0)
            canvas.DrawCircle(0, 0, Half - 9, line);
        else
            canvas.DrawPath(Path(Points(corners, _ => Half - 6, MathF.PI / corners)), line);
    }

    static void Scorch(SKCanvas canvas)
    {
        const int Tongues = 14;
        var chance = new Random(5);
        Glow(canvas, Half - 2, (0, 255), (0.4f, 210), (0.7f, 80), (1, 0));
        for (var i = 0; i < Tongues; i++)
        {
            canvas.Save();
            // Save and Restore make each angle count from zero. A step is about 81 degrees, so
            // neighbours in the loop lie far apart, and the tenth tongue comes down some 7 degrees
            // beside the first: the gaps are uneven, as in a burn.
            canvas.RotateRadians(i * 0.449f * MathF.PI);
            Fill(canvas, [new(0, -9), new(Half * (0.6f + 0.38f * chance.NextSingle()), 0), new(0, 9)], 120);
            canvas.Restore();
        }
    }

    static void Plus(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.DrawRoundRect(SKRect.Create(-14, 14 - Half, 28, Cell - 28), 10, 10, paint);
        canvas.DrawRoundRect(SKRect.Create(14 - Half, -14, Cell - 28, 28), 10, 10, paint);
    }

    static void Rays(SKCanvas canvas)
    {
        const int Count = 16;
        var chance = new Random(7);
        for (var i = 0; i < Count; i++)
        {
            canvas.Save();
            // Rays stand 22.5 degrees apart, and each is pushed on by up to 11.5, so they never
            // change places. The turn is drawn before the length; another order would give another
            // picture.
            canvas.RotateRadians(i * MathF.Tau / Count + chance.NextSingle() * 0.2f);
            var length = Half * (0.65f + 0.33f * chance.NextSingle());
            // The ray grows wider outwards but fades to nothing at its own length, so its blunt
            // end cannot be seen.
            using var shader = SKShader.CreateLinearGradient(default, new(length, 0), [White(255), White(0)], null, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            canvas.DrawPath(Path([new(0, -2), new(length, -7), new(length, 7), new(0, 2)]), paint);
            canvas.Restore();
        }
    }

    static void Dial(SKCanvas canvas)
    {
        const int Minutes = 24;
        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, Color = SKColors.White };
        canvas.DrawCircle(0, 0, Half - 4, line);
        line.StrokeWidth = 2;
        canvas.DrawCircle(0, 0, Half - 14, line);
        for (var i = 0; i < Minutes; i++)
        {
            // Each sixth of the 24 marks is long and thick, which makes four of them, 90 degrees
            // apart.
            var hour = i % 6 == 0;
            line.StrokeWidth = hour ? 5 : 2;
            canvas.DrawLine(Half - 14, 0, Half - (hour ? 26 : 19), 0, line);
            // The turns add up, so each mark is drawn with the same coordinates; after 24 steps of
            // 15 degrees the canvas is back where it began.
            canvas.RotateDegrees(360f / Minutes);
        }
    }

    // Two circles that do not share their middle leave a sickle between them.
    static void Arc(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.DrawCircle(0, 0, Half - 4, paint);
        // From here on painting erases, by the opacity of the paint. The second circle, 9 pixels
        // lower and 3 smaller, leaves 12 pixels at the top, and nothing below the height where
        // both circles cross.
        paint.BlendMode = SKBlendMode.DstOut;
        canvas.DrawCircle(0, 9, Half - 7, paint);
    }

    static void Moth(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // The sign mirrors x, so both halves come from one set of corners. The hind wing is
        // painted first, and the fore wing over it.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            paint.Color = new SKColor(214, 204, 216);
            canvas.DrawPath(Path([new(0, 0), new(side * 40, 8), new(side * 34, 40), new(side * 12, 44)]), paint);
            paint.Color = SKColors.White;
            canvas.DrawPath(Path([new(0, -8), new(side * 34, -40), new(side * (Half - 6), -34), new(side * 46, 6), new(side * 6, 16)]), paint);
            paint.Color = new SKColor(150, 120, 140);
            canvas.DrawCircle(side * 36, -18, 7, paint);
        }
        // The body lies over the wing roots and takes the colour that the loop set last, that of
        // the spots.
        canvas.DrawRoundRect(SKRect.Create(-7, -26, 14, 62), 7, 7, paint);
    }

    static void Flake(SKCanvas canvas)
    {
        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 8, StrokeCap = SKStrokeCap.Round, Color = SKColors.White };
        for (var i = 0; i < 6; i++)
        {
            // One arm with two twigs, repeated six times by turning the canvas.
            canvas.DrawLine(0, 0, Half - 7, 0, line);
            canvas.DrawLine(32, 0, 45, 14, line);
            canvas.DrawLine(32, 0, 45, -14, line);
            canvas.RotateDegrees(60);
        }
    }

    // An arm is thickest in its middle.
    static void Spiral(SKCanvas canvas)
    {
        const int Steps = 32;
        var way = Enumerable.Range(0, Steps + 1).Select(i => (float)i / Steps).ToArray();
        for (var arm = 0; arm < 3; arm++)
        {
            // The outline runs outwards along one edge and back along the other, which is why the
            // second half is reversed; otherwise the shape would cross itself.
            Fill(canvas, [.. way.Select(part => On(part, 4)), .. way.Reverse().Select(part => On(part, -4))]);
            canvas.RotateDegrees(120);
        }

        static SKPoint On(float part, float aside)
        {
            // The sine is 0 at both ends, so the edges meet in a point there. It is highest at a
            // part of 0.71, where the arm measures 8 pixels along the radius.
            var radius = 4 + (Half - 8) * part + aside * MathF.Sin(part * part * MathF.PI);
            return new(MathF.Cos(part * 5) * radius, MathF.Sin(part * 5) * radius);
        }
    }

    static void Nut(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(84, 84, 120) };
        canvas.DrawPath(Path(Points(6, _ => Half - 4)), paint);
        // The smaller white face leaves a dark rim of the first shape; the hole is dark paint too,
        // and not a gap.
        Fill(canvas, Points(6, _ => Half - 16));
        canvas.DrawCircle(0, 0, 19, paint);
    }

    static void Screw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(84, 84, 120) };
        canvas.DrawRoundRect(SKRect.Create(4 - Half, -17, Cell - 8, 34), 8, 8, paint);
        canvas.DrawRoundRect(SKRect.Create(4 - Half, -34, 38, 68), 8, 8, paint);
        // The white parts are set into the dark ones, the shank first and then the head on the
        // left, so that rims remain.
        Fill(canvas, [new(32 - Half, -8), new(Half - 12, -8), new(Half - 12, 8), new(32 - Half, 8)]);
        Fill(canvas, [new(13 - Half, -25), new(33 - Half, -25), new(33 - Half, 25), new(13 - Half, 25)]);
        for (var thread = 0; thread < 4; thread++)
            canvas.DrawRect(SKRect.Create(thread * 17 - 10, -9, 6, 18), paint);
    }

    static void Bolt(SKCanvas canvas)
    {
        SKPoint[] way = [new(6, 4 - Half), new(-12, -34), new(9, -14), new(-8, 10), new(14, 28), new(0, Half - 4)];
        using var path = new SKPathBuilder();
        path.AddPoly(way, false);
        using var line = path.Detach();
        // From wide and faint to narrow and opaque: the core has to come last to lie on its glow.
        foreach (var (width, alpha) in new[] { (22f, (byte)70), (13f, (byte)130), (6f, (byte)255) })
        {
            using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, Color = White(alpha) };
            canvas.DrawPath(line, paint);
        }
    }

    static void Fill(SKCanvas canvas, SKPoint[] corners, byte alpha = 255)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = White(alpha) };
        canvas.DrawPath(Path(corners), paint);
    }

    /// <summary>
    /// Corners around the origin, the first to the right and, as y points down, the others
    /// clockwise. The radius is asked for by number, and turn is in radians. Six corners at 60
    /// begin with (60, 0) and (30, 52).
    /// </summary>
    static SKPoint[] Points(int count, Func<int, float> radius, float turn = 0) =>
        [.. Enumerable.Range(0, count).Select(i => (Angle: i * MathF.Tau / count + turn, Radius: radius(i)))
            .Select(p => new SKPoint(MathF.Cos(p.Angle) * p.Radius, MathF.Sin(p.Angle) * p.Radius))];

    static SKPath Path(SKPoint[] corners)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(corners, true);
        return path.Detach();
    }

    static SKColor White(byte alpha) => SKColors.White.WithAlpha(alpha);
}
