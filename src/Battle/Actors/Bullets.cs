/*
 * LaunchAtTarget, called for a hit in Attacks, and Return both go through Launch, which creates
 * the bullet as an actor in the Moving state. A chain bullet then lives from hit to hit:
 * SearchNewChainTarget looks for the next victim, NewChainTarget records it in PreviousTargets and
 * counts it off in R1_Int, and the bullet moves on or dies.
 */
namespace Vorrak;

/// <summary>Launches bullets and leads those that go on to further targets.</summary>
static class Bullets
{
    /// <summary>The attacker's own bullet, or as many as its script wants.</summary>
    public static void LaunchAtTarget(Actor actor)
    {
        var code = actor.Properties.BulletCode;
        ref var aim = ref actor.ActorData.TargetData;
        if (actor.Properties.BulletsDeployFunc.Length == 0)
        {
            Launch(actor, code, actor.Position, aim.Actor, aim.Position, null, false, null);
            return;
        }
        // Each answer asks for one bullet, so no answers make none. What an answer leaves
        // unflagged falls back to the actor's position, its aim and no direction.
        foreach (var answer in actor.AIOwner.Scripts.Ask(actor.Properties.BulletsDeployFunc, actor).Sorted())
        {
            var start = answer.Flag("has_dest") ? answer.Point("dest_x", "dest_y") : actor.Position;
            Int2? direction = answer.Flag("has_dir") ? answer.Point("dir_x", "dir_y") : null;
            var target = answer.Flag("reset_target") ? null : aim.Actor;
            var targetPosition = answer.Flag("has_target_pos") ? answer.Point("target_pos_x", "target_pos_y") : aim.Position;
            Launch(actor, code, start, target, targetPosition, direction, answer.Flag("exact_deploy_pos"), null);
        }
    }

    public static Actor? Launch(Actor actor, int code, Int2 start, Actor? target, Int2 targetPosition, Int2? direction, bool exactDeployPos, Actor? parent)
    {
        var world = actor.AIOwner;
        var level = actor.Properties.ActorLevel + actor.Properties.BulletLevelIndex;
        // Attackers without a bullet end here too, since DealDamage asks for a launch whatever the
        // attacker is.
        if (code < 1 || world.FindConfig(code, level) == null)
            return null;
        var bullet = world.CreateActor(code, level, actor.Side, start, world.Moving, new()
        {
            Target = target,
            TargetPosition = targetPosition,
            EnergyManager = actor.EnergyManager,
            Parent = parent ?? actor,
            Direction = direction,
            ExactDeployPos = exactDeployPos,
        });
        if (bullet.Properties.Homing && target != null && !target.Properties.NoDmgDash && world.Context.PrewarmSide == null)
        {
            // Nobody else shoots at who is as good as dead.
            ref var data = ref target.ActorData;
            // NextHP runs ahead of HP by the damage still in flight: 500 less a bullet of 200
            // leaves 300, and a second one leaves 100. The minimum keeps it from exceeding HP.
            data.NextHP = Math.Min(data.HP, data.NextHP - bullet.GetDamageForTarget(target, bullet.Properties.Damage));
        }
        return bullet;
    }

    /// <summary>The second half of a boomerang's way, back to where it was thrown.</summary>
    public static void Return(Actor bullet)
    {
        // The thrower stays the parent, so the new bullet doesn't belong to the old one. The exact
        // start keeps Birth.Aim from shifting it to the launcher's edge.
        var back = Launch(bullet, bullet.Properties.ActorCode, bullet.Position, bullet.Parent, bullet.DeployPos, bullet.DeployPos - bullet.Position,
            true, bullet.Parent);
        if (back != null)
            back.ActorData.BoomerangBack = true;
    }

    public static void NewChainTarget(Actor bullet, Actor target)
    {
        bullet.PreviousTargets.Add(target);
        // Birth.Aim sets R1_Int to ChainTargets and then counts the first target here, so 3
        // becomes 2 at launch, then 1, then 0.
        bullet.ActorData.R1_Int = Math.Max(bullet.ActorData.R1_Int - 1, 0);
        bullet.ResetNeedTarget();
    }

    /// <summary>After a hit: on to the nearest one that it hasn't hit yet, or to its end.</summary>
    public static void SearchNewChainTarget(Actor bullet, bool wasPreviousTargetAlive)
    {
        if (bullet.ChargesLeft() < 1 || !bullet.ActorData.NeedTarget || bullet.Parent == null)
            return;
        var search = new ChainTargetSearch(bullet, bullet.Parent);
        // If the target was dead before the hit there is no search, and the bullet ends below
        // unless it is already dead.
        if (wasPreviousTargetAlive)
            Targeting.ForEachActor(bullet, Targeting.SideAimedAt(bullet.Parent), ref search);
        if (search.Target is { } target)
        {
            NewChainTarget(bullet, target);
            bullet.ActorData.TargetData = new(bullet, target, target.Position, true);
            bullet.AIOwner.Moving.CreateState(bullet);
        }
        else if (wasPreviousTargetAlive || !bullet.ActorData.Dead)
            bullet.AIOwner.Dead.CreateState(bullet);
    }

    public static void DestroyChainBullet(Actor bullet)
    {
        if (!bullet.Properties.ChainBullet())
            return;
        bullet.ActorData.R1_Int = 0;
        bullet.AIOwner.Dead.CreateState(bullet);
    }

    struct ChainTargetSearch(Actor bullet, Actor shooter) : ICandidateVisitor
    {
        int nearest = int.MaxValue;
        public Actor? Target;

        public void Visit(Actor candidate, bool isSuperTarget, int distanceSqr)
        {
            // The shooter decides who is valid, and its AttackRange how far the next jump may go,
            // but that range is checked from the bullet.
            if (distanceSqr >= nearest || !shooter.IsValidTarget(candidate, false) || bullet.PreviousTargets.Contains(candidate)
                || !bullet.TargetWithinGivenScanRange(candidate, shooter.Properties.AttackRange))
                return;
            nearest = distanceSqr;
            Target = candidate;
        }
    }
}
