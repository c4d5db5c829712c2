using System.Numerics;

namespace Vantorel;

/// <summary>
/// Copies strewn over an area: clouds, bushes, pebbles. <c>scatter</c> says how many, <c>area</c> from where to where in x and z.
/// <c>shrink</c> is the size at the far end of x: parallel rays know no distance, so things there are made smaller. <c>free</c> has areas to leave out.
/// </summary>
sealed class ModelScatter(ContentElement e, Random chance)
{
    readonly int count = e.Whole("scatter", 0);
    readonly float[] area = e.Numbers("area");
    readonly float[] free = e.Numbers("free");
    readonly float shrink = e.Number("shrink", 1);

    public IEnumerable<Matrix4x4> Places()
    {
        if (area.Length != 4 || free.Length % 4 != 0)
            throw e.Fault("an area takes four numbers: from x, from z, to x, to z");
        for (var i = 0; i < count; i++)
        {
            var far = chance.NextSingle();
            var (x, z) = (area[0] + (area[2] - area[0]) * far, area[1] + (area[3] - area[1]) * chance.NextSingle());
            if (!IsFree(x, z))
                yield return Matrix4x4.CreateScale(1 + (shrink - 1) * far) * Matrix4x4.CreateTranslation(x, 0, z);
        }
    }

    bool IsFree(float x, float z)
    {
        for (var i = 0; i < free.Length; i += 4)
            if (x > free[i] && z > free[i + 1] && x < free[i + 2] && z < free[i + 3])
                return true;
        return false;
    }
}
