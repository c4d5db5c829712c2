namespace Vorrak;

/// <summary>Shows a bomb that lies there until it goes off.</summary>
public sealed class PhaseCannonBombViewController : ArenaViewControllerBase
{
    public VfxInstfntiateProperties PhaseBombExplosionFX = new();

    public override void OnDeath()
    {
        PhaseBombExplosionFX.CreateVFX();
        base.OnDeath();
    }
}
