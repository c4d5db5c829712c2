namespace Vorrak;

/// <summary>From which side an arrow points at something: south is from above, as an arrow is drawn.</summary>
public enum CursorMarkerDirection { NoDirection = 0, North = 1, East = 2, South = 3, West = 4 }
