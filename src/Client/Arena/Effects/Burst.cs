using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Small explosions that share one particle system, however many there are.</summary>
static class Burst
{
    /// <summary>One particle of each kind that the system knows.</summary>
    public static void At(ParticleSystem system, Vector3 place)
    {
        for (var kind = 0; kind < system.Emitter.Count; kind++)
            system.Emit(new EmitParams { Emitter = kind, Position = place });
    }
}
