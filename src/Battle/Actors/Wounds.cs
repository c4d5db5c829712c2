namespace Vorrak;

/// <summary>Takes hit points from an actor, gives them back, and lets it die.</summary>
static class Wounds
{
    public static void ReceiveDamage(Actor actor, int damage, Actor damager)
    {
        var world = actor.AIOwner;
        ref var data = ref actor.ActorData;
        if (data.Dead || data.AttachedToParent || actor.Properties.Hitpoints == 0 || actor.Properties.NoDmgDash && actor.Dashing())
            return;
        if (world.Context.PrewarmSide is { } recorded && actor.Side != recorded)
            damage = 0;
        ApplyDamage(actor, damage);
        data.RendReceivedDamage = true;
        actor.Memory.LastDamageDirection = actor.Position - damager.Position;
        actor.ActivateMainTower();
        DeathCheck(actor);
        if (!data.Dead)
            return;
        data.DestroyedByWptr = damager;
        data.RendReceivedDamageValueOnDeath = damage;
        world.ReportKill(damager, actor);
    }

    /// <summary>Negative damage heals, up to what the actor had at first.</summary>
    static void ApplyDamage(Actor actor, int damage)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        var before = data.HP;
        data.HP = Math.Min(before - damage, data.HasShield ? properties.ShieldHitpoints : properties.Hitpoints);
        // What flies towards it still hits, but a healed body has that much more to lose.
        var healed = Math.Max(data.HP - before, 0);
        data.NextHP = Math.Min(data.HP, data.NextHP + healed);
        if (data.HasShield && (data.HP <= 0 || data.Dead))
        {
            data.HasShield = false;
            data.HP = data.NextHP = data.ShieldedHP > 0 ? data.ShieldedHP : properties.Hitpoints;
            data.ShieldedHP = 0;
        }
    }

    /// <summary>A new shield keeps whoever is under it as he is. What is left of an older one goes out.</summary>
    public static void OpenShield(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (data.Dead || actor.Properties.ShieldHitpoints < 1)
            return;
        if (!data.HasShield)
            data.ShieldedHP = data.HP;
        data.HasShield = true;
        data.HP = data.NextHP = actor.Properties.ShieldHitpoints;
    }

    static void DeathCheck(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (data.Dead || data.HP >= 1 || data.HasShield)
            return;
        if (AI.IsMainOrSecondaryTower(actor.Properties.ActorCode))
            actor.AIOwner.RegisterStar(actor.Side, actor.IsMainTower());
        actor.AIOwner.Dead.CreateState(actor);
    }

    /// <summary>What an actor does as it dies. Its last damage falls when it looks around for the last time.</summary>
    public static void ApplyDeath(Actor actor)
    {
        Spawns.SpawnOnDeath(actor);
        actor.DamageOnDeath();
        if (!actor.IsSecondaryTower())
            return;
        foreach (var tower in actor.AIOwner.MainTowers)
            if (tower.Side == actor.Side)
                tower.Activate();
    }

    public static void ApplyBuffsDamage(Actor actor)
    {
        var (damage, owner) = actor.BuffsManager.GetDmgPerSec(actor.AIOwner.CurrentTick, AI.IsMainOrSecondaryTower(actor.Properties.ActorCode));
        if (damage != 0)
            ReceiveDamage(actor, damage, owner!);
    }

    /// <summary>Buildings and lasting effects fall apart by themselves.</summary>
    public static void DecreaseHPByLifetime(Actor actor)
    {
        var properties = actor.Properties;
        ref var data = ref actor.ActorData;
        if (data.Dead || !actor.IsDeployed || !(properties.IsBuilding && properties.ActivationTime > 0) && properties.LifeDuration <= 0)
            return;
        var fixes = actor.AIOwner.Context.Fixes;
        var lifetime = Math.Max(properties.LifeTime, properties.LifeDuration);
        var partsOfAPoint = fixes.HP_DECREASE_FIX ? 10000 : 100;
        ref var perTick = ref actor.Memory.HPToDecreaseEachTick;
        if (perTick == 0 && lifetime >= 1)
            perTick = (int)((long)partsOfAPoint * (properties.Hitpoints < 1 ? properties.LifeDuration : properties.Hitpoints) / lifetime);

        if (perTick >= 1)
            data.HPX100Decreased += perTick;
        var damage = 0;
        if (data.HPX100Decreased > partsOfAPoint)
            (damage, data.HPX100Decreased) = Math.DivRem(data.HPX100Decreased, partsOfAPoint);
        else if (lifetime != 0)
            return;

        if (fixes.LIFETIME_DMG_FIX && !properties.IsAreaEffect && properties.Hitpoints != 0)
            ApplyDamage(actor, damage);
        else
            data.HP -= damage;
        actor.ActivateMainTower();
        DeathCheck(actor);
    }
}
