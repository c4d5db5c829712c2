using Lua;

namespace Vorrak;

/// <summary>
/// Drives one battle of any kind: against a server, without one, from a record or without a screen. It holds the battle's parts,
/// sets them up from the battle's options, paces the ticks and reports the result. Scripts know it as <c>battle_processor</c>.
/// </summary>
[LuaObject]
public sealed partial class BattleProcessor : IBattleDriver
{
    public static readonly Int2 MAIN_TOWER_RED_POSITION = new(29000, 9000);
    public static readonly Int2 SECONDARY_TOWER_1_RED_POSITION = new(25500, 14500);
    public static readonly Int2 SECONDARY_TOWER_2_RED_POSITION = new(25500, 3500);
    public static readonly Int2 MAIN_TOWER_BLUE_POSITION = new(3000, 9000);
    public static readonly Int2 SECONDARY_TOWER_1_BLUE_POSITION = new(6500, 14500);
    public static readonly Int2 SECONDARY_TOWER_2_BLUE_POSITION = new(6500, 3500);

    readonly BattleSetup setup;
    readonly TickPacing pacing;
    readonly Dictionary<int, int> cardsUsage = [];
    readonly bool offlineMode, replayMode;
    int catchUpTo;
    BattleOptions battleOptions; // scripts may change what was given
    string? givenOptions;

    /// <param name="offlineMode">No server confirms ticks.</param>
    /// <param name="replayMode">The battle is fought again from its record; it never goes back.</param>
    public BattleProcessor(BattleContext context, int battleId = 0, bool offlineMode = true, bool replayMode = false, BattleSurroundings? surroundings = null)
    {
        Context = context;
        Surroundings = surroundings ?? new();
        (this.offlineMode, this.replayMode) = (offlineMode, replayMode);
        AIInst = new(context, GameSettings);
        CardAi = new(context);
        BlueCardManager = new(context, ActorSide.b);
        RedCardManager = new(context, ActorSide.r);
        BackupManager = new(AIInst, BlueCardManager, RedCardManager, dontBackup: replayMode || context.TeachBots);
        pacing = new(this, followsServer: !offlineMode && !replayMode);
        pacing.SetLength(context.TickLength);
        BattleManager = new(battleId, this, offlineMode, replayMode);
        setup = new(this, offlineMode, replayMode);
        GameModeSettings.AddStaticUserData(context.Scripts, this);
    }

    /// <summary>A battle that a server wants to be fought again, whoever plays on this machine and whatever testers have switched on.</summary>
    /// <returns>Null when its commands are damaged: such a battle would never end, or go another way.</returns>
    public static BattleProcessor? ToCheck(BattleTables tables, BattleData fought)
    {
        if (fought.action_log is not { } commands || commands.Exists(static command => command.t < 1))
            return null;
        var battle = new BattleProcessor(new BattleContext(tables), fought.battle_id);
        battle.StartBattle(new() { status = EBattleStatus.BATTLE_STARTED, battle_options = fought.battle_options });
        battle.BattleManager.BattleUpdatedHandler(new() { actions = commands, ts = int.MaxValue });
        return battle;
    }

    // Its parts.

    public BattleContext Context { get; }
    public BattleSurroundings Surroundings { get; }
    [LuaMember] public AI AIInst { get; }
    [LuaMember] public GameModeSettings GameSettings { get; } = new();
    [LuaMember] public CardDeployManager BlueCardManager { get; }
    [LuaMember] public CardDeployManager RedCardManager { get; }
    public BackupManager BackupManager { get; }
    public RealtimeBattleManager BattleManager { get; }

    /// <summary>How the bots of this battle judge their cards.</summary>
    public CardAi CardAi { get; }

    /// <summary>The bot that plays beside the screen, where there is one; scripts may hold it back.</summary>
    public Bot? Bot { get; set; }

    /// <summary>The feats of the player's cards in this battle, where somebody counts them.</summary>
    public BattleGoals? Goals { get; set; }

    public BattleOptions BattleOptions => battleOptions;
    [LuaMember] public bool BattleStarted { get; private set; }

    /// <summary>The lesson that is being played; 0 in all other battles.</summary>
    [LuaMember] public int LessonCode => BattleStarted && offlineMode && !replayMode ? Surroundings.Mode.LessonCode : 0;

    // The beginning.

    /// <summary>Sets the battle up from its options. The same options once more only ask the server what has happened since.</summary>
    public void StartBattle(onBattleChangedStruct data)
    {
        wzLog.Info(this, "StartBattle");
        var options = Json.Write(data.battle_options);
        if (BattleStarted && options == givenOptions)
        {
            wzLog.Debug(this, "Options did not change. Just syncing in case");
            BattleManager.SyncSinceCheckpoint();
            return;
        }
        (givenOptions, battleOptions) = (options, data.battle_options);
        setup.Run(ref battleOptions);
        pacing.Restart();
        BattleStarted = true;
    }

    // Sides, decks and levels.

    internal PlayerBattleData DataOf(ActorSide side) => battleOptions.Of(side);

    public CardDeployManager GetCardManagerBySide(ActorSide side) => side == ActorSide.r ? RedCardManager : BlueCardManager;
    public ActorSide GetOpponentSide() => BattleManager.Side.Opponent();

    /// <summary>The level at which a card of a side's deck plays; 1 for what is not in it.</summary>
    public int GetCardLevelForSide(int cardCode, ActorSide side)
    {
        foreach (var card in DataOf(side).GetDeck())
            if (card.Code == cardCode)
                return GetCardLevelForCardData(cardCode, card.Level);
        return 1;
    }

    int GetCardLevelForCardData(int cardCode, int level) => LevelRules.CardLevel(Context, GameSettings, cardCode, level);

    /// <summary>The level of a side's towers.</summary>
    internal int GetPlayerLevel(ActorSide side) => LevelRules.PlayerLevel(Context, GameSettings, DataOf(side).player_lvl);

    /// <summary>Null where battles have no heroes.</summary>
    internal HeroData? GetHero(ActorSide side) => Context.Constants.heroes_in_deck == 0 ? null : GetHeroDataFromBattleData(DataOf(side));

    public HeroData GetHeroDataFromBattleData(in PlayerBattleData data) => new()
    {
        TorsoCode = data.t,
        TorsoLevel = GetCardLevelForCardData(data.t, data.tl),
        LeftArmCode = data.la,
        LeftArmLevel = GetCardLevelForCardData(data.la, data.lal),
        RightArmCode = data.ra,
        RightArmLevel = GetCardLevelForCardData(data.ra, data.ral),
    };

    /// <summary>Enough cards, and a whole hero where battles have heroes.</summary>
    public bool ValidateDeckSize(in PlayerBattleData data) =>
        GetDeckSizeFromBattleOptions(data) >= DeckManager.MIN_DECK_SIZE
        && (Context.Constants.heroes_in_deck == 0 || data is { t: >= 1, la: >= 1, ra: >= 1 });

    public static int GetDeckSizeFromBattleOptions(in PlayerBattleData data) => data.GetDeck().Count;

    public static TournamentLevels GetTournamentModeFromBattleOptions(in BattleOptions options) => LevelRules.ModeOf(options);
    [LuaMember] public bool IsFriendlyBattle() => IsFriendlyBattleFromBattleOptions(battleOptions);
    public static bool IsFriendlyBattleFromBattleOptions(in BattleOptions options) => options.battle_type == (int)BattleRoomTypes.friendly;

    // Ticks.

    /// <summary>Runs the next tick unless it lies beyond the limit or must wait for commands. It takes its time either way, except in a hurry.</summary>
    public bool ExecuteTick(int maxTickAhead)
    {
        var isCatchingUp = IsCatchingUp;
        var ran = AIInst.Tick(maxTickAhead, this, offlineMode);
        if (!isCatchingUp)
        {
            catchUpTo = 0;
            pacing.PassTick();
        }
        if (ran)
            TickDone?.Invoke();
        return ran;
    }

    /// <summary>A tick has run; after a step back it may be one that had run before.</summary>
    public event Action? TickDone;

    bool IBattleDriver.TryGetCommands(int tick, out IReadOnlyList<ActionData> commands, out bool isSafePoint) =>
        BattleManager.ActionsManager.TryGetActions(tick, out commands, out isSafePoint);

    [LuaMember]
    public void ChangeTickLength(int newTickLength)
    {
        Context.TickLength = newTickLength;
        pacing.SetLength(newTickLength);
    }

    /// <summary>Brings this machine's clock a little nearer to the server's; once a frame.</summary>
    public void UpdateTickLength() => pacing.UpdateLength(ExpectedServerTickFloat(), AIInst.CurrentTick);
    public float DynamicTickLength() => pacing.DynamicLength;
    public float ExpectedServerTickFloat() => BattleManager.MaxTick + BattleManager.ExpectedServerTickProgressFloat(AIInst.TicksPerSecond);
    public float TickDiff() => AIInst.CurrentTick - ExpectedServerTickFloat();

    /// <summary>The part of the current tick that has passed, for views that show what lies between two ticks.</summary>
    [LuaMember] public float GetTickProgress() => pacing.Progress;
    [LuaMember] public bool NextTickIsReady() => IsCatchingUp || pacing.Progress >= 1;
    [LuaMember] public void ResetLastTickTime() => pacing.Restart();

    /// <summary>
    /// Makes all ticks before this one due at once. A late command takes the battle back for a moment only: the player must not see it jump,
    /// nor give commands for ticks that are over. A script that takes it back wants to see it go on from there.
    /// </summary>
    public void CatchUpTo(int tick) => catchUpTo = Math.Max(catchUpTo, tick);

    /// <summary>The battle was taken back, and has not come to where it was: what it holds now is no news for anybody.</summary>
    public bool IsCatchingUp => AIInst.CurrentTick < catchUpTo;

    [LuaMember]
    public void PauseTicksForSecond(float seconds)
    {
        catchUpTo = 0;
        pacing.Restart(seconds);
    }

    /// <summary>How many ticks a command needs to reach both players in time.</summary>
    [LuaMember] public int LagCompensation() => Context.Constants.lag_compensation_interval / Context.TickLength;
    [LuaMember] public int MinTickForNewAction() => AIInst.CurrentTick + LagCompensation();

    /// <summary>The last simulated tick that no late command can change.</summary>
    [LuaMember] public int GetApprovedTick() => Math.Min(AIInst.CurrentTick, BattleManager.MaxTick);

    /// <summary>
    /// The battle is over as far as this machine knows, and waits to be confirmed or taken back by a late command. No tick may run then:
    /// the server stops here too, and would refuse a light or a feat that came later.
    /// </summary>
    public bool IsOverHere() => AIInst.BattleEnded(AIInst.CurrentTick, out _);

    /// <summary>The battle is over, and no command can change that any more.</summary>
    public bool IsOverForGood(out int endBattleTick) =>
        AIInst.BattleEnded(GetApprovedTick(), out endBattleTick) && BattleManager.ActionsManager.HaveAllCommands();

    /// <summary>In seconds.</summary>
    [LuaMember] public int TimeLeft() => Math.Max((int)MathF.Floor(AIInst.TicksLeft(AIInst.CurrentTick) * pacing.FixedLength), 0);

    // Without a screen.

    /// <summary>Fights a battle whose commands are all known, to its end.</summary>
    /// <param name="result">A command that takes the result to the server that asked for the check.</param>
    public BattleResult ExecuteBattle(ActionBase? result = null) => HeadlessBattle.Check(this, result);

    /// <summary>Lets two bots fight to the end.</summary>
    public BattleResult ExecuteBotsBattle(Bot blueBot, Bot redBot) => HeadlessBattle.LetBotsFight(this, blueBot, redBot);

    /// <summary>All that two machines must agree on. The decks are not in it: a player's machine does not know the opponent's.</summary>
    public ulong Hash()
    {
        var hash = new StateHash();
        AIInst.AddTo(ref hash);
        BlueCardManager.EnergyMgr.AddTo(ref hash);
        RedCardManager.EnergyMgr.AddTo(ref hash);
        return hash.Value;
    }

    // The report.

    /// <summary>The command that will report this battle; none when the mode or a spectator reports nothing.</summary>
    public ActionBase? GetBattleAction() => GameSettings.SendBattle && !BattleManager.Spectator ? Surroundings.BattleAction : null;

    public void AddParameterToBattleAction(string name, object? value) => Surroundings.BattleAction?.AddParameter(name, value);

    public void AddBattleParametersToActionFromBattleProcessor(ActionBase action)
    {
        foreach (var (name, value) in GetBattleParameters())
            action.AddParameter(name, value);
    }

    public JsonMap GetBattleParameters() =>
        BattleReport.Write(BattleManager.BattleId, BattleManager.Side, AIInst.GetStarsBySide(ActorSide.b), AIInst.GetStarsBySide(ActorSide.r),
            battleOptions, BattleManager.ActionsManager.RawActions, GetApprovedTick(), GetBattleLog(), cardsUsage, Goals?.AchievementsForBattleAction);

    /// <summary>Counts the cards that the player on this machine has played.</summary>
    public void SaveActionsForStats(IEnumerable<ActionData> allActions)
    {
        foreach (var action in allActions)
            if (action.Side == BattleManager.Side)
                cardsUsage[action.CardCode] = cardsUsage.GetValueOrDefault(action.CardCode) + 1;
    }

    /// <summary>The text of the battle log; none when it is switched off.</summary>
    public string? GetBattleLog()
    {
        FlushBattleLog();
        return AIInst.BattleLogger.BattleLog;
    }

    public void FlushBattleLog()
    {
        if (Context.BattleLogs && !AIInst.BattleLogger.IsClosed)
            AIInst.BattleLogger.Flush(Context.RuleVersion);
    }

    /// <summary>The report can be written without waiting for the log.</summary>
    public bool HasBattleLog => !Context.BattleLogs || AIInst.BattleLogger.IsWritten;

    // For the configuration's scripts.

    /// <summary>A script gives up the battle, with the key of a text that says why.</summary>
    public event Action<string>? FailedByScript;

    [LuaMember]
    public void ErrorFromLua(string error)
    {
        GameSettings.Error = true;
        FailedByScript?.Invoke(error);
    }

    [LuaMember]
    void SetPlayerLevel(int side, int level) => DataFor(side).player_lvl = level;

    [LuaMember]
    void SetPlayerName(int side, string name) => DataFor(side).name = name;

    /// <param name="cardNum">A number from 1 to 11, or "t", "la" or "ra".</param>
    [LuaMember]
    void ChangeCardInBattleOptions(int side, LuaValue cardNum, int code, int level) =>
        DataFor(side).SetCard(DeckSlots.SlotNamed(cardNum.ToString()), code, level);

    /// <summary>Plays a card for a side all of whose moves a script makes: it costs the usual Oil, but nobody has to hold it.</summary>
    /// <returns>Whether there was enough.</returns>
    [LuaMember]
    bool PlayForOil(int side, int code, LuaValue position)
    {
        var cards = GetCardManagerBySide((ActorSide)side);
        var level = GetCardLevelForCardData(code, 1);
        if (Context.GetCardItem(code, level) is not { } card || !cards.EnergyMgr.UseEnergy(card.EnergyCost, AIInst))
            return false;
        cards.UseCardNoDeckCheck(code, level, BattleScripts.ReadPosition(position), AIInst, AIInst.CurrentTick);
        return true;
    }

    ref PlayerBattleData DataFor(int side) => ref side == (int)ActorSide.r ? ref battleOptions.red : ref battleOptions.blue;

    [LuaMember] void RemoveActionsAfterCheckpoint() => BattleManager.ActionsManager.RemoveActionAfterTick(AIInst.CheckPointTick);
    [LuaMember] void ForceAIVersion(int version) => Context.RuleVersion = version;
    [LuaMember] int AIVersion() => BattleContext.NewestRules;
    [LuaMember] int BuildVersion() => Surroundings.BuildVersion;
    [LuaMember] string Platform() => Surroundings.Platform.ToString();
    // A mode sets up the same rival whoever fights its battle, a player or a server that looks at his evening again.
    [LuaMember("GetOpponentSide")] int GetOpponentSideForScripts() => (int)(Context.Learner?.Opponent() ?? GetOpponentSide());
    [LuaMember("GetCardManagerBySide")] CardDeployManager GetCardManagerForScripts(int side) => GetCardManagerBySide((ActorSide)side);
    [LuaMember("GetCardLevelForSide")] int GetCardLevelForScripts(int cardCode, int side) => GetCardLevelForSide(cardCode, (ActorSide)side);
    [LuaMember("GetPlayerLevel")] int GetPlayerLevelForScripts(int side) => GetPlayerLevel((ActorSide)side);
    [LuaMember("GetHeroDataFromBattleData")] HeroData? GetHeroForScripts(int side) => GetHero((ActorSide)side);
    [LuaMember("GetDeckSizeFromBattleOptions")] int GetDeckSizeForScripts(int side) => GetDeckSizeFromBattleOptions(DataFor(side));
    [LuaMember] void DisableBot() => Bot?.AddBotActivityFlag(BotActivityFeatures.never);
    [LuaMember] void EnableBot() => Bot?.RemoveBotActivityFlag(BotActivityFeatures.never);

    // A text stays one, also if it reads as a number: a Lesson's code is told as text.
    [LuaMember("AddParameterToBattleAction")]
    void AddParameterForScripts(string name, LuaValue value) => AddParameterToBattleAction(name,
        value.Type == LuaValueType.String ? value.Read<string>() : ScriptHost.ToMap(new LuaTable { [name] = value }).GetValueOrDefault(name));
}
