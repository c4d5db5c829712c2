using System.Numerics;

namespace Vantorel.Engine;

/// <summary>How the surface of some triangles lies around its middle.</summary>
readonly struct SurfaceSpread
{
    public SurfaceSpread(IEnumerable<(Vector3 A, Vector3 B, Vector3 C)> triangles)
    {
        foreach (var (a, b, c) in triangles)
        {
            var (area, sum) = (Vector3.Cross(b - a, c - a).Length() / 2, a + b + c);
            Area += area;
            Middle += sum * (area / 3);
            Squares += (a * a + b * b + c * c + sum * sum) * (area / 12);
            Mixed += (Mix(a) + Mix(b) + Mix(c) + Mix(sum)) * (area / 12);
        }
        if (Area == 0)
            return;
        Middle /= Area;
        Squares = Squares / Area - Middle * Middle;
        Mixed = Mixed / Area - Mix(Middle);
    }

    public float Area { get; }
    public Vector3 Middle { get; }

    /// <summary>The mean square of the way from the middle along x, y and z.</summary>
    public Vector3 Squares { get; }

    /// <summary>The mean products of those ways: x with y, y with z, z with x.</summary>
    public Vector3 Mixed { get; }

    /// <summary>Where it is longest, as long as the usual way from the middle there.</summary>
    public Vector3 LongestWay()
    {
        var way = Vector3.Normalize(new Vector3(0.5f, 1, 0.7f));
        var square = 0f;
        for (var step = 0; step < 12; step++)
        {
            way = new Vector3(
                Vector3.Dot(way, new(Squares.X, Mixed.X, Mixed.Z)),
                Vector3.Dot(way, new(Mixed.X, Squares.Y, Mixed.Y)),
                Vector3.Dot(way, new(Mixed.Z, Mixed.Y, Squares.Z)));
            square = way.Length();
            if (square < 1e-9f)
                return Vector3.Zero;
            way /= square;
        }
        return way * MathF.Sqrt(square);
    }

    static Vector3 Mix(Vector3 p) => new(p.X * p.Y, p.Y * p.Z, p.Z * p.X);
}
