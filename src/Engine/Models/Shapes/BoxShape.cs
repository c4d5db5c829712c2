/*
 * Builds a box from six faces and, with a bevel, twelve strips along the edges and eight triangles
 * at the corners. Write goes through the signs of the three axes and names each part by them. All
 * parts get their corners from Point, so neighbours meet exactly. The order of corners within a
 * part doesn't decide which way it looks, since ShapeWriter turns each triangle towards its
 * normals.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A box whose edges are cut off. Light runs smoothly across the cuts and nowhere else.</summary>
static class BoxShape
{
    static readonly Vector3[] Axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];
    static readonly float[] Ends = [-1, 1];

    /// <param name="half">From the middle to the sides.</param>
    public static void Write(ShapeWriter to, Vector3 half, float bevel)
    {
        foreach (var side in Ends)
        {
            Face(0, 1, 2, side);
            Face(1, 0, 2, side);
            Face(2, 0, 1, side);
            // With a bevel of zero the faces already meet, and strips and corners would have no
            // area.
            if (bevel <= 0)
                continue;
            foreach (var other in Ends)
            {
                Edge(0, 1, 2, side, other);
                Edge(0, 2, 1, side, other);
                Edge(1, 2, 0, side, other);
                foreach (var third in Ends)
                    to.Triangle(Point(0, side, other, third), Point(1, side, other, third), Point(2, side, other, third),
                        Axes[0] * side, Axes[1] * other, Axes[2] * third);
            }
        }

        // A corner of the box as the face across one axis has it.
        Vector3 Point(int face, float x, float y, float z)
        {
            // Drawn in on the two axes along the face, not on its own: half (2, 1, 1) and bevel
            // 0.2 give (2, 0.8, 0.8) for face 0, but (1.8, 1, 0.8) for face 1.
            var inner = half - new Vector3(bevel);
            inner[face] = half[face];
            return new Vector3(x, y, z) * inner;
        }

        void Face(int axis, int u, int v, float side)
        {
            var normal = Axes[axis] * side;
            to.Quad(At(-1, -1), At(1, -1), At(1, 1), At(-1, 1), normal, normal, normal, normal);

            Vector3 At(float atU, float atV)
            {
                var ends = Axes[axis] * side + Axes[u] * atU + Axes[v] * atV;
                return Point(axis, ends.X, ends.Y, ends.Z);
            }
        }

        void Edge(int first, int second, int along, float side, float other)
        {
            var (normal, next) = (Axes[first] * side, Axes[second] * other);
            // Each long side keeps the normal of the face it touches, so the light blends across
            // the strip.
            to.Quad(At(first, -1), At(first, 1), At(second, 1), At(second, -1), normal, normal, next, next);

            Vector3 At(int face, float end)
            {
                var ends = Axes[first] * side + Axes[second] * other + Axes[along] * end;
                return Point(face, ends.X, ends.Y, ends.Z);
            }
        }
    }
}
