using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps an object at a projectile and turned to where that flies, as seen from above.</summary>
public sealed class TestRotator : Component
{
    public SceneObject ProjectileTransform = null!, ObjectTransform = null!;

    protected override void OnFrame()
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, ProjectileTransform.Rotation) with { Y = 0 };
        // What flies straight up or down has no such direction.
        var turn = ahead.LengthSquared() > 0 ? Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(ahead.X, ahead.Z)) : ObjectTransform.Rotation;
        ObjectTransform.SetPose(ProjectileTransform.Position, turn);
    }
}
