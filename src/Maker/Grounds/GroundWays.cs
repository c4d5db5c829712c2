/*
 * Keeps the paving as line segments with a radius, a round place being a segment whose two ends
 * coincide, and measures how far points lie from it.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>The paved part of a ground, made of strips and round places.</summary>
sealed class GroundWays
{
    public static readonly GroundWays None = new();

    GroundWays() { }

    public GroundWays(ContentElement text)
    {
        Text = text.Xml.ToString();
        Parts = [.. text.Children.Select(Part)];
        text.End();
    }

    public string Text { get; } = "";

    public IReadOnlyList<(Vector2 From, Vector2 To, float Radius)> Parts { get; } = [];

    /// <summary>How far a point lies from the paving; negative on it.</summary>
    public float Distance(float x, float z)
    {
        // The most that is ever returned, and the answer when there are no parts.
        var nearest = 9f;
        foreach (var (from, to, radius) in Parts)
        {
            var way = to - from;
            // The share of the way nearest to the point, held to 0 to 1 so that strips end round;
            // a place has no length to divide by. From (0, 0) to (4, 0) with radius 1, the point
            // (6, 0) gives 1.5, held to 1, and so 2 - 1 = 1.
            var along = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(new Vector2(x, z) - from, way) / way.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(new Vector2(x, z), from + way * along) - radius);
        }
        return nearest;
    }

    static (Vector2, Vector2, float) Part(ContentElement e)
    {
        var points = e.Numbers("pts");
        var radius = e.Number("r", 1);
        e.End();
        return (e.Kind, points) switch
        {
            ("place", [var x, var z]) => (new(x, z), new(x, z), radius),
            ("way", [var x, var z, var toX, var toZ]) => (new(x, z), new(toX, toZ), radius),
            _ => throw e.Fault("ways have <place pts=\"x z\" r=\"\"/> and <way pts=\"x z x z\" r=\"\"/>"),
        };
    }
}
