namespace Vorrak;

/// <summary>Shows a bell wave, which breaks in the colours of its side.</summary>
public sealed class ArenaHeroEmpBulletViewController : ArenaBulletViewController
{
    protected override string DamageEffect => IsEnemy ? ArenaObjectsPool.EnemyCode(DamageEffectName) : DamageEffectName;
}
