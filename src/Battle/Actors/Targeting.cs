namespace Vorrak;

/// <summary>Looks at one possible target after the other.</summary>
interface ICandidateVisitor
{
    /// <param name="isSuperTarget">A tower that may be aimed at from any distance.</param>
    void Visit(Actor candidate, bool isSuperTarget, int distanceSqr);
}

/// <summary>Whom an actor may aim at, and in which order it looks at them. Of equally near ones the first wins.</summary>
static class Targeting
{
    /// <summary>Ordinary targets are looked for in a square of twice this width.</summary>
    const int MaxRange = 15000;

    /// <param name="side">The side whose actors come into question.</param>
    public static void ForEachActor<TVisitor>(Actor actor, ActorSide side, ref TVisitor visitor) where TVisitor : struct, ICandidateVisitor
    {
        var world = actor.AIOwner;
        var position = actor.Position;
        if (actor.IsHero())
        {
            // A hero goes where its attractor is and sees nothing else.
            var attractors = world.Attractors;
            for (int i = 0, count = attractors.Count; i < count; i++)
                visitor.Visit(attractors[i], true, position.GetDistanceSquared(attractors[i].Position));
            return;
        }
        var allTowersStand = CountSecondaryTowersOfOthers(world, actor.Side) >= 2;
        var bodies = world.Bodies(side);
        for (int i = 0, count = bodies.Count; i < count; i++)
        {
            var candidate = bodies[i];
            var way = position - candidate.Position;
            var isSuperTarget = candidate.IsSecondaryTower()
                ? allTowersStand || Reach.SameVerticalHalf(candidate.Position, actor.DeployPos)
                : !allTowersStand && candidate.IsMainTower();
            if (isSuperTarget || Math.Abs(way.x) <= MaxRange && Math.Abs(way.y) <= MaxRange)
                visitor.Visit(candidate, isSuperTarget, way.GetMagnitudeSqr());
        }
    }

    /// <summary>Spells may be meant for the own side; everybody else aims at the other one.</summary>
    public static ActorSide SideAimedAt(Actor actor) =>
        actor.Side == ActorSide.r != (actor.Properties.BulletOrAreaEffect() && !actor.Properties.OnlyEnemies) ? ActorSide.b : ActorSide.r;

    static int CountSecondaryTowersOfOthers(AI world, ActorSide side)
    {
        var count = 0;
        foreach (var tower in world.SecondaryTowers)
            if (tower.Side != side && !tower.ActorData.Dead)
                count++;
        return count;
    }

    /// <param name="damaging">A hit is about to fall, which reaches more than what may be chosen.</param>
    public static bool IsValidTarget(Actor actor, Actor? target, bool damaging)
    {
        if (target == null || target.Properties.BulletOrAreaEffect() || target.ActorData.AttachedToParent)
            return false;
        var properties = actor.Properties;
        ref var data = ref target.ActorData;
        var sameSide = target.Side == actor.Side;
        if (actor.IsMainTower() && properties.Speed >= 1)
            return target.IsAttractor() && !data.Dead && sameSide;
        if (target.IsAttractor() || data.SpawnPathfind && !damaging || (damaging ? data.Hidden : data.Invisible))
            return false;

        if (properties.IsBullet)
        {
            if (properties.OnlyEnemies == sameSide)
                return false;
            return properties.SplashRadius < 1 && properties.ProjectileRadius < 1
                || target == actor.ActorData.TargetData.Actor && actor.AIOwner.Context.Fixes.JUMPING_TARGET_2_FIX
                || FitsHeight(actor, target, properties.AoeToGround, properties.AoeToAir);
        }
        if (properties.IsAreaEffect)
            return properties.OnlyEnemies != sameSide
                && !(properties.IgnoreBuildings && target.Properties.IsBuilding)
                && FitsHeight(actor, target, properties.HitsGround, properties.HitsAir);
        return !sameSide && AITargetData.IsValidActor(target) && !data.Hidden
            && (damaging || !properties.TargetOnlyBuildings || target.Properties.IsBuilding)
            && FitsHeight(actor, target, properties.AttacksGround, properties.AttacksAir);
    }

    static bool FitsHeight(Actor actor, Actor target, bool ground, bool air)
    {
        if (actor.AIOwner.Context.Fixes.JUMPING_TARGET_FIX)
        {
            var height = target.GetFlyingHeight();
            return (height != 0 || ground) && (air || height < 1);
        }
        var flies = target.Properties.FlyingHeight != 0;
        var leavesGround = actor.Properties.IsAreaEffect ? flies && !target.IsJumping : flies || target.Properties.JumpSpeed != 0;
        return (ground || leavesGround) && (air || target.Properties.FlyingHeight < 1 && !target.IsJumping);
    }

    public static int GetScanRangeToTarget(Actor actor, Actor target)
    {
        var range = actor.Properties.ScanRange + target.Properties.CollisionRadius;
        // Whom it aimed at last stays in sight a little longer.
        return target == actor.ActorData.TargetData.LastActor && actor.AIOwner.Context.Fixes.ACTOR_TARGET_SCAN_RANGE_THRESHOLD
            ? range + actor.GetSpeed() + target.GetSpeed()
            : range;
    }

    public static bool TargetWithinScanRange(Actor actor, Actor target) =>
        TargetWithinGivenScanRange(actor, target, GetScanRangeToTarget(actor, target));

    public static bool TargetWithinGivenScanRange(Actor actor, Actor target, int scanRange)
    {
        var way = target.Position - actor.Position;
        return actor.Properties.TargetOnlyBuildings
            ? Math.Abs(way.x) <= scanRange && Math.Abs(way.y) <= scanRange && CheckSightClip(actor, target)
            : way.GetMagnitudeSqr() <= (long)scanRange * scanRange;
    }

    /// <summary>Some see less far to the back and to the sides. The back is where x falls, whatever the side.</summary>
    public static bool CheckSightClip(Actor actor, Actor target)
    {
        var properties = actor.Properties;
        if (properties.SightClip <= 0 && properties.SightClipSide < 1)
            return true;
        var way = target.Position - actor.Position;
        var range = GetScanRangeToTarget(actor, target);
        return !(way.x <= 0 && Math.Abs(way.x) > range - properties.SightClip) && Math.Abs(way.y) <= range - properties.SightClipSide;
    }

    public static void SetNeedTarget(Actor actor)
    {
        var properties = actor.Properties;
        ref var data = ref actor.ActorData;
        if (!data.Activated || properties.IsBullet && actor.ChargesLeft() < 1 || properties.IsAreaEffect && data.TargetData.IsValid)
            return;
        data.NeedTarget = true;
    }

    /// <summary>Those who hit two at once choose the nearest other one in reach.</summary>
    public static void SetSecondTarget(Actor actor)
    {
        if (actor.Properties.MultipleTargets != 2)
            return;
        actor.ActorData.Target2 = null;
        var search = new SecondTargetSearch(actor);
        ForEachActor(actor, SideAimedAt(actor), ref search);
    }

    struct SecondTargetSearch(Actor actor) : ICandidateVisitor
    {
        readonly int minimumSqr = actor.Properties.MinimumRange * actor.Properties.MinimumRange;
        int nearest = int.MaxValue;

        public void Visit(Actor candidate, bool isSuperTarget, int distanceSqr)
        {
            if (distanceSqr < minimumSqr || distanceSqr >= nearest || candidate == actor.ActorData.TargetData.Actor
                || !actor.NearAndValidForTarget(candidate) || !TargetWithinScanRange(actor, candidate))
                return;
            actor.ActorData.Target2 = candidate;
            nearest = distanceSqr;
        }
    }
}
