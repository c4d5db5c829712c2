/*
 * Leaves the test to TouchBall, which gives null from inside the ball.
 */
using System.Numerics;

namespace Vantorel.Engine;

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    internal override float? Touch(Vector3 origin, Vector3 direction) => TouchBall(origin, direction, Center, Radius);
}
