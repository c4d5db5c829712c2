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
}
