/*
 * Builds a solid from an outline in x and y: two caps at plus and minus halfDepth, and walls
 * between them. Write fixes the winding, takes a normal for each edge, cuts the face once for both
 * caps, then walks the edges. With a bevel, the caps use the outline from Shrunk, which keeps
 * number and order of points, so one index means the same corner in both lists.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>A flat outline with a thickness: oars, sails, stars.</summary>
static class ExtrudeShape
{
    public static void Write(ShapeWriter to, List<Vector2> outline, float halfDepth, float bevel, float crease)
    {
        // This turns the caller's own list round; the normals below point outwards only for a
        // positive area.
        if (Polygon.Area(outline) < 0)
            outline.Reverse();
        var count = outline.Count;
        var normals = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var step = outline[(i + 1) % count] - outline[i];
            normals[i] = Vector2.Normalize(new Vector2(step.Y, -step.X));
        }
        var face = bevel > 0 ? Shrunk(outline, normals, bevel) : outline;

        foreach (var (a, b, c) in Polygon.Triangles(face))
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                to.Triangle(At(face[a], halfDepth * side), At(face[b], halfDepth * side), At(face[c], halfDepth * side), Z(side), Z(side), Z(side));

        // Walls whose normals differ by less than crease degrees share a blended normal: at 40 the
        // limit is 0.77, so a square corner, with a product of 0, stays sharp.
        var leastCosine = MathF.Cos(crease * MathF.PI / 180);
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            var (first, second) = (Shared(i, (i + count - 1) % count), Shared(i, next));
            var rim = halfDepth - bevel;
            to.Quad(At(outline[i], -rim), At(outline[next], -rim), At(outline[next], rim), At(outline[i], rim), first, second, second, first);
            if (bevel <= 0)
                continue;
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                to.Quad(At(outline[i], rim * side), At(outline[next], rim * side), At(face[next], halfDepth * side), At(face[i], halfDepth * side),
                    first, second, Z(side), Z(side));
        }

        Vector3 Shared(int edge, int other) =>
            At(Vector2.Dot(normals[edge], normals[other]) > leastCosine ? Vector2.Normalize(normals[edge] + normals[other]) : normals[edge], 0);

        static Vector3 At(Vector2 point, float depth) => new(point, depth);

        static Vector3 Z(float side) => new(0, 0, side);
    }

    static List<Vector2> Shrunk(List<Vector2> outline, Vector2[] normals, float by)
    {
        var shrunk = new List<Vector2>(outline.Count);
        for (var i = 0; i < outline.Count; i++)
        {
            // Dividing by the cosine moves both edges inwards by the whole bevel: at a square
            // corner it is 0.71, so the point goes 1.41 times as far.
            var outwards = Vector2.Normalize(normals[(i + outline.Count - 1) % outline.Count] + normals[i]);
            // Sharp corners would run far inwards.
            shrunk.Add(outline[i] - outwards * (by / MathF.Max(0.35f, Vector2.Dot(outwards, normals[i]))));
        }
        return shrunk;
    }
}
