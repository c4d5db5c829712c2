using Vantorel.Engine;

namespace Vantorel;

/// <summary>Particles here and below go on while the game stands still.</summary>
public sealed class UnscaledTimeParticleController : Component
{
    readonly List<ParticleSystem> systems = [];

    /// <summary>Off, they stand still with the game after all.</summary>
    public bool ParticleIsSimulate { private get; set; } = true;

    /// <summary>Lets all of them begin anew.</summary>
    public void ResetParticles()
    {
        foreach (var system in systems)
            if (system.Alive())
            {
                system.Stop();
                system.Clear();
                system.Time = 0;
                system.Play();
            }
    }

    protected override void OnFirstFrame() => Object.GetAllBelow(systems, inactiveToo: true);

    protected override void OnFrame()
    {
        if (!ParticleIsSimulate || Clock.Scale > 0)
            return;
        foreach (var system in systems)
            if (system.Works)
                system.Advance(Clock.UnscaledDelta);
    }

    protected override void OnDisabled() => ResetParticles();
}
