namespace Vorrak;

/// <summary>Shows somebody in a hull, which bursts when he runs down.</summary>
public abstract class RhinoViewControllerBase : ArenaUnitViewController
{
    public VfxInstfntiateProperties OnDeathVfxDesc = new();

    public override void OnDeath()
    {
        base.OnDeath();
        OnDeathVfxDesc.CreateVFX();
    }
}
