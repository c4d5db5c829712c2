using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Finds what a ray touches.</summary>
public static class Physics
{
    internal static List<Collider> Colliders { get; } = [];

    /// <summary>The nearest collider on the layers of the mask. One that the ray begins in is not touched.</summary>
    public static bool Cast(Ray ray, float length, int layers, out Hit hit)
    {
        hit = default;
        var nearest = length;
        foreach (var collider in Colliders)
        {
            if ((layers & 1 << collider.Object.Layer) == 0 || !collider.Works)
                continue;
            // In the collider's own space the ray is as many of its directions long as it is metres in the world.
            var origin = collider.Object.ToLocal(ray.Origin);
            var direction = collider.Object.ToLocal(ray.Origin + ray.Direction) - origin;
            if (collider.Touch(origin, direction) is { } distance && distance <= nearest)
            {
                nearest = distance;
                hit = new Hit(collider, distance, ray.At(distance));
            }
        }
        return hit.Collider != null;
    }
}

/// <summary>Where a ray touched something.</summary>
public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point);
