/*
 * Keeps the point that a tower's gun looks at and turns turret and barrel towards it. Rest sets
 * the starting point and has to come before the first Update. ChangeTarget and Freeze only restart
 * the swing; Update, called each frame, moves the point, and Point turns it into rotations.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Turns a tower's gun: it swings to each new target, holds still for a while when it has lost one, and swings back to rest.</summary>
sealed class GunAim(ArenaTowerViewController tower)
{
    /// <summary>How far ahead a gun looks that rests, in metres.</summary>
    const float RestDistance = 10;

    /// <summary>
    /// All three are points in the world, not directions: where it looks at rest, where the swing
    /// began, and where it looks now.
    /// </summary>
    Vector3 rest, from, at;
    float swing, held;
    bool isSwinging, isHolding, hasTarget, isFrozen;

    public void Rest()
    {
        rest = tower.DefaultTarget?.Position ?? tower.HorizontalRotation.Position + tower.Object.Forward * RestDistance;
        from = at = rest;
        isSwinging = isHolding = hasTarget = isFrozen = false;
        Point();
    }

    public void ChangeTarget(bool exists)
    {
        (hasTarget, isHolding, held) = (exists, !exists, 0);
        BeginSwing();
    }

    public void Freeze(bool frozen)
    {
        isFrozen = frozen;
        // So that it swings to its target when it has thawed.
        if (frozen)
            BeginSwing();
    }

    public void Update()
    {
        // The swing back was begun when the target was lost, but its time stands still until the
        // hold is over.
        if (isHolding)
        {
            held += Clock.Delta;
            if (held < tower.BackToDefaultAfterTime)
                return;
            isHolding = false;
        }
        if (isFrozen || tower.Record is not { } record || record.LastState == StateType.Deploy)
            return;
        var target = Target();
        if (isSwinging)
        {
            // A faster or slower attack speed changes the pace of the swing alike. At 0.2 of a
            // length of 0.5 the gun looks 40 % of the way from its start to the target, which may
            // itself be moving; past the length it follows the target directly.
            swing += Clock.Delta * record.ActorObj.BuffsManager.AttackSpeedRatio;
            var length = hasTarget ? tower.TargetingTime : tower.BackToDefaultTimeLenght;
            isSwinging = swing <= length;
            if (isSwinging)
                target = Vector3.Lerp(from, target, swing / length);
        }
        if (target == at)
            return;
        at = target;
        Point();
    }

    /// <summary>
    /// Starts from the present point, so a swing broken off halfway goes on from there without a
    /// jump.
    /// </summary>
    void BeginSwing() => (from, swing, isSwinging) = (at, 0, true);

    Vector3 Target()
    {
        if (!hasTarget)
            return rest;
        tower.GetTargetPos(out var target, out _);
        return tower.ShootOnGround ? target with { Y = 0 } : target;
    }

    void Point()
    {
        var (turret, barrel) = (tower.HorizontalRotation, tower.VerticalRotation);
        var hasBarrel = barrel != null && barrel != turret;
        var way = at - turret.Position;
        // A separate barrel does the tilting, so the turret then only turns level. Without one the
        // turret tilts as well, unless only level turns are allowed.
        if (tower.HorizontalRotationOnly || hasBarrel)
            way.Y = 0;
        if (way != Vector3.Zero)
            turret.Rotation = Turn.Look(way);
        if (!hasBarrel || tower.HorizontalRotationOnly)
            return;
        // Reset first, so that the tilt is measured from the barrel's untilted pose and not added
        // to the last one. A target as far up as ahead gives -45 degrees.
        barrel!.LocalRotation = Quaternion.Identity;
        var tilt = barrel.DirectionToLocal(at - barrel.Position);
        barrel.LocalRotation = Turn.FromEuler(-MathF.Atan2(tilt.Y, tilt.Z) * 180 / MathF.PI, 0, 0);
    }
}
