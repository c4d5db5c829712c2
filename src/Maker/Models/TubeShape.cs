/*
 * Sweeps a ring of corners along a path and hands the skin between neighbouring rings to a
 * ShapeWriter as quads, with a fan of triangles to close each end that has some thickness. Bent
 * may first put more points into the path. Each ring takes over the side direction of the one
 * before it, so the rings must be made in order.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>A pipe along points: arms, ropes, plumes.</summary>
static class TubeShape
{
    /// <param name="smooth">How many pieces each step is bent into; 0 leaves it straight.</param>
    public static void Write(ShapeWriter to, List<Vector3> path, float radius, float lastRadius, int segments, int smooth)
    {
        if (smooth > 0)
            path = Bent(path, smooth);
        // The path needs two points or more, as this number divides below.
        var last = path.Count - 1;
        var side = Vector3.Zero;
        Ring before = default;
        for (var i = 0; i <= last; i++)
        {
            var ahead = Vector3.Normalize(path[Math.Min(last, i + 1)] - path[Math.Max(0, i - 1)]);
            if (i == 0)
                side = Vector3.Cross(ahead, MathF.Abs(ahead.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
            // Taking out the part that lies along the new direction keeps the side square to the
            // path with as little twist as possible, so corner j of one ring faces corner j of the
            // next.
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead));
            // Goes by point number, not by length: from 2 to 0 over five points, the second one
            // gets 2 - 2 * 1 / 4 = 1.5.
            var thickness = radius + (lastRadius - radius) * i / last;
            var ring = new Ring(path[i], side, Vector3.Cross(ahead, side), thickness, segments);
            if (i > 0)
                for (var j = 0; j < segments; j++)
                    to.Quad(before.At(j), before.At(j + 1), ring.At(j + 1), ring.At(j),
                        before.Normal(j), before.Normal(j + 1), ring.Normal(j + 1), ring.Normal(j));
            if ((i == 0 || i == last) && thickness > 1e-4f)
                for (var j = 0; j < segments; j++)
                {
                    var normal = i == 0 ? -ahead : ahead;
                    to.Triangle(path[i], ring.At(j), ring.At(j + 1), normal, normal, normal);
                }
            before = ring;
        }
    }

    readonly record struct Ring(Vector3 Center, Vector3 Side, Vector3 Up, float Radius, int Segments)
    {
        public Vector3 Normal(int at)
        {
            // At Segments the angle is a full turn, so the last quad ends where the first began.
            var (sine, cosine) = MathF.SinCos(at * 2 * MathF.PI / Segments);
            return Side * cosine + Up * sine;
        }

        public Vector3 At(int at) => Center + Normal(at) * Radius;
    }

    // A curve that runs through all points.
    static List<Vector3> Bent(List<Vector3> path, int pieces)
    {
        var bent = new List<Vector3>();
        for (var i = 0; i < path.Count - 1; i++)
        {
            // At both ends the missing neighbour is replaced by the end point itself.
            var (a, b, c, d) = (path[Math.Max(0, i - 1)], path[i], path[i + 1], path[Math.Min(path.Count - 1, i + 2)]);
            for (var s = 0; s < pieces; s++)
            {
                var t = s / (float)pieces;
                // Gives b at t = 0 and nears c at t = 1, where the next stretch starts. Since t
                // never reaches 1, the last point is added after the loop: 4 points in 3 pieces
                // make 3 * 3 + 1 = 10.
                bent.Add((2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t) / 2);
            }
        }
        bent.Add(path[^1]);
        return bent;
    }
}
