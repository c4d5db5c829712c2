/*
 * Measures outlines and cuts them into triangles, given as indices into the caller's points.
 * Triangles keeps the corners not yet cut in a list that runs counter-clockwise; FindEar picks one
 * whose triangle holds no other of them, and that corner is then removed. This goes on until three
 * are left.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Flat outlines of any form without holes.</summary>
static class Polygon
{
    /// <summary>Twice its area; negative when it runs clockwise.</summary>
    public static float Area(IReadOnlyList<Vector2> points)
    {
        var area = 0f;
        for (var i = 0; i < points.Count; i++)
            area += Cross(points[i], points[(i + 1) % points.Count]);
        return area;
    }

    /// <summary>Cuts it into triangles, ear by ear.</summary>
    public static IEnumerable<(int A, int B, int C)> Triangles(IReadOnlyList<Vector2> points)
    {
        // A last point that repeats the first is left out, or it would count as a corner of its
        // own.
        var count = points.Count > 1 && (points[0] - points[^1]).Length() < 1e-5f ? points.Count - 1 : points.Count;
        var left = Enumerable.Range(0, count).ToList();
        // FindEar accepts only left turns, so a clockwise outline is walked backwards.
        if (Area(points) < 0)
            left.Reverse();
        // Ends early when no ear is found, as when the remaining corners lie on one line; those
        // stay uncut.
        while (left.Count > 3 && FindEar(points, left) is >= 0 and var ear)
        {
            yield return Around(left, ear);
            left.RemoveAt(ear);
        }
        if (left.Count == 3)
            yield return (left[0], left[1], left[2]);
    }

    static int FindEar(IReadOnlyList<Vector2> points, List<int> left)
    {
        for (var i = 0; i < left.Count; i++)
        {
            var (a, b, c) = Around(left, i);
            if (Turn(points[a], points[b], points[c]) > 1e-9f
                && !left.Any(p => p != a && p != b && p != c && IsInside(points[p], points[a], points[b], points[c])))
                return i;
        }
        return -1;
    }

    static (int A, int B, int C) Around(List<int> left, int at) => (left[(at + left.Count - 1) % left.Count], left[at], left[(at + 1) % left.Count]);

    /// <summary>
    /// Points on the rim count as inside.
    /// </summary>
    static bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) => Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0;

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => Cross(b - a, c - a);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
