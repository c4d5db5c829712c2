using System.Numerics;

namespace Vantorel;

/// <summary>The edge of the ground to which a card can go.</summary>
/// <param name="Place">The point of it that is nearest to where the player aims.</param>
/// <param name="IsRim">The field ends there, too: what lies beyond are buttons.</param>
public readonly record struct AimEdge(Vector3 Place, bool IsRim);
