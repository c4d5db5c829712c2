namespace Vantorel.Engine;

/// <summary>Where a filled image begins.</summary>
public enum FillSide
{
    Left,
    Right,
    Bottom,
    Top,
}
