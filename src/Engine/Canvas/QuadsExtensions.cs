using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What flat pictures are made of.</summary>
public static class QuadsExtensions
{
    /// <summary>An upright rectangle that shows a part of a texture.</summary>
    public static void AddBox(this Quads quads, Vector2 low, Vector2 high, Vector2 from, Vector2 to, Rgba color)
    {
        var corners = quads.Take(1);
        corners[0] = new Vertex(new Vector3(low, 0), from, color);
        corners[1] = new Vertex(new Vector3(low.X, high.Y, 0), new Vector2(from.X, to.Y), color);
        corners[2] = new Vertex(new Vector3(high, 0), to, color);
        corners[3] = new Vertex(new Vector3(high.X, low.Y, 0), new Vector2(to.X, from.Y), color);
    }

    /// <summary>A solid without hollows, seen from the front and lit from the upper left.</summary>
    public static void AddMesh(this Quads quads, Mesh mesh, Vector3 scale, Vector4 color)
    {
        var light = Vector3.Normalize(new(-0.45f, 0.78f, -0.44f));
        foreach (var corners in mesh.Surface.Chunk(3))
        {
            var (a, b, c) = (corners[0].Position * scale, corners[1].Position * scale, corners[2].Position * scale);
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            // Nothing else hides what lies at the back.
            if (normal.Z >= 0)
                continue;
            var shade = new Vector4(new Vector3(0.7f + 0.3f * Vector3.Dot(normal, light)), 1);
            quads.Add(Corner(a, corners[0].Color), Corner(b, corners[1].Color), Corner(c, corners[2].Color), Corner(c, corners[2].Color));

            Vertex Corner(Vector3 at, Vector4 own) => new(at with { Z = 0 }, Atlas.White, Rgba.From(own * color * shade));
        }
    }

    /// <summary>A sprite, painted for exactly the size at which it is shown. Lengths are units, each of them <paramref name="density"/> pixels long.</summary>
    public static void AddSprite(this Quads quads, Sprite sprite, Vector2 low, Vector2 size, float density, Rgba color)
    {
        if (sprite.Border != default)
        {
            ImageSlices.Build(quads, sprite, low, size, repeated: false, density, color);
        }
        else if (sprite.Drawing is { } drawing)
        {
            var part = Atlas.Drawing(drawing, size, density);
            low += new Vector2(part.Left, part.Bottom) / density;
            quads.AddBox(low, low + new Vector2(part.Width, part.Height) / density, part.Low, part.High, color);
        }
        else
        {
            quads.AddBox(low, low + size, Vector2.Zero, Vector2.One, color);
        }
    }
}
