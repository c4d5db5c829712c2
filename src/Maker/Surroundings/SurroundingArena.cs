using System.Numerics;

namespace Vantorel;

/// <summary>What an arena's texts say about the things and the light around its players.</summary>
sealed class SurroundingArena
{
    // The field's top, in metres from the middle of the gap.
    const float HalfLength = 17.5f, HalfWidth = 10, Gap = 1;

    // From where the sun shines, and two lamps that are nowhere to be seen: they make brass and glass sparkle.
    static readonly Vector3 sun = Vector3.Normalize(new(-0.45f, 0.78f, 0.44f));
    static readonly Vector3[] lamps = [Vector3.Normalize(new(0.25f, 0.62f, 0.74f)), Vector3.Normalize(new(0.25f, 0.62f, -0.74f))];
    static readonly Vector3 lampColor = new(1, 0.78f, 0.46f);

    readonly string place;
    readonly ModelPalette palette;
    readonly Vector3 key, sky, ground, fog, turf;
    readonly string text;

    public SurroundingArena(ContentElement arena, ContentElement floor)
    {
        place = arena.Needed("place");
        palette = ModelPalette.Named(place);
        (key, sky, ground, fog) = (Color(arena, "key"), Color(arena, "sky"), Color(arena, "ground"), Color(arena, "fog"));
        turf = ModelColor.Parse(floor.Needed("turf").TrimStart('#'), 0).Color;
        text = $"{key} {sky} {ground} {fog} {turf}";
    }

    /// <summary>Everything written that comes into the picture.</summary>
    public string Recipe => string.Join('\n', [text, palette.ToString(), .. GroundTexts.ModelsOn(place).Select(ModelLibrary.Standard.Recipe)]);

    /// <summary>All that stands there, as triangles with the colour in which the light shows them.</summary>
    public IEnumerable<(Vector3 A, Vector3 B, Vector3 C, Vector3 Color)> Things()
    {
        var library = ModelLibrary.Load();
        foreach (var model in GroundTexts.ModelsOn(place))
        {
            var built = new ModelBuilder(library, library.Model(model), ModelDensity.Normal, 1);
            // The floor itself is painted.
            foreach (var one in built.Triangles.Where(static one => one.Center.Y > 0.02f))
            {
                var paint = palette.Find(built.Colors[one.Upper], ModelSide.Blue, 1);
                var normal = Vector3.Normalize(Vector3.Cross(one.B.Position - one.A.Position, one.C.Position - one.A.Position));
                yield return (one.A.Position, one.B.Position, one.C.Position, paint.IsLit ? paint.Color * 1.2f : Lit(paint.Color, normal));
            }
        }
    }

    /// <summary>What is seen between them: sky, the floor, clouds beyond its edge.</summary>
    public Vector3 Background(Vector3 from, Vector3 way)
    {
        if (way.Y > 0)
        {
            var air = Vector3.Lerp(Vector3.Lerp(fog, Vector3.One, 0.15f), sky, MathF.Sqrt(way.Y)) + key * (0.9f * Spot(way, sun, 6));
            return air + lampColor * lamps.Sum(lamp => 0.9f * Spot(way, lamp, 40));
        }
        var at = from - way * (from.Y / MathF.Min(way.Y, -0.001f));
        return MathF.Abs(at.X) < HalfLength && MathF.Abs(at.X) > Gap && MathF.Abs(at.Z) < HalfWidth ? Lit(turf, Vector3.UnitY)
            : Vector3.Lerp(Lit(palette.Find("cloudM", ModelSide.Blue, 1).Color, Vector3.UnitY), fog, 0.5f);
    }

    static float Spot(Vector3 way, Vector3 light, float narrow) => MathF.Pow(MathF.Max(Vector3.Dot(way, light), 0), narrow);

    // As content/shaders/light.glsl does it.
    Vector3 Lit(Vector3 color, Vector3 normal) =>
        color * (Vector3.Lerp(ground, sky, normal.Y / 2 + 0.5f) + key * Math.Clamp(Vector3.Dot(normal, sun) * 0.9f + 0.12f, 0, 1));

    static Vector3 Color(ContentElement arena, string name) => ModelColor.Parse(arena.Needed(name).TrimStart('#'), 0).Color;
}
