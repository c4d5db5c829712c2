using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows an Inkslinger, who flings with both hands and never without a splash.</summary>
[Awaits(nameof(FireLeftHand), nameof(FireRightHand), nameof(ShotLeftFX), nameof(ShotRightFX))]
public sealed class DartThrowerViewController : ArenaUnitViewController
{
    public TwoHands Hands = new();
    public VfxInstfntiateProperties ShootFX = new();

    // Called by clips, before the shot.
    public void FireLeftHand() => Hands.Fire(left: true);
    public void FireRightHand() => Hands.Fire(left: false);

    // Called by clips, with the shot.
    public void ShotLeftFX() => Splash(Hands.ShotLeftTransform);
    public void ShotRightFX() => Splash(Hands.ShotRightTransform);

    public override Vector3 GetShotPosition() => Hands.ShotPosition;

    protected override AnimatorViewControllerDesc.AnimationGroup? ChooseAttack() => Hands.NextAttack(AnimatorController);

    void Splash(SceneObject hand)
    {
        ShootFX.ParentTransform = hand;
        ShootFX.CreateVFX();
    }
}
