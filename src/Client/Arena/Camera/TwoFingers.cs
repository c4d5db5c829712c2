using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What two fingers do together: come nearer, turn about each other, or scroll side by side.</summary>
sealed class TwoFingers
{
    const float PINCH_TURN_RATIO = MathF.PI / 2;

    /// <summary>How many degrees from level the fingers may lie to scroll.</summary>
    const float VerticalDeviation = 15;

    float lastDistance, lastAngle;
    Vector2 last1, last2;
    bool scrolls;

    // In pixels and degrees; all 0 unless both are down and moved.
    public float DistanceDelta { get; private set; }
    public float Distance { get; private set; }
    public float AngleDelta { get; private set; }
    public float Angle { get; private set; }
    public float Scroll { get; private set; }

    public void Update(IReadOnlyList<Touch> touches)
    {
        DistanceDelta = Distance = AngleDelta = Angle = Scroll = 0;
        if (touches.Count != 2)
        {
            scrolls = false;
            return;
        }
        var (one, two) = (touches[0], touches[1]);
        var (p1, p2) = (one.Position, two.Position);
        if (one.Phase == TouchPhase.Began || two.Phase == TouchPhase.Began)
            (lastDistance, lastAngle, last1, last2) = (Vector2.Distance(p1, p2), AngleOf(p2 - p1), p1, p2);
        if (one.Phase == TouchPhase.Moved || two.Phase == TouchPhase.Moved)
        {
            Distance = Vector2.Distance(p1, p2);
            DistanceDelta = Distance - lastDistance;
            Angle = AngleOf(p2 - p1);
            AngleDelta = MathF.IEEERemainder(Angle - lastAngle, 360) * PINCH_TURN_RATIO;
            (lastDistance, lastAngle) = (Distance, Angle);
        }
        if (one.Phase == TouchPhase.Moved && two.Phase == TouchPhase.Moved)
            TryScroll(p1 - last1, p2 - last2);
        (last1, last2) = (p1, p2);
    }

    void TryScroll(Vector2 way1, Vector2 way2)
    {
        var level = Angle is < VerticalDeviation or > 360 - VerticalDeviation or > 180 - VerticalDeviation and < 180 + VerticalDeviation;
        scrolls |= level && MathF.Abs(way1.X) < MathF.Abs(way1.Y) && MathF.Abs(way2.X) < MathF.Abs(way2.Y) && MathF.Sign(way1.Y) == MathF.Sign(way2.Y);
        if (!scrolls)
            return;
        DistanceDelta = AngleDelta = 0;
        Scroll = MathF.Abs(way1.Y) < MathF.Abs(way2.Y) ? way2.Y : way1.Y;
    }

    /// <summary>Counter-clockwise from the screen's x axis, from 0 up to 360.</summary>
    static float AngleOf(Vector2 way)
    {
        var degrees = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
