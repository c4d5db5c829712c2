using System.Numerics;
using Lua;

namespace Vorrak;

/// <summary>
/// The world of one battle. It advances in ticks on whole numbers, so that the same commands give the same fight on every machine.
/// All its actors act in the order in which they came.
/// </summary>
[LuaObject]
public sealed partial class AI
{
    public const int CHECKPOINTS_INTERVAL = 20;
    public const int DEFAULT_BATTLE_LENGTH = 3600;
    public const int DEFAULT_BATTLE_OVERTIME = 1200;
    public const int MAIN_TOWER_CODE = 51001;
    public const int SECONDARY_TOWER_CODE = 51002;

    const int OvertimeForPrewarm = 100000;

    readonly Roster roster = new();
    readonly StarsData savedBlueStars = new(), savedRedStars = new();
    readonly HashSet<(int, int)> missedActors = [];
    readonly DeployPlacement placement;
    readonly CollisionSeparation collisions;
    int battleOvertime = DEFAULT_BATTLE_OVERTIME;
    bool checkpointWanted;
    BattleResult result;

    public AI(BattleContext context, GameModeSettings gameSettings)
    {
        Context = context;
        GameSettings = gameSettings;
        Scripts = new(context.Scripts);
        placement = new(this);
        collisions = new(this);
    }

    public BattleContext Context { get; }
    [LuaMember] public GameModeSettings GameSettings { get; }
    public ArenaBattleLogger BattleLogger { get; } = new();
    internal BattleScripts Scripts { get; }
    internal SpareActors Spares { get; } = new();

    /// <summary>How many actors a battle of usual length has from its beginning to its end, most of them bullets.</summary>
    public const int ActorsOfABattle = 3000;

    /// <summary>Takes the memory that a battle of usual length needs at once, while nobody watches yet.</summary>
    public void SetAside()
    {
        const int WaysOfABattle = 300;
        Context.PF.SetAside(WaysOfABattle);
        Spares.SetAside(ActorsOfABattle);
        BattleLogger.SetAside();
    }

    // One of each state, shared by all actors.
    [LuaMember] public AILogicalState Deploy { get; } = new DeployState();
    [LuaMember] public AILogicalState Moving { get; } = new MovingState();
    [LuaMember] public AILogicalState Jumping { get; } = new JumpingState();
    [LuaMember] public AILogicalState PushedBack { get; } = new PushedBackState();
    [LuaMember] public AILogicalState Attack { get; } = new AttackState();
    [LuaMember] public AILogicalState Recharge { get; } = new RechargeState();
    [LuaMember] public AILogicalState MinDelay { get; } = new MinDelayState();
    [LuaMember] public AILogicalState Dead { get; } = new DeadState();

    // Time.

    /// <summary>The tick that comes next.</summary>
    [LuaMember] public int CurrentTick { get; private set; }

    /// <summary>Milliseconds of one tick.</summary>
    [LuaMember] public int TICK_LENGTH => Context.TickLength;
    [LuaMember] public int TicksPerSecond => TICK_LENGTH == 0 ? 0 : 1000 / TICK_LENGTH;
    [LuaMember] public int BattleLength { get; private set; } = DEFAULT_BATTLE_LENGTH;
    [LuaMember] public int BattleOvertime => Context.PrewarmMode ? OvertimeForPrewarm : battleOvertime;

    [LuaMember] public void SetBattleLength(int ticks) => BattleLength = ticks;
    [LuaMember] public void SetBattleOvertime(int ticks) => battleOvertime = ticks;

    [LuaMember] public bool OvertimeWas => IsOvertime(CurrentTick);
    [LuaMember] public bool X2SpeedUpWas => GameSettings.X2EnergyTick >= 1 && CurrentTick >= GameSettings.X2EnergyTick;
    [LuaMember] public bool X3SpeedUpWas => GameSettings.X3EnergyTick >= 1 && CurrentTick >= GameSettings.X3EnergyTick;
    [LuaMember] public bool IsOvertime(int maxTick) => BattleLength < maxTick;
    [LuaMember] public int TicksLeft(int maxTick) => BattleLength - maxTick + (IsOvertime(maxTick) ? BattleOvertime : 0);

    /// <summary>The player on this machine is blue.</summary>
    [LuaMember] public bool TrueBlue { get; private set; } = true;
    public void SetTrueBlue(bool value) => TrueBlue = value;

    // What it has to tell. After a step back it may tell the same again.

    /// <summary>A command was carried out: its card code and side.</summary>
    public event Action<int, ActorSide>? CardDeployedEvent;

    /// <summary>An actor died, whatever the cause.</summary>
    public event Action<Actor>? ActorDied;

    /// <summary>An actor died by the damage of another one: that one, then the victim. Comes after <see cref="ActorDied"/>.</summary>
    public event Action<Actor, Actor>? ActorKilled;

    internal void ReportDeath(Actor actor) => ActorDied?.Invoke(actor);
    internal void ReportKill(Actor killer, Actor victim) => ActorKilled?.Invoke(killer, victim);

    // One tick.

    /// <summary>Runs the next tick; false when it lies beyond the limit or has to wait for commands, and then nothing has changed.</summary>
    /// <param name="offline">No command comes from elsewhere, so none can come late.</param>
    public bool Tick(int maxTick, IBattleDriver battle, bool offline)
    {
        var tick = CurrentTick;
        if (tick >= maxTick || !battle.TryGetCommands(tick, out var commands, out var isSafePoint))
            return false;
        if (tick == 0 || isSafePoint || checkpointWanted && offline)
        {
            battle.BackupManager.Backup(checkpointWanted ? CHECKPOINTS_INTERVAL : BackupManager.MAX_TICKS_BETWEEN_BACKUPS);
            checkpointWanted = false;
        }
        Scripts.RunTick(tick);
        for (var i = 0; i < commands.Count; i++)
        {
            var command = commands[i];
            var level = battle.GetCardLevelForSide(command.CardCode, command.Side);
            if (battle.GetCardManagerBySide(command.Side).UseCard(command.CardCode, level, command.Position, this, tick))
                CardDeployedEvent?.Invoke(command.CardCode, command.Side);
        }
        battle.GetCardManagerBySide(ActorSide.b).UpdateEnergy(this);
        battle.GetCardManagerBySide(ActorSide.r).UpdateEnergy(this);
        UpdateActors(tick);
        CurrentTick = tick + 1;
        return true;
    }

    void UpdateActors(int tick)
    {
        roster.DropLongDead(tick);
        var actors = roster.Actors;
        var count = actors.Count;
        for (var i = 0; i < count; i++)
            actors[i].ResetEveryTickRendererFlags();
        for (var i = 0; i < count; i++)
            actors[i].AimingAndDamage();
        // Those who came while the others aimed act at once; those who come now wait for the next tick.
        count = actors.Count;
        for (var i = 0; i < count; i++)
            if (!actors[i].ActorData.Dead || actors[i].ActorData.NextState.Tick >= tick)
                actors[i].UpdateState(tick);
        if (Context.DisablePhysics)
            return;
        if (Context.Fixes.NEW_PHYSICS_30)
            collisions.Run();
        else
            OlderCollisionSeparation.Run(this);
    }

    // Actors.

    /// <summary>All actors, those that died within the last half second too, in the order in which they came.</summary>
    public List<Actor> Actors => roster.Actors;

    /// <summary>Those that have a body: units and buildings.</summary>
    public List<Actor> ActorsForPhysics => roster.ActorsForPhysics;
    internal List<Actor> Bodies(ActorSide side) => roster.Bodies(side);
    public List<Actor> SecondaryTowers => roster.SecondaryTowers;
    public List<Actor> MainTowers => roster.MainTowers;
    public List<Actor> Attractors => roster.Attractors;

    /// <param name="state">The state that it begins in.</param>
    public Actor CreateActor(int code, int level, ActorSide side, Int2 destination, AILogicalState state, in Entrance entrance = default)
    {
        var actor = Spares.Next().Enter(this, roster.NextIndex(), code, level, side, destination, state, entrance);
        roster.Add(actor, !entrance.DoNotAddToPhysics && (actor.Properties.IsUnit || actor.Properties.IsBuilding));
        if (!actor.StateInited)
            state.CreateState(actor);
        if (entrance.DeployTickOffset > 0 && Context.Fixes.MULTIACTOR_DEPLOY_TICK_OFFSET)
            actor.ActorData.NextState.Tick += entrance.DeployTickOffset;
        if (entrance.ZeroActivation || actor.Properties.ActivationTime == 0)
            actor.UpdateState(CurrentTick);
        return actor;
    }

    public void CreateTowers(ActorSide side, EnergyManager? energyMgr, Int2 mainTower, Int2 secondaryTower1, Int2 secondaryTower2, int playerLevel,
        HeroData? heroData)
    {
        CreateActor(SECONDARY_TOWER_CODE, playerLevel, side, secondaryTower1, Deploy, new() { EnergyManager = energyMgr });
        CreateActor(SECONDARY_TOWER_CODE, playerLevel, side, secondaryTower2, Deploy, new() { EnergyManager = energyMgr });
        CreateActor(MAIN_TOWER_CODE, playerLevel, side, mainTower, Deploy, new() { EnergyManager = energyMgr, HeroData = heroData });
    }

    /// <summary>The configuration of an actor that data or a script names. One that doesn't exist is told once in the log.</summary>
    internal ActorConfig? FindConfig(int code, int level)
    {
        var config = Context.GetActorConfig(code, level);
        if (config == null && missedActors.Add((code, level)))
            wzLog.Error(this, $"There is no actor {code} of level {level}.");
        return config;
    }

    public int MicroEnergyToTicks(EnergyManager? energyManager, int microEnergy) =>
        energyManager == null ? 0 : microEnergy * energyManager.EnergyTicks(CurrentTick) / 1000;

    [LuaMember] public static bool IsMainOrSecondaryTower(int actorCode) => actorCode is MAIN_TOWER_CODE or SECONDARY_TOWER_CODE;

    // The main tower of a side, which may be a hero.

    [LuaMember]
    public Actor? MainActor(int side)
    {
        foreach (var tower in MainTowers)
            if ((int)tower.Side == side)
                return tower;
        return null;
    }

    [LuaMember] public Actor? AttackingActor(int side) => MainActor(side)?.AttackingActor();
    [LuaMember] public Actor? AbilityActor(int side) => MainActor(side)?.AbilityActor();

    Actor? Hero(int side) => MainActor(side) is { } tower && tower.IsHero() ? tower : null;
    [LuaMember] public bool IsHeroActivated(int side) => Hero(side) is { ActorData.Activated: true };
    [LuaMember] public bool HeroCanBeActivatedNow() => GameSettings.HeroCanBeActivatedTick >= 0 && CurrentTick >= GameSettings.HeroCanBeActivatedTick;
    [LuaMember] public void ActivateHero(int side) => Hero(side)?.Activate();

    /// <summary>More than anybody can pay where there is no hero.</summary>
    [LuaMember] public int GetHeroActivationEnergyCost(int side) => Hero(side)?.Properties.ActivationEnergyCost ?? 0x3FFFFFFF;
    [LuaMember] public bool CanSetUseAbility(int side) => AbilityActor(side)?.CanSetUseHeroAbilityWhenReady() ?? false;
    [LuaMember]
    public void SetUseAbility(int side)
    {
        if (CanSetUseAbility(side))
            AbilityActor(side)!.SetUseAbility();
    }

    [LuaMember] public bool CanDeployAttractor(int side) => MainActor(side) is { ActorData.Activated: true };
    [LuaMember]
    public bool HasAttractor(int side)
    {
        foreach (var attractor in Attractors)
            if ((int)attractor.Side == side && !attractor.ActorData.Dead)
                return true;
        return false;
    }

    // Stars and the end.

    [LuaMember] public StarsData BlueStarsData { get; } = new();
    [LuaMember] public StarsData RedStarsData { get; } = new();

    /// <summary>A tower of a side fell: a star for the other one, and all that are left when it was the main tower.</summary>
    public void RegisterStar(ActorSide side, bool main)
    {
        if (!Context.PrewarmMode)
            (side == ActorSide.r ? BlueStarsData : RedStarsData).AddStar(CurrentTick, main);
    }

    public int GetStarsBySide(ActorSide side) => (side == ActorSide.b ? BlueStarsData : RedStarsData).StarsCount;

    /// <summary>Whether the battle was decided by a tick up to which all commands are known, and at which tick.</summary>
    public bool BattleEnded(int approvedTick, out int endBattleTick)
    {
        // A side's stars are the other side's fallen towers.
        var (length, overtime) = GameSettings.FirstLightDecides ? (0, BattleLength + BattleOvertime) : (BattleLength, BattleOvertime);
        result = StarsData.GetCurrentResult(approvedTick, RedStarsData, BlueStarsData, length, overtime, out endBattleTick);
        if (Context.ShowFormBattleResultOnBattleStart && approvedTick > 100)
            result = BattleResult.draw;
        return result != BattleResult.unknown;
    }

    public BattleResult GetBattleResult() => result;

    /// <summary>Takes back what was won after the end, and tells the scripts.</summary>
    public void EndBattle(int endBattleTick)
    {
        if (Context.BattleLogs)
            BattleLogger.AddBattleEndedTick(endBattleTick);
        RedStarsData.Rollback(endBattleTick);
        BlueStarsData.Rollback(endBattleTick);
        Scripts.RunEnd();
    }

    // Going back. The backup manager calls these together with those of the cards.

    /// <summary>The tick to which the world can go back.</summary>
    [LuaMember] public int CheckPointTick { get; private set; }

    public void Checkpoint()
    {
        CheckPointTick = CurrentTick;
        roster.Save();
        savedBlueStars.CopyFrom(BlueStarsData);
        savedRedStars.CopyFrom(RedStarsData);
        Scripts.Save();
        BattleLogger.Checkpoint();
    }

    public void RestoreCheckpoint()
    {
        CurrentTick = CheckPointTick;
        roster.Restore();
        BlueStarsData.CopyFrom(savedBlueStars);
        RedStarsData.CopyFrom(savedRedStars);
        Scripts.Restore();
        BattleLogger.Rollback();
    }

    /// <summary>Asks for a checkpoint, for scripts that have just set up a scene. It is taken before the next tick in battles without a server.</summary>
    [LuaMember] public void TryCreateCheckpoint() => checkpointWanted |= CurrentTick - CheckPointTick >= CHECKPOINTS_INTERVAL;

    /// <summary>All that decides how this world goes on. Both sides' cards have a part of their own.</summary>
    public void AddTo(ref StateHash hash)
    {
        hash.Add(CurrentTick);
        roster.AddTo(ref hash);
        BlueStarsData.AddTo(ref hash);
        RedStarsData.AddTo(ref hash);
        Scripts.AddTo(ref hash);
    }

    // Where cards put their actors.

    public List<DeployData> GetDeployPositions(ActorConfig actorConfig, int count, int startAngle, ActorSide side, Int2 position, bool fixPosition,
        bool canPlaceOnBuildings, out Int2 centerPos) =>
        placement.GetDeployPositions(actorConfig, count, startAngle, side, position, fixPosition, canPlaceOnBuildings, out centerPos);
    public List<DeployData> GetDeployDataFromLua(CardConfig config, Int2 position, ActorSide side, bool fixPosition, bool canPlaceOnBuildings,
        out Int2 centerPos) =>
        placement.GetDeployDataFromLua(config, position, side, fixPosition, canPlaceOnBuildings, out centerPos);

    /// <param name="hit">A point on the ground, in metres.</param>
    public List<DeployData> GetDeployPositionsFromHit(CardConfig cardConfig, ActorSide side, Vector3 hit, out Int2 centerPos) =>
        placement.GetDeployPositionsFromHit(cardConfig, side, hit, out centerPos);

    /// <summary>The place that a hero's attractor takes when it is wanted there: he can stand on it, and the mode lets him.</summary>
    public Int2 GetAttractorPlace(ActorSide side, Int2 wanted) => placement.GetAttractorPlace(side, wanted);

    /// <summary>The ground on which something can be put down now, without that under buildings. It holds until the next look.</summary>
    internal bool[,] GetOpenGround(ActorSide side, bool anywhere, bool onBuildings) => placement.GetOpenGround(side, anywhere, onBuildings);

    /// <summary>All ground that is open to a card, whatever stands there now, in cells as its side sees them.</summary>
    public bool[,] GetZone(CardConfig card, ActorSide side) => placement.GetZone(card, side);

    /// <summary>The same on every machine.</summary>
    /// <param name="angle">In whole degrees.</param>
    [LuaMember] public static int MultiplyBySine(int angle, int val) => Trigonometry.MultiplyBySine(angle, val);
    [LuaMember] public static int MultiplyByCosine(int angle, int val) => Trigonometry.MultiplyByCosine(angle, val);

    public TowersDestroyed GetTowersDestroyed(ActorSide side) => placement.GetTowersDestroyed(side);

    // For the configuration's scripts, which know sides and orders as numbers and positions as tables with x and y.

    /// <summary>Calls a script function with a value before a tick runs, or when the battle is over.</summary>
    [LuaMember] public void OnTick(int tick, string function, LuaValue param) => Scripts.OnTick(tick, function, param);
    [LuaMember] public void OnBattleEnded(string function, LuaValue param) => Scripts.OnBattleEnded(function, param);

    [LuaMember("CreateActor")]
    Actor CreateActorForScripts(int code, int level, int side, LuaValue destination, AILogicalState state,
        Actor? target = null, LuaValue targetPosition = default, EnergyManager? energyManager = null, bool useTeleportationWithGhost = false,
        bool zeroActivation = false, Actor? parent = null, int deployTickOffset = 0, int energyCost = 0, LuaValue direction = default,
        bool exactDeployPos = false, int rarity = 0, bool doNotAddToPhysics = false, HeroData? heroData = null) =>
        CreateActor(code, level, (ActorSide)side, BattleScripts.ReadPosition(destination), state, new()
        {
            Target = target,
            TargetPosition = BattleScripts.ReadPositionIfAny(targetPosition),
            EnergyManager = energyManager,
            UseTeleportationWithGhost = useTeleportationWithGhost,
            ZeroActivation = zeroActivation,
            Parent = parent,
            DeployTickOffset = deployTickOffset,
            EnergyCost = energyCost,
            Direction = BattleScripts.ReadPositionIfAny(direction),
            ExactDeployPos = exactDeployPos,
            Rarity = (RarityType)rarity,
            DoNotAddToPhysics = doNotAddToPhysics,
            HeroData = heroData,
        });

    [LuaMember]
    Actor? GetActorByIndex(int index)
    {
        if (index >= 0 && index < Actors.Count)
            return Actors[index];
        wzLog.Warn(this, $"Index out oof range {index}");
        return null;
    }

    [LuaMember] int GetActorsCountByCodeAndSide(int code, int side, int minHP) => ActorQueries.Count(this, code, (ActorSide)side, minHP);
    [LuaMember]
    int CountCrewNear(int side, LuaValue pos, int radius) =>
        ActorQueries.CountCrewNear(this, (ActorSide)side, BattleScripts.ReadPosition(pos), radius);
    [LuaMember] Actor? FindNearestActorInRadius(LuaValue pos, int radius) => ActorQueries.FindNearest(this, BattleScripts.ReadPosition(pos), radius);

    /// <param name="sortBy">0 by number, 1 by hit points.</param>
    /// <param name="order">0 for the lowest, 1 for the highest.</param>
    [LuaMember] Actor? FindActor(int side, int code, int sortBy, int order) => ActorQueries.FindFirst(this, (ActorSide)side, code, sortBy == 1, order == 1);

    [LuaMember] LuaValue CreateInt2(int x, int y) => new Int2(x, y).ToScript();
    [LuaMember("MicroEnergyToTicks")]
    int MicroEnergyToTicksForScripts(EnergyManager? energyManager, int microEnergy) =>
        MicroEnergyToTicks(energyManager, microEnergy);
    [LuaMember("GetStarsBySide")] int GetStarsBySideForScripts(int side) => GetStarsBySide((ActorSide)side);
    [LuaMember("GetBattleResult")] int GetBattleResultForScripts() => (int)result;

    // Lists, counted from 1. Each is made anew when it is asked for.
    [LuaMember("Actors")] LuaTable ActorsForScripts => List(Actors);
    [LuaMember("MainTowers")] LuaTable MainTowersForScripts => List(MainTowers);
    [LuaMember("SecondaryTowers")] LuaTable SecondaryTowersForScripts => List(SecondaryTowers);
    [LuaMember("Attractors")] LuaTable AttractorsForScripts => List(Attractors);

    [LuaMember("ActorsForPhysics")] LuaTable BodiesForScripts => List(ActorsForPhysics);
    [LuaMember("GetActorClusters")] static LuaValue ClustersForScripts => ScriptedWorld.GetActorClusters;

    [LuaMember("CreateTowers")]
    void CreateTowersForScripts(int side, EnergyManager? energyMgr, LuaValue mainTower, LuaValue secondaryTower1, LuaValue secondaryTower2, int playerLevel,
        HeroData? heroData = null) =>
        CreateTowers((ActorSide)side, energyMgr, BattleScripts.ReadPosition(mainTower), BattleScripts.ReadPosition(secondaryTower1),
            BattleScripts.ReadPosition(secondaryTower2), playerLevel, heroData);

    [LuaMember("RegisterStar")] void RegisterStarForScripts(int side, bool main) => RegisterStar((ActorSide)side, main);

    [LuaMember("GetTowersDestroyed")] int GetTowersDestroyedForScripts(int side) => (int)GetTowersDestroyed((ActorSide)side);
    [LuaMember("GetDeployPositions")] static LuaValue DeployPositionsForScripts => ScriptedWorld.GetDeployPositions;
    [LuaMember] static LuaValue FixDeployPosition => ScriptedWorld.FixDeployPosition;
    [LuaMember] static LuaValue IsPositionValid => ScriptedWorld.IsPositionValid;
    [LuaMember] static LuaValue GetCurrentDeployMap => ScriptedWorld.GetCurrentDeployMap;
    [LuaMember] static LuaValue GetMapForTowersDestroyed => ScriptedWorld.GetMapForTowersDestroyed;
    [LuaMember] static LuaValue GetCoordsAround => ScriptedWorld.GetCoordsAround;
    [LuaMember] static LuaValue FillDeployPositions => ScriptedWorld.FillDeployPositions;
    [LuaMember] static LuaValue AddDeployPositions => ScriptedWorld.AddDeployPositions;
    [LuaMember] LuaValue GetDeployVector(int collisionRadius, int count) => new Int2(DeployPlacement.GetDeployRadius(collisionRadius, count), 0).ToScript();
    [LuaMember] int GetStartAngle(int count) => DeployPlacement.GetStartAngle(count);
    [LuaMember] int GetAngleStep(int count) => DeployPlacement.GetAngleStep(count);
    [LuaMember] int GetDeployRadius(int collisionRadius, int count) => DeployPlacement.GetDeployRadius(collisionRadius, count);
    [LuaMember] LuaValue PosToMap(LuaValue pos, int side) => DeployGrid.PosToMap(BattleScripts.ReadPosition(pos), (ActorSide)side).ToScript();
    [LuaMember] LuaValue MapToPos(LuaValue cell, int side) => DeployGrid.MapToPos(BattleScripts.ReadPosition(cell), (ActorSide)side).ToScript();

    internal static LuaTable List(IReadOnlyList<Actor> actors) => ScriptedWorld.List(actors, static actor => actor);
}
