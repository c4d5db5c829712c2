using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// What one bone carries, roughly: an ellipsoid by its middle, seen from the joint, and three vectors that span it. Something large is several.
/// </summary>
readonly record struct Lump(int Bone, Vector3 Middle, Vector3 A, Vector3 B, Vector3 C)
{
    // Half an axis, in parts of the surface's spread along it.
    const float Reach = 1.75f;

    // In square metres; what is smaller casts no shadow worth its time.
    const float LeastArea = 0.05f;

    // One ellipsoid for a mast with a lamp would be a cigar. By the spread along it, in metres.
    const float LongestSpread = 0.36f;
    const int MostHalvings = 3;

    /// <param name="triangles">Three corners each.</param>
    public static Lump[] Of(ReadOnlySpan<ModelVertex> corners, ReadOnlySpan<uint> triangles, Vector3[] joints)
    {
        var lumps = new List<Lump>(joints.Length * 2);
        // Those of each bone stand together, and so does each half of what is halved.
        var order = new int[triangles.Length / 3];
        var from = 0;
        for (var bone = 0; bone < joints.Length; bone++)
        {
            var to = from;
            for (var i = 0; i < order.Length; i++)
                if (corners[(int)triangles[i * 3]].Bone == bone)
                    order[to++] = i;
            Add(corners, triangles, order.AsSpan(from, to - from), bone, joints[bone], MostHalvings, lumps);
            from = to;
        }
        return [.. lumps];
    }

    static void Add(ReadOnlySpan<ModelVertex> corners, ReadOnlySpan<uint> triangles, Span<int> some, int bone, Vector3 joint, int halvings, List<Lump> lumps)
    {
        var spread = new SurfaceSpread();
        foreach (var i in some)
            spread.Add(At(corners, triangles, i, 0) - joint, At(corners, triangles, i, 1) - joint, At(corners, triangles, i, 2) - joint);
        if (spread.Area < LeastArea)
            return;
        var way = spread.LongestWay();
        if (halvings == 0 || way.Length() < LongestSpread)
        {
            lumps.Add(From(bone, spread));
            return;
        }
        var (middle, near) = (spread.Middle + joint, 0);
        for (var i = 0; i < some.Length; i++)
        {
            var center = (At(corners, triangles, some[i], 0) + At(corners, triangles, some[i], 1) + At(corners, triangles, some[i], 2)) / 3;
            if (Vector3.Dot(center - middle, way) > 0)
                continue;
            (some[near], some[i]) = (some[i], some[near]);
            near++;
        }
        Add(corners, triangles, some[..near], bone, joint, halvings - 1, lumps);
        Add(corners, triangles, some[near..], bone, joint, halvings - 1, lumps);
    }

    static Vector3 At(ReadOnlySpan<ModelVertex> corners, ReadOnlySpan<uint> triangles, int triangle, int corner) =>
        corners[(int)triangles[triangle * 3 + corner]].Position;

    // Many threes of vectors have the same spread; the simplest begin with zeros.
    static Lump From(int bone, SurfaceSpread spread)
    {
        var (squares, mixed) = (spread.Squares, spread.Mixed);
        var x = MathF.Sqrt(MathF.Max(squares.X, 1e-6f));
        var a = new Vector3(x, mixed.X / x, mixed.Z / x);
        var y = MathF.Sqrt(MathF.Max(squares.Y - a.Y * a.Y, 1e-6f));
        var b = new Vector3(0, y, (mixed.Y - a.Y * a.Z) / y);
        var c = new Vector3(0, 0, MathF.Sqrt(MathF.Max(squares.Z - a.Z * a.Z - b.Z * b.Z, 0)));
        return new(bone, spread.Middle, a * Reach, b * Reach, c * Reach);
    }
}
