using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Two hands that fire by turns. The clip of each says so before its shot, and bullet and flame begin there.</summary>
[Awaits(nameof(FireLeftHand), nameof(FireRightHand))]
[Beside(typeof(ArenaBodyViewController))]
public sealed class TwoHands : Component, IViewPart
{
    bool isShotLeft;
    int next;

    public SceneObject ShotLeftTransform = null!, ShotRightTransform = null!;

    /// <summary>Where the next shot leaves from.</summary>
    public Vector3 ShotPosition => (isShotLeft ? ShotLeftTransform : ShotRightTransform).Position;

    /// <summary>By how many degrees the flame before the muzzle is rolled, so that no two look alike.</summary>
    public float MuzzleRoll { get; private set; }

    // Called by clips, before the shot.
    public void FireLeftHand() => Fire(left: true);
    public void FireRightHand() => Fire(left: false);

    /// <summary>The animations of attacks, one after the other.</summary>
    public AnimatorViewControllerDesc.AnimationGroup? NextAttack(AnimatorViewController? animator) =>
        animator is { Desc.AttackStateBind: { Count: > 0 } attacks } ? attacks[next++ % attacks.Count] : null;

    void Fire(bool left) => (isShotLeft, MuzzleRoll) = (left, Chance.Range(-180f, 180f));
}
