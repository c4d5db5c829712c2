/*
 * Adds to the base hand's shot a spent bottle, whose parts are then simulated, and its smoke.
 */
using static Vorrak.ArenaPhisxExplosionParts;

namespace Vorrak;

/// <summary>The Corker: each shot leaves a bottle without its cork, which flies.</summary>
public sealed class ArenaBugHeroArm : ArenaHeroArmBase
{
    public VfxInstfntiateProperties? SleeveFX, SleeveSmokeFX;

    public override void OnDealDamage()
    {
        base.OnDealDamage();
        SleeveFX?.CreateVFX(spent =>
        {
            if (spent.Get<ArenaPhisxExplosionParts>() is not { } parts)
                return;
            // The parts take their places from the hand before the simulation starts to move them.
            if (SleeveFX.ParentTransform is { } from)
                parts.SyncPartsPositions([from]);
            parts.StartSimulate(ApplayHandTuneForcesEnum.YES);
        });
        SleeveSmokeFX?.CreateVFX();
    }
}
