using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a thrown net: it spins as it flies, is missing in the hand that has thrown it, and is hauled back there.</summary>
public sealed class ReaperBulletViewController : ArenaBulletViewController
{
    /// <summary>In degrees a second.</summary>
    const float ROTATION_SPEED = -1000;

    float degrees, hauled;
    Vector3? caught;
    Pooled<ReaperViewController>? thrower;

    /// <summary>What spins.</summary>
    public SceneObject DiskTransform = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        (degrees, hauled, caught, thrower) = (0, 0, null, null);
        DiskTransform.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
        if (in_actorViewData?.ActorObj.Parent is not { } parent || in_renderer?.GetArenaViewControllerBaseByActor(parent) is not ReaperViewController hand)
            return;
        thrower = new(hand);
        hand.DisableBoomerang();
    }

    /// <summary>It flies as high as the hand is.</summary>
    public override void UpdateMoveBullet(Vector3 targetPosition, float progress) =>
        base.UpdateMoveBullet(thrower?.Value is { } hand ? targetPosition with { Y = hand.GetShotPosition().Y } : targetPosition, progress);

    public override void OnDeath()
    {
        base.OnDeath();
        caught = MoveTransform.Position;
        Thrower?.HaulIn();
    }

    // Whatever has become of it: nobody waits for a net that never comes.
    public override void OnReleaseGameObj()
    {
        GiveBack();
        base.OnReleaseGameObj();
    }

    protected override void OnFrame()
    {
        degrees = (degrees + ROTATION_SPEED * Clock.Delta) % 360;
        DiskTransform.LocalRotation = Turn.About(Vector3.UnitY, degrees);
        if (caught is not { } from || thrower?.Value is not { } hand)
            return;
        hauled += Clock.Delta;
        MoveTransform.Position = Vector3.Lerp(from, hand.GetShotPosition(), Math.Min(1, hauled / DefaultAfterDeathTimelenght));
    }

    void GiveBack()
    {
        Thrower?.EnableBoomerang();
        thrower = null;
    }

    /// <summary>Whoever still lives to catch it.</summary>
    ReaperViewController? Thrower =>
        thrower?.Value is { Record: { LastState: not StateType.Dead, ActorObj.ActorData.Dead: false } } hand ? hand : null;
}
