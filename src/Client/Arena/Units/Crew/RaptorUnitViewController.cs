using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a unit that fires with two hands, and falls apart with a bang.</summary>
public sealed class RaptorUnitViewController : ArenaUnitWithGroundAndAirAttackViewController
{
    public VfxInstfntiateProperties DeathExplosion = new();

    /// <summary>What comes off, and the blast that drives it away: metres a second in its middle, and how far it reaches.</summary>
    public ArenaPhisxExplosionParts PhisXParts = null!;
    public float DeathPhysExplosionPower = 7, DeathPhysExplosionRadius = 3;
    public SceneObject DeathPhysExplosionTransform = null!;

    public override void OnDeath()
    {
        base.OnDeath();
        PhisXParts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
        PhisXParts.AddExplosion(DeathPhysExplosionPower, DeathPhysExplosionTransform.Position, DeathPhysExplosionRadius);
        DeathExplosion.CreateVFX();
    }
}
