using System.Numerics;

namespace Vantorel;

/// <summary>Where steps lead from a place that the marker can stand on.</summary>
public sealed record UISelectableNavigation
{
    public static readonly UISelectableNavigation defaultNavigation = new();

    public enum Mode { None = 0, Horizontal = 1, Vertical = 2, Automatic = 3, Explicit = 4 }

    public Mode mode { get; init; } = Mode.Automatic;
    public UINavigation? selectOnUp { get; init; }
    public UINavigation? selectOnDown { get; init; }
    public UINavigation? selectOnLeft { get; init; }
    public UINavigation? selectOnRight { get; init; }

    /// <summary>Whether steps that way lead to whatever lies there.</summary>
    public bool Searches(Vector2 direction) => mode switch
    {
        Mode.Automatic => true,
        Mode.Horizontal => direction.X != 0,
        Mode.Vertical => direction.Y != 0,
        _ => false,
    };

    /// <summary>The neighbour that was chosen for that way.</summary>
    public UINavigation? Towards(Vector2 direction) =>
        mode != Mode.Explicit ? null : direction.X > 0 ? selectOnRight : direction.X < 0 ? selectOnLeft : direction.Y > 0 ? selectOnUp : selectOnDown;
}
