/*
 * Finds where a line enters a box by cutting it against three pairs of faces.
 */
using System.Numerics;

namespace Vantorel.Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    internal override float? Touch(Vector3 origin, Vector3 direction)
    {
        var (from, to) = (Center - Size / 2 - origin, Center + Size / 2 - origin);
        var (enter, leave) = (float.NegativeInfinity, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            // Parallel to these faces, the line misses if it begins outside them; otherwise this
            // axis sets no limit.
            if (direction[axis] == 0)
            {
                if (from[axis] > 0 || to[axis] < 0)
                    return null;
                continue;
            }
            var (first, second) = (from[axis] / direction[axis], to[axis] / direction[axis]);
            enter = MathF.Max(enter, MathF.Min(first, second));
            leave = MathF.Min(leave, MathF.Max(first, second));
        }
        // The last entry must precede the first exit; it is negative when the line begins inside.
        return enter >= 0 && enter <= leave ? enter : null;
    }
}
