/*
 * Plays the whole game against a server started for the test, from the lobby through the Hangar,
 * the map and battles, with restarts, pauses and lost connections. The tests act through buttons,
 * handlers and App.get, then use Await to run frames until the scene or the network has reached a
 * state. The server answers in real time while the game's clock advances by the given frame
 * length, so small frames are used where the two must stay close together. Fixed counts of frames
 * serve where game time itself matters.
 */
using System.Reflection;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The game as it starts for a player: its own server, the player's world, the lobby.</summary>
public sealed class StartTests : StartedGameTest
{
    [Fact]
    public void What_never_reached_the_server_is_done_once_after_the_next_start()
    {
        StartGame();
        // With the line cut first, both actions change only the local model, and SendActions
        // cannot deliver them.
        Network.Connection.ForceDisconnectOnQuit();
        Assert.True(new VorrakCopyDeckAction(Rules, 1, 4).ExecuteAction(showMessage: false));
        MapView.SendActions(true);
        Assert.True(new VorrakActivateDeckAction(Rules, 4).ExecuteAction(showMessage: false));
        MapView.SendActions(true);
        // Read after both actions but before the server has seen them, so they must still show up
        // as growth after the next start. That is why the range below begins at 2.
        var before = Rules.Model.Get("user", "other", "last_command_counter");
        Network.End();

        StartGame();
        Assert.Equal(4, Rules.Model.Get("user", "stats", "active_deck_id"));
        // The lobby's own commands come on top, one for each quest that begins.
        Assert.InRange(Rules.Model.Get("user", "other", "last_command_counter") - before, 2, 24);
    }

    [Fact]
    public void The_deck_that_is_shown_when_the_game_ends_goes_to_the_next_battle()
    {
        StartGame();
        Assert.True(new VorrakCopyDeckAction(Rules, 1, 2).ExecuteAction(showMessage: false));
        MapView.SendActions(true);
        LeaveBridge(toMap: false);
        Await(static () => Scene.First<UIFormCardsDeck>()?.IsIdleState() == true, 0.05);
        Frames(60);
        // The index counts from 0, so this button chooses preset 2, the one expected after the
        // next start.
        Click(Scene.First<UICardsDeckWidget>()!.ChoosePresetButtons[1].Object);
        App.get.QuitNow();
        // QuitNow does not end the game at once. The next start has to wait until the window may
        // close, or the choice just clicked might not have been handed over.
        Await(static () => Window.MayQuit!());
        StartGame();
        Assert.Equal(2, PresetManager.Instance.GetSelectedOrActivePreset());
    }

    /// <summary>The server may have to tell of two evenings at once, and one answer closes all popups.</summary>
    [Fact]
    public void The_player_reads_one_news_after_the_other()
    {
        StartGame();
        string[] news = ["ds_yes", "ds_no"];
        // Both notices arrive before a single frame runs, so the second has to wait behind the
        // first instead of lying over it.
        foreach (var text in news)
            App.get.SmartfoxInGameNoticeHandle(priority: 0, text, stays: true);
        foreach (var text in news)
        {
            Await(() => Scene.First<UIFormPopup>() is { } popup && popup.IsIdleState() && popup.MessageTextSprite.text == L10N.GetLocalizedL10NInfo(text), 0.05);
            // Closes the popup in front only; the next round of the loop then waits for the other
            // text.
            Scene.First<UIFormPopup>()!.BottomButtonClicked();
        }
        Await(static () => Scene.First<UIFormPopup>() == null, 0.05);
    }

    [Fact]
    public void Starting_anew_ten_times_leaves_nothing_behind()
    {
        StartGame();
        // What the lobby fetches while nothing else happens comes once.
        Await(static () => AssetBundlesMap.Instance.bundles.TrueForAll(static bundle => AssetBundlesManager.get.IsBundleCached(bundle.name)), 0.05);
        Again();
        // Counted after one restart and not after the first start, so what the first restart adds
        // for good does not matter, only growth from one restart to the next.
        var (objects, listeners) = (Count(), Listeners());
        for (var i = 0; i < 10; i++)
            Again();
        // The comparison is exact: a single object or listener left behind by each restart would
        // show up as ten too many.
        Assert.Equal((objects, listeners), (Count(), Listeners()));

        void Again()
        {
            App.get.RestartApp(false);
            Frames(2);
            // The old view must be gone before the lobby is awaited, or the wait could end with
            // the lobby from before the restart.
            Assert.Null(App.get.GetCurrentMapView());
            AwaitLobby();
            // Who waits for an answer listens for it.
            Await(static () => !Network.Requests.HasWaitingRoutes, 0.01);
        }
    }

    /// <summary>
    /// Neither a long absence nor a lost line is enough alone: only the two together make the game
    /// begin anew.
    /// </summary>
    [Theory]
    [InlineData(5, false, false)]
    [InlineData(5, true, false)]
    [InlineData(60, false, false)]
    [InlineData(60, true, true)]
    public void A_window_that_was_away_goes_on_unless_the_line_was_lost_for_long(int seconds, bool isLost, bool beginsAnew)
    {
        StartGame();
        // Kept to compare by reference: the same object later means that the game went on,
        // anything else that it began anew.
        var lobby = App.get.VorrakBuilderMapView;
        // The absence counts from the server's last answer, and the lobby may have come long after that.
        Network.Requests.SendAllRequestsImmediately(sendEmpty: true);
        Await(static () => Network.Requests.Silence < 1, 0.01);
        Window.Pause(true);
        Await(static () => !Network.Requests.HasWaitingRoutes, 0.01);
        if (isLost)
        {
            Network.Connection.Reconnect();
            Network.Connection.ForceDisconnectOnQuit();
        }
        for (var second = 0; second < seconds; second++)
        {
            // Ten frames of a tenth of a second make one second of absence.
            Frames(10);
            // The seconds here are shorter than the server's: it gets the time to answer.
            if (!isLost)
                Await(static () => Network.Connection.Pinger.TimeSinceLastPongMilliseconds < 2000, 0.001);
        }
        Window.Pause(false);
        Frames(5);
        Assert.Equal(beginsAnew, App.get.GetCurrentMapView() != lobby);
        // The line was cut by hand, so it is opened again by hand before the lobby is awaited.
        if (isLost)
            Network.Connection.Begin();
        AwaitLobby();
        Await(static () => Network.Connection.SfStateMachingInOkState && Network.Requests.actionQueueCount == 0);
    }

    [Fact]
    public void Whoever_looks_away_while_an_opponent_is_sought_does_not_lose_the_search()
    {
        // With an hour's wait the server brings no opponent during the test, so the search is
        // still running when the window comes back.
        using var server = StartGameOn(folder => Settle(new(folder)) with { OpponentWait = TimeSpan.FromHours(1) });
        ChooseName();
        Click(Scene.First<UIFormCentralMonitors>()!.BattleButton.Object);
        AwaitBattle();
        Await(static () => App.get.VorrakMapView is { Initialized: true }, 0.01);
        var battle = App.get.VorrakMapView;
        Window.Pause(true);
        Frames(5);
        Window.Pause(false);
        // Whatever was asked has its answer when the next one comes.
        Frames(2, 0.01);
        HearOut();
        // The same view as before the pause, so the search went on and was not begun again.
        Assert.Same(battle, App.get.GetCurrentMapView());
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void Whoever_is_in_the_Hangar_or_at_the_map_when_a_battle_begins_gets_there(bool isAtMap, bool hasArrived)
    {
        StartGame();
        LeaveBridge(isAtMap);
        // Only one of the two forms is there, depending on where the player went. Without this
        // wait the battle begins while the way there is still under way.
        if (hasArrived)
            Await(static () => (Scene.First<UIFormCardsDeck>() as UIForm ?? Scene.First<UIFormSelectedArenaInfo>())?.IsIdleState() == true, 0.05);
        // Calls the handler directly, as if the server had announced the room, so the moment can
        // be chosen exactly.
        App.get.SmartfoxBattleRoomJoinedHandler("battle_1", 1);
        Await(static () => App.get is { VorrakMapView.Initialized: true, IsInterfaceLocked: false }, 0.05);
        Assert.True(SceneRenderMgr.instance.MainSceneLevelActive);
        Assert.Null(Scene.First<UIFormCentralMonitors>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_the_Bridge_before_the_camera_is_there_can_come_back(bool isAtMap)
    {
        StartGame();
        App.get.ToBuilder();
        // Catches the short time in which the tool is there but the view is not yet initialized.
        // The frames are small so that this state is not stepped over.
        Await(static () => App.get.VorrakBuilderMapView is { Initialized: false, ActiveTool: MainVorrakBuilderTool }, 0.01);
        LeaveBridge(isAtMap);
        Await(static () => Scene.First<UIFormBackButton>()?.IsIdleState() == true, 0.01);
        // The view finished setting itself up although the player had already left it.
        Assert.True(App.get.VorrakBuilderMapView!.Initialized);
    }

    [Fact]
    public void Practice_leads_back_to_the_Hangar_and_from_there_to_the_Bridge()
    {
        StartGame();
        LeaveBridge(toMap: false);
        Await(DeckIsThere, 0.05);
        Click(Scene.First<UIFormCardsDeck>()!.Contents.Get<UICardsDeckWidget>()!.FightOfflineButton.Object);
        Await(static () => App.get.VorrakMapView is { BattleStarted: true }, 0.05);
        App.get.VorrakMapView!.ToBuilder();
        Await(DeckIsThere, 0.05);
        // The deck can be ready while the fade still covers it, so the back key is pressed only
        // once no fade is drawn. A missing form counts as not drawn.
        Await(static () => Scene.First<UIFormFadeInFadeOut>() is not { IsDrawn: true }, 0.05);
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
        Await(static () => Scene.First<UIFormCentralMonitors>()?.IsIdleState() == true, 0.05);
        Await(static () => ArenaLobbyMgr.instance is { IsVisible: true, Cockpit.CockpitCameraCtr.IsAtHome: true }, 0.05);

        // The scene, the lock on the interface and the form become ready separately, so all three
        // are checked before anything is clicked.
        static bool DeckIsThere() =>
            ArenaHangarMgr.instance.HangarActive && !App.get.IsInterfaceLocked && Scene.First<UIFormCardsDeck>()?.IsIdleState() == true;
    }

    [Fact]
    public void Whoever_finds_no_opponent_is_told_so_at_home()
    {
        using var server = StartGameOn(folder => Settle(new(folder)) with { OpponentWait = TimeSpan.FromHours(1) });
        ChooseName();

        // A shorter search than a player's. Frames must not run far ahead of the server, which lives in real time.
        const double Frame = 0.01, Pause = 0.5;
        (Rules.Config.Constants.rescan_interval_new, Rules.Config.Constants.final_rescan_before_leave_time) = (1, 30);
        List<double> looks = [];
        App.get.ScanRetry.Subscribe(_ => looks.Add(Clock.RealNow));
        Click(Scene.First<UIFormCentralMonitors>()!.BattleButton.Object);
        AwaitBattle();
        Await(() => looks.Count == 9, Frame);
        Assert.All(looks.Zip(looks.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.99, 1.1));
        Await(() => App.get.VorrakBuilderMapView != null, Frame);
        // After the last look the game waits at least half a second before it goes home, and at
        // most one second longer than that.
        Assert.InRange(Clock.RealNow - looks[^1], Pause, Pause + 1);
        Assert.Equal(GlobalConstants.DialogStrings.OpponentNotFound, Scene.First<UITextMessage>()!.MessageText.text);
        Await(() => App.get.VorrakBuilderMapView is { Initialized: true }, Frame);
        // Leaves room for a look that comes too late; the count must stay at nine once the player
        // is home.
        Idle(20);
        Assert.Equal(9, looks.Count);
    }

    [Fact]
    public void Whoever_sought_an_opponent_when_the_server_went_is_on_the_Bridge_when_it_comes_back()
    {
        // Filled in by the second lambda, which StartGameOn calls with the server's address. The
        // game then connects through this line, and the test can break it.
        ShakyLine? line = null;
        using var server = StartGameOn(folder => Settle(new(folder)) with { OpponentWait = TimeSpan.FromHours(1) },
            address => (line = new(address)).Address);
        ChooseName();
        Click(Scene.First<UIFormCentralMonitors>()!.BattleButton.Object);
        AwaitBattle();
        Await(static () => App.get is { IsScanning: true, VorrakMapView.Initialized: true }, 0.01);
        // Set before the cut, or the game could connect again at once and never show the popup.
        line!.LeadsNowhere = true;
        line.Cut();
        Await(static () => Scene.First<UIFormPopup>()?.IsIdleState() == true, 0.01);
        // Nor does a rival come for him there.
        Assert.False(Network.Requests.HasActionWithNameInQueue("vorrak_rescan"));
        line.LeadsNowhere = false;
        // Nothing is clicked here: the way back to the lobby and the end of the popup must come by
        // themselves once the line works.
        AwaitLobby();
        Assert.Null(Scene.First<UIFormPopup>());
        line.Dispose();
    }

    [Fact]
    public void A_server_that_fails_is_asked_less_and_less_often_until_the_player_decides()
    {
        StartGame();
        List<double> asked = [];
        // Every request for the world is answered at once with a failure, so the times in asked
        // show only how long the game waits between tries.
        var stop = Network.Requests.WaitingForWorld.Subscribe(Fail);
        App.get.Synchronize(false);
        Await(() => Scene.First<UIFormPopup>()?.IsIdleState() == true, 0.05);
        // Four tries with gaps of about 1, 2 and 3 seconds, and then the popup leaves the decision
        // to the player.
        Assert.Equal([1, 2, 3], asked.Zip(asked.Skip(1), (one, next) => Math.Round(next - one)));

        // Ends the failures before the click, so that the next try gets a real answer.
        stop();
        Click(Scene.First<UIFormPopup>()!.ButtonBottom.Object);
        AwaitLobby();
        Assert.Null(Scene.First<UIFormPopup>());

        void Fail()
        {
            asked.Add(Clock.RealNow);
            Network.Requests.ServerResponse!(null, QueueStatus.Failed);
        }
    }

    [Fact]
    public void A_gamepad_alone_leads_from_the_lobby_into_a_battle()
    {
        StartGame();
        ChooseName();
        // Navigation is off until a pad button is used. The first press switches it on and aims at
        // the battle button, and the second presses that button.
        Assert.False(Navigation.NavigationIsOn());
        Feed(InputEvent.Press(PadButton.Down), InputEvent.Release(PadButton.Down));
        Assert.Equal(Scene.First<UIFormCentralMonitors>()!.BattleButton.Object, Navigation.get.Target?.Object);
        Feed(InputEvent.Press(PadButton.South), InputEvent.Release(PadButton.South));
        AwaitBattle();
    }

    [Fact]
    public void A_new_level_is_celebrated_once_after_the_winnings_have_come_home()
    {
        StartGame();
        // Keeps the state before the winnings, so that the rise to 150 minerals has something to
        // be animated from.
        ResourcesTool.SaveResourcesState();
        App.get.ToBuilder();
        Rules.Model.Set("user", "stats", "minerals", 150);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Await(() => ResourcesTool.RewardAnimating, 0.05);
        // Both levels arrive while the winnings are still flying, and they must lead to one
        // celebration that shows the 3.
        for (var level = 2; level <= 3; level++)
        {
            Rules.Model.Set("user", "stats", "level", level);
            Rules.Model.Commit(clear: true, saveChangesToApply: true);
            Rules.Model.NotifyAboutAllChanges();
        }
        while (ResourcesTool.RewardAnimating)
        {
            // Checked in each frame of the animation, so a form that came too early is caught even
            // if it went away again.
            Assert.Null(Scene.First<UIFormLevelUP>());
            Frames(1, 0.05);
        }
        Frames(20);
        Assert.Equal(("150", "3"), (Scene.First<UIFormResources>()!.MineralsCounter.Counter.text, Scene.First<UIFormLevelUP>()!.LevelText.text));
        // Closes the celebration; the frames after it leave time for a second one, for level 2,
        // which must not come.
        App.get.VorrakBuilderMapView!.ActiveTool!.RemoveChildTool();
        Frames(20);
        Assert.Null(Scene.First<UIFormLevelUP>());
    }

    /// <summary>How many hear what lives as long as the program.</summary>
    static int Listeners() =>
        ((object[])[App.get, LibModel.Instance, Network.Connection, Network.Requests, Rules.Processor, Rules.Processor.ActionFilter]).Sum(told =>
        Hierarchy(told.GetType())
            .SelectMany(type => type.GetFields(
                BindingFlags.Instance | BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly))
            .Sum(field => field.GetValue(told) is Delegate all ? all.GetInvocationList().Length : 0));

    /// <summary>
    /// Reflection on a derived type does not return the private fields of its base classes, where
    /// the delegates behind events live. So Listeners looks at each level by itself, and
    /// DeclaredOnly keeps inherited fields from being counted twice.
    /// </summary>
    static IEnumerable<Type> Hierarchy(Type? type)
    {
        for (; type != null; type = type.BaseType)
            yield return type;
    }

    static int Count() => Scene.Roots.Sum(Below);

    /// <summary>
    /// Counts the object itself as well: a leaf gives 1, a parent with two leaves 3.
    /// </summary>
    static int Below(SceneObject top) => 1 + top.Children.Sum(Below);

    /// <summary>
    /// Works only while the Bridge has its main tool, since the doors belong to it. It returns
    /// before the change of place is over, so callers that need the new place have to wait for its
    /// form.
    /// </summary>
    static void LeaveBridge(bool toMap)
    {
        var doors = MainVorrakBuilderTool.TryGetMainVorrakBuilderTool()!.Doors;
        if (toMap)
            doors.MapClickHandler();
        else
            doors.HangarClickHandler();
    }
}
