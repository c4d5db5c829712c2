using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Crab Bow: its boiler steams for as long as it lives.</summary>
public sealed class MechaScorpionViewController : ArenaUnitViewController
{
    public ParticleSystem SteamEngineFX = null!;
    public VfxInstfntiateProperties DeathFX = new();

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        SteamEngineFX.Emitting = true;
    }

    public override void OnDeath()
    {
        base.OnDeath();
        SteamEngineFX.Emitting = false;
        DeathFX.CreateVFX();
    }
}
