using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Sends out rings of particles, one within the other, that fly outwards over the ground. Clips ask for them.</summary>
public sealed class ParticlesCircle : Component
{
    public ParticleSystem ps = null!;

    /// <summary>Radius of the innermost and of the outermost ring, in metres.</summary>
    public float rInner = 0.5f, rOuter = 2;
    public int numRings = 3;

    // From 0, the innermost ring, to 1, the outermost: how many particles it has, and what these are like.
    public Curve number = Curve.Constant(0), curveSize = Curve.Constant(1), curveSpeed = Curve.Constant(0), curveLifetime = Curve.Constant(1);
    public Gradient gradient = Gradient.Constant(Vector4.One);

    /// <summary>How far a particle can be from its place, in metres, and by which part it can be larger or smaller than the one before.</summary>
    public float rndPos, rndSize;

    public void Emit()
    {
        for (var ring = 0; ring < numRings; ring++)
        {
            var part = numRings > 1 ? ring / (numRings - 1f) : 0;
            var (count, radius, size) = ((int)MathF.Round(number.At(part)), float.Lerp(rInner, rOuter, part), curveSize.At(part));
            for (var i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau / count * i);
                var place = new Vector3(sin * radius + Chance.Range(-rndPos, rndPos), 0, cos * radius + Chance.Range(-rndPos, rndPos));
                size *= 1 + Chance.Range(-rndSize, rndSize);
                EmitParticle(place, size, curveSpeed.At(part), gradient.At(part), curveLifetime.At(part));
            }
        }
    }

    /// <param name="position">Seen from the system.</param>
    public void EmitParticle(Vector3 position, float size, float speed, Vector4 color, float lifetime)
    {
        var velocity = position == Vector3.Zero ? position : Vector3.Normalize(position) * speed;
        ps.Emit(new EmitParams
        {
            Position = ps.World ? ps.Object.ToWorld(position) : position,
            Velocity = ps.World ? ps.Object.DirectionToWorld(velocity) : velocity,
            Size = size,
            Color = color,
            Life = lifetime,
        });
    }
}
