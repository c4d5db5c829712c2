/*
 * Drives whole battles through BattleProcessor: how options, levels and scripts set them up, how
 * ticks keep time, and whether a battle can be fought again from its report. Most tests build
 * players with Player, begin through Start and then run ticks or read the world in AIInst. Time
 * comes from a field that the tests move by hand, so nothing waits for a real clock. Equal hashes
 * stand for equal states where two battles, or two moments of one, are compared.
 */
namespace Vorrak.Tests;

public class BattleProcessorTests
{
    /// <summary>
    /// Start hands the battle a function that reads this field, so a later assignment moves the
    /// clock of a battle already running. xUnit makes a new instance for each test case, which puts
    /// it back to 0.
    /// </summary>
    float time;

    /// <summary>
    /// The fixed seed and deck make two players with the same arguments alike, which the tests that
    /// compare hashes depend on.
    /// </summary>
    static PlayerBattleData Player(int level = 9, int rules = BattleContext.NewestRules)
    {
        var player = new PlayerBattleData { player_lvl = level, ai_version = rules, seed = 5 };
        player.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetForLevel(7, 0)));
        return player;
    }

    /// <summary>
    /// Begins the battle at once, so whatever a test wants changed in the context, its scripts or
    /// the mode must be ready before the call.
    /// </summary>
    BattleProcessor Start(BattleOptions options, bool offline = true, BattleContext? context = null, ModeChoice? mode = null)
    {
        var battle = new BattleProcessor(context ?? BattleContent.NewContext(), offlineMode: offline,
            surroundings: new() { Time = () => time, Mode = mode ?? new() });
        battle.StartBattle(new() { battle_options = options });
        return battle;
    }

    /// <summary>
    /// Fixed levels put the card at 4 from above and from below. Minimum levels only lower it: 12
    /// becomes 4, but 2 stays 2.
    /// </summary>
    [Theory]
    [InlineData(TournamentLevels.player_levels, 12, 12)]
    [InlineData(TournamentLevels.fixed_levels, 12, 4)]
    [InlineData(TournamentLevels.fixed_levels, 2, 4)]
    [InlineData(TournamentLevels.minimum_levels, 12, 4)]
    [InlineData(TournamentLevels.minimum_levels, 2, 2)]
    public void Tournaments_decide_at_which_level_an_epic_card_plays(TournamentLevels mode, int level, int plays)
    {
        var red = Player();
        red.SetCard(3, 150019, level);
        var battle = Start(new() { red = red, blue = Player(), parameters = new() { ["tournament_mode"] = (int)mode } });
        Assert.Equal(plays, battle.GetCardLevelForSide(150019, ActorSide.r));
        // The ability's card plays at level 1 whatever the tournament mode and the level of the
        // other card.
        Assert.Equal(1, battle.GetCardLevelForSide(HeroicCardsHelper.AbilityCode, ActorSide.r));
    }

    /// <summary>
    /// Only type 2 under rules before 31 gets fixed levels. Red alone has the older rules in the
    /// first row, and that is enough.
    /// </summary>
    [Theory]
    [InlineData(2, 30, TournamentLevels.fixed_levels)] // friendly battles by the older rules
    [InlineData(2, 31, TournamentLevels.player_levels)]
    [InlineData(1, 30, TournamentLevels.player_levels)]
    public void Options_without_a_tournament_mode_follow_the_kind_of_battle(int type, int rules, TournamentLevels mode) =>
        Assert.Equal(mode, BattleProcessor.GetTournamentModeFromBattleOptions(new() { battle_type = type, red = Player(rules: rules), blue = Player() }));

    [Fact]
    public void The_older_rules_of_both_players_hold_and_the_towers_have_their_owners_levels()
    {
        // The lower of the two versions counts, here 33 from red. Actors 1 to 3 are red's towers
        // at level 3 and 4 to 6 are blue's at level 12, so the order in which towers are made
        // shows in their indices.
        var battle = Start(new() { red = Player(level: 3, rules: 33), blue = Player(level: 12) });
        Assert.Equal(33, battle.Context.RuleVersion);
        Assert.Equal([(1, 3), (2, 3), (3, 3), (4, 12), (5, 12), (6, 12)], battle.AIInst.Actors.Select(a => (a.ActorIndex, a.Properties.ActorLevel)));
        Assert.Equal(3, battle.AIInst.MainTowers[0].ActorIndex);
    }

    /// <summary>
    /// The rows show which name is taken: that of the extra mode when there is one, else the
    /// lesson's function, else battle_setup when there are extra scripts, and the given name when
    /// nothing else applies. In the second row a lesson code of 5 without a function doesn't
    /// displace the extra mode.
    /// </summary>
    [Theory]
    [InlineData("", 0, false, "", "otherwise")]
    [InlineData("extra", 5, true, "", "extra")]
    [InlineData("", 5, true, "lesson", "lesson")]
    [InlineData("", 0, true, "", "battle_setup")]
    public void One_script_sets_the_battle_up(string extra, int lesson, bool hasExtraScripts, string lessonFunction, string function) =>
        Assert.Equal(function, new ModeChoice
        {
            LessonCode = lesson,
            LessonFunction = lessonFunction,
            HasExtraScripts = hasExtraScripts
        }.FunctionFor("otherwise", extra, isLocal: true));

    [Fact]
    public void A_modes_script_can_change_the_battle_and_give_it_up()
    {
        var context = BattleContent.NewContext();
        // Side 2 is red and side 1 is blue. A card's place is given by name, as with la, or by
        // number. Place 12 lies beyond the eight cards of a deck, and asking for it must not stop
        // the script, because the lines after it are checked too.
        context.Scripts.Load(ScriptHost.Compile("""
            function odd_evening()
                local battle = battle_processor
                battle:ChangeCardInBattleOptions(2, "la", 155006, 5)
                battle:ChangeCardInBattleOptions(1, 2, 150013, 4)
                battle:ChangeCardInBattleOptions(1, 12, 150013, 4)
                battle:SetPlayerLevel(1, 2)
                battle.GameSettings.StartEnergy = 9
                battle.GameSettings.BattleLength, battle.GameSettings.OvertimeLength = 70, 30
                battle:ErrorFromLua("no_such_evening")
            end
            """, "test"));
        var battle = Start(new() { red = Player(), blue = Player(), extra = new() { mode = "odd_evening" } }, context: context);
        var options = battle.BattleOptions;
        Assert.Equal((155006, 5, 150013, 4, 2), (options.red.la, options.red.lal, options.blue.c2, options.blue.l2, options.blue.player_lvl));
        // The energy and both lengths arrive in the card manager and the world, so these have to
        // take their values from the settings as the script left them.
        Assert.Equal((9, 70, 30), (battle.BlueCardManager.EnergyMgr.Energy, battle.AIInst.BattleLength, battle.AIInst.BattleOvertime));
        // Giving up only marks the settings with an error; the battle counts as started all the
        // same.
        Assert.True(battle is { BattleStarted: true, GameSettings.Error: true });
    }

    /// <summary>
    /// Each claim is Lua, so lists begin at 1 and # gives their length. The names in it are the
    /// ones scripts use, and renaming a C# member that Lua sees under the same name breaks a row
    /// here.
    /// </summary>
    [Theory]
    [InlineData("#world.SecondaryTowers == 4 and world.SecondaryTowers[1]:IsSecondaryTower() and #world.Actors > 5")]
    [InlineData("world:MainActor(2).Side == 2 and world:MainActor(2).ActorData.Activated == false and world:GetBattleResult() == 0")]
    [InlineData("world:MainActor(1).DeployPos.x < world.SecondaryTowers[1].DeployPos.x and not world.OvertimeWas")]
    [InlineData("battle:GetCardManagerBySide(battle:GetOpponentSide()).EnergyMgr.Energy == 5 and battle:GetDeckSizeFromBattleOptions(1) == 8")]
    [InlineData("tower:CreateBulletAtPosition(tower.Properties.BulletCode, tower.DeployPos, nil, tower.DeployPos).Parent.Side == 2")]
    public void Scripts_ask_a_running_battle_by_its_own_names(string claim)
    {
        // The claim is put into the script's text and run while it loads. A false one raises a Lua
        // error, so the test relies on Load letting that error through.
        var battle = Start(new() { red = Player(), blue = Player() });
        battle.Context.Scripts.Load(ScriptHost.Compile($"""
            local battle, world = battle_processor, battle_processor.AIInst
            local tower = world:FindActor(2, 51002, 0, 0)
            assert({claim})
            """, "test"));
    }

    /// <summary>A new connection brings the whole battle once more.</summary>
    [Fact]
    public void The_same_options_once_more_do_not_begin_a_battle_anew()
    {
        var battle = Start(Options(), offline: false);
        // Online, the battle may only go as far as the ticks it has been allowed, so without this
        // the loop below would fail its assertion.
        battle.BattleManager.UpdateMaxTick(100, TickAhead: true);
        while (battle.AIInst.CurrentTick < 100)
            Assert.True(battle.ExecuteTick(int.MaxValue));
        var before = battle.Hash();
        // Options() builds new objects with the same content, so the battle has to recognise them
        // by what they hold and not by reference.
        battle.StartBattle(new() { battle_options = Options() });
        Assert.Equal((100, before), (battle.AIInst.CurrentTick, battle.Hash()));

        static BattleOptions Options() => new() { red = Player(), blue = Player(), parameters = new() { ["tournament_mode"] = 0 } };
    }

    /// <summary>
    /// The lead is how many ticks the server is ahead. Ten behind shortens a tick from 0.05 to
    /// 0.0444 seconds, and ten ahead stretches it to 0.0667. At 20 and 60 ahead the length is the
    /// same, so the stretching has an upper limit.
    /// </summary>
    [Theory]
    [InlineData(10, 0.0444)] // behind: ticks get shorter
    [InlineData(0, 0.05)]
    [InlineData(-10, 0.0667)]
    [InlineData(-20, 0.1167)] // so far ahead that only waiting helps
    [InlineData(-60, 0.1167)]
    public void Ticks_stretch_until_both_clocks_agree(int serverLead, double length)
    {
        var battle = Start(new() { red = Player(), blue = Player() }, offline: false);
        battle.BattleManager.UpdateMaxTick(100, TickAhead: true);
        // The server's tick stays at 100 and the battle runs to a place around it: a lead of 10
        // stops at tick 90, and -20 at tick 120.
        while (battle.AIInst.CurrentTick < 100 - serverLead)
            Assert.True(battle.ExecuteTick(int.MaxValue));
        battle.UpdateTickLength();
        // The expected lengths are rounded to four places, hence the tolerance.
        Assert.Equal(length, battle.DynamicTickLength(), 0.0001);
    }

    [Fact]
    public void A_tick_is_due_when_the_last_one_has_taken_its_time()
    {
        var battle = Start(new() { red = Player(), blue = Player() });
        // Half of a tick's 0.05 seconds has passed, so progress is 0.5 and the next tick must
        // wait.
        time = 0.025f;
        Assert.Equal((0.5f, false), (battle.GetTickProgress(), battle.NextTickIsReady()));
        time = 0.051f;
        Assert.True(battle.NextTickIsReady());
        battle.ExecuteTick(1);
        Assert.False(battle.NextTickIsReady());
        // The pause counts from 0.051, so at 2.05 it is barely still running, although many ticks
        // would be due without it.
        battle.PauseTicksForSecond(2);
        time = 2.05f;
        Assert.False(battle.NextTickIsReady());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_late_command_a_battle_hurries_to_where_it_was_and_after_a_scripts_step_back_it_does_not(bool isLateCommand)
    {
        var battle = Start(new() { red = Player(), blue = Player() });
        // Ten ticks are run while the clock stands at 0. They account for 0.5 seconds, so at 0.501
        // the battle is level with the clock and the next tick isn't due yet.
        while (battle.AIInst.CurrentTick < 10)
            battle.ExecuteTick(int.MaxValue);
        time = 0.501f;
        Assert.False(battle.NextTickIsReady());

        // Both ways lead back to tick 0. The command is meant for tick 5 while the battle is at
        // 10, so the ticks up to 10 have to be run again at once. A plain restore leaves the clock
        // in step with tick 0, and the next tick takes its usual time.
        if (isLateCommand)
            battle.BattleManager.OfflineSync(5, ActionsManager.GetActionStringified(150001, 1, new(8000, 8000)), ActorSide.b);
        else
            battle.BackupManager.RestoreBackup("test");

        Assert.Equal((0, isLateCommand), (battle.AIInst.CurrentTick, battle.NextTickIsReady()));
        // A pause also holds up a battle that is catching up.
        battle.PauseTicksForSecond(1);
        Assert.False(battle.NextTickIsReady());
    }

    [Theory]
    [InlineData(false, false, "")]
    [InlineData(false, true, "")]
    [InlineData(true, false, "tutorial_mode")] // a lesson: these are told apart by their Oil
    public void Its_options_and_commands_are_enough_to_fight_a_battle_again(bool knowsTheGame, bool isRed, string lesson)
    {
        var context = new BattleContext(BattleContent.Tables) { TutorialCompleted = knowsTheGame, PlayForRed = isRed };
        // The name's length serves merely as a lesson code that isn't 0: 13 for tutorial_mode, and
        // 0 where there is no lesson.
        var mode = new ModeChoice { LessonCode = lesson.Length, LessonFunction = lesson };
        // The bots' choices come from a seeded generator, so the battle to be repeated is the same
        // in each run.
        var battle = new BattleProcessor(context, surroundings: new() { Mode = mode, Chance = new MersenneTwister(1) });
        battle.StartBattle(new() { battle_options = new() { red = Player(), blue = Player() } });
        battle.BattleManager.UpdateMaxTick(int.MaxValue, TickAhead: true);
        battle.ExecuteBotsBattle(new(battle, ActorSide.b), new(battle, ActorSide.r));
        // Report, options and commands pass through JSON text, so the second battle gets only what
        // survives being written down.
        var report = Json.ParseMap(Json.Write(battle.GetBattleParameters()));

        // This battle starts with a new context and an empty ModeChoice. Whatever the lesson or
        // the unfinished tutorial did to the first one must therefore be found in the options
        // themselves.
        var again = Start(Json.Parse<BattleOptions>(Json.Write(report["battle_options"])));
        var commands = Json.Parse<List<BattleActionStruct>>(Json.Write(report["action_log"]));
        // ts tells the battle how far the commands are complete, so it can run to the end without
        // waiting for more.
        again.BattleManager.BattleUpdatedHandler(new() { actions = commands, ts = report.Get("synced_battle_length", 0) });

        // C# evaluates a tuple from left to right, so ExecuteBattle has finished the second battle
        // before its hash is taken.
        Assert.Equal((battle.AIInst.GetBattleResult(), battle.Hash()), (again.ExecuteBattle(), again.Hash()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_learns_the_game_faces_a_milder_Captain_than_his_own(bool isRed)
    {
        var scripts = RulesScripts.Create(BattleContent.Config);
        var context = new BattleContext(scripts, BattleContent.Cards, BattleContent.Actors) { TutorialCompleted = false, PlayForRed = isRed };
        // Captains take part only with this constant at 1, and it has to be set before Start
        // builds the towers.
        context.Constants.heroes_in_deck = 1;
        var player = Player();
        (player.t, player.tl, player.la, player.lal, player.ra, player.ral) = (155001, 9, 155002, 9, 155003, 9);

        // Both sides get the same player, so a difference in damage can only come from the
        // context, which says who is learning and on which side.
        var world = Start(new() { red = player, blue = player }, context: context).AIInst;

        int DamageOf(ActorSide side) => world.AttackingActor((int)side)!.Properties.Damage;
        var own = isRed ? ActorSide.r : ActorSide.b;
        // Integer division rounds down: against a damage of 100 the other Captain would have 33.
        Assert.Equal(DamageOf(own) / 3, DamageOf(own.Opponent()));
    }

    /// <summary>A mode that places its own towers builds them like any other, if it likes.</summary>
    [Theory]
    [InlineData(TournamentLevels.player_levels)]
    [InlineData(TournamentLevels.minimum_levels)]
    public void A_script_gives_its_towers_the_players_levels_and_Captains(TournamentLevels levels)
    {
        var player = Player();
        (player.t, player.tl, player.la, player.lal, player.ra, player.ral) = (155001, 3, 155002, 9, 155003, 9);
        // Two battles are run with the same players and parameters, once with towers built by the
        // processor and once by the script. Each has its own scripts and context, because a
        // finished battle leaves its state in them.
        var battles = new[] { "normal_mode", "own_towers" }.Select(mode =>
        {
            var scripts = RulesScripts.Create(BattleContent.Config);
            // own_towers calls normal_mode first so that the other settings agree, then turns off
            // CreateTowers, or there would be two sets. It places red before blue, the order in
            // which the processor numbers its towers; the other way round, the actors' indices
            // would differ.
            scripts.Load(ScriptHost.Compile("""
                local function place(side, main, second, third)
                    local battle = battle_processor
                    battle.AIInst:CreateTowers(side, battle:GetCardManagerBySide(side).EnergyMgr, main, second, third, battle:GetPlayerLevel(side),
                        battle:GetHeroDataFromBattleData(side))
                end
                function own_towers()
                    normal_mode()
                    battle_processor.GameSettings.CreateTowers = false
                    place(2, { x = 29000, y = 9000 }, { x = 25500, y = 14500 }, { x = 25500, y = 3500 })
                    place(1, { x = 3000, y = 9000 }, { x = 6500, y = 14500 }, { x = 6500, y = 3500 })
                end
                """, "test"));
            var context = new BattleContext(scripts, BattleContent.Cards, BattleContent.Actors);
            context.Constants.heroes_in_deck = 1;
            var parameters = new JsonMap { ["tournament_mode"] = (int)levels };
            var battle = Start(new() { red = player, blue = player, parameters = parameters, extra = new() { mode = mode } }, context: context);
            // Fifty ticks let a difference in levels, energy or Captains work its way into the
            // state before the hashes are compared.
            while (battle.AIInst.CurrentTick < 50)
                Assert.True(battle.ExecuteTick(int.MaxValue));
            return battle;
        }).ToList();
        // Makes sure that the script's tower did get its Captain, since two battles without one
        // could have equal hashes as well.
        Assert.Equal(155001, battles[1].AIInst.MainActor(2)!.ActorHeroData!.TorsoCode);
        Assert.Equal(battles[0].Hash(), battles[1].Hash());
    }

    [Fact]
    public void The_report_counts_the_cards_of_the_player_and_is_left_out_where_nobody_wants_it()
    {
        var battle = Start(new() { red = Player(), blue = Player() });
        // Of three uses of the card two are blue's, the player's side here, and red's is left out
        // of the count.
        battle.SaveActionsForStats([new(150001, ActorSide.b, default, 1, 1), new(150001, ActorSide.r, default, 1, 2), new(150001, ActorSide.b, default, 2, 3)]);
        Assert.Equal("""{"150001":2}""", Json.Write(battle.GetBattleParameters()["cards_usage"]));
        Assert.Null(battle.GetBattleAction());
    }
}
