using Vantorel.Engine;

namespace Vantorel;

/// <summary>Small services for those who write particles by hand.</summary>
public static class ParticleHelper
{
    /// <summary>What a particle would be like that the system sends out now. Those that live are gone afterwards.</summary>
    public static EmitParams GetReferenceParticleFromSystem(ParticleSystem system)
    {
        Span<Particle> one = stackalloc Particle[1];
        system.Clear();
        system.Emit(1);
        var count = system.Read(one);
        system.Clear();
        return count == 0 ? default : GetEmitParams(one[0]);
    }

    /// <summary>The wishes that bring the same particle once more.</summary>
    public static EmitParams GetEmitParams(in Particle particle) => new()
    {
        Position = particle.Position,
        Velocity = particle.Velocity,
        Turn = particle.Turn,
        Size = particle.StartSize,
        Color = particle.StartColor,
        Life = particle.StartLife,
        Seed = particle.Seed,
        Emitter = particle.Emitter,
    };

    [Given] public static void EnableEmission(ParticleSystem? system, bool enable) => system?.Emitting = enable;
}
