using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps a few particles swarming inside of a ball, like moths in a lamp. Lengths are metres.</summary>
public sealed class MovementInsideSphere : Component
{
    Particle[] swarm = [];

    public ParticleSystem ps = null!;
    public int numParticles = 6;

    /// <summary>What distances are measured by, and what nobody gets beyond.</summary>
    public float softRadius = 0.25f, hardRadius = 0.36f;

    /// <summary>In hard radii.</summary>
    public Vector2 initialRadiusRange = new(0, 0.5f), initialVelocityRange = new(0.5f, 1);

    /// <summary>How much they are driven outwards, by their distance from the middle; below 0 inwards.</summary>
    public Curve curveAcceleration = Curve.Constant(0);
    public float acceleration = 0.1f;

    /// <summary>Degrees by which that drive goes astray.</summary>
    public Vector2 accelerationAngleRange = new(30, 60);

    /// <summary>A direction that lies between two angles from another one.</summary>
    public static Vector3 GetRandomPointOnUnitSphereCap(Vector3 direction, float from, float to) =>
        Vector3.Transform(Vector3.UnitZ, Turn.Look(direction)
            * Turn.About(Vector3.UnitZ, Chance.Range(0f, 360f)) * Turn.About(Vector3.UnitY, Chance.Range(from, to)));

    protected override void OnCreated() => swarm = new Particle[numParticles];

    protected override void OnFrame()
    {
        while (ps.Count < Math.Min(numParticles, ps.MaxCount) && ps.Emitter.Count > 0)
            ps.Emit(new EmitParams { Position = Any(initialRadiusRange), Velocity = Any(initialVelocityRange) });
        var living = swarm.AsSpan(0, ps.Read(swarm));
        foreach (ref var one in living)
        {
            var distance = one.Position.Length();
            var way = GetRandomPointOnUnitSphereCap(one.Position, accelerationAngleRange.X, accelerationAngleRange.Y);
            one.Velocity += way * (curveAcceleration.At(distance / softRadius) * acceleration * hardRadius * Clock.Delta);
            if (distance > hardRadius)
                one.Position *= hardRadius / distance;
        }
        ps.Write(living);
    }

    Vector3 Any(Vector2 range) => GetRandomPointOnUnitSphereCap(Vector3.UnitZ, 0, 180) * Chance.Range(range.X, range.Y) * hardRadius;
}
