/*
 * Holds an axis-aligned box as an immutable value. It can be grown from Empty with With, and
 * Transform carries it into another space; each returns a new box.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The space between two corners, parallel to the axes.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    /// <summary>
    /// The corners are the wrong way round, so the first With(point) sets both to that point: the
    /// smaller of ∞ and 5 is 5, and so is the larger of −∞ and 5.
    /// </summary>
    public static readonly Box Empty = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    public bool IsEmpty => Min.X > Max.X;
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <param name="number">From 0 to 7.</param>
    public Vector3 Corner(int number) =>
        new((number & 1) == 0 ? Min.X : Max.X, (number & 2) == 0 ? Min.Y : Max.Y, (number & 4) == 0 ? Min.Z : Max.Z);

    public Box With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Box With(Box other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Touches(Box other) =>
        Min.X <= other.Max.X && Min.Y <= other.Max.Y && Min.Z <= other.Max.Z && Max.X >= other.Min.X && Max.Y >= other.Min.Y && Max.Z >= other.Min.Z;

    /// <summary>The box around this one after it was moved and turned.</summary>
    public Box Transform(in Matrix4x4 matrix)
    {
        // Without this the centre would be ∞ + −∞, which is NaN, and the corners with it.
        if (IsEmpty)
            return this;
        var center = Vector3.Transform(Center, matrix);
        var half = Size / 2;
        // Each row pushes the sides out by its absolute parts: after a quarter turn about z,
        // halves of (2, 1, 0) become (1, 2, 0).
        var x = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X;
        var y = Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y;
        var z = Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        return new Box(center - x - y - z, center + x + y + z);
    }
}
