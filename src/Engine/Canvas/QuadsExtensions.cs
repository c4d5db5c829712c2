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
