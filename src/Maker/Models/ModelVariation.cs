using System.Numerics;

namespace Vantorel;

/// <summary>Makes copies differ: <c>vary</c> has the largest turn in degrees, the largest change of size as a share, and of height in metres.</summary>
sealed class ModelVariation
{
    readonly Random chance;
    readonly float turn, size, height;

    public ModelVariation(ContentElement e, Random chance)
    {
        this.chance = chance;
        (turn, size, height) = e.Numbers("vary", 0, 0, 0) is [var t, var s, var h] ? (t, s, h) : throw e.Fault("vary takes three numbers: turn, size, height");
    }

    public Matrix4x4 Next() =>
        Matrix4x4.CreateScale(1 + Any(size)) * Matrix4x4.CreateRotationY(Any(turn) * MathF.PI / 180) * Matrix4x4.CreateTranslation(0, Any(height), 0);

    float Any(float most) => (chance.NextSingle() * 2 - 1) * most;
}
