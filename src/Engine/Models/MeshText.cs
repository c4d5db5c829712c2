using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Plain meshes that templates write out: <c>box 1 2 1 @ 0 1 0</c> is a shape, its width, height and depth, and where its middle lies.
/// box, ball, cyl and capsule are white and lit; plate lies on the ground and card stands facing -z, both with the whole of a picture.
/// </summary>
static class MeshText
{
    const int Segments = 12;

    public static readonly string[] Shapes = ["box", "ball", "cyl", "capsule", "plate", "card"];

    static readonly Dictionary<string, Mesh> Known = [];

    /// <summary>The mesh of a text, shared by all who write the same; null when it is none.</summary>
    public static Mesh? Find(string text)
    {
        if (!Known.TryGetValue(text, out var mesh) && Read(text) is { } made)
            Known[text] = mesh = made;
        return mesh;
    }

    static Mesh? Read(string text)
    {
        var parts = text.Split('@');
        var words = parts[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0 || !Shapes.Contains(words[0]) || parts.Length > 2 || Numbers(words[1..]) is not { Length: > 0 } size)
            return null;
        var place = parts.Length == 2 ? Numbers(parts[1].Split(' ', StringSplitOptions.RemoveEmptyEntries)) : [0, 0, 0];
        if (place is not { Length: 3 })
            return null;
        var mesh = new Mesh { Name = text };
        var (width, height, depth) = (size[0], size.Length > 1 ? size[1] : size[0], size.Length > 2 ? size[2] : size[0]);
        Write(mesh, words[0], new Vector3(width, height, depth), new Vector3(place[0], place[1], place[2]));
        return mesh;
    }

    static void Write(Mesh mesh, string shape, Vector3 size, Vector3 at)
    {
        if (shape is "plate" or "card")
        {
            WritePicture(mesh, new Vector3(size.X / 2, 0, 0), shape == "plate" ? new Vector3(0, 0, size.Y / 2) : new Vector3(0, size.Y / 2, 0), at);
            return;
        }
        var triangles = new List<ModelTriangle>();
        var place = Matrix4x4.CreateTranslation(at);
        var writer = new ShapeWriter(triangles, place, 0, (0, 0), 0, 1);
        if (shape == "box")
            BoxShape.Write(writer, size / 2, MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.1f);
        else
            LatheShape.Write(writer, Outline(shape, size.X / 2, size.Y / 2), Segments, flat: false, 0, 360, crease: 50);
        mesh.Write([.. triangles.SelectMany(t => new[] { Vertex(t.A), Vertex(t.B), Vertex(t.C) })],
            [.. Enumerable.Range(0, triangles.Count * 3).Select(i => (uint)i)],
            [Vector3.Zero]);
    }

    // From the lower to the upper end; a capsule's ends are half balls as wide as itself.
    static List<Vector2> Outline(string shape, float radius, float half)
    {
        if (shape == "cyl")
            return [new(0, -half), new(radius, -half), new(radius, half), new(0, half)];
        var straight = shape == "capsule" ? MathF.Max(0, half - radius) : 0;
        var round = half - straight;
        return [.. Enumerable.Range(0, 10).Select(i =>
        {
            // The fifth and the sixth point are the ends of the straight part.
            var (sine, cosine) = MathF.SinCos(((i < 5 ? i : i - 1) / 4f - 1) * MathF.PI / 2);
            return new Vector2(i is 0 or 9 ? 0 : cosine * radius, sine * round + (i < 5 ? -straight : straight));
        })];
    }

    static void WritePicture(Mesh mesh, Vector3 right, Vector3 up, Vector3 at) => mesh.Write(
        [
            new Vertex(at - right - up, new Vector2(0, 0), Rgba.White),
            new Vertex(at - right + up, new Vector2(0, 1), Rgba.White),
            new Vertex(at + right + up, new Vector2(1, 1), Rgba.White),
            new Vertex(at + right - up, new Vector2(1, 0), Rgba.White),
        ],
        [0, 1, 2, 2, 3, 0]);

    static ModelVertex Vertex(in ModelCorner corner)
    {
        var normal = corner.Normal * 127;
        return new ModelVertex
        {
            Position = corner.Position,
            NormalX = (sbyte)normal.X,
            NormalY = (sbyte)normal.Y,
            NormalZ = (sbyte)normal.Z,
            R = 255,
            G = 255,
            B = 255,
        };
    }

    static float[]? Numbers(string[] words)
    {
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }
}
