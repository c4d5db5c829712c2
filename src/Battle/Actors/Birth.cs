namespace Vorrak;

/// <summary>Makes a new actor ready for the battle, step by step. The order is part of the rules.</summary>
static class Birth
{
    const int TutorialDamageDivisor = 3;
    const int CheatHitpointsFactor = 10;
    const int PracticallyImmortal = 0x3FFFFFFF;

    /// <summary>A copy of an actor's configuration with its ranges counted from the edge.</summary>
    public static ActorConfig? PropertiesInBattle(AI world, int code, int level)
    {
        if (world.Context.GetActorConfig(code, level) is not { } config)
            return null;
        var properties = world.Spares.CopyOf(config);
        properties.FixRangesForBattle();
        return properties;
    }

    /// <summary>The buff that an actor gives: that of its hits comes before that of its area.</summary>
    public static ActorConfig? BuffOf(Actor actor)
    {
        var properties = actor.Properties;
        var code = properties.DamageBuffCode > 0 ? properties.DamageBuffCode : properties.BuffCode;
        return code > 0 ? PropertiesInBattle(actor.AIOwner, code, properties.ActorLevel + properties.BuffLevelIndex) : null;
    }

    public static void SetVitality(Actor actor)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        ref var data = ref actor.ActorData;
        if (world.Context.Learner is { } learner && actor.Side != learner)
            SoftenHits(properties);
        if (world.Context.CheatMode && !actor.IsEnemy && !AI.IsMainOrSecondaryTower(properties.ActorCode))
        {
            properties.Hitpoints *= CheatHitpointsFactor;
            properties.ShieldHitpoints *= CheatHitpointsFactor;
        }
        data.HasShield = properties.ShieldHitpoints > 0;
        data.HP = data.HasShield ? properties.ShieldHitpoints : properties.Hitpoints < 1 ? properties.LifeDuration : properties.Hitpoints;
        if (world.Context.PrewarmSide is { } recorded && actor.Side != recorded)
            data.HP = PracticallyImmortal;
        data.NextHP = data.HP;
        data.SpawnPathfind = properties.SpawnPathfindSpeed > 0;
    }

    // Who is still learning is hit less hard.
    static void SoftenHits(ActorConfig properties)
    {
        properties.Damage /= TutorialDamageDivisor;
        properties.DamageSpecial /= TutorialDamageDivisor;
        properties.DeathDamage /= TutorialDamageDivisor;
        properties.VariableDamage2 /= TutorialDamageDivisor;
        properties.VariableDamage3 /= TutorialDamageDivisor;
    }

    /// <summary>Sets what the actor aims at and answers where it starts; a projectile leaves at the edge of its launcher.</summary>
    public static Int2 Aim(Actor actor, Int2 start, in Entrance entrance)
    {
        var (target, targetPosition) = (entrance.Target, entrance.TargetPosition);
        var properties = actor.Properties;
        if (properties.BulletOrAreaEffect() || actor.ActorData.SpawnPathfind)
        {
            targetPosition ??= start;
            if (properties.ProjectileRange > 0)
            {
                if (target == null)
                {
                    var ahead = new Int2(actor.Side == ActorSide.b ? 1 : -1, 0);
                    targetPosition = start + ahead * properties.ProjectileRange;
                }
                else
                {
                    var way = entrance.Direction ?? targetPosition.Value - start;
                    var length = way.GetMagnitudeForBigValue();
                    if (!entrance.ExactDeployPos && !way.IsZero())
                    {
                        var edge = (actor.Parent?.Properties.CollisionRadius ?? 0) + Math.Max(properties.ProjectileRadius, properties.ProjectileRadiusY);
                        start += way * (edge / length);
                    }
                    // Through the target and as far again as it can fly.
                    targetPosition = way.IsZero() ? start : start + way * (properties.ProjectileRange / length + 1.0);
                }
            }
            if (properties.IsBullet && !properties.Homing)
                target = null;
        }

        if (target != null || targetPosition != null)
            actor.ActorData.TargetData = new(actor, target, targetPosition, true);
        if (target != null && properties.ChainBullet())
        {
            actor.ActorData.R1_Int = properties.ChainTargets;
            Bullets.NewChainTarget(actor, target);
        }
        return start;
    }

    /// <summary>The last steps, for which the actor has its place and its state.</summary>
    public static void Complete(Actor actor)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        ref var data = ref actor.ActorData;
        data.TargetData.Owner = actor;
        data.Activated = !actor.IsMainTower() && !(actor.Parent is { } parent && parent.IsMainTower() && !parent.ActorData.Activated);
        data.Invisible = properties.InvisibleWhenNotAttacking;
        if (data.Activated && properties.HeroAbilityAvailable)
            data.HeroAbilityReadyIn = properties.HeroAbilityCooldown;
        EnergyWell.IsDue(actor); // the first time only sets the time of the first gain
        if (properties.DashDamageOnSpawn)
            data.R1_Int = actor.DeployTick + properties.SpawnDashDelay;

        Spawns.AttachChildren(actor);
        actor.BuffsManager.Init(); // the init function may have changed what it is
        if (actor.IsMainTower())
            actor.Memory.InitialSpeed = properties.Speed;
        world.Scripts.CallIfDefined(world.GameSettings.ActorCreatedLuaFunction, actor);
    }
}
