/*
 * Clips a convex quad against the sides of masks and emits what is left as quads. EdgesOf turns
 * four corners into line equations whose sign tells inside from outside; Cut applies such edges
 * one after another, each working on the shape the last one left. Only X and Y decide what is cut,
 * while depth, texture place and colour are interpolated at new corners.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Cuts quads along the edges of masks, so that a mask needs no draw call of its own.</summary>
static class QuadCutter
{
    /// <summary>Four masks inside each other.</summary>
    public const int MostEdges = 16;

    /// <summary>The lines through the sides of a rectangle. For a point (x, y) inside, x * X + y * Y + Z is positive.</summary>
    public static void EdgesOf(ReadOnlySpan<Vector3> corners, Span<Vector3> edges)
    {
        // The corners must follow each other around the rectangle. The sign of this cross product
        // gives their direction, and flipping the edges keeps the inside positive for both.
        var (side, next) = (corners[1] - corners[0], corners[2] - corners[1]);
        var mirrored = side.X * next.Y - side.Y * next.X > 0 ? -1 : 1;
        for (var i = 0; i < 4; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % 4]);
            edges[i] = new Vector3(to.Y - from.Y, from.X - to.X, to.X * from.Y - from.X * to.Y) * mirrored;
        }
    }

    public static void Cut(ReadOnlySpan<Vertex> quad, ReadOnlySpan<Vector3> edges, Quads into)
    {
        // An edge adds at most one corner to a convex shape, so 4 + MostEdges is enough only while
        // no more edges than that are passed.
        Span<Vertex> shape = stackalloc Vertex[4 + MostEdges];
        Span<Vertex> rest = stackalloc Vertex[4 + MostEdges];
        quad.CopyTo(shape);
        var corners = 4;
        foreach (var edge in edges)
        {
            var left = 0;
            for (var i = 0; i < corners; i++)
            {
                ref var here = ref shape[i];
                ref var there = ref shape[(i + 1) % corners];
                var (from, to) = (Inside(here, edge), Inside(there, edge));
                if (from >= 0)
                    rest[left++] = here;
                // The signs differ here, so the divisor is not zero. Values of 3 and -1 put the
                // new corner at 3 / 4 of the way.
                if (from >= 0 != to >= 0)
                    rest[left++] = Between(here, there, from / (from - to));
            }
            if (left < 3)
                return;
            var spare = shape;
            shape = rest;
            rest = spare;
            corners = left;
        }
        // A fan around the first corner, two triangles to a quad. Five corners give 0, 1, 2, 3 and
        // 0, 3, 4, 4, the last one repeated to fill the quad.
        for (var i = 1; i + 1 < corners; i += 2)
            into.Add(shape[0], shape[i], shape[i + 1], shape[Math.Min(i + 2, corners - 1)]);
    }

    static float Inside(in Vertex vertex, Vector3 edge) => vertex.Position.X * edge.X + vertex.Position.Y * edge.Y + edge.Z;

    static Vertex Between(in Vertex start, in Vertex end, float part) => new(
        Vector3.Lerp(start.Position, end.Position, part),
        Vector2.Lerp(start.UV, end.UV, part),
        start.Color == end.Color ? start.Color : Mix(start.Color, end.Color, part));

    static Rgba Mix(Rgba start, Rgba end, float part)
    {
        return new Rgba(Byte(start.R, end.R), Byte(start.G, end.G), Byte(start.B, end.B), Byte(start.A, end.A));

        // Adding 0.5 makes the truncating cast round: from 10 to 20 at 0.25 gives 13.
        byte Byte(byte a, byte b) => (byte)(a + (b - a) * part + 0.5f);
    }
}
