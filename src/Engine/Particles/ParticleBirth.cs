/*
 * Rolls the dice for a single new particle. Make reads how far the system is through its duration,
 * lets Start choose a place and direction by the emitter's shape, and brings both into the space
 * in which the system keeps its particles. Wishes replace the finished values at the very end.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Makes new particles as their emitter says, except for what the caller wishes.</summary>
static class ParticleBirth
{
    public static Particle Make(ParticleSystem system, Emitter emitter, in EmitParams wishes)
    {
        // From 0 to 1 over the duration; a system without one stays at 0.
        var time = system.Duration > 0 ? system.Time / system.Duration : 0;
        var speed = emitter.Speed.At(time, Any());
        var (place, way) = Start(emitter);
        var size = emitter.Size.At(time, Any());
        var velocity = way * speed;
        place += emitter.Offset;
        if (system.World)
        {
            // Scale goes in here only for particles kept in the world. Those kept in the object's
            // space get it in ParticleQuads, when they are drawn.
            var from = system.Object;
            (place, velocity) = (from.ToWorld(place), from.DirectionToWorld(velocity * from.WorldScale));
            size *= from.WorldScale.Y;
        }
        // The world's up in the particles' space, so that Rise lifts them upwards even from a
        // tilted object.
        var up = system.World ? Vector3.UnitY : system.Object.DirectionToLocal(Vector3.UnitY);
        var life = wishes.Life ?? emitter.Life.At(time, Any());
        // A wish is taken as it is: it must already be in the system's space, and gets no scale,
        // Rise or Roll.
        return new Particle
        {
            Position = wishes.Position ?? place,
            Velocity = wishes.Velocity ?? velocity + up * emitter.Rise,
            Turn = wishes.Turn ?? new Vector3(0, 0, emitter.Turn.At(time, Any()) + system.Roll),
            Spin = emitter.Spin.At(time, Any()),
            StartSize = wishes.Size ?? size,
            StartColor = wishes.Color ?? emitter.Color.At(time, Any()),
            StartLife = life,
            Life = life,
            Seed = wishes.Seed ?? (uint)Chance.Range(0, int.MaxValue),
            Emitter = wishes.Emitter,
        };
    }

    static float Any() => Chance.Range(0f, 1f);

    /// <summary>A place and a direction of length 1 in the space of the object.</summary>
    static (Vector3 Place, Vector3 Way) Start(Emitter emitter)
    {
        switch (emitter.Shape)
        {
            case EmitShape.Ball:
                var out3D = AnyDirection(-1);
                return (out3D * emitter.Radius, out3D);
            case EmitShape.Dome:
                // Flatter than half a ball: from above, what flies up stays where it was.
                var above = AnyDirection(-0.15f);
                // A height of 0.5, 30 degrees up, becomes 0.35 and ends at about 22 degrees.
                // Normalizing restores the length of 1.
                above = Vector3.Normalize(above with { Y = above.Y * 0.7f });
                return (above * emitter.Radius, above);
            case EmitShape.Circle:
                var (sin, cos) = MathF.SinCos(Any() * emitter.Arc * MathF.PI / 180);
                var aside = new Vector3(sin, 0, cos);
                return (aside * emitter.Radius, aside);
            case EmitShape.Box:
                return (new Vector3(Any() - 0.5f, Any() - 0.5f, Any() - 0.5f) * emitter.BoxSize, Vector3.UnitZ);
            default:
                var (y, x) = MathF.SinCos(Any() * emitter.Arc * MathF.PI / 180);
                // The square root spreads them evenly over the opening.
                var share = MathF.Sqrt(Any());
                // One share sets both tilt and distance from the axis: with an Angle of 30 and a
                // Radius of 1, a share of 0.5 starts half a metre out, tilted by 15 degrees.
                var (away, ahead) = MathF.SinCos(share * emitter.Angle * MathF.PI / 180);
                var way = new Vector3(x * away, y * away, ahead);
                return (new Vector3(x, y, 0) * (share * emitter.Radius) + way * (Any() * emitter.Length), way);
        }
    }

    static Vector3 AnyDirection(float lowest)
    {
        // Evenly chosen heights spread directions evenly over a ball. Lowest must lie between -1,
        // the whole ball, and 1, or the root below fails.
        var height = lowest + (1 - lowest) * Any();
        var (sin, cos) = MathF.SinCos(Any() * MathF.Tau);
        var wide = MathF.Sqrt(1 - height * height);
        return new Vector3(cos * wide, height, sin * wide);
    }
}
