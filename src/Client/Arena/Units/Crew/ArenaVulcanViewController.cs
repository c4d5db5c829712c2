using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows an Organ Grinder, whose pipes fire by turns.</summary>
[Awaits(nameof(FireLeftHand), nameof(FireRightHand))]
public sealed class ArenaVulcanViewController : ArenaUnitViewController
{
    public TwoHands Hands = new();

    // Called by clips, before the shot.
    public void FireLeftHand() => Hands.Fire(left: true);
    public void FireRightHand() => Hands.Fire(left: false);

    public override Vector3 GetShotPosition() => Hands.ShotPosition;

    protected override AnimatorViewControllerDesc.AnimationGroup? ChooseAttack() => Hands.NextAttack(AnimatorController);
}
