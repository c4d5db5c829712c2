using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A line that begins somewhere. Its direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}
