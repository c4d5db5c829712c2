/*
 * Drives the whole client through entering, pausing, leaving and replaying battles. The
 * constructor waits for the hand, so each test starts from a battle that is already in view.
 * Battles of the server are imitated: BattleOfServer describes one, and the tests pass it in
 * either as the current battle or later as a found rival, and speak for the server through
 * Network. Nearly everything takes several frames, so Until waits for the view or window that
 * marks the next state.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The ways into a battle and out of it, and what drives it in between.</summary>
public sealed class BattleViewTests : PlayedBattleTest
{
    public BattleViewTests() => AwaitHand(1 / 20.0);

    /// <summary>
    /// Read from the battle in view at the moment, so the value belongs to another battle once the
    /// view changes.
    /// </summary>
    static int Tick => Battle.AIInst.CurrentTick;

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    public void The_bot_waits_while_the_player_is_asked_whether_to_leave(Key no)
    {
        Assert.False(Window.MayQuit!());
        // One frame lets the question take hold before the tick is noted.
        Frames(1);
        var tick = Tick;
        Frames(50);
        Assert.Equal(tick, Tick);
        Feed(InputEvent.Press(no), InputEvent.Release(no));
        Frames(10);
        Assert.Null(Scene.First<UIFormMessageBox>());
        // Ten frames at about two ticks each: the battle goes on at its usual pace and does not
        // catch up on the 50 frames it stood still.
        Assert.InRange(Tick - tick, 19, 22);
    }

    [Fact]
    public void Commands_open_popups_at_home_and_press_its_buttons()
    {
        Battle.ToBuilder();
        Until(() => Scene.First<UIFormCentralMonitors>()?.IsIdleState() == true);
        Order("invoke_tool_method_no_prms", ("method", "Destroy"), ("gui_handler", true));
        Order("invoke_tool_method_no_prms", ("method", "open_popup"), ("gui_handler", true));
        Until(() => Scene.First<UIFormPopup>()?.IsIdleState() == true);
        Order("push_form_button", ("form_name", "UIFormMissing"), ("widget_name", "Battle"));
        Frames(2);
        // An order for a window that does not exist must leave the open popup alone.
        Assert.NotNull(Scene.First<UIFormPopup>());
        Order("push_form_button", ("form_name", "UIFormCentralMonitors"), ("widget_name", "BattleButton"));
        Until(() => App.get.VorrakMapView is { Initialized: true });
        // The button was pressed behind the popup, and the way into battle has to take the popup
        // along.
        Assert.Null(Scene.First<UIFormPopup>());

        static void Order(string operation, params (string Name, object Value)[] parameters) =>
            RulesContext.Client.Modifiers.Call(operation, new(parameters.Select(p => KeyValuePair.Create(p.Name, (object?)p.Value))), [], []);
    }

    [Fact]
    public void Escape_closes_the_window_in_front_and_leaves_the_lobby()
    {
        Battle.ToBuilder();
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true, ActiveTool: not null });
        LibModel.Instance.Set("user", "tutor", "completed", 1);
        var lobby = App.get.VorrakBuilderMapView!.ActiveTool!;
        lobby.Open(new WindowTool());
        // Behind the curtain and on the way no key is heard.
        Until(() => Scene.First<UIFormUniversal>()?.IsIdleState() == true && Scene.First<UIFormFadeInFadeOut>() is not { IsDrawn: true }
            && !App.get.IsInterfaceLocked);
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
        Until(() => Scene.First<UIFormUniversal>() == null);
        // The one key closed the window only; it must not also reach the lobby and raise its
        // question.
        Assert.Equal((null, null), (lobby.ChildTool, Scene.First<UIFormMessageBox>()));
    }

    [Fact]
    public void A_script_that_gives_up_says_why_and_leads_home()
    {
        Battle.BattleProcessorInst.ErrorFromLua("ds_no");
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true });
        // The script gives a key, ds_no, and the player reads its text.
        Assert.Equal("No", Scene.First<UITextMessage>()!.MessageText.text);
    }

    [Fact]
    public void Each_way_leads_into_its_own_battle_whatever_came_before_or_never_came()
    {
        // The options are taken while the first battle is still in view, since the ways below
        // replace it.
        var replay = new SyncData.Replay { battle_options = Battle.GetBattleOptions(), total_battle_length = 100 };
        // The expected values are lesson, bot and replay. Each way follows another kind of battle,
        // so a lesson or bot left over from the one before would show.
        Assert.Equal((1, true, false), After(() => App.get.Enter(new() { IsOffline = true, Lesson = 1 })));
        Assert.Equal((0, false, true), After(() => ReplayHelper.instance.PlayReplay(replay)));
        Assert.Equal((0, false, false), After(() => App.get.EnterVorrakBattle(scan: false)));
        // The battle of the server has no rival yet, so it is open but not started.
        Assert.False(Battle.BattleStarted);
        GoHome();
        App.get.Enter(new() { IsOffline = true, Lesson = 2 });
        // Two frames later the lesson is abandoned, wherever its loading stands. Its number 2 must
        // not reach the next battle, which expects 0.
        Frames(2);
        GoHome();
        Assert.Equal((0, true, false), After(() => App.get.EnterVorrakBattleOffline()));

        static (int Lesson, bool HasBot, bool IsReplay) After(Action way)
        {
            // The view before is kept because it may be initialized too; only a different one
            // proves that the way led somewhere.
            var before = App.get.VorrakMapView;
            way();
            Until(() => App.get.VorrakMapView is { Initialized: true } view && view != before);
            Frames(5);
            return (Battle.BattleProcessorInst.LessonCode, Battle.Bot != null, Battle.ReplayMode);
        }

        static void GoHome()
        {
            App.get.ToBuilder();
            Until(() => App.get.VorrakBuilderMapView is { Initialized: true });
        }
    }

    [Fact]
    public void A_world_that_comes_during_a_battle_of_the_server_waits_for_its_end()
    {
        BeginBattleOfServer();
        var (fought, model) = (Battle, LibModel.Instance);
        var before = model.our_world;
        Answer();
        // Neither the view nor the world may change while the fight goes on, or the battle would
        // lose the ground it stands on.
        Assert.Equal((fought, before), (App.get.VorrakMapView, model.our_world));

        fought.ProcessEndBattle(fought.AIInst.CurrentTick);
        Answer();
        // The same kind of answer, given after the end, is taken over and leads to the lobby.
        Assert.NotSame(before, model.our_world);
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true });
        // There is nobody to ask.
        Forgive("VorrakSync");

        // Plays the server's reply to a request, with a complete world, and leaves two frames for
        // its effects.
        static void Answer()
        {
            Network.Requests.ServerResponse!(new()
            {
                system = new() { name = "Marlow" },
                world = StartingWorld.Make(RulesContext.Client.Config, seed: 2, "practised"),
            }, QueueStatus.Completed);
            Frames(2);
        }
    }

    [Fact]
    public void A_result_stays_when_its_room_has_closed()
    {
        BeginBattleOfServer();
        var fought = Battle;
        fought.ProcessEndBattle(fought.AIInst.CurrentTick);
        // The error arrives after the fight is decided, so the finished battle and its result stay
        // in view.
        Network.Connection.TellCommand(LinkCommands.BATTLE_ERROR_SYNC, new() { ["battle_id"] = 1, ["error"] = "not in this battle" });
        Frames(2);
        Assert.Same(fought, App.get.VorrakMapView);
        Forgive("VorrakSync");
    }

    [Fact]
    public void A_rival_who_comes_when_the_player_has_given_up_finds_nobody()
    {
        // The description copies the options of the battle in view, so it is made before entering
        // replaces that battle.
        var found = BattleOfServer();
        Assert.True(App.get.EnterVorrakBattle(scan: false));
        Until(() => App.get.VorrakMapView is { IsOnline: true, Initialized: true });
        ((MainVorrakTool)Battle.ActiveTool!).EndBattleClickedHandler();
        // The rival is delivered after the player ended the search, and this late start must be
        // ignored.
        Battle.BattleManager.InitBattleWithChanges(found);
        Assert.False(Battle.BattleStarted);
    }

    [Fact]
    public void The_islands_own_lights_stand_until_the_rival_comes_and_both_Captains_when_the_field_is_seen_again()
    {
        var found = BattleOfServer();
        Assert.True(App.get.EnterVorrakBattle(scan: false));
        // A fully dark shadow means the search window is completely there, which is the moment to
        // look at the island behind it.
        Until(() => Scene.First<UIFormVorrakBattleStart>() is { BackShadow.Alpha: 1 });
        Assert.True(IslandHasItsLights());
        // Nobody has seen such Captains today.
        ArenaObjectsPool.get.Clear();
        Battle.BattleManager.InitBattleWithChanges(found);
        Until(() => Scene.First<UIFormVorrakBattleStart>() == null);
        Assert.False(IslandHasItsLights());
        // With the pool emptied above, the Captains' views cannot come from earlier battles and
        // have to be made for this one.
        Assert.All(Battle.AIInst.MainTowers, static captain => Assert.NotNull(Battle.MainRendererInst!.GetArenaViewControllerBaseByActor(captain)));
        // There is nobody to ask.
        Forgive("VorrakSync");

        static bool IslandHasItsLights() => SceneRenderMgr.instance.GetLevelManager()!.NonBattleArenaItemsGroup!.Active;
    }

    static onBattleChangedStruct BattleOfServer() => new()
    {
        status = EBattleStatus.BATTLE_STARTED,
        blue_name = UserInfo.Instance.userName,
        red_name = "Rival",
        battle_options = Battle.GetBattleOptions(),
    };

    static void BeginBattleOfServer()
    {
        // The battle is registered before entering, so the client walks into one that is already
        // running and needs no search.
        Network.Connection.Battles.CurrentBattle = BattleOfServer();
        Assert.True(App.get.EnterVorrakBattle(scan: false));
        Until(() => App.get.VorrakMapView is { IsOnline: true, BattleStarted: true });
    }

    [Fact]
    public void A_battle_of_the_server_follows_its_clock_and_its_word()
    {
        const double TicksPerFrame = 2;
        // Counts the ticks the imitated server has reached, two for each frame.
        var server = 0.0;
        BeginBattleOfServer();
        Serve(30);
        Window.Pause(true);
        // The server goes on for 200 ticks while the window is paused.
        Serve(100);
        Window.Pause(false);
        Serve(1);
        // A single frame after the pause the server is at 262, from 131 frames of two ticks, and
        // the client must already be within 3 of it.
        Assert.InRange(Tick - server, -3, 3);
        Serve(20);
        Assert.InRange(Tick - server, -3, 3);

        Network.Connection.TellForceLeave(1, "", error: false);
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true });
        // There is nobody to ask.
        Forgive("VorrakSync");

        void Serve(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                server += TicksPerFrame;
                // Each frame brings the server's tick, which is what the client has to follow.
                Network.Connection.TellCommand(LinkCommands.OK, new() { ["t"] = (long)server, ["n"] = 0 });
                Frames(1);
            }
        }
    }

    [Fact]
    public void The_server_waits_for_the_answer_as_well_when_the_window_was_minimised()
    {
        BeginBattleOfServer();
        // There is nobody to ask; from here on no word may go there.
        Forgive("VorrakSync");
        Window.Pause(true);
        // The question is asked while the window is paused, so both reasons to wait overlap, and
        // only one of them ends below.
        Assert.False(Window.MayQuit!());
        Frames(3);
        Window.Pause(false);
        Frames(3);
    }

    /// <summary>It also shows that steps back leave no trace, since the replay takes none.</summary>
    [Fact]
    public void A_battle_full_of_lags_is_played_back_to_the_same_state()
    {
        const int Length = 900;
        var training = Battle;
        App.get.Enter(new() { IsOffline = true, SimulatesLags = true, Chance = new(1) });
        // The training battle has started as well, so it must be ruled out by reference.
        Until(() => App.get.VorrakMapView is { BattleStarted: true } view && view != training);
        var (fought, stepsBack) = (Battle, 0);
        fought.StateRestored.Subscribe(() => stepsBack++);
        var hash = HashAt(Length);
        // Without a step back and without actions the comparison below would prove nothing, so
        // both are required.
        Assert.NotEqual(0, stepsBack);
        Assert.NotEmpty(fought.BattleManager.ActionsManager.RawActions);

        ReplayHelper.get.PlayReplay(new SyncData.Replay
        {
            battle_options = fought.GetBattleOptions(),
            action_log = [.. fought.BattleManager.ActionsManager.RawActions],
            total_battle_length = Length,
        });
        Until(() => App.get.VorrakMapView is { ReplayMode: true, BattleStarted: true });
        // The replay reaches the same state at tick 900 from the recorded actions alone, with no
        // lags simulated.
        Assert.Equal((hash, false), (HashAt(Length), Battle.Kind.SimulatesLags));
        Assert.IsType<ArenaReplayTool>(Battle.ActiveTool);

        static ulong? HashAt(int tick)
        {
            var (battle, hash) = (Battle.BattleProcessorInst, (ulong?)null);
            // One frame may run several ticks, so the hash is caught in the tick's own event and
            // kept while later ticks pass. If a step back leads over the wanted tick again, the
            // newer hash replaces the older.
            battle.TickDone += () => hash = battle.AIInst.CurrentTick == tick ? battle.Hash() : hash;
            Until(() => hash != null, 1 / 20.0);
            return hash;
        }
    }

    /// <summary>
    /// The smallest tool that owns a window, so the Escape test depends on no real window's
    /// behaviour.
    /// </summary>
    sealed class WindowTool : ToolBase
    {
        public WindowTool() : base(null) => HasWindow<UIWindowExample>((_, _) => { });
    }
}
