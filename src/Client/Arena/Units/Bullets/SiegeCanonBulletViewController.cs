using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows what a Mortar Buoy fires: three shells at once, and a flash where each of them lands.</summary>
public sealed class SiegeCanonBulletViewController : SalvoBulletViewController
{
    protected override SceneObject? MuzzleOf(ArenaViewControllerBase shooter) => (shooter as ArenaTowerViewController)?.ShotTransform;

    public override void OnDeath()
    {
        base.OnDeath();
        DamageObject?.Value?.Get<SiegeCannonExplosion>()?.Init(Targets);
    }
}
