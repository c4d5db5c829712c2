using System.Numerics;

namespace Vantorel.Engine;

/// <summary>An outline, radius and height by turns, swept about the y axis: most of what lamp folk are made of.</summary>
static class LatheShape
{
    const float Degree = MathF.PI / 180;

    /// <param name="flat">Facets instead of a round side.</param>
    /// <param name="from">Where a part of a turn begins, in degrees from +x towards +z.</param>
    /// <param name="crease">Where the outline turns by more degrees than this, an edge is seen.</param>
    public static void Write(ShapeWriter to, List<Vector2> outline, int segments, bool flat, float from, float until, float crease)
    {
        if (Encloses(outline) && Polygon.Area(outline) < 0)
            outline.Reverse();
        var normals = new OutlineNormals(outline, crease);
        for (var i = 0; i < outline.Count - 1; i++)
        {
            if (normals.IsEmpty(i))
                continue;
            for (var j = 0; j < segments; j++)
                Patch(i, from + (until - from) * j / segments, from + (until - from) * (j + 1) / segments);
        }
        if (until - from < 359.9f)
        {
            Cap(from, -1);
            Cap(until, 1);
        }

        void Patch(int i, float left, float right)
        {
            var middle = (left + right) / 2;
            var (low, high) = (outline[i], outline[i + 1]);
            var (lowNormal, highNormal) = normals.At(i);
            var (a, b, c, d) = (Swept(low, left), Swept(low, right), Swept(high, right), Swept(high, left));
            var (na, nb) = (Swept(lowNormal, flat ? middle : left), Swept(lowNormal, flat ? middle : right));
            var (nc, nd) = (Swept(highNormal, flat ? middle : right), Swept(highNormal, flat ? middle : left));
            if (low.X < 1e-5f)
                to.Triangle(a, c, d, Swept(lowNormal, middle), nc, nd);
            else if (high.X < 1e-5f)
                to.Triangle(a, b, d, na, nb, Swept(highNormal, middle));
            else
                to.Quad(a, b, c, d, na, nb, nc, nd);
        }

        void Cap(float at, float side)
        {
            var normal = new Vector3(-MathF.Sin(at * Degree), 0, MathF.Cos(at * Degree)) * side;
            foreach (var (a, b, c) in Polygon.Triangles(outline))
                to.Triangle(Swept(outline[a], at), Swept(outline[b], at), Swept(outline[c], at), normal, normal, normal);
        }
    }

    static Vector3 Swept(Vector2 point, float degrees) => new(point.X * MathF.Cos(degrees * Degree), point.Y, point.X * MathF.Sin(degrees * Degree));

    static bool Encloses(List<Vector2> outline) => OutlineNormals.IsClosed(outline) || outline[0].X < 1e-4f && outline[^1].X < 1e-4f;
}
