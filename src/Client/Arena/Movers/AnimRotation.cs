using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Spins its object about its own axes.</summary>
public sealed class AnimRotation : Component
{
    /// <summary>Degrees a second.</summary>
    public Vector3 rotationSpeed;

    protected override void OnFrame() => Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Turn.FromEuler(rotationSpeed * Clock.Delta));
}
