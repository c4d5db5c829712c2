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

    const string TournamentParameter = "tournament_mode";

    readonly TickPacing pacing;
    readonly Dictionary<int, int> cardsUsage = [];
    readonly bool offlineMode, replayMode;
    BattleOptions givenOptions, battleOptions; // scripts may change the second ones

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
    public bool BattleStarted { get; private set; }

    /// <summary>The lesson that is being played; 0 in all other battles.</summary>
    public int LessonCode => BattleStarted && IsLocal ? Surroundings.Mode.LessonCode : 0;

    bool IsLocal => offlineMode && !replayMode;

    // The beginning.

    /// <summary>Sets the battle up from its options. The same options once more only ask the server what has happened since.</summary>
    public void StartBattle(onBattleChangedStruct data)
    {
        wzLog.Info(this, "StartBattle");
        if (BattleStarted && givenOptions.Equals(data.battle_options))
        {
            wzLog.Debug(this, "Options did not change. Just syncing in case");
            BattleManager.SyncSinceCheckpoint();
            return;
        }
        givenOptions = battleOptions = data.battle_options;
        // Everything after this asks which rules hold.
        Context.RuleVersion = RuleVersionOf(battleOptions);
        SetUpMode();
        InitEnergy(RedCardManager);
        InitEnergy(BlueCardManager);
        AIInst.SetTrueBlue(BattleManager.Side == ActorSide.b);
        AIInst.SetBattleLength(GameSettings.BattleLength);
        AIInst.SetBattleOvertime(GameSettings.OvertimeLength);
        if (GameSettings.CreateTowers)
        {
            CreateTowers(ActorSide.r, battleOptions.red, MAIN_TOWER_RED_POSITION, SECONDARY_TOWER_1_RED_POSITION, SECONDARY_TOWER_2_RED_POSITION);
            CreateTowers(ActorSide.b, battleOptions.blue, MAIN_TOWER_BLUE_POSITION, SECONDARY_TOWER_1_BLUE_POSITION, SECONDARY_TOWER_2_BLUE_POSITION);
        }
        BattleManager.Resync("initial");
        DealDecks();
        pacing.Restart();
        BattleStarted = true;
    }

    void SetUpMode()
    {
        GameSettings.TournamentCards = GetTournamentModeFromBattleOptions(battleOptions);
        if (Context.TutorialCompleted)
        {
            GameModeSettings.SetDefaultGameSettings(GameSettings);
            if (IsLocal && Surroundings.Mode.OfflineMode != "")
            {
                battleOptions.extra = new() { mode = Surroundings.Mode.OfflineMode };
                GameSettings.TournamentCards = TournamentLevels.minimum_levels;
            }
            GameSettings.DefaultInitLuaFunction = Surroundings.Mode.FunctionFor(GameSettings.DefaultInitLuaFunction, battleOptions.extra?.mode, IsLocal);
        }
        else
        {
            GameModeSettings.SetDefaultTutorialGameSettings(GameSettings);
        }
        try
        {
            if (GameSettings.DefaultInitLuaFunction != "")
                GameModeSettings.SetupInternal(Context.Scripts, this, Surroundings.MainTool, GameSettings.DefaultInitLuaFunction);
            var afterInit = GameSettings.DefaultAfterInitLuaFunction;
            if (afterInit != "" && Context.Fixes.USE_AFTER_INIT_FUNC)
            {
                wzLog.Debug(this, $"AfterInitLuaFunction called -> _gameSettings.DefaultAfterInitLuaFunction: {afterInit}");
                Context.Scripts.Call(afterInit);
                wzLog.Debug(this, $"AfterInitLuaFunction passed -> _gameSettings.DefaultAfterInitLuaFunction: {afterInit}");
            }
        }
        catch (Exception e) when (e is ScriptException or ArgumentException)
        {
            GameSettings.Error = true;
            wzLog.Error(this, e.Message);
        }
        if (GameSettings.Error)
            wzLog.Error(this, "GameSettings Error");
    }

    void InitEnergy(CardDeployManager cards) => cards.Init(Context.PrewarmMode ? GameSettings.MaxEnergy : GameSettings.StartEnergy,
        GameSettings.MaxEnergy, GameSettings.EnergySpeed, GameSettings.X2EnergyTick, GameSettings.X3EnergyTick);

    void CreateTowers(ActorSide side, in PlayerBattleData data, Int2 main, Int2 secondary1, Int2 secondary2)
    {
        var tournamentLevel = Context.Constants.tournament_player_level;
        var level = LevelsInForce(GameSettings) switch
        {
            TournamentLevels.player_levels => data.player_lvl,
            TournamentLevels.minimum_levels => Math.Min(data.player_lvl, tournamentLevel),
            _ => tournamentLevel,
        };
        AIInst.CreateTowers(side, GetCardManagerBySide(side).EnergyMgr, main, secondary1, secondary2, level,
            Context.Constants.heroes_in_deck == 0 ? null : GetHeroDataFromBattleData(data));
    }

    void DealDecks()
    {
        var known = offlineMode;
        if (offlineMode)
        {
            BattleManager.OfflineSetSide(replayMode ? Surroundings.Player.SideInReplay(battleOptions) : Context.PlayForRed ? ActorSide.r : ActorSide.b);
            BattleManager.OfflineBattleOk(-1);
            if (!replayMode && !Context.TeachBots && Context.TutorialCompleted)
                ChooseCardAi(DataOf(GetOpponentSide()).arena);
            known = !Context.MirrorDeploy;
        }
        else
        {
            GameSettings.SendBattle = !replayMode;
        }
        DealDeck(GetOpponentSide(), known);
        DealDeck(BattleManager.Side, isKnown: true);
    }

    void ChooseCardAi(int arena)
    {
        if (Surroundings.BotPredefinedAi is { } chosen)
            CardAi.SetCardAi(chosen);
        else
            CardAi.LoadAndSetCardAiForLevel(arena, BotCardsDecks.GetRandomDeckIndexForLevel(arena, Surroundings.Chance));
    }

    void DealDeck(ActorSide side, bool isKnown)
    {
        var data = DataOf(side);
        List<CardData> deck = [.. data.GetDeck().Select(card => card with { Level = GetCardLevelForCardData(card.Code, card.Level) })];
        var cards = GetCardManagerBySide(side);
        if (!isKnown)
            cards.InitOpponentDeck(offlineMode ? DeckManager.DECK_SIZE : deck.Count, deck);
        else
            cards.InitDeck(GameSettings.GetSeedBySide(side) is >= 1 and var seed ? seed : data.seed, BotTests.DeckFor(Context, Surroundings.Chance) ?? deck);
    }

    static int RuleVersionOf(in BattleOptions options) => Math.Min(options.red.ai_version, options.blue.ai_version);

    // Sides, decks and levels.

    PlayerBattleData DataOf(ActorSide side) => side == ActorSide.r ? battleOptions.red : battleOptions.blue;

    public CardDeployManager GetCardManagerBySide(ActorSide side) => side == ActorSide.r ? RedCardManager : BlueCardManager;
    public ActorSide GetOpponentSide() => BattleManager.Side == ActorSide.b ? ActorSide.r : ActorSide.b;

    /// <summary>The level at which a card of a side's deck plays; 1 for what is not in it.</summary>
    public int GetCardLevelForSide(int cardCode, ActorSide side)
    {
        foreach (var card in DataOf(side).GetDeck())
            if (card.Code == cardCode)
                return GetCardLevelForCardData(cardCode, card.Level);
        return 1;
    }

    /// <summary>A level after the battle's tournament rule.</summary>
    int GetCardLevelForCardData(int cardCode, int level) => GetCardLevelForCardData(Context, cardCode, level, GameSettings);

    public static int GetCardLevelForCardData(BattleContext context, int cardCode, int level, GameModeSettings settings)
    {
        var levels = LevelsInForce(context, settings);
        if (levels == TournamentLevels.player_levels || context.GetCardItem(cardCode, 1) is not { } card)
            return level;
        var tournamentLevel = context.Constants.GetTournamentLevel(card.Rarity);
        return levels == TournamentLevels.minimum_levels ? Math.Min(level, tournamentLevel) : tournamentLevel;
    }

    TournamentLevels LevelsInForce(GameModeSettings settings) => LevelsInForce(Context, settings);
    static TournamentLevels LevelsInForce(BattleContext context, GameModeSettings settings) => context.TournamentMode ? TournamentLevels.fixed_levels : settings.TournamentCards;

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

    public static TournamentLevels GetTournamentModeFromBattleOptions(in BattleOptions options) =>
        options.parameters != null ? (TournamentLevels)options.parameters.Get(TournamentParameter, 0)
        : IsFriendlyBattleFromBattleOptions(options) && !new AIFixes(RuleVersionOf(options)).TOURNAMENT_MODE_FRIENDLY_BATTLES_ON_CLIENT_FIX ? TournamentLevels.fixed_levels
        : TournamentLevels.player_levels;

    public bool IsFriendlyBattle() => IsFriendlyBattleFromBattleOptions(battleOptions);
    public static bool IsFriendlyBattleFromBattleOptions(in BattleOptions options) => options.battle_type == (int)BattleRoomTypes.friendly;

    // Ticks.

    /// <summary>Runs the next tick unless it lies beyond the limit or must wait for commands. It takes its time either way.</summary>
    public bool ExecuteTick(int maxTickAhead)
    {
        var ran = AIInst.Tick(maxTickAhead, this, offlineMode);
        pacing.PassTick();
        if (ran)
            TickDone?.Invoke();
        return ran;
    }

    /// <summary>A tick has run; after a step back it may be one that had run before.</summary>
    public event Action? TickDone;

    bool IBattleDriver.TryGetCommands(int tick, out IReadOnlyList<ActionData> commands, out bool isSafePoint) =>
        BattleManager.ActionsManager.TryGetActions(tick, out commands, out isSafePoint);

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
    public float GetTickProgress() => pacing.Progress;
    public bool NextTickIsReady() => pacing.Progress >= 1;
    public void ResetLastTickTime() => pacing.Restart();
    [LuaMember] public void PauseTicksForSecond(float seconds) => pacing.Restart(seconds);

    /// <summary>How many ticks a command needs to reach both players in time.</summary>
    public int LagCompensation() => Context.Constants.lag_compensation_interval / Context.TickLength;
    public int MinTickForNewAction() => AIInst.CurrentTick + LagCompensation();

    /// <summary>The last simulated tick that no late command can change.</summary>
    public int GetApprovedTick() => Math.Min(AIInst.CurrentTick, BattleManager.MaxTick);

    /// <summary>In seconds.</summary>
    public int TimeLeft() => Math.Max((int)MathF.Floor(AIInst.TicksLeft(AIInst.CurrentTick) * pacing.FixedLength), 0);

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
        if (Context.BattleLogs && AIInst.BattleLogger.BattleLog == null)
            AIInst.BattleLogger.Flush(Context.RuleVersion);
    }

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

    /// <param name="cardNum">A number from 1 to 11, or "t", "la" or "ra".</param>
    [LuaMember]
    void ChangeCardInBattleOptions(int side, LuaValue cardNum, int code, int level) =>
        DataFor(side).SetCard(DeckSlots.SlotNamed(cardNum.ToString()), code, level);

    ref PlayerBattleData DataFor(int side) => ref side == (int)ActorSide.r ? ref battleOptions.red : ref battleOptions.blue;

    [LuaMember] void RemoveActionsAfterCheckpoint() => BattleManager.ActionsManager.RemoveActionAfterTick(AIInst.CheckPointTick);
    [LuaMember] void ForceAIVersion(int version) => Context.RuleVersion = version;
    [LuaMember] int AIVersion() => BattleContext.NewestRules;
    [LuaMember] int BuildVersion() => Surroundings.BuildVersion;
    [LuaMember] string Platform() => Surroundings.Platform.ToString();
    [LuaMember] void DisableBot() => Bot?.AddBotActivityFlag(BotActivityFeatures.never);
    [LuaMember] void EnableBot() => Bot?.RemoveBotActivityFlag(BotActivityFeatures.never);

    [LuaMember("AddParameterToBattleAction")]
    void AddParameterForScripts(string name, LuaValue value) =>
        AddParameterToBattleAction(name, ScriptHost.ToMap(new LuaTable { [name] = value }).GetValueOrDefault(name));
}
