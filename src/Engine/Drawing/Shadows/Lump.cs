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
    const float LeastArea = 0.01f;

    // One ellipsoid for a mast with a lamp would be a cigar. By the spread along it, in metres.
    const float LongestSpread = 0.36f;
    const int MostHalvings = 3;

    public static Lump[] Of(Mesh mesh)
    {
        var lumps = new List<Lump>();
        foreach (var bone in mesh.Corners.Chunk(3).GroupBy(static corners => corners[0].Bone))
        {
            var joint = mesh.Joints[bone.Key];
            Add(bone.Key, [.. bone.Select(corners => (corners[0].Position - joint, corners[1].Position - joint, corners[2].Position - joint))], MostHalvings);
        }
        return [.. lumps];

        void Add(int bone, (Vector3 A, Vector3 B, Vector3 C)[] triangles, int halvings)
        {
            var spread = new SurfaceSpread(triangles);
            if (spread.Area < LeastArea)
                return;
            var way = spread.LongestWay();
            if (halvings == 0 || way.Length() < LongestSpread)
            {
                lumps.Add(From(bone, spread));
                return;
            }
            foreach (var half in triangles.ToLookup(one => Vector3.Dot((one.A + one.B + one.C) / 3 - spread.Middle, way) > 0))
                Add(bone, [.. half], halvings - 1);
        }
    }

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
