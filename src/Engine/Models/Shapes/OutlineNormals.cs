using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The normals along an outline: shared by neighbours that meet gently, apart where there is an edge.</summary>
sealed class OutlineNormals
{
    readonly List<Vector2> outline;
    readonly Vector2[] normals;
    readonly float[] lengths;
    readonly float leastCosine;
    readonly bool closed;

    public OutlineNormals(List<Vector2> outline, float crease)
    {
        this.outline = outline;
        leastCosine = MathF.Cos(crease * MathF.PI / 180);
        closed = IsClosed(outline);
        var steps = outline.Zip(outline.Skip(1), (a, b) => b - a).ToArray();
        lengths = [.. steps.Select(s => s.Length())];
        normals = [.. steps.Select(s => s.Length() < 1e-6f ? Vector2.UnitY : Vector2.Normalize(new Vector2(s.Y, -s.X)))];
    }

    public static bool IsClosed(List<Vector2> outline) => (outline[0] - outline[^1]).Length() < 1e-4f;

    public bool IsEmpty(int step) => lengths[step] < 1e-6f;

    /// <summary>At the beginning and at the end of a step.</summary>
    public (Vector2 Begin, Vector2 End) At(int step) => (Shared(step, step - 1, outline[step]), Shared(step, step + 1, outline[step + 1]));

    Vector2 Shared(int step, int other, Vector2 between)
    {
        if (closed)
            other = (other + normals.Length) % normals.Length;
        // The tip on the axis looks straight up or down.
        if (other < 0 || other >= normals.Length)
            return between.X < 1e-5f && MathF.Abs(normals[step].Y) > 0.3f ? new Vector2(0, MathF.Sign(normals[step].Y)) : normals[step];
        return Vector2.Dot(normals[step], normals[other]) < leastCosine
            ? normals[step]
            : Vector2.Normalize(normals[step] * lengths[step] + normals[other] * lengths[other]);
    }
}
