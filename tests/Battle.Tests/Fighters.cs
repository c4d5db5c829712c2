/*
 * Describes small fighters as texts of property settings that together put many abilities of a
 * battle to work. The helpers are what others shoot, build or cast, while the Cast enters by
 * itself through Invite. Invite books calls of the script function arrive, which creates the
 * ordered actor and then, if FindActor yields a walker of that side, gives it 20 more hitpoints
 * and 5 more damage. Settings and scripts name fighters such as arrow, gun and walker directly, so
 * a renamed entry must be renamed there too.
 */
namespace Vorrak.Tests;

/// <summary>A cast with every ability that an actor can have.</summary>
static class Fighters
{
    /// <summary>
    /// Base of the effects that cover ground, with neither hitpoints nor speed. mirror and tea set
    /// OnlyEnemies a second time after it, which works only if the later setting counts, so keep
    /// this text in front.
    /// </summary>
    const string Area = "IsUnit = false, IsAreaEffect = true, Hitpoints = 0, Speed = 0, OnlyEnemies = true, HitsGround = true, HitsAir = true";
    /// <summary>
    /// Base of the projectiles. Entries append their own settings with a leading comma, so none of
    /// these bases may end in one.
    /// </summary>
    const string Bullet = "IsUnit = false, IsBullet = true, OnlyEnemies = true, Hitpoints = 0, CollisionRadius = 0, AttackRange = 100, "
        + "AttackCooldown = 0, RechargeDelay = 0, Speed = 400, AoeToGround = true, AoeToAir = true";
    /// <summary>
    /// Base of what stands still. LifeTime is left to the entries: mortar sets 600 and hut 500,
    /// trap and miner set none.
    /// </summary>
    const string Building = "IsUnit = false, IsBuilding = true, Speed = 0, Size = 2, Hitpoints = 400, ActivationTime = 20";

    /// <summary>What the scripts of their battle need besides.</summary>
    public const string Script = """
        function get_clone_level(cloner, target) return { level = 1 } end
        function build(actor) return { children = { { code = gun, level = 1 } } } end
        function fan(actor)
            local shots = {}
            for i = 1, 3 do shots[i] = { has_dir = true, dir_x = 1000, dir_y = (i - 2) * 300 } end
            return shots
        end
        function arrive(order)
            world:CreateActor(order.code, 1, order.side, order.position, world.Deploy, nil)
            local strongest = world:FindActor(order.side, walker, 1, 1)
            if strongest then
                strongest:SetHP(strongest.HP + 20)
                strongest.Properties.Damage = strongest.Properties.Damage + 5
            end
        end
        """;

    /// <summary>
    /// Those that Invite never orders, because they come through a setting or script of another:
    /// archer shoots arrow, swamp lays mud, and build gives tank a gun, which shoots arrow in turn.
    /// Their number is the offset to the Cast in Invite, so an entry added here is allowed for by
    /// itself.
    /// </summary>
    static readonly (string, string)[] helpers =
    [
        ("arrow", Bullet + ", Homing = true, Damage = 25"), ("shell", Bullet + ", SplashRadius = 1200, Damage = 30"),
        ("spark", Bullet + ", Homing = true, ChainTargets = 4, Damage = 15"),
        ("log", Bullet + ", ProjectileRadius = 700, ProjectileRadiusY = 400, ProjectileRange = 6000, Damage = 20, Pushback = 700"),
        ("disc", Bullet + ", ProjectileRadius = 400, ProjectileRange = 5000, Boomerang = true, Damage = 15"),
        ("gun", "Speed = 0, Mass = 0, BulletCode = arrow, Damage = 0, AttackRange = 4000"),
        ("mud", "SpeedMultiplier = -40, AttackCooldownMultiplier = 150, HitFrequency = 10, DamagePerSecond = 20, AttractPercentage = 30"),
    ];

    /// <summary>Those who come by themselves.</summary>
    public static readonly (string Name, string Differences)[] Cast =
    [
        ("walker", ""), ("shielded", "ShieldHitpoints = 60"), ("archer", "BulletCode = arrow, Damage = 0, AttackRange = 4500, AttacksAir = true"),
        ("mortar", Building + ", BulletCode = shell, Damage = 0, AttackRange = 8000, ScanRange = 8000, MinimumRange = 2000, LifeTime = 600"),
        ("mage", "BulletCode = spark, Damage = 0, AttackRange = 4000, AttacksAir = true"), ("roller", "BulletCode = log, Damage = 0, AttackRange = 3000"),
        ("thrower", "BulletCode = disc, Damage = 0, AttackRange = 3500"),
        ("fanner", "BulletCode = log, BulletsDeployFunc = 'fan', Damage = 0, AttackRange = 3000"),
        ("rider", "ChargeDistance = 60, ChargeSpeedMultiplier = 700, DamageSpecial = 60, JumpEnabled = true, JumpSpeed = 160, JumpHeight = 1000"),
        ("cat", "DashMinRange = 1500, DashMaxRange = 4000, DashCooldown = 12, DashDamage = 35, JumpSpeed = 350, NoDmgDash = true"),
        ("bird", "FlyingHeight = 1500, AttacksAir = true, SplashRadius = 0, AreaDamageRadius = 900"),
        ("ghost", "InvisibleWhenNotAttacking = true, InvisibleUpTime = 20"),
        ("trap", Building + ", HidesWhenNotAttacking = true, HideTime = 10, UpTime = 10, AttackRange = 5000"),
        ("bomb", "DeathDamage = 50, DeathDamageRadius = 1500, DeathPushBack = 900, Kamikaze = true"),
        ("hut", Building + ", SpawnActorCode = walker, SpawnNumber = 2, SpawnInterval = 10, SpawnPauseTime = 90, LifeTime = 500, "
            + "DeathSpawnActorCode = walker, DeathSpawnCount = 3, DeathSpawnPushBack = 500"),
        ("rift", Area + ", LifeDuration = 150, SplashRadius = 3000, RandomSpawnPos = true, SpawnActorCode = walker, SpawnNumber = 3, "
            + "SpawnInterval = 20, SpawnPauseTime = 1000, AttackCooldown = 200, Damage = 0"),
        ("frost", Area + $", LifeDuration = 60, SplashRadius = 2500, AttackCooldown = 10, RechargeDelay = 0, Damage = 0, "
            + $"BuffCode = {Battlefield.Ice}, BuffTime = 15"),
        ("swamp", Area + ", LifeDuration = 160, SplashRadius = 2500, AttackCooldown = 20, RechargeDelay = 0, Damage = 0, BuffCode = mud, BuffTime = 25"),
        ("mirror", Area + ", LifeDuration = 1, SplashRadius = 2500, AttackCooldown = 0, RechargeDelay = 0, Damage = 0, OnlyEnemies = false, "
            + "IgnoreBuildings = true, Clone = true"),
        ("tea", Area + ", LifeDuration = 60, SplashRadius = 2500, AttackCooldown = 10, RechargeDelay = 0, Damage = -20, OnlyEnemies = false"),
        ("rain", Area + ", LifeDuration = 80, SplashRadius = 3000, AttackCooldown = 20, RechargeDelay = 0, Damage = 40, HitBiggestTargets = true"),
        ("beam", "VariableDamage2 = 20, VariableDamage3 = 40, VariableDamageTime1 = 30, VariableDamageTime2 = 30, AttackCooldown = 10, "
            + "RechargeDelay = 5, AttackRange = 3000"),
        ("twin", "MultipleTargets = 2, AttackRange = 3000, AttacksAir = true"),
        ("tank", "InitFunc = 'build', Hitpoints = 500, Mass = 12, CollisionRadius = 600, Speed = 45"),
        ("cannon", "LoadFirstHit = true, RechargeDelay = 40, AttackCooldown = 40, AttackRange = 5000, Damage = 60"),
        ("miner", Building + ", ManaCollectAmount = 1, ManaGenerateTime = 60, Damage = 0"),
        ("breaker", "TargetOnlyBuildings = true, SightClip = 1000, SightClipSide = 500, Hitpoints = 300, Speed = 90"),
    ];

    /// <summary>
    /// The helpers must come first: Invite counts codes from Battlefield.FirstCode in this order,
    /// so with seven helpers the walker is expected at FirstCode + 7. The other way round, helpers
    /// would be ordered too.
    /// </summary>
    public static (string Name, string Differences)[] All => [.. helpers, .. Cast];

    /// <summary>Lets one of the cast come every second or so, to whichever side and place.</summary>
    public static void Invite(AI world, int length, Random chance)
    {
        // The script function arrive reaches the battle through the global name world, so this has
        // to be set before the first booked tick runs.
        world.Context.Scripts["world"] = world;
        // Next leaves out its upper bound: steps are 10 to 39 ticks, sides 1 or 2, x 2000 to
        // 29999. The draws run code, side, x, y, then step; a change in their order or in the
        // length of Cast gives the same seed another battle.
        for (var tick = 0; tick < length; tick += chance.Next(10, 40))
            world.OnTick(tick, "arrive", new Lua.LuaTable
            {
                ["code"] = Battlefield.FirstCode + helpers.Length + chance.Next(Cast.Length),
                ["side"] = chance.Next(1, 3),
                ["position"] = new Int2(chance.Next(2000, 30000), chance.Next(1000, 17000)).ToScript(),
            });
    }
}
