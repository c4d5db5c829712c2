/*
 * Turns a battle's options into a world that can tick. `BattleProcessor.StartBattle` calls `Run`
 * before it restarts the pacing, and each step builds on the ones before it. The steps share the
 * processor's `GameModeSettings`: the mode writes its defaults there, scripts may change them, and
 * energy, towers and decks then read what stands. The options come by reference to the processor's
 * own field, so what scripts change there is also what `DataOf` gives the later steps.
 */
namespace Vorrak;

/// <summary>Brings a battle to its first tick: the mode's script, energy, towers and decks, in the order that all machines share.</summary>
sealed class BattleSetup(BattleProcessor battle, bool offlineMode, bool replayMode)
{
    readonly BattleContext context = battle.Context;
    readonly BattleSurroundings surroundings = battle.Surroundings;
    readonly GameModeSettings settings = battle.GameSettings;

    /// <summary>The battle begins here: neither a server nor a record provides it.</summary>
    readonly bool isLocal = offlineMode && !replayMode;

    /// <param name="options">Scripts may change them on the way.</param>
    public void Run(ref BattleOptions options)
    {
        // Everything after this asks which rules hold.
        context.RuleVersion = LevelRules.RuleVersionOf(options);
        // Comes before the notes are written, because that call already reads the side.
        TakeSide(options);
        if (isLocal)
            OptionNotes.Write(ref options, context, surroundings.Mode, battle.BattleManager.Side);
        // Reads the learner and the mode from the options, so a local battle must have written its
        // notes by now.
        ChooseMode(options);
        RunScripts();
        InitEnergy(battle.RedCardManager);
        InitEnergy(battle.BlueCardManager);
        battle.AIInst.SetBattleLength(settings.BattleLength);
        battle.AIInst.SetBattleOvertime(settings.OvertimeLength);
        if (settings.CreateTowers)
        {
            CreateTowers(ActorSide.r, BattleProcessor.MAIN_TOWER_RED_POSITION, BattleProcessor.SECONDARY_TOWER_1_RED_POSITION,
                BattleProcessor.SECONDARY_TOWER_2_RED_POSITION);
            CreateTowers(ActorSide.b, BattleProcessor.MAIN_TOWER_BLUE_POSITION, BattleProcessor.SECONDARY_TOWER_1_BLUE_POSITION,
                BattleProcessor.SECONDARY_TOWER_2_BLUE_POSITION);
        }
        battle.BattleManager.Resync("initial");
        DealDecks();
    }

    // Before anybody comes: scripts and actors ask who is the opponent.
    void TakeSide(in BattleOptions options)
    {
        // Offline the side is decided here, from the record's options or from `PlayForRed`. With a
        // server, `BattleManager` already has it and the world is only told.
        if (offlineMode)
            battle.BattleManager.OfflineSetSide(replayMode ? surroundings.Player.SideInReplay(options) : context.PlayForRed ? ActorSide.r : ActorSide.b);
        else
            battle.AIInst.SetTrueBlue(battle.BattleManager.Side == ActorSide.b);
    }

    void ChooseMode(in BattleOptions options)
    {
        settings.TournamentCards = LevelRules.ModeOf(options);
        // Assigned on each start, null included, so that a battle started again with other options
        // doesn't keep the former learner.
        context.Learner = OptionNotes.LearnerIn(options);
        if (context.Learner != null)
        {
            GameModeSettings.SetDefaultTutorialGameSettings(settings);
            return;
        }
        // Must run before the next line, which hands the default function to `FunctionFor` and
        // stores the answer in its place.
        GameModeSettings.SetDefaultGameSettings(settings);
        settings.DefaultInitLuaFunction = surroundings.Mode.FunctionFor(settings.DefaultInitLuaFunction, OptionNotes.ModeOf(options), isLocal);
    }

    // A script that fails leaves a battle by the defaults.
    void RunScripts()
    {
        // Both calls share one try: when the first throws, the second is skipped. Setup then goes
        // on with the settings as they stand.
        try
        {
            if (settings.DefaultInitLuaFunction != "")
                GameModeSettings.SetupInternal(context.Scripts, battle, surroundings.MainTool, settings.DefaultInitLuaFunction);
            // Read only now, so that the first script can still name another function or clear it.
            var afterInit = settings.DefaultAfterInitLuaFunction;
            if (afterInit != "" && context.Fixes.USE_AFTER_INIT_FUNC)
            {
                wzLog.Debug(battle, $"AfterInitLuaFunction called -> _gameSettings.DefaultAfterInitLuaFunction: {afterInit}");
                context.Scripts.Call(afterInit);
                wzLog.Debug(battle, $"AfterInitLuaFunction passed -> _gameSettings.DefaultAfterInitLuaFunction: {afterInit}");
            }
        }
        catch (Exception e) when (e is ScriptException or ArgumentException)
        {
            settings.Error = true;
            wzLog.Error(battle, e.Message);
        }
        // Stands outside the catch because `ErrorFromLua` sets the same flag without throwing.
        if (settings.Error)
            wzLog.Error(battle, "GameSettings Error");
    }

    void InitEnergy(CardDeployManager cards) =>
        cards.Init(context.PrewarmMode ? settings.MaxEnergy : settings.StartEnergy, settings.MaxEnergy, settings.EnergySpeed, settings.X2EnergyTick,
            settings.X3EnergyTick);

    /// <summary>
    /// Levels and heroes come from the options, which scripts may have changed, so the scripts must
    /// have run.
    /// </summary>
    void CreateTowers(ActorSide side, Int2 main, Int2 secondary1, Int2 secondary2) =>
        battle.AIInst.CreateTowers(side, battle.GetCardManagerBySide(side).EnergyMgr, main, secondary1, secondary2, battle.GetPlayerLevel(side),
            battle.GetHero(side));

    void DealDecks()
    {
        var isOpponentKnown = offlineMode && !context.MirrorDeploy;
        if (offlineMode)
        {
            battle.BattleManager.OfflineBattleOk(-1);
            if (!replayMode && !context.TeachBots && context.Learner == null)
                ChooseCardAi(battle.DataOf(battle.GetOpponentSide()).arena);
        }
        else
        {
            // With a server this overrides whatever the mode or its script chose; offline their
            // choice stays.
            settings.SendBattle = !replayMode;
        }
        DealDeck(battle.GetOpponentSide(), isOpponentKnown);
        DealDeck(battle.BattleManager.Side, isKnown: true);
    }

    void ChooseCardAi(int arena)
    {
        if (surroundings.BotPredefinedAi is { } chosen)
            battle.CardAi.SetCardAi(chosen);
        else
            battle.CardAi.LoadAndSetCardAiForLevel(arena, BotCardsDecks.GetRandomDeckIndexForLevel(arena, surroundings.Chance));
    }

    /// <summary>
    /// The level rules apply to copies of the cards, so the options keep the levels they were
    /// given. A deck that isn't known is announced offline with the full deck size, and online with
    /// the number of filled slots.
    /// </summary>
    void DealDeck(ActorSide side, bool isKnown)
    {
        var data = battle.DataOf(side);
        List<CardData> deck = [.. data.GetDeck().Select(card => card with { Level = LevelRules.CardLevel(context, settings, card.Code, card.Level) })];
        var cards = battle.GetCardManagerBySide(side);
        // A seed of 1 or more in the settings wins, else the one in the options counts: 3 and 7
        // give 3, but 0 and 7 give 7. A deck from `BotTests` replaces the side's own.
        if (isKnown)
            cards.InitDeck(settings.GetSeedBySide(side) is >= 1 and var seed ? seed : data.seed, BotTests.DeckFor(context, surroundings.Chance) ?? deck);
        else
            cards.InitOpponentDeck(offlineMode ? DeckManager.DECK_SIZE : deck.Count, deck);
    }
}
