using static Vorrak.ActorSide;

namespace Vorrak.Tests;

/// <summary>Long fights with every ability that an actor can have. Whatever happens to the order of their ticks, they must come out the same.</summary>
public class DeterminismTests
{
    const int Length = 3000;

    const string Area = "IsUnit = false, IsAreaEffect = true, Hitpoints = 0, Speed = 0, OnlyEnemies = true, HitsGround = true, HitsAir = true";
    const string Bullet = "IsUnit = false, IsBullet = true, OnlyEnemies = true, Hitpoints = 0, CollisionRadius = 0, AttackRange = 100, "
        + "AttackCooldown = 0, RechargeDelay = 0, Speed = 400, AoeToGround = true, AoeToAir = true";
    const string Building = "IsUnit = false, IsBuilding = true, Speed = 0, Size = 2, Hitpoints = 400, ActivationTime = 20";

    /// <summary>What the scripts of the fight need besides.</summary>
    const string Script = """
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
        function rebuild(side)
            world:RegisterStar(side, false)
            local crowd = world:GetActorClusters(side)[1]
            if crowd then
                world:CreateTowers(side, nil, crowd.Center, { x = 12000, y = 4000 }, { x = 12000, y = 14000 }, 1)
            end
        end
        """;

    static readonly (string, string)[] helpers =
    [
        ("arrow", Bullet + ", Homing = true, Damage = 25"), ("shell", Bullet + ", SplashRadius = 1200, Damage = 30"),
        ("spark", Bullet + ", Homing = true, ChainTargets = 4, Damage = 15"),
        ("log", Bullet + ", ProjectileRadius = 700, ProjectileRadiusY = 400, ProjectileRange = 6000, Damage = 20, Pushback = 700"),
        ("disc", Bullet + ", ProjectileRadius = 400, ProjectileRange = 5000, Boomerang = true, Damage = 15"),
        ("gun", "Speed = 0, Mass = 0, BulletCode = arrow, Damage = 0, AttackRange = 4000"),
    ];

    static readonly (string, string)[] fighters =
    [
        ("walker", ""), ("shielded", "ShieldHitpoints = 60"), ("archer", "BulletCode = arrow, Damage = 0, AttackRange = 4500, AttacksAir = true"),
        ("mortar", Building + ", BulletCode = shell, Damage = 0, AttackRange = 8000, ScanRange = 8000, MinimumRange = 2000, LifeTime = 600"),
        ("mage", "BulletCode = spark, Damage = 0, AttackRange = 4000, AttacksAir = true"), ("roller", "BulletCode = log, Damage = 0, AttackRange = 3000"),
        ("thrower", "BulletCode = disc, Damage = 0, AttackRange = 3500"),
        ("fanner", "BulletCode = log, BulletsDeployFunc = 'fan', Damage = 0, AttackRange = 3000"),
        ("rider", "ChargeDistance = 60, ChargeSpeedMultiplier = 700, DamageSpecial = 60, JumpEnabled = true, JumpSpeed = 160"),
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
        ("rain", Area + ", LifeDuration = 80, SplashRadius = 3000, AttackCooldown = 20, RechargeDelay = 0, Damage = 40, HitBiggestTargets = true"),
        ("beam", "VariableDamage2 = 20, VariableDamage3 = 40, VariableDamageTime1 = 30, VariableDamageTime2 = 30, AttackCooldown = 10, "
            + "RechargeDelay = 5, AttackRange = 3000"),
        ("twin", "MultipleTargets = 2, AttackRange = 3000, AttacksAir = true"),
        ("tank", "InitFunc = 'build', Hitpoints = 500, Mass = 12, CollisionRadius = 600, Speed = 45"),
        ("cannon", "LoadFirstHit = true, RechargeDelay = 40, AttackCooldown = 40, AttackRange = 5000, Damage = 60"),
        ("miner", Building + ", ManaCollectAmount = 1, ManaGenerateTime = 60, Damage = 0"),
        ("breaker", "TargetOnlyBuildings = true, SightClip = 1000, SightClipSide = 500, Hitpoints = 300, Speed = 90"),
        ("mud", "SpeedMultiplier = -40, AttackCooldownMultiplier = 150, HitFrequency = 10, DamagePerSecond = 20, AttractPercentage = 30"),
    ];

    /// <summary>A fight for which all arrivals are known before it begins.</summary>
    static Battlefield Begin(uint seed, int rules = BattleContext.NewestRules)
    {
        var field = new Battlefield([.. helpers, .. fighters], Script, s => new(s, new([], [])) { RuleVersion = rules });
        field.World.CreateTowers(r, field.GetCardManagerBySide(r).EnergyMgr, new(29000, 9000), new(25500, 14500), new(25500, 3500), 1, null);
        field.World.CreateTowers(b, field.GetCardManagerBySide(b).EnergyMgr, new(3000, 9000), new(6500, 14500), new(6500, 3500), 1, null);
        field.Context.Scripts["world"] = field.World;
        var random = new Vantorel.MersenneTwister(seed);
        for (var tick = 0; tick < Length; tick += random.Next(10, 40))
        {
            var order = new Lua.LuaTable
            {
                ["code"] = field.Code(fighters[random.Next(fighters.Length - 1)].Item1),
                ["side"] = random.Next(1, 3),
                ["position"] = new Int2(random.Next(2000, 30000), random.Next(1000, 17000)).ToScript(),
            };
            field.World.OnTick(tick, "arrive", order);
        }
        field.World.OnTick(700, "rebuild", 1);
        field.World.OnTick(900, "rebuild", 2);
        return field;
    }

    static ulong[] Play(Battlefield field, int from = 0) =>
        [.. Enumerable.Range(from, Length - from).Select(_ =>
        {
            field.Run(1);
            return field.Hash();
        })];

    [Theory]
    [InlineData(1, BattleContext.NewestRules)]
    [InlineData(2, BattleContext.NewestRules)]
    [InlineData(3, 29)] // the older collisions and ways
    [InlineData(4, 24)]
    public void Going_back_to_any_checkpoint_changes_nothing_that_follows(uint seed, int rules)
    {
        var expected = Play(Begin(seed, rules));
        Assert.Equal(Length, expected.Distinct().Count());

        var field = Begin(seed, rules);
        var random = new Random((int)seed);
        field.SafePoints = true; // a checkpoint every thirty ticks
        for (var steps = 0; field.World.CurrentTick < Length; steps++)
        {
            field.Run(1);
            Assert.True(expected[field.World.CurrentTick - 1] == field.Hash(), $"tick {field.World.CurrentTick - 1} after {steps} steps");
            if (random.Next(25) == 0)
                field.BackupManager.RestoreBackup("test");
        }
    }

    [Fact]
    public void Two_battles_in_one_process_do_not_feel_each_other()
    {
        var (first, second) = (Play(Begin(5)), Play(Begin(6, 29)));
        var (one, other) = (Begin(5), Begin(6, 29));
        one.Run(700);

        for (var tick = 700; tick < Length; tick++)
        {
            one.Run(1);
            other.Run(1);
            Assert.Equal(first[tick], one.Hash());
            Assert.Equal(second[tick - 700], other.Hash());
        }
    }
}
