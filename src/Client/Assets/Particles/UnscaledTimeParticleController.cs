using Vantorel.Engine;

namespace Vantorel;

/// <summary>Particles here and below go on while the game stands still.</summary>
public sealed class UnscaledTimeParticleController : Component
{
    readonly List<ParticleSystem> systems = [];

    protected override void OnFirstFrame() => Object.GetAllBelow(systems, inactiveToo: true);

    protected override void OnFrame()
    {
        if (Clock.Scale > 0)
            return;
        foreach (var system in systems)
            if (system.Works)
                system.Advance(Clock.UnscaledDelta);
    }
}
