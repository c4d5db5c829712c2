using System.Numerics;

namespace Vantorel.Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    private protected override Vector3 Reach => Size / 2;

    internal override float? Touch(Vector3 origin, Vector3 direction)
    {
        var (enter, leave) = (float.NegativeInfinity, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            var (low, high) = (Center[axis] - Reach[axis] - origin[axis], Center[axis] + Reach[axis] - origin[axis]);
            if (direction[axis] == 0)
            {
                if (low > 0 || high < 0)
                    return null;
                continue;
            }
            var (first, second) = (low / direction[axis], high / direction[axis]);
            enter = MathF.Max(enter, MathF.Min(first, second));
            leave = MathF.Min(leave, MathF.Max(first, second));
        }
        return enter >= 0 && enter <= leave ? enter : null;
    }
}
