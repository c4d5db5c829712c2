using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Sends the particles of the system beside it out in a ring about its z, evenly but for a little chance.</summary>
public sealed class ParticleRingExplosion : Component
{
    public int ParticleCount = 20;

    /// <summary>By how much the next one can be too near or too far, in degrees.</summary>
    public float RandomAngleInDegrees = 10;

    /// <summary>By which part of its own a speed or a size can differ.</summary>
    public float RandomVelocityK = 0.1f, RandomSizeK = 0.1f;

    public void StartParticleExplosion()
    {
        if (Object.Get<ParticleSystem>() is not { } system)
            return;
        var pattern = ParticleHelper.GetReferenceParticleFromSystem(system);
        system.Time = 0;
        var (speed, size) = (pattern.Velocity?.Length() ?? 0, pattern.Size ?? 0);
        for (var (i, angle) = (0, 0f); i < ParticleCount; i++, angle += 360f / ParticleCount)
        {
            angle += Chance.Range(-RandomAngleInDegrees, RandomAngleInDegrees);
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            var way = new Vector3(cos, sin, 0) * speed * (1 + Chance.Range(-RandomVelocityK, RandomVelocityK));
            system.Emit(pattern with
            {
                Velocity = system.World ? Object.DirectionToWorld(way) : way,
                Turn = new Vector3(0, 0, angle),
                Size = size * (1 + Chance.Range(-RandomSizeK, RandomSizeK)),
                Seed = null,
            });
        }
    }

    protected override void OnEnabled() => StartParticleExplosion();
}
