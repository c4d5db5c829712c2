namespace Vorrak;

/// <summary>From which side an arrow points at something: south is from above, as an arrow is drawn.</summary>
public enum CursorMarkerDirection { NoDirection = 0, North = 1, East = 2, South = 3, West = 4 }

static class CursorMarkerDirections
{
    /// <summary>How far the arrow is turned, in degrees.</summary>
    public static float Angle(this CursorMarkerDirection direction) => direction switch
    {
        CursorMarkerDirection.North => 180,
        CursorMarkerDirection.East => 90,
        CursorMarkerDirection.West => 270,
        _ => 0,
    };
}
