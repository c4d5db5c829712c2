using System.Numerics;

namespace Vantorel;

/// <summary>
/// Copies along a line on the ground: kerb stones, fences, hanging rock. <c>along</c> has the line's points, x and z by turns.
/// Each copy has its x axis along the line and is stretched a little, so that they fill it; <c>every</c> is their length.
/// </summary>
sealed class ModelBorder(ContentElement e)
{
    readonly float[] line = e.Numbers("along");
    readonly float every = e.Number("every", 1);
    readonly float shift = e.Number("shift", 0);
    readonly float[] gaps = e.Numbers("gaps");

    public IEnumerable<Matrix4x4> Places()
    {
        if (line.Length < 4 || line.Length % 2 != 0)
            throw e.Fault("along takes at least two points of two numbers");
        if (gaps.Length % 3 != 0)
            throw e.Fault("gaps takes places that stay free, each with x, z and radius");
        for (var i = 0; i + 3 < line.Length; i += 2)
        {
            var (from, to) = (new Vector2(line[i], line[i + 1]), new Vector2(line[i + 2], line[i + 3]));
            var step = to - from;
            var count = Math.Max(1, (int)MathF.Round(step.Length() / every));
            for (var k = 0; k < count; k++)
            {
                var at = from + step * ((k + 0.5f + shift) / count);
                if ((k + 0.5f + shift) / count < 1 && !IsFree(at))
                    yield return Matrix4x4.CreateScale(step.Length() / count / every, 1, 1)
                        * Matrix4x4.CreateRotationY(-MathF.Atan2(step.Y, step.X)) * Matrix4x4.CreateTranslation(at.X, 0, at.Y);
            }
        }
    }

    bool IsFree(Vector2 at)
    {
        for (var i = 0; i < gaps.Length; i += 3)
            if (Vector2.Distance(at, new Vector2(gaps[i], gaps[i + 1])) < gaps[i + 2])
                return true;
        return false;
    }
}
