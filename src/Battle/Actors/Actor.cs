using Lua;

namespace Vorrak;

/// <summary>
/// One object of a battle: a tower, a unit, a building, a bullet, an area effect or a part of a hero.
/// It holds what the object is and remembers; what it does stands beside it, one file for each concern.
/// </summary>
[LuaObject]
public sealed partial class Actor
{
    public const int MAIN_TOWER_ACTIVATION_TIME = 70;

    static readonly int[] freezeBuffs = [54003, 54006];

    /// <summary>What it remembers from tick to tick.</summary>
    public ActorDescription ActorData;

    /// <summary>What the simulation remembers about it beside that.</summary>
    internal ActorMemory Memory;

    /// <summary>Whom it has already hit, for those who hit each target once.</summary>
    internal readonly List<Actor> PreviousTargets = [];

    /// <summary>Where its spawns appear, for those who scatter them.</summary>
    internal RandomPlaces? RandomPlaces;

    int code, firstHP;
    ActorBackup? backup;

    /// <summary>Nobody yet: a battle takes the memory for its actors before it begins.</summary>
    internal Actor() { }

    /// <summary>Takes part in a battle from now on. Only the world calls it, once for each actor.</summary>
    internal Actor Enter(AI ai, int index, int code, int level, ActorSide side, Int2 destination, AILogicalState logicalState, in Entrance entrance)
    {
        this.code = code;
        AIOwner = ai;
        Side = side;
        ActorIndex = index;
        Parent = entrance.Parent;
        EnergyManager = entrance.EnergyManager;
        EnergyCostInTicks = ai.MicroEnergyToTicks(entrance.EnergyManager, entrance.EnergyCost);
        ActorHeroData = entrance.HeroData;
        Rarity = entrance.Rarity;
        RendUseTeleportationWithGhost = entrance.UseTeleportationWithGhost;
        DeployTick = ai.CurrentTick;
        Properties = Birth.PropertiesInBattle(ai, code, level) ?? throw new ArgumentException($"There is no actor {code} of level {level}.");
        BuffConfig = Birth.BuffOf(this);
        Birth.SetVitality(this);
        BuffsManager.Begin(Properties);
        DeployPos = Birth.Aim(this, destination, entrance);
        ActorData.NextState = new(DeployPos, DeployPos, DeployTick, DeployTick, logicalState, logicalState, -1);
        Birth.Complete(this);
        firstHP = ActorData.HP;
        return this;
    }

    /// <summary>An actor that takes no part in the battle: previews ask it what a card would reach from there.</summary>
    public Actor(AI ai, ActorSide side, Int2 destination, AILogicalState logicalState, EnergyManager? energyMgr, ActorConfig properties)
    {
        code = properties.ActorCode;
        AIOwner = ai;
        Side = side;
        EnergyManager = energyMgr;
        Properties = properties;
        BuffsManager.Begin(properties);
        DeployPos = destination;
        ActorData.TargetData.Owner = this;
        ActorData.NextState = new(destination, destination, ai.CurrentTick, ai.CurrentTick, logicalState, logicalState, -1);
    }

    // Who it is.

    [LuaMember] public AI AIOwner { get; private set; } = null!;
    public ActorSide Side { get; private set; }

    /// <summary>Its number in the battle, given in the order of creation and never twice.</summary>
    [LuaMember] public int ActorIndex { get; private set; }

    /// <summary>Who launched, spawned or carries it.</summary>
    [LuaMember] public Actor? Parent { get; private set; }

    /// <summary>What is attached to it.</summary>
    public List<Actor>? Children { get; internal set; }

    /// <summary>Its own copy of its configuration, changed by buffs and scripts. Ranges count from its edge.</summary>
    [LuaMember] public ActorConfig Properties { get; private set; } = null!;

    /// <summary>What the buff that it gives does to others.</summary>
    [LuaMember] public ActorConfig? BuffConfig { get; private set; }

    public BuffsManager BuffsManager { get; } = new();
    internal EnergyManager? EnergyManager { get; private set; }
    public RarityType Rarity { get; private set; }

    /// <summary>The parts of its side's hero; main towers and their parts know them.</summary>
    [LuaMember] public HeroData? ActorHeroData { get; private set; }
    public Int2 DeployPos { get; private set; }
    [LuaMember] public int DeployTick { get; private set; }

    /// <summary>What its card cost, in ticks of energy income.</summary>
    [LuaMember] public int EnergyCostInTicks { get; private set; }

    /// <summary>A script has already put it into a state, so the world leaves that alone.</summary>
    [LuaMember] public bool StateInited { get; set; }

    /// <summary>Gone from the world's lists.</summary>
    public bool RemoveMe { get; internal set; }

    [LuaMember] public bool IsMainTower() => code == AI.MAIN_TOWER_CODE;
    [LuaMember] public bool IsSecondaryTower() => code == AI.SECONDARY_TOWER_CODE;
    [LuaMember] public bool IsAttractor() => code == HeroicCardsHelper.AttractorCode;

    /// <summary>A main tower that can walk.</summary>
    [LuaMember] public bool IsHero() => IsMainTower() && Memory.InitialSpeed > 0;
    [LuaMember] public bool IsRed => Side == ActorSide.r;

    /// <summary>Belongs to the opponent of the player on this machine.</summary>
    [LuaMember] public bool IsEnemy => AIOwner.TrueBlue ? Side != ActorSide.b : Side == ActorSide.b;

    /// <summary>Stands on the left of its own side.</summary>
    [LuaMember] public bool Left => IsRed ? Position.y < MapData.MIDDLE_VERTICAL : Position.y > MapData.MIDDLE_VERTICAL;

    [LuaMember]
    public int GetOldestParentCode()
    {
        var oldest = this;
        while (oldest.Parent != null)
            oldest = oldest.Parent;
        return oldest.Properties.ActorCode;
    }

    public override string ToString() => $"{Properties.Name} {Properties.ActorCode} {Side}";

    // Where it is and what it does.

    public Int2 Position => ActorData.NextState.Destination;
    [LuaMember] public int x() => Position.x;
    [LuaMember] public int y() => Position.y;
    internal bool gotOutOfMap => Memory.GotOutOfMap;

    [LuaMember] public bool IsDeployed => ActorData.NextState.LogicalState.Type() != StateType.Deploy;
    [LuaMember] public bool IsJumping => ActorData.NextState.LogicalState.Type() == StateType.Jumping || Dashing();

    /// <summary>Units a tick, as it moves right now.</summary>
    [LuaMember]
    public int GetSpeed() =>
        ActorData.Jumping || Dashing() ? Properties.JumpSpeed
        : ActorData.SpawnPathfind ? Properties.SpawnPathfindSpeed
        : ActorData.Charge ? GetChargedSpeed()
        : ActorData.DashAt > 0 ? 0
        : Properties.Speed;

    [LuaMember]
    public int GetFlyingHeight() =>
        AIOwner.Context.Fixes.JUMPING_TARGET_FIX && IsJumping ? Properties.JumpHeight : Properties.FlyingHeight;

    /// <summary>Whether a buff holds it in ice now.</summary>
    [LuaMember]
    public bool Freezed()
    {
        if (!Properties.IsUnit && !Properties.IsBuilding && !ActorData.AttachedToParent)
            return false;
        foreach (var code in freezeBuffs)
            if (BuffsManager.BuffMaxActiveTill(code) > AIOwner.CurrentTick)
                return true;
        return false;
    }

    /// <summary>The same for the simulation, which remembers a freeze until it has thawed.</summary>
    internal bool CheckFreeze()
    {
        if (!Freezed())
            return false;
        ActorData.WasFreezedLastTick = true;
        return true;
    }

    // One tick. The world calls these for all actors, one after the other.

    public void ResetEveryTickRendererFlags() =>
        ActorData.RendSpawnWasThisTick = ActorData.RendDamageDoneThisTick = ActorData.RendReceivedDamage = ActorData.RendHeroAbilityCastThisTick = false;

    public void AimingAndDamage() => Attacks.AimAndDealDamage(this);
    public void UpdateState(int tick) => TickUpdate.Run(this, tick);

    /// <summary>Schedules the next decision; the states call it.</summary>
    public void AddNextState(Int2 destination, int tick, AILogicalState logicalState)
    {
        ref var next = ref ActorData.NextState;
        var tickPrevious = tick < next.Tick ? next.TickPrevious : next.Tick;
        next = new(destination, next.Destination, tick, tickPrevious, logicalState, next.LogicalState, next._debugLastM);
    }

    // Waking up.

    [LuaMember] public void Activate() => Awakening.Activate(this);

    /// <summary>Wakes a main tower that was hit.</summary>
    [LuaMember] public void ActivateMainTower() => Awakening.ActivateMainTower(this);
    [LuaMember] public float GetActivatingProgress() => Awakening.Progress(this);
    [LuaMember] float GetMainTowerActivationTimeInSec() => (float)MAIN_TOWER_ACTIVATION_TIME / AIOwner.TicksPerSecond;

    /// <summary>The part of a hero that attacks, and the one that has an ability.</summary>
    [LuaMember] public Actor? AttackingActor() => Awakening.FindPart(this, part => part.BulletCode >= 1 || part.Damage > 0);
    [LuaMember] public Actor? AbilityActor() => Awakening.FindPart(this, part => part.HeroAbilityAvailable);

    // Whom it may aim at and what it can reach.

    [LuaMember] public bool IsValidTarget(Actor? target, bool damaging) => Targeting.IsValidTarget(this, target, damaging);
    [LuaMember] public int GetScanRangeToTarget(Actor target) => Targeting.GetScanRangeToTarget(this, target);
    [LuaMember] public bool TargetWithinScanRange(Actor target) => Targeting.TargetWithinScanRange(this, target);
    [LuaMember] public bool TargetWithinGivenScanRange(Actor target, int scanRange) => Targeting.TargetWithinGivenScanRange(this, target, scanRange);
    [LuaMember] public void SetNeedTarget() => Targeting.SetNeedTarget(this);
    [LuaMember] public void ResetNeedTarget() => ActorData.NeedTarget = false;
    public void SetSecondTarget() => Targeting.SetSecondTarget(this);

    public static bool SameVerticalHalf(Int2 pos1, Int2 pos2) => Reach.SameVerticalHalf(pos1, pos2);
    public static bool WithinRange(int radius, int maxRange, int minRange, int distanceToTargetSqr, bool addRadiusInMinRange) =>
        Reach.WithinRange(radius, maxRange, minRange, distanceToTargetSqr, addRadiusInMinRange);
    public bool NearPosition(Int2 position, int radius, bool addMoveSpeed) => Reach.NearPosition(this, position, radius, addMoveSpeed);
    [LuaMember] public bool NearTarget() => Reach.NearTarget(this);
    [LuaMember] public bool NearTargetAndValid(bool addSpeed) => Reach.NearTargetAndValid(this, addSpeed);
    [LuaMember] public bool NearAndValidForTarget(Actor target) => Reach.NearAndValidForTarget(this, target);

    /// <summary>Whom it has hit so far, if it hits nobody twice.</summary>
    public IReadOnlyList<Actor> AlreadyStruck => PreviousTargets;

    [LuaMember] public bool TargetIsWithinPrjectileRange(Actor target) => Reach.TargetIsWithinProjectileRange(this, target);

    // Hitting.

    [LuaMember] public int GetAOERadius() => Attacks.GetAOERadius(this);
    [LuaMember] public bool AOEDamage() => Attacks.HasAreaDamage(this);
    public Int2 GetDamagePoint(bool dealDamage) => Attacks.GetDamagePoint(this, dealDamage);
    [LuaMember("GetDamagePoint")] LuaValue GetDamagePointForScripts(bool dealDamage) => GetDamagePoint(dealDamage).ToScript();
    public bool IsTargetOkForAOEDamage(Actor target, int AOERadius, int distanceSqr, Int2 damagePoint) =>
        Attacks.IsTargetOkForAOEDamage(this, target, AOERadius, distanceSqr, damagePoint);
    [LuaMember] public int GetDamageForTarget(Actor target, int dmg) => Attacks.GetDamageForTarget(this, target, dmg);

    [LuaMember] public bool IsPrismaticDmgType() => Properties.VariableDamage2 >= 1 || Properties.VariableDamage3 > 0;
    public PrismaticStates GetPrismaticState() =>
        ActorData.SameTargetTicks <= Properties.VariableDamageTime1 ? PrismaticStates.normal
        : ActorData.SameTargetTicks > Properties.VariableDamageTime1 + Properties.VariableDamageTime2 ? PrismaticStates.overheat2
        : PrismaticStates.overheat1;
    [LuaMember("GetPrismaticState")] int GetPrismaticStateForScripts() => (int)GetPrismaticState();

    [LuaMember]
    public void AddRechargeDelayToNextAttack() =>
        ActorData.NextAttackCanBeStartedAt = AIOwner.CurrentTick + (Properties.IsAreaEffect ? Properties.LifeDuration : Properties.RechargeDelay);

    /// <summary>Who loads before each shot begins to load when it wakes.</summary>
    [LuaMember]
    public void DeployCompleted()
    {
        if (Properties.LoadFirstHit)
            AddRechargeDelayToNextAttack();
    }

    [LuaMember] public bool ReadyToAttack() => AIOwner.CurrentTick >= ActorData.NextAttackCanBeStartedAt;

    /// <summary>How far a shot is loaded, for those who load before each one.</summary>
    [LuaMember]
    public float GetAttackReadyProgress() =>
        !Properties.LoadFirstHit || Properties.RechargeDelay == 0 ? 0
        : Math.Clamp(1 - (float)(ActorData.NextAttackCanBeStartedAt - AIOwner.CurrentTick) / Properties.RechargeDelay, 0, 1);

    // Being hit.

    [LuaMember] public int HPToDecreaseEachTick_X100 => Memory.HPToDecreaseEachTick;

    /// <summary>From whoever hit it last towards itself.</summary>
    public Int2 LastDamageDirection => Memory.LastDamageDirection;

    [LuaMember("Side")] int SideForScripts => (int)Side;
    [LuaMember("Rarity")] int RarityForScripts => (int)Rarity;
    [LuaMember("Children")] LuaTable? ChildrenForScripts => Children == null ? null : AI.List(Children);
    [LuaMember("ActorData")] LuaTable DataForScripts => ActorData.ToScript();
    [LuaMember("DeployPos")] LuaValue DeployPosForScripts => DeployPos.ToScript();
    [LuaMember("LastDamageDirection")] LuaValue LastDamageDirectionForScripts => LastDamageDirection.ToScript();
    [LuaMember("HP")] int HPForScripts => ActorData.HP;
    [LuaMember] public bool HasHP() => ActorData.HP > 0;
    [LuaMember] public bool NextHPIsZero() => !ActorData.HasShield && ActorData.NextHP < 1;

    /// <summary>Whether its hit points have changed since a script last asked this, or since it came.</summary>
    [LuaMember]
    bool ReceivedDamageSinceLastCheck()
    {
        var seen = Memory.SeenHP ?? firstHP;
        Memory.SeenHP = ActorData.HP;
        return ActorData.HP != seen;
    }

    [LuaMember]
    public void SetHP(int val)
    {
        ActorData.HP = ActorData.NextHP = val;
        Properties.Hitpoints = Math.Max(Properties.Hitpoints, val);
    }

    /// <summary>As strong as the actor's configuration says.</summary>
    [LuaMember] public void OpenShield() => Wounds.OpenShield(this);

    [LuaMember] public void ReceiveDamage(int damage, Actor damager) => Wounds.ReceiveDamage(this, damage, damager);
    public void ApplyDeath() => Wounds.ApplyDeath(this);

    [LuaMember]
    public void DamageOnDeath()
    {
        if (Properties.DeathDamage > 0)
            SetDealDamageOnDeath();
    }

    [LuaMember] public void SetDealDamageOnDeath() => ActorData.DealDamageOnDeath = true;

    /// <summary>A buff from an actor, for itself and all that is attached to it.</summary>
    [LuaMember]
    public void AddBuff(Actor buffOwner, int buffCode, int buffTill, int tick)
    {
        if (buffOwner.BuffConfig == null)
            return;
        BuffsManager.AddBuff(buffOwner, buffCode, buffTill, tick);
        if (Children != null)
            foreach (var child in Children)
                child.AddBuff(buffOwner, buffCode, buffTill, tick);
    }

    // Bringing others in.

    public Actor? CreateBulletAtPosition(int bulletCode, Int2 destination, Actor? target, Int2 targetPos, Int2? direction, bool exactDeployPos,
        Actor? parent) =>
        Bullets.Launch(this, bulletCode, destination, target, targetPos, direction, exactDeployPos, parent);

    /// <summary>A bullet of any kind from here at what it aims at.</summary>
    [LuaMember]
    public void FireBullet(int bulletCode) =>
        CreateBulletAtPosition(bulletCode, Position, ActorData.TargetData.Actor, ActorData.TargetData.Position, direction: null,
            exactDeployPos: false, parent: null);

    [LuaMember("CreateBulletAtPosition")]
    Actor? CreateBulletForScripts(int bulletCode, LuaValue destination, Actor? target, LuaValue targetPos, LuaValue direction = default,
        bool exactDeployPos = false, Actor? parent = null) =>
        CreateBulletAtPosition(bulletCode, BattleScripts.ReadPosition(destination), target, BattleScripts.ReadPosition(targetPos),
            BattleScripts.ReadPositionIfAny(direction), exactDeployPos, parent);

    [LuaMember] public void BoomerangBack() => Bullets.Return(this);
    [LuaMember] public int ChargesLeft() => Properties.ChainBullet() ? ActorData.R1_Int : 0;
    [LuaMember] public void DestroyChainBullet() => Bullets.DestroyChainBullet(this);

    [LuaMember] public void SetSpawnOnDamage() => ActorData.SpawnOnDamage = true;
    [LuaMember]
    public void Spawn(int actorCode, int actorCount, int pushBack, bool zeroActivation, bool spawnInPathPoint) =>
        Spawns.Spawn(this, actorCode, actorCount, pushBack, zeroActivation, spawnInPathPoint);

    // Moving.

    public void UpdatePathPoint() => Walking.UpdatePathPoint(this);
    public void UpdateJumpingState(Int2 pathFinderPos) =>
        ActorData.Jumping = Properties.JumpEnabled && AIOwner.Context.PF.GetNodeType(pathFinderPos) == CellType.river;

    [LuaMember]
    public void SetCharge(bool charge)
    {
        ActorData.Charge = charge;
        ActorData.ChargeRunDistance = 0;
    }

    [LuaMember] public int GetChargedSpeed() => ChargeRun.GetChargedSpeed(this);

    [LuaMember] public bool Dashing() => ActorData.DashTo.HasValue;
    [LuaMember] public bool IsDashTarget(Actor target) => ActorData.DealDashDamage && ActorData.Target2 == target;
    [LuaMember] public void SetDealDashDamage() => Dash.SetDealDashDamage(this);
    [LuaMember] public bool CanDealSpawnDashDamage() => Dash.CanDealSpawnDashDamage(this);

    [LuaMember]
    public void ResetDashing()
    {
        ActorData.DashTo = null;
        ActorData.DashAt = 0;
    }

    /// <summary>Whether a position lies in a side's own half; the middle belongs to both.</summary>
    [LuaMember]
    static bool OnOurSide(int side, LuaValue pos) =>
        BattleScripts.ReadPosition(pos).x is var x && (side == (int)ActorSide.b ? x <= MapData.MIDDLE_HORIZONTAL : x >= MapData.MIDDLE_HORIZONTAL);

    // Hiding.

    /// <summary>Begins to hide or to come up; true when that is done.</summary>
    public bool StartHidingOrRevealing(bool hide) => Hiding.Start(this, hide);

    /// <summary>How far it is up, for the view.</summary>
    [LuaMember] public float GetHidingProgress() => Hiding.Progress(this);
    [LuaMember] public void ScheduleSetInvisible() => Hiding.ScheduleSetInvisible(this);
    [LuaMember]
    public void ResetInvisibility()
    {
        ActorData.Invisible = false;
        ActorData.InvisibleAt = 0;
    }

    // Energy and the hero's ability.

    [LuaMember] public void GenerateEnergyCheck() => EnergyWell.Update(this);

    [LuaMember] public bool CanSetUseHeroAbilityWhenReady() => HeroAbility.CanRequest(this);
    [LuaMember] public void SetUseAbility() => ActorData.UseHeroAbilityWhenReady = true;
    [LuaMember] public float AbilityProgress() => HeroAbility.Progress(this);
    [LuaMember] public bool HeroAbilityReady() => Properties.HeroAbilityCooldown > 0 && ActorData.HeroAbilityReadyIn < 1 && ActorData.Activated;

    // What scripts tell the views.

    [LuaMember] public string? Visual_1 { get; internal set; }
    [LuaMember] public void SetVisual1(string text) => Visual_1 = text;

    /// <summary>Above 0 the view shows that energy was won when this enemy dies.</summary>
    [LuaMember] public int ShowEnergyOnDestroy { get; set; }

    /// <summary>A light on it and behind it, which the view shows while <see cref="Visual_1"/> is "custom".</summary>
    public RimAndBackVisualEffect RimAndBackVisualSetup => rimAndBack ??= new();
    RimAndBackVisualEffect? rimAndBack;

    /// <summary>A script has taken that light away.</summary>
    public bool RimAndBackCleared => rimAndBack is { Clear: true };

    /// <summary>Four colours, each as red, green, blue and opacity from 0 to 255: of a flash, its rim, the lasting light and its rim.</summary>
    [LuaMember]
    void SetRimAndBackVisual(int r1, int g1, int b1, int a1, int r2, int g2, int b2, int a2, int r3, int g3, int b3, int a3, int r4, int g4, int b4,
        int a4, int highlightType, double timeToLive)
    {
        static ColorInt Colour(int r, int g, int b, int a) => ColorInt.CreateColorInt((byte)r, (byte)g, (byte)b, (byte)a);
        SetRimAndBackVisualColors(Colour(r1, g1, b1, a1), Colour(r2, g2, b2, a2), Colour(r3, g3, b3, a3), Colour(r4, g4, b4, a4),
            highlightType, (float)timeToLive);
    }

    /// <summary>The same with four colours of <c>color_int_static</c>.</summary>
    [LuaMember("SetRimAndBackVisualColors")]
    void SetColorsForScripts(
        LuaValue culminationFill, LuaValue culminationRim, LuaValue ambientFill, LuaValue ambientRim, int highlightType, double timeToLive) =>
        SetRimAndBackVisualColors(ScriptStatics.ReadColour(culminationFill), ScriptStatics.ReadColour(culminationRim),
            ScriptStatics.ReadColour(ambientFill), ScriptStatics.ReadColour(ambientRim), highlightType, (float)timeToLive);

    public void SetRimAndBackVisualColors(
        ColorInt culminationFill, ColorInt culminationRim, ColorInt ambientFill, ColorInt ambientRim, int highlightType, float timeToLive)
    {
        var setup = RimAndBackVisualSetup;
        (setup.CulminationFill, setup.CulminationRim) = (culminationFill, culminationRim);
        (setup.AmbientFill, setup.AmbientRim) = (ambientFill, ambientRim);
        (setup.HighlightType, setup.TimeToLive, setup.Clear) = (highlightType, timeToLive, false);
    }

    [LuaMember] void ClearRimAndBackSetup() => RimAndBackVisualSetup.Clear = true;

    /// <summary>The view lets it appear out of the preview of its card.</summary>
    public bool RendUseTeleportationWithGhost { get; private set; }

    /// <summary>Calls the mode's script for a fallen actor.</summary>
    internal void GameModOnActorDestroyed() => AIOwner.Scripts.CallIfDefined(AIOwner.GameSettings.ActorDestroyedLuaFunction, this);

    // Checkpoints.

    public bool HasBackup => backup != null;
    public void SaveBackup() => (backup ??= new(this)).Save();
    public void RestoreBackup() => backup!.Restore();

    /// <summary>Lets go of all others when it has left the battle for good, or the dead would hold each other for as long as the battle lasts.</summary>
    internal void Forget()
    {
        backup = null;
        ref var aim = ref ActorData.TargetData;
        aim = new(aim.Owner, null, aim.Position, aim._validTarget);
        ActorData.Target2 = ActorData.OldTarget = ActorData.DestroyedByWptr = null;
        PreviousTargets.Clear();
    }

    internal void AddTo(ref StateHash hash)
    {
        hash.Add(ActorIndex);
        ActorData.AddTo(ref hash);
        Memory.AddTo(ref hash);
        Properties.AddTo(ref hash);
        BuffsManager.AddTo(ref hash);
        foreach (var target in PreviousTargets)
            hash.Add(target);
    }
}
