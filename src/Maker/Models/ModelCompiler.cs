using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorel;

/// <summary>Makes a model from its text: cuts the shapes, bakes the shade, drops what nobody sees, turns it to face +z.</summary>
static class ModelCompiler
{
    public static Model Compile(ModelLibrary library, string name, ModelDensity density)
    {
        var text = library.Model(name);
        text.Needed("name");
        var (scale, flight) = (text.Number("scale", 1), text.Number("fly", 0));
        // Scenery is larger and hangs in the air.
        var isScenery = text.Flag("scenery");
        // Whoever tumbles stands on no floor, and is seen from below, too.
        var tumbles = text.Flag("tumbles");
        var shade = text.Numbers("shade", isScenery ? [1.1f, 0.8f] : [0.55f, 0.72f]);
        var first = new ModelBuilder(library, text, density, 1);
        text.End();
        List<ModelBuilder> tiers = [first];
        if (first.ChangesWithTier)
            for (var tier = 2; tier <= Model.Tiers; tier++)
                tiers.Add(new ModelBuilder(library, text, density, tier));

        if (tiers.Any(t => !t.Bones.SequenceEqual(first.Bones)))
            throw text.Fault("every tier needs the same bones");

        // Each tier has a list of colours of its own; the file has one.
        var colors = tiers.SelectMany(t => t.Colors).Distinct().ToList();
        var bones = first.Bones.Select(b => b with { Joint = Turned(b.Joint) });
        return new Model(name, scale, flight, [.. bones], [.. colors], [.. tiers.Select(Shape)]);

        ModelShape Shape(ModelBuilder built)
        {
            BakedShade.Bake(built.Triangles, shade[0], shade[1], onFloor: !isScenery && !tumbles);
            if (density == ModelDensity.Battle && !tumbles || isScenery)
                UnseenTriangles.Remove(built.Triangles, inFlights: isScenery);
            return Join(built.Triangles, built.Colors, colors);
        }
    }

    /// <summary>Makes one point of equal corners.</summary>
    public static ModelShape Join(List<ModelTriangle> model, List<string> own, List<string> colors)
    {
        var known = new Dictionary<ModelPoint, uint>();
        var points = new List<ModelPoint>();
        var triangles = new uint[model.Count * 3];
        for (var i = 0; i < triangles.Length; i++)
        {
            var triangle = model[i / 3];
            var point = Point(triangle[i % 3], triangle.Bone, (byte)colors.IndexOf(own[triangle.Upper]), (byte)colors.IndexOf(own[triangle.Lower]));
            if (!known.TryGetValue(point, out triangles[i]))
            {
                known[point] = triangles[i] = (uint)points.Count;
                points.Add(point);
            }
        }
        return new ModelShape([.. points], triangles);
    }

    static ModelPoint Point(in ModelCorner corner, byte bone, byte upper, byte lower)
    {
        var (at, normal) = (Turned(corner.Position), Turned(corner.Normal) * 127);
        return new ModelPoint
        {
            X = at.X,
            Y = at.Y,
            Z = at.Z,
            NormalX = (sbyte)MathF.Round(normal.X),
            NormalY = (sbyte)MathF.Round(normal.Y),
            NormalZ = (sbyte)MathF.Round(normal.Z),
            Bone = bone,
            Upper = upper,
            Lower = lower,
            Height = (byte)MathF.Round(corner.Height * 255),
            Light = (byte)MathF.Round(corner.Light * 255),
        };
    }

    // Models look towards +x in their text, objects towards +z.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector3 Turned(Vector3 v) => new(-v.Z, v.Y, v.X);
}
