/*
 * Brings new actors into the battle on behalf of one that is already there. CheckSpawn runs in
 * each tick of an actor and reads from the counters in its ActorData whether a wave is due;
 * SpawnOnDeath is called as the actor dies. Both place the newcomers by the rules in Spawn or by a
 * script's answer, and end in Create. CreateClone and AttachChildren call the world directly,
 * since copies and attached parts need other settings. Where no config fits the code and level,
 * nobody comes.
 */
namespace Vorrak;

/// <summary>Actors that bring others into the battle: in waves, when they hit, when they die, as copies or as parts of themselves.</summary>
static class Spawns
{
    const string CloneLevelFunction = "get_clone_level";

    /// <summary>
    /// A wave falls only when the ticks are equal, so this has to run in each tick: a due tick that
    /// is passed over would not match again.
    /// </summary>
    public static void CheckSpawn(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        var tick = actor.AIOwner.CurrentTick;
        // Stands before the guard below, so a hit still brings its actors when the spawner is
        // dead, not yet deployed or has no waves.
        if (data.SpawnOnDamage)
        {
            data.SpawnOnDamage = false;
            if (properties.SpawnActorCode > 0)
                Spawn(actor, properties.SpawnActorCode, properties.SpawnCharacterCount, 0, zeroActivation: false, spawnInPathPoint: false);
        }
        if (properties.SpawnNumber == 0 || properties.SpawnActorCode == 0 || data.Dead || !actor.IsDeployed)
            return;
        if (data.NextSpawnTick == 0)
        {
            data.NextSpawnTick = tick + properties.SpawnStartTime;
            data.SpawnsLeft = properties.SpawnNumber;
        }
        // Each frozen tick moves the due tick on by one, so the wait stands still and a wave due
        // now slips to the next tick.
        if (actor.CheckFreeze())
            data.NextSpawnTick++;
        if (tick != data.NextSpawnTick)
            return;

        var zeroActivation = !properties.BulletOrAreaEffect();
        if (properties.SpawnDeployFunc.Length == 0)
            Spawn(actor, properties.SpawnActorCode, 1, 0, zeroActivation, properties.IsUnit);
        else
            SpawnByScript(actor, properties.SpawnNumber - data.SpawnsLeft + 1, zeroActivation);
        // With SpawnNumber 3, SpawnInterval 10 and SpawnPauseTime 50, a first wave at tick 100 is
        // followed by others at 110 and 120. The third finds SpawnsLeft at 1, so the pause
        // replaces the interval and a new round of 3 begins at 170. A script is asked for waves 1,
        // 2, 3 and then 1 again.
        var waveGoesOn = data.SpawnsLeft > 1;
        data.NextSpawnTick = tick + (waveGoesOn ? properties.SpawnInterval : properties.SpawnPauseTime);
        data.SpawnsLeft = waveGoesOn ? data.SpawnsLeft - 1 : properties.SpawnNumber;
        actor.SetNeedTarget();
    }

    public static void Spawn(Actor actor, int code, int count, int push, bool zeroActivation, bool spawnInPathPoint)
    {
        var world = actor.AIOwner;
        var level = actor.Properties.ActorLevel + actor.Properties.SpawnCharacterLevelIndex;
        if (world.FindConfig(code, level) is not { } config)
            return;
        var place = GetSpawnPos(actor, actor.Properties.RandomSpawnPos, spawnInPathPoint, config.CollisionRadius);
        foreach (var deploy in world.GetDeployPositions(config, count, 0, actor.Side, place, fixPosition: false, canPlaceOnBuildings: true, out _))
            Create(actor, deploy.Code, deploy.Level, deploy.Position, push, zeroActivation);
        actor.ActorData.RendSpawnWasThisTick = true;
    }

    /// <summary>
    /// The wave's number, counted from 1, picks the entry of the answer. A wave without an entry
    /// brings nobody, yet CheckSpawn counts it all the same. The place is only passed to the
    /// script, whose own point decides.
    /// </summary>
    static void SpawnByScript(Actor actor, int number, bool zeroActivation)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        var place = GetSpawnPos(actor, properties.RandomSpawnPos, properties.IsUnit, properties.CollisionRadius);
        var answer = world.Scripts.Ask(properties.SpawnDeployFunc, properties.ActorCode, properties.ActorLevel, place.ToScript(), (int)actor.Side, actor)
            .Entry(number.ToString());
        if (!answer.Exists)
            return;
        Create(actor, answer.Number("code"), answer.Number("level"), answer.Point("x", "y"), 0, zeroActivation);
        actor.ActorData.RendSpawnWasThisTick = true;
    }

    public static void SpawnOnDeath(Actor actor)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        // Without a positive code nothing comes, even if a script function is set.
        if (properties.DeathSpawnActorCode <= 0)
            return;
        if (properties.DeathSpawnDeployFunc.Length == 0)
        {
            Spawn(actor, properties.DeathSpawnActorCode, properties.DeathSpawnCount, properties.DeathSpawnPushBack,
                zeroActivation: false, spawnInPathPoint: false);
            return;
        }
        var answers = world.Scripts.Ask(properties.DeathSpawnDeployFunc, properties.ActorCode, properties.ActorLevel, actor.Position.ToScript(),
            (int)actor.Side, actor);
        foreach (var answer in answers.Sorted())
            if (answer.Exists)
                Create(actor, answer.Number("code"), answer.Number("level", 1), answer.Point("x", "y"), properties.DeathSpawnPushBack, false,
                    answer.Number("tick_offset"));
        actor.ActorData.RendSpawnWasThisTick = true;
    }

    /// <summary>
    /// With zeroActivation the newcomer starts in the Moving state instead of Deploy. It knows its
    /// Parent, but AttachedToParent isn't set here, so it neither follows the spawner nor falls
    /// with it.
    /// </summary>
    static void Create(Actor actor, int code, int level, Int2 position, int push, bool zeroActivation, int tickOffset = 0)
    {
        var world = actor.AIOwner;
        if (world.FindConfig(code, level) == null)
            return;
        var spawned = world.CreateActor(code, level, actor.Side, position, zeroActivation ? world.Moving : world.Deploy, new()
        {
            EnergyManager = actor.EnergyManager,
            ZeroActivation = zeroActivation,
            Parent = actor,
            DeployTickOffset = tickOffset,
            Rarity = actor.Rarity,
        });
        PushBack.Push(actor, spawned, push, opposite: false, force: true);
    }

    /// <summary>A copy of the target that fights for the cloner, as thin as paper.</summary>
    public static void CreateClone(Actor cloner, Actor target)
    {
        var world = cloner.AIOwner;
        var level = world.Scripts.Ask(CloneLevelFunction, cloner, target).Number("level", 1);
        if (world.FindConfig(target.Properties.ActorCode, level) == null)
            return;
        // One unit along y keeps the copy off its target's exact spot: beside (500, 900) it stands
        // at (500, 899) for side b, otherwise at (500, 901).
        var beside = new Int2(0, cloner.Side == ActorSide.b ? -1 : 1);
        var clone = world.CreateActor(target.Properties.ActorCode, level, cloner.Side, target.Position + beside, world.Moving, new()
        {
            Target = target.ActorData.TargetData.Actor,
            EnergyManager = cloner.EnergyManager,
            ZeroActivation = true,
            Rarity = target.Rarity,
        });
        ref var data = ref clone.ActorData;
        data.Clone = true;
        // The limits fall to 1 too, because Wounds heals up to them and refills from Hitpoints
        // when a shield breaks. A shielded copy that is hit for 50 loses its shield, is set back
        // to 1 and lives until the next damage. These properties must be the copy's own, or others
        // would shrink with it.
        data.HP = data.NextHP = clone.Properties.Hitpoints = clone.Properties.ShieldHitpoints = 1;
        data.HasShield = target.ActorData.HasShield;
        Attacks.DealDamage(cloner, clone, 0);
    }

    /// <summary>The parts that an actor is built from, such as the arms of a hero.</summary>
    public static void AttachChildren(Actor actor)
    {
        var (world, properties) = (actor.AIOwner, actor.Properties);
        if (properties.InitFunc.Length == 0)
            return;
        foreach (var answer in world.Scripts.Ask(properties.InitFunc, actor).Entry("children").Sorted())
        {
            var (code, level) = (answer.Number("code"), answer.Number("level", 1));
            if (!answer.Exists || world.FindConfig(code, level) == null)
                continue;
            var child = world.CreateActor(code, level, actor.Side, actor.Position, world.Deploy, new()
            {
                EnergyManager = actor.EnergyManager,
                Parent = actor,
                DeployTickOffset = answer.Number("tick_offset"),
                Rarity = actor.Rarity,
                DoNotAddToPhysics = true,
                HeroData = actor.ActorHeroData,
            });
            // Makes FollowParent carry the child along, and keeps it from being aimed at or hurt
            // by itself.
            child.ActorData.AttachedToParent = true;
            (actor.Children ??= []).Add(child);
        }
    }

    /// <summary>
    /// A random place goes before a path point. Otherwise the step towards the path point is as
    /// long as collisionRadius.
    /// </summary>
    static Int2 GetSpawnPos(Actor actor, bool random, bool spawnInPathPoint, int collisionRadius)
    {
        if (random)
            return GetRandomSpawnPos(actor);
        if (!spawnInPathPoint)
            return actor.Position;
        var ahead = actor.ActorData.PathPoint ?? TowardsEnemyTower(actor);
        return MovingState.GetDestinationFromTo(actor.Position, ahead, collisionRadius, clampToMap: true);
    }

    static Int2 TowardsEnemyTower(Actor actor)
    {
        foreach (var tower in actor.AIOwner.MainTowers)
        {
            if (tower.Side == actor.Side)
                continue;
            // The list is only good until the next search, so its first cell is read at once.
            var path = Walking.FindPath(actor, tower.Position);
            return path.Count > 0 ? MovingState.GetPositionFromPathfinderCell(path[0]) : tower.Position;
        }
        return actor.Position;
    }

    static Int2 GetRandomSpawnPos(Actor actor)
    {
        // The counter moves on with each draw, so successive spawns ask for successive places.
        actor.RandomPlaces ??= new(actor.DeployTick, actor.Properties.SplashRadius);
        var place = actor.Position + actor.RandomPlaces.Draw(actor.Memory.RandomSpawns++);
        return MovingState.GetPositionFromPathfinderCell(MovingState.GetSmallCellForPathFinderFromInt2(MovingState.Clamp(place)));
    }
}
