using System.Numerics;

namespace Vantorel;

/// <summary>Notes for each pixel which triangle is the nearest there, and where it was met.</summary>
sealed class TriangleCanvas(int width, int height)
{
    readonly Spot[] spots = [.. Enumerable.Repeat(new Spot(-1, 0, 0, float.PositiveInfinity), width * height)];

    /// <param name="Triangle">Its number, -1 where there is none.</param>
    /// <param name="U">The first corner's share.</param>
    /// <param name="V">The second corner's share.</param>
    public readonly record struct Spot(int Triangle, float U, float V, float Depth);

    /// <summary>Counted from the top left.</summary>
    public ref readonly Spot this[int x, int y] => ref spots[y * width + x];

    /// <summary>Takes corners in the picture's space, from -1 to 1. What turns counterclockwise for the viewer is not seen.</summary>
    public void Draw(int triangle, Vector4 a, Vector4 b, Vector4 c)
    {
        var (pa, pb, pc) = (Place(a), Place(b), Place(c));
        // Pixels count downwards, so what turns clockwise for the viewer has a positive area.
        var area = Edge(pa, pb, pc);
        if (area <= 0)
            return;
        var (left, right) = Span(pa.X, pb.X, pc.X, width);
        var (top, bottom) = Span(pa.Y, pb.Y, pc.Y, height);
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x++)
            {
                var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                var (u, v) = (Edge(pb, pc, at) / area, Edge(pc, pa, at) / area);
                var depth = pa.Z * u + pb.Z * v + pc.Z * (1 - u - v);
                if (u >= 0 && v >= 0 && u + v <= 1 && depth < this[x, y].Depth)
                    spots[y * width + x] = new Spot(triangle, u, v, depth);
            }
    }

    Vector3 Place(Vector4 at) => new((at.X / at.W + 1) / 2 * width, (1 - at.Y / at.W) / 2 * height, at.Z / at.W);

    static (int From, int To) Span(float a, float b, float c, int size) =>
        (Math.Max(0, (int)MathF.Min(a, MathF.Min(b, c))), Math.Min(size - 1, (int)MathF.Max(a, MathF.Max(b, c))));

    static float Edge(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
