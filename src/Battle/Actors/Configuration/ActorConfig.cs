using Lua;

namespace Vorrak;

/// <summary>
/// What one kind of actor is and can at one level. Lengths count 1000 to a metre, times in ticks, speeds in units a tick.
/// The names are those of the actor table and of the scripts.
/// </summary>
[LuaObject]
public sealed partial class ActorConfig
{
    // Who it is.
    [LuaMember] public int ActorCode, ActorLevel, CardIconCode, MirrorRelativeLevel;
    [LuaMember] public string Name = "", prefab_base = "";
    public RarityType Rarity;
    [LuaMember] public bool IsUnit, IsBuilding, IsBullet, IsAreaEffect;

    // Its body. A building's size is its footprint in deploy cells.
    [LuaMember] public int Hitpoints, ShieldHitpoints, CollisionRadius, Mass, FlyingHeight, Size = 1;

    // How long it lives, and what waking it costs.
    [LuaMember] public int ActivationTime, ActivationEnergyCost, LifeTime, LifeDuration;

    // Moving.
    [LuaMember] public int Speed, JumpSpeed, JumpHeight, SpawnPathfindSpeed, MaxTicksNotApproachingAttractor;
    [LuaMember] public bool JumpEnabled;

    // Whom it sees and may aim at.
    [LuaMember] public int AttackRange, MinimumRange, ScanRange, SightClip, SightClipSide, MultipleTargets;
    [LuaMember] public bool AttacksAir, AttacksGround, TargetOnlyBuildings, IgnoreBuildings, OnlyEnemies, OnlyOwnTroops, AffectsHidden;

    // Hitting. A shooter's damage is that of its bullet.
    [LuaMember] public int Damage, DamageSpecial, AttackCooldown, RechargeDelay, CrownTowerDamagePercent, BulletCode, BulletLevelIndex;
    [LuaMember] public int AreaDamageRadius, SplashRadius, AttackPushback, Pushback, VariableDamage2, VariableDamage3, VariableDamageTime1, VariableDamageTime2;
    [LuaMember] public bool AoeToAir, AoeToGround, HitsAir, HitsGround, SelfAsAoeCenter, HitBiggestTargets, LoadFirstHit, Kamikaze, PushbackAll, IgnorePushback;

    // Flying as a bullet.
    [LuaMember] public int ProjectileRadius, ProjectileRadiusY, ProjectileRange, ChainTargets;
    [LuaMember] public bool Homing, Boomerang, DeadOnCollision;

    // Charging after a run, leaping at a target.
    [LuaMember] public int ChargeDistance, ChargeSpeedMultiplier;
    [LuaMember] public int DashMinRange, DashMaxRange, DashCooldown, DashDamage, DashDamageArea, DashPushback, SpawnDashDelay;
    [LuaMember] public bool DashDamageOnSpawn, NoDmgDash;

    // Hiding. The times pace the view.
    [LuaMember] public int HideTime, UpTime, InvisibleUpTime;
    [LuaMember] public bool HidesWhenNotAttacking, InvisibleWhenNotAttacking;

    // The buff that it gives to others, and what it does when it is a buff itself: multipliers are percentages.
    [LuaMember] public int BuffCode, BuffTime, BuffLevelIndex, DamageBuffCode, DamageBuffTime;
    [LuaMember] public int AttackCooldownMultiplier, SpeedMultiplier, SpawnSpeedMultiplier, AttractPercentage, DamagePerSecond, HitFrequency;
    [LuaMember] public bool CapBuffTimeToAreaEffectTime;

    // Bringing others in.
    [LuaMember]
    public int SpawnActorCode, SpawnCharacterCount, SpawnCharacterLevelIndex, SpawnNumber, SpawnInterval, SpawnPauseTime, SpawnStartTime,
        SpawnObject, SpawnObjectLevelIndex;
    [LuaMember] public bool RandomSpawnPos, Clone;

    // Making energy.
    [LuaMember] public int ManaCollectAmount, ManaGenerateTime;

    // Its end.
    [LuaMember] public int DeathDamage, DeathDamageRadius, DeathPushBack, DeathSpawnActorCode, DeathSpawnCount, DeathSpawnPushBack;

    // A hero's trick.
    [LuaMember] public int HeroAbilityCooldown;
    [LuaMember] public bool HeroAbilityAvailable, HeroAbilityOnParent;

    // Script functions that take over a step.
    [LuaMember] public string InitFunc = "", BulletsDeployFunc = "", SpawnDeployFunc = "", DeathSpawnDeployFunc = "", HeroAbilityFunc = "";

    // The feat that its card can earn.
    [LuaMember]
    public int Achievement_target, Achievement_cooldown, Achievement_goal1, Achievement_goal2, Achievement_goal3, Goal1_reward,
        Goal2_reward, Goal3_reward;

    /// <summary>A copy of its own, for an actor whose buffs and scripts will change it.</summary>
    public ActorConfig GetCopy() => (ActorConfig)MemberwiseClone();

    /// <summary>Takes over every property of another one.</summary>
    public void CopyFrom(ActorConfig other) => ActorProperties.Copy(other, this);

    public void AddTo(ref StateHash hash) => ActorProperties.AddTo(this, ref hash);

    /// <summary>Counts ranges from the actor's edge. Once for each copy.</summary>
    public void FixRangesForBattle()
    {
        AttackRange += CollisionRadius;
        ScanRange += CollisionRadius;
        MinimumRange = MinimumRange < 1 ? 0 : MinimumRange + CollisionRadius;
    }

    [LuaMember] public bool IsRollingBullet() => IsBullet && ProjectileRadius > 0 && ProjectileRange > 0;
    [LuaMember] public bool ChainBullet() => IsBullet && ChainTargets > 1;
    [LuaMember] public bool BulletOrAreaEffect() => IsBullet || IsAreaEffect;
    [LuaMember] public bool CanDash() => DashMinRange >= 0 && DashMaxRange > 0;

    /// <summary>The level that players read, on one scale for all rarities if they want it so.</summary>
    public int VisualLevel(bool byRarity) => byRarity ? ActorLevel + MirrorRelativeLevel : ActorLevel;

    public static SpeedType ConvertSpeedToEnumForLocalization(ActorConfig config) => config.Speed switch
    {
        < 53 => SpeedType.Slow,
        < 76 => SpeedType.Medium,
        < 106 => SpeedType.Fast,
        _ => SpeedType.VeryFast,
    };
}
