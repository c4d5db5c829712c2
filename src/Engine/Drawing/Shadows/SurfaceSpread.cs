using System.Numerics;

namespace Vantorel.Engine;

/// <summary>How the surface of some triangles lies around its middle.</summary>
struct SurfaceSpread
{
    Vector3 places, squares, mixed;

    public float Area { get; private set; }

    public readonly Vector3 Middle => places / Area;

    /// <summary>The mean square of the way from the middle along x, y and z.</summary>
    public readonly Vector3 Squares => squares / Area - Middle * Middle;

    /// <summary>The mean products of those ways: x with y, y with z, z with x.</summary>
    public readonly Vector3 Mixed => mixed / Area - Mix(Middle);

    public void Add(Vector3 a, Vector3 b, Vector3 c)
    {
        var (area, sum) = (Vector3.Cross(b - a, c - a).Length() / 2, a + b + c);
        Area += area;
        places += sum * (area / 3);
        squares += (a * a + b * b + c * c + sum * sum) * (area / 12);
        mixed += (Mix(a) + Mix(b) + Mix(c) + Mix(sum)) * (area / 12);
    }

    /// <summary>Where it is longest, as long as the usual way from the middle there.</summary>
    public readonly Vector3 LongestWay()
    {
        var (own, others) = (Squares, Mixed);
        var way = Vector3.Normalize(new Vector3(0.5f, 1, 0.7f));
        var square = 0f;
        for (var step = 0; step < 12; step++)
        {
            way = new Vector3(
                Vector3.Dot(way, new(own.X, others.X, others.Z)),
                Vector3.Dot(way, new(others.X, own.Y, others.Y)),
                Vector3.Dot(way, new(others.Z, others.Y, own.Z)));
            square = way.Length();
            if (square < 1e-9f)
                return Vector3.Zero;
            way /= square;
        }
        return way * MathF.Sqrt(square);
    }

    static Vector3 Mix(Vector3 p) => new(p.X * p.Y, p.Y * p.Z, p.Z * p.X);
}
