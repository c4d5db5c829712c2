using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Two hands that fire by turns. The clip of each says so before its shot, and the bullet starts there.</summary>
public sealed class TwoHands
{
    bool isShotLeft;
    int next;

    public SceneObject ShotLeftTransform = null!, ShotRightTransform = null!;

    /// <summary>Where the next shot leaves from.</summary>
    public SceneObject Firing => isShotLeft ? ShotLeftTransform : ShotRightTransform;
    public Vector3 ShotPosition => Firing.Position;

    public void Fire(bool left) => isShotLeft = left;

    /// <summary>The animations of attacks, one after the other.</summary>
    public AnimatorViewControllerDesc.AnimationGroup? NextAttack(AnimatorViewController? animator) =>
        animator is { Desc.AttackStateBind: { Count: > 0 } attacks } ? attacks[next++ % attacks.Count] : null;
}
