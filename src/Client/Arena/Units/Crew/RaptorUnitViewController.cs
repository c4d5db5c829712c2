using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a unit that fires with two hands, and falls apart with a bang.</summary>
[Awaits(nameof(FireLeftHand), nameof(FireRightHand))]
public sealed class RaptorUnitViewController : ArenaUnitWithGroundAndAirAttackViewController
{
    public TwoHands Hands = new();
    public VfxInstfntiateProperties DeathExplosion = new();

    /// <summary>What comes off, and the blast that drives it away: metres a second in its middle, and how far it reaches.</summary>
    public ArenaPhisxExplosionParts PhisXParts = null!;
    public float DeathPhysExplosionPower = 7, DeathPhysExplosionRadius = 3;
    public SceneObject DeathPhysExplosionTransform = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        PhisXParts.OnInstantiate();
    }

    // Called by clips, before the shot.
    public void FireLeftHand() => Hands.Fire(left: true);
    public void FireRightHand() => Hands.Fire(left: false);

    public override Vector3 GetShotPosition() => Hands.ShotPosition;

    protected override AnimatorViewControllerDesc.AnimationGroup? ChooseAttack() => Hands.NextAttack(AnimatorController);

    public override void OnDeath()
    {
        base.OnDeath();
        PhisXParts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
        PhisXParts.AddExplosion(DeathPhysExplosionPower, DeathPhysExplosionTransform.Position, DeathPhysExplosionRadius);
        DeathExplosion.CreateVFX();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        PhisXParts.OnRelease();
    }
}
