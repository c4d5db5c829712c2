using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What particles fly through. Their way is the same in one long step as in many short ones.</summary>
readonly record struct Air(Vector3 Up, float Floor)
{
    // Nothing falls through the ground, or lies in it.
    const float Ground = 0.05f;

    /// <summary>In the space in which the particles of a system live.</summary>
    public static Air Around(ParticleSystem system)
    {
        if (system.World)
            return new Air(Vector3.UnitY, Ground);
        var place = system.Object;
        var height = place.WorldScale.Y;
        return new Air(place.DirectionToLocal(Vector3.UnitY), height == 0 ? 0 : (Ground - place.Position.Y) / height);
    }

    public void Move(ref Particle particle, Emitter emitter, float seconds)
    {
        if (emitter.Drag > 0)
        {
            // The air brakes towards the speed at which rising and falling are even.
            var wind = Up * (emitter.Rise - emitter.Gravity / emitter.Drag);
            var left = MathF.Exp(-emitter.Drag * seconds);
            particle.Position += wind * seconds + (particle.Velocity - wind) * ((1 - left) / emitter.Drag);
            particle.Velocity = wind + (particle.Velocity - wind) * left;
        }
        else
        {
            var fall = Up * (emitter.Gravity * seconds);
            particle.Position += (particle.Velocity - fall / 2) * seconds;
            particle.Velocity -= fall;
        }
        particle.Turn.Z += particle.Spin * seconds;
        var height = Vector3.Dot(particle.Position, Up);
        if (emitter.Gravity > 0 && height < Floor)
            particle.Position += Up * (Floor - height);
    }
}
