using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A simple shape that rays touch. It moves, turns and grows with its object.</summary>
public abstract class Collider : Component
{
    public Vector3 Center { get; set; }

    /// <summary>How many directions a line in the collider's own space goes until it enters the shape; null when it never does.</summary>
    internal abstract float? Touch(Vector3 origin, Vector3 direction);

    protected override void OnEnabled() => Physics.Colliders.Add(this);

    protected override void OnDisabled() => Physics.Colliders.Remove(this);

    private protected static float? TouchBall(Vector3 origin, Vector3 direction, Vector3 center, float radius)
    {
        var from = origin - center;
        var a = direction.LengthSquared();
        var b = Vector3.Dot(from, direction);
        var root = b * b - a * (from.LengthSquared() - radius * radius);
        if (a == 0 || root < 0)
            return null;
        var distance = (-b - MathF.Sqrt(root)) / a;
        return distance >= 0 ? distance : null;
    }
}
