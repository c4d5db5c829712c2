using System.Numerics;

namespace Vantorel.Engine;

/// <summary>An upright cylinder with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    /// <summary>With the round ends.</summary>
    public float Height { get; set; } = 2;

    internal override float? Touch(Vector3 origin, Vector3 direction)
    {
        var half = Vector3.UnitY * MathF.Max(0, Height / 2 - Radius);
        var (top, bottom) = (TouchBall(origin, direction, Center + half, Radius), TouchBall(origin, direction, Center - half, Radius));
        // Seen from above, the side is a circle.
        var flat = new Vector3(1, 0, 1);
        var side = TouchBall(origin * flat, direction * flat, Center * flat, Radius);
        if (side is { } distance && MathF.Abs(origin.Y + direction.Y * distance - Center.Y) > half.Y)
            side = null;
        return Nearest(side, Nearest(Entry(top, top: true), Entry(bottom, top: false)));

        // A ball counts only where it reaches beyond the cylinder: elsewhere the line is inside the capsule already.
        float? Entry(float? ball, bool top) =>
            ball is { } at && (top ? origin.Y + direction.Y * at >= Center.Y + half.Y : origin.Y + direction.Y * at <= Center.Y - half.Y) ? ball : null;
    }

    static float? Nearest(float? a, float? b) => a == null ? b : b == null ? a : MathF.Min(a.Value, b.Value);
}
