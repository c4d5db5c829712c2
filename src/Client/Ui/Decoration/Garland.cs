using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A rope with pennants and lamps that sway. It is tied along the top of its rectangle, in as many bows as fit, and sags to the bottom.</summary>
public sealed class Garland : MovingGraphic
{
    const float SwayAngle = 0.09f, SwayPace = 2.1f;

    // What hangs follows the slope of the rope only in part, or two would cross at each knot.
    const float Tilt = 0.55f;

    // Pieces of rope reach a little into each other.
    const float Overlap = 1.5f;

    public Sprite Rope = null!;

    /// <summary>They take turns, from the middle to both ends.</summary>
    public List<Sprite> Hangings = [];

    /// <summary>About how wide a bow is.</summary>
    public float Bow = 320;

    /// <summary>How many hang in one bow.</summary>
    public int PerBow = 8;

    /// <summary>Whether a knot lies in the middle, or the lowest point of a bow.</summary>
    public bool KnotInMiddle = true;

    protected override void Build(Quads quads)
    {
        var half = (int)MathF.Ceiling(Rect.Size.X / 2 / Bow * PerBow);
        for (var i = -half * 2; i < half * 2; i++)
        {
            var (from, to) = (At(i / 2f), At((i + 1) / 2f));
            var stretch = Matrix3x2.CreateScale((Vector2.Distance(from, to) + Overlap) / Rope.Size.X, 1);
            Stamp(quads, Rope, new(0.5f), stretch * Laid(from, to, 1, 0), VertexColor);
        }
        for (var i = -half; i < half; i++)
            Stamp(quads, Hangings[(i < 0 ? -1 - i : i) % Hangings.Count], new(0.5f, 1),
                Laid(At(i + 0.25f), At(i + 0.75f), Tilt, SwayAngle * MathF.Sin(Age * SwayPace + i * 0.9f)), VertexColor);
    }

    /// <param name="step">Counted in hangings from the middle.</param>
    Vector2 At(float step)
    {
        var bows = step / PerBow + (KnotInMiddle ? 0 : 0.5f);
        var along = bows - MathF.Floor(bows);
        return Rect.Corner + new Vector2(Rect.Size.X / 2 + step * Bow / PerBow, Rect.Size.Y * (1 - 4 * along * (1 - along)));
    }

    static Matrix3x2 Laid(Vector2 from, Vector2 to, float tilt, float sway) =>
        Matrix3x2.CreateRotation(MathF.Atan2(to.Y - from.Y, to.X - from.X) * tilt + sway) * Matrix3x2.CreateTranslation((from + to) / 2);
}
