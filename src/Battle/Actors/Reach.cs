/*
 * Range questions end in WithinRange, which compares squared distances and so needs no root.
 * NearPosition supplies an actor's attack range and minimum; the methods above it choose the
 * point, the target's radius and whether speed widens the range, and some also test that the
 * target is valid. Rolling bullets and the preview use measures of their own.
 */
namespace Vorrak;

/// <summary>Measures whether an actor can hit from where it stands.</summary>
static class Reach
{
    /// <summary>Whether two points lie in the same lane; the middle line belongs to the half above it.</summary>
    public static bool SameVerticalHalf(Int2 pos1, Int2 pos2) => pos1.y >= MapData.MIDDLE_VERTICAL == pos2.y >= MapData.MIDDLE_VERTICAL;

    /// <summary>
    /// Both bounds are inclusive. For radius 500 and minRange 3500, adding the radius demands a
    /// distance of 4000, so the whole target lies beyond the minimum; subtracting it demands 3000,
    /// so its far edge is enough. The bounds are long because squares above 46340 overflow an int.
    /// </summary>
    public static bool WithinRange(int radius, int maxRange, int minRange, int distanceToTargetSqr, bool addRadiusInMinRange)
    {
        long min = minRange < 1 ? 0 : addRadiusInMinRange ? minRange + radius : Math.Max(0, minRange - radius);
        long max = radius + maxRange;
        return distanceToTargetSqr >= min * min && distanceToTargetSqr <= max * max;
    }

    /// <summary>How far a target can get away while a hit is wound up.</summary>
    public static int GetAdditionalRangeToAttack(Actor actor)
    {
        var properties = actor.Properties;
        // Exceeds the cooldown just when RechargeDelay is negative: 20 and -10 give 30.
        var windUp = Math.Max(properties.AttackCooldown, properties.AttackCooldown - properties.RechargeDelay);
        var own = actor.GetSpeed();
        var other = actor.ActorData.TargetData.Actor?.GetSpeed() ?? own;
        // Under this rule the slower target no longer limits the result. With a wind-up of 20, own
        // speed 60 and target speed 45, it is 1200 instead of 900.
        if (actor.AIOwner.Context.Fixes.NEW_PHYSICS_30)
            other = Math.Max(other, own);
        return windUp * Math.Min(own, other);
    }

    public static bool NearPosition(Actor actor, Int2 position, int radius, bool addMoveSpeed)
    {
        // While SpawnPathfind is set both stay 0, so the actor has to come within the bare radius.
        int range = 0, minimum = 0;
        if (!actor.ActorData.SpawnPathfind)
        {
            range = actor.Properties.AttackRange + (addMoveSpeed ? GetAdditionalRangeToAttack(actor) : 0);
            minimum = actor.Properties.MinimumRange;
        }
        return WithinRange(radius, range, minimum, position.GetDistanceSquared(actor.Position), false);
    }

    public static bool NearTargetAndValid(Actor actor, bool addSpeed)
    {
        ref var aim = ref actor.ActorData.TargetData;
        if (!aim.IsValid)
            return false;
        // A bare position has no radius and no validity to test.
        if (aim.Actor == null)
            return NearPosition(actor, aim.Position, 0, addSpeed);
        return Targeting.IsValidTarget(actor, aim.Actor, false) && NearPosition(actor, aim.Position, aim.Actor.Properties.CollisionRadius, addSpeed);
    }

    public static bool NearAndValidForTarget(Actor actor, Actor target) =>
        AITargetData.IsValidActor(target) && Targeting.IsValidTarget(actor, target, false)
        && NearPosition(actor, target.Position, target.Properties.CollisionRadius, false);

    /// <summary>Whether a bullet has arrived.</summary>
    public static bool NearTarget(Actor bullet)
    {
        ref var data = ref bullet.ActorData;
        var properties = bullet.Properties;
        // It rolls on until it stands exactly on its aim or has covered its whole range.
        if (properties.IsRollingBullet())
            return bullet.Position == data.TargetData.Position || data.DistanceCoveredSqr >= properties.ProjectileRange * properties.ProjectileRange;
        // A bullet with area damage must reach the point itself; another one is there at the
        // target's edge.
        var radius = data.TargetData.Actor is { } target && !bullet.AOEDamage() ? target.Properties.CollisionRadius : 0;
        return NearPosition(bullet, data.TargetData.Position, radius, false);
    }

    /// <summary>Whether a projectile that rolls straight ahead from here would touch the target. Only previews ask this.</summary>
    public static bool TargetIsWithinProjectileRange(Actor actor, Actor target)
    {
        var properties = actor.Properties;
        var (way, radius) = (target.Position - actor.Position, target.Properties.CollisionRadius);
        // Ahead means growing x, whatever the actor's side. With range 5000, ProjectileRadiusY 400
        // and a target radius of 500, x must lie between -900 and 5900, both excluded.
        return way.x > -properties.ProjectileRadiusY - radius && way.x < properties.ProjectileRange + properties.ProjectileRadiusY + radius
            && Math.Abs(way.y) < properties.ProjectileRadius + radius;
    }
}
