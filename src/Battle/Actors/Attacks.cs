/*
 * AimAndDealDamage settles the damage that the flags in ActorData still owe and looks for a
 * target. It picks damage, pushback and radius from those flags, then takes one of two ways.
 * Without a radius HitSingleTarget strikes the target chosen earlier and the call ends, unless
 * only the biggest is to be hit. Otherwise LookAround visits the candidates, choosing the nearest
 * as target and dealing area damage in the same pass. Both ways meet in DealDamage, and PayDamage
 * clears the flags so that a debt isn't paid twice.
 */
namespace Vorrak;

/// <summary>One look around: an actor chooses its target and deals the damage that it owes from the last tick.</summary>
static class Attacks
{
    const int Percent = 100;

    public static void AimAndDealDamage(Actor actor)
    {
        // A frozen actor leaves before PayDamage, so its damage flags stay set and a later call
        // can still deal the blow.
        if (actor.CheckFreeze())
            return;
        var properties = actor.Properties;
        ref var data = ref actor.ActorData;
        if (Dash.CanDealSpawnDashDamage(actor))
            Dash.DealSpawnDashDamage(actor);
        var hit = OwesDamage(ref data);
        if (!data.NeedTarget && !hit)
            return;

        // Dash goes before death and death before charge; a charge changes the damage but keeps
        // the ordinary pushback. The choice has to stand above SetCharge(false), or a charged blow
        // would no longer be known as one.
        var (radius, dmg, push) = (GetAOERadius(actor), properties.Damage, properties.Pushback);
        if (data.DealDashDamage)
            (dmg, push) = (properties.DashDamage, properties.DashPushback);
        else if (data.DealDamageOnDeath)
            (dmg, push) = (properties.DeathDamage, properties.DeathPushBack);
        else if (data.Charge)
            dmg = properties.DamageSpecial;

        if (hit)
        {
            actor.SetCharge(false);
            if (actor.IsPrismaticDmgType())
                dmg = GetPrismaticDamage(actor);
            if (properties.IsBullet && !properties.IsRollingBullet())
                data.SpawnOnDamage = true;
            if (properties.AttackPushback > 0)
                PushBack.Push(actor, actor, properties.AttackPushback, opposite: true, force: true);
            // A radius of 0 means one victim: no candidates are visited and no new target is
            // sought in this call. HitSingleTarget clears the flags itself.
            if (radius == 0 && !properties.HitBiggestTargets)
            {
                HitSingleTarget(actor, dmg, push);
                return;
            }
        }

        var targetBefore = data.TargetData.Actor;
        var look = new LookAround(actor, radius, dmg, push, GetDamagePoint(actor, hit));
        Targeting.ForEachActor(actor, Targeting.SideAimedAt(actor), ref look);
        HeroAbility.TryCast(actor);
        // The biggest is known only after all visits. It becomes the target before the damage,
        // since DealDamage launches bullets at TargetData and not at the actor passed to it.
        if (look.Biggest is { } biggest)
        {
            data.TargetData.Actor = biggest;
            DealAOEDamage(actor, radius, dmg, push, look.DamagePoint, biggest, actor.Position.GetDistanceSquared(biggest.Position));
        }
        if (data.TargetData.Actor != targetBefore && actor.AIOwner.Context.Fixes.BIG_RADIUS_PF)
            data.pathPointMinDistanceSqr = 0;
        data.TargetData.LastActor = data.TargetData.Actor;
        PayDamage(ref data);
    }

    public static bool OwesDamage(ref ActorDescription data) => data.DealDamage || data.DealDamageOnDeath || data.DealDashDamage;
    static void PayDamage(ref ActorDescription data) => data.DealDamage = data.DealDamageOnDeath = data.DealDashDamage = false;

    /// <summary>
    /// Handed over by ref, so that what Visit remembers between candidates, such as Biggest,
    /// reaches the caller.
    /// </summary>
    struct LookAround(Actor actor, int radius, int dmg, int push, Int2 damagePoint) : ICandidateVisitor
    {
        /// <summary>
        /// Squared as long: a range of 50000 gives 2,500,000,000, more than an int holds.
        /// </summary>
        readonly long minimumSqr = (long)actor.Properties.MinimumRange * actor.Properties.MinimumRange;
        int nearest = int.MaxValue;
        int mostHP = int.MinValue;

        public readonly Int2 DamagePoint => damagePoint;

        /// <summary>The candidate with most hit points, for those who hit only that one.</summary>
        public Actor? Biggest;

        public void Visit(Actor candidate, bool isSuperTarget, int distanceSqr)
        {
            ref var data = ref actor.ActorData;
            // The nearest valid candidate wins, and of two equally near ones the first stays. A
            // super target skips the minimum and scan ranges but still has to be nearer than the
            // best so far.
            if (data.NeedTarget && distanceSqr < nearest && actor.IsValidTarget(candidate, false)
                && (isSuperTarget || distanceSqr >= minimumSqr && actor.TargetWithinScanRange(candidate)))
            {
                nearest = distanceSqr;
                data.TargetData.Actor = candidate;
            }
            // Asked again for each candidate, because a rolling bullet that ends on collision
            // clears DealDamage in DealAOEDamage and so doesn't go on to the next one.
            if (!OwesDamage(ref data) || !actor.IsValidTarget(candidate, true) && !actor.IsDashTarget(candidate))
                return;
            // With HitBiggestTargets nobody is hurt during the visits: the best candidate is only
            // remembered, and AimAndDealDamage strikes it afterwards.
            if (!actor.Properties.HitBiggestTargets)
                DealAOEDamage(actor, radius, dmg, push, damagePoint, candidate, distanceSqr);
            else if (candidate.ActorData.HP > mostHP && !candidate.ActorData.Dead && !actor.PreviousTargets.Contains(candidate)
                && Reach.WithinRange(candidate.Properties.CollisionRadius, radius, 0, damagePoint.GetDistanceSquared(candidate.Position), false))
            {
                mostHP = candidate.ActorData.HP;
                Biggest = candidate;
            }
        }
    }

    static void HitSingleTarget(Actor actor, int dmg, int push)
    {
        ref var data = ref actor.ActorData;
        var target = data.TargetData.Actor;
        if (data.DealDashDamage)
        {
            // A dash strikes Target2 instead of the aimed target, and nobody if that one is
            // missing, not valid or not near enough.
            target = data.Target2;
            if (target == null || !actor.IsValidTarget(target, true) || !actor.NearPosition(target.Position, target.Properties.CollisionRadius, false))
                target = null;
        }
        PayDamage(ref data);
        // The second target is struck first. If it can't be hit, its share goes to the first: 100
        // damage with MultipleTargets 2 becomes 200.
        if (actor.Properties.MultipleTargets > 1)
            dmg = HitSecondTarget(actor, dmg, push) ? dmg : dmg * actor.Properties.MultipleTargets;
        // Noted before the blow, which may kill the target; SearchNewChainTarget needs to know how
        // it was before.
        var wasAlive = target != null && !target.ActorData.Dead;
        DealDamageWithPushback(actor, dmg, push, target);
        HeroAbility.TryCast(actor);
        Bullets.SearchNewChainTarget(actor, wasAlive);
    }

    // Without a second target the first one takes everything.
    static bool HitSecondTarget(Actor actor, int dmg, int push)
    {
        var second = actor.ActorData.Target2;
        actor.ActorData.Target2 = null;
        if (second == null || !actor.NearAndValidForTarget(second))
            return false;
        DealDamageWithPushback(actor, dmg, push, second);
        return true;
    }

    static void DealDamageWithPushback(Actor actor, int dmg, int push, Actor? target)
    {
        if (target == null || target.ActorData.Dead)
            return;
        DealDamage(actor, target, dmg);
        PushBack.Push(actor, target, push, opposite: false, force: false);
        if (actor.Properties.DamageBuffCode > 0)
            target.AddBuff(actor, actor.Properties.DamageBuffCode, actor.AIOwner.CurrentTick + actor.Properties.DamageBuffTime, actor.AIOwner.CurrentTick);
    }

    static void DealAOEDamage(Actor actor, int AOERadius, int dmg, int pushBack, Int2 damagePoint, Actor target, int distanceSqr)
    {
        if (!IsTargetOkForAOEDamage(actor, target, AOERadius, distanceSqr, damagePoint))
            return;
        var properties = actor.Properties;
        ref var data = ref actor.ActorData;
        var rolls = properties.IsRollingBullet();
        if (properties.Clone)
            Spawns.CreateClone(actor, target);
        if (rolls && properties.DeadOnCollision)
        {
            // It has arrived where it is.
            data.TargetData = new(actor, data.TargetData.Actor, actor.Position, true);
            data.DealDamage = false;
        }
        DealDamage(actor, target, dmg);
        PushBack.Push(actor, target, pushBack, opposite: false, force: false);
        // IsTargetOkForAOEDamage and Visit look here, so that later looks pass over those already
        // hit.
        if (rolls || properties.HitBiggestTargets)
            actor.PreviousTargets.Add(target);
    }

    /// <summary>
    /// A homing bullet's own target counts at any distance, even if it was hit before. For the
    /// rest, a bullet that doesn't roll adds both radii: 1500 and 500 reach 2000, and exactly 2000
    /// still hits.
    /// </summary>
    public static bool IsTargetOkForAOEDamage(Actor actor, Actor target, int AOERadius, int distanceSqr, Int2 damagePoint)
    {
        if (target.ActorData.Dead)
            return false;
        var properties = actor.Properties;
        var targetRadius = target.Properties.CollisionRadius;
        if (properties.IsRollingBullet())
            return !actor.PreviousTargets.Contains(target) && Touches(actor, target.Position, targetRadius, AOERadius, distanceSqr)
                || IsHomingAt(actor, target);
        return IsHomingAt(actor, target)
            || AOERadius > 0 && damagePoint.GetDistanceSquared(target.Position) <= (long)(AOERadius + targetRadius) * (AOERadius + targetRadius);
    }

    static bool IsHomingAt(Actor actor, Actor target) => actor.Properties is { IsBullet: true, Homing: true } && actor.ActorData.TargetData.Actor == target;

    // What rolls is round, or an ellipse that is longer or shorter along the field.
    static bool Touches(Actor bullet, Int2 position, int targetRadius, int range, int distanceSqr)
    {
        double across = bullet.Properties.ProjectileRadius, along = bullet.Properties.ProjectileRadiusY;
        if (along == across || along == 0)
            return Reach.WithinRange(targetRadius, range, 0, distanceSqr, false);
        var way = bullet.Position - position;
        // The target shrinks to the point of its edge that faces the bullet. With along 500 and a
        // target radius of 300, a target 800 straight ahead leaves a gap of 500, and 500²/500² = 1
        // hits; at 900 the gap is 600, and 1.44 misses. Equal positions would divide by zero, so
        // the centre is taken.
        var edge = way.IsZero() ? position : position + way * (targetRadius / way.GetMagnitudeForBigValue());
        var gap = bullet.Position - edge;
        return (double)gap.x * gap.x / (along * along) + (double)gap.y * gap.y / (across * across) <= 1;
    }

    /// <summary>
    /// A target still in SpawnPathfind gets neither buff nor damage, and no bullet is launched. For
    /// others the buff comes before the damage and doesn't depend on it, so a hit of 0 can still
    /// give one.
    /// </summary>
    public static void DealDamage(Actor actor, Actor target, int dmg)
    {
        if (target.ActorData.SpawnPathfind)
            return;
        if (actor.Properties.BuffCode > 0)
            ApplyBuffToTarget(actor, target);
        if (target.IsAttractor())
            target.AIOwner.Dead.CreateState(target);
        // What shoots does its damage through the bullet, so every hit launches one.
        Bullets.LaunchAtTarget(actor);
        if (dmg > 0)
            target.ReceiveDamage(GetDamageForTarget(actor, target, dmg), actor);
    }

    /// <summary>
    /// The percentage is added to the full damage, so a reduction is negative: 100 damage at -70
    /// leaves 30. The integer division drops fractions towards zero.
    /// </summary>
    public static int GetDamageForTarget(Actor actor, Actor target, int dmg) =>
        AI.IsMainOrSecondaryTower(target.Properties.ActorCode) ? dmg + dmg * actor.Properties.CrownTowerDamagePercent / Percent : dmg;

    static void ApplyBuffToTarget(Actor actor, Actor target)
    {
        var properties = actor.Properties;
        if (target == actor || actor.BuffConfig == null || target.Properties.BulletOrAreaEffect()
            || target.ActorData.Hidden && !properties.AffectsHidden || target.Dashing())
            return;
        var tick = actor.AIOwner.CurrentTick;
        target.AddBuff(actor, properties.BuffCode, tick + Math.Max(properties.BuffTime, properties.DamageBuffTime), tick);
    }

    /// <summary>
    /// The first case that applies wins. A dash area counts from the actor's edge, so 2000 with a
    /// collision radius of 500 gives 2500, but 0 stays 0 and keeps the blow on a single target.
    /// </summary>
    public static int GetAOERadius(Actor actor)
    {
        var properties = actor.Properties;
        ref var data = ref actor.ActorData;
        if (data.DealDashDamage)
            return properties.DashDamageArea < 1 ? properties.DashDamageArea : properties.DashDamageArea + properties.CollisionRadius;
        if (properties.IsRollingBullet())
            return properties.ProjectileRadius;
        if (data.DealDamageOnDeath && properties.DeathDamageRadius > 0)
            return properties.DeathDamageRadius;
        return properties.SplashRadius > 0 ? properties.SplashRadius : Math.Max(properties.AreaDamageRadius, 0);
    }

    public static bool HasAreaDamage(Actor actor) =>
        actor.Properties is { SelfAsAoeCenter: true } or { AreaDamageRadius: > 0 } or { SplashRadius: > 0 } or { AoeToAir: true } or { AoeToGround: true };

    /// <summary>The middle of an area hit: the actor itself, or the end of its swing towards the target.</summary>
    public static Int2 GetDamagePoint(Actor actor, bool dealDamage)
    {
        var properties = actor.Properties;
        if (!dealDamage || properties.AttackRange < 1 || properties.AreaDamageRadius < 1 || properties.SelfAsAoeCenter)
            return actor.Position;
        var swing = actor.ActorData.TargetData.Position - actor.Position;
        swing.SetLength(properties.AttackRange, cutOnly: actor.AIOwner.Context.Fixes.MELEE_SPLASH_FIX);
        return actor.Position + swing;
    }

    static int GetPrismaticDamage(Actor actor) => actor.GetPrismaticState() switch
    {
        PrismaticStates.overheat1 => actor.Properties.VariableDamage2,
        PrismaticStates.overheat2 => actor.Properties.VariableDamage3,
        _ => actor.Properties.Damage,
    };
}
