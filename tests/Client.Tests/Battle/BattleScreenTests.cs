/*
 * Runs played battles and looks at what input, scripts and the end of a battle do to the forms,
 * the clock and the camera. A test first waits for the battle or the hand with
 * AwaitBattleWithIdleBot, AwaitHand or Until, because forms come some frames after they are asked
 * for. Then it acts by input events, by direct calls or by a script given to Run, and waits again
 * before it compares. Settings that shape a battle, such as the side or the state of the tutorial,
 * are made before that battle is entered.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What scripts, the world and the end of a battle do to its screen.</summary>
public sealed class BattleScreenTests : PlayedBattleTest
{
    const int Deckhands = 150009;

    /// <summary>
    /// Asks the battle anew at each use, so no actor is kept from an earlier state of it. Without a
    /// main actor on side b, reading a member of the result throws.
    /// </summary>
    static Actor Captain => Battle.AIInst.MainActor((int)ActorSide.b)!;

    [Fact]
    public void The_player_wakes_the_Captain_moves_him_and_plays_his_trick()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        OurCards.Init(10, 10, 56, -1, -1);
        Until(() => Hand.HeroActivateWidget.Works, .05);

        // The second click comes before the command, and costs nothing.
        Click(Hand.HeroActivateWidget.Object);
        Click(Hand.HeroActivateWidget.Object);
        // Waking him costs 8 of the 10 points. Had the second click been charged too, fewer than 2
        // would be left.
        Assert.Equal(2, OurCards.EnergyMgr.EffectiveEnergy);
        Until(() => Screen.CardHeroMoveAvailable() && !Hand.CardHeroMove.IsFlying, .05);

        // Ground that opens is shown for a moment, though his card is always chosen now.
        var border = SceneRenderMgr.instance.GetBorderViewController()!;
        // Only the listeners are told; no tower falls. That is enough to make the border show.
        Battle.TowerDestroyed.Tell([]);
        Assert.True(border.BorderFull.Active);
        Until(() => !border.BorderFull.Active);

        // A click on the bare field does not send him off.
        var home = Captain.Position;
        Frames(40);
        Click(Seen(12.5f, 9.5f));
        Frames(10);
        Assert.Equal(home, Captain.Position);

        // His card does, and so does a drag that begins on him.
        Drag(Hand.CardHeroMove, Seen(8.5f, 9.5f));
        Feed(InputEvent.Release(Seen(8.5f, 9.5f)));
        // The battle counts in thousandths of a scene unit: 8.5 becomes 8500. He has arrived when
        // less than 500 away, and both sides are squared because the distance is.
        Until(() => Captain.Position.GetDistanceSquared(new(8500, 9500)) < 500 * 500, .1);
        Frames(20);
        Feed(InputEvent.Press(Seen(8.5f, 9.5f)), InputEvent.Move(Seen(10, 9.5f)), InputEvent.Move(Seen(12.5f, 9.5f)), InputEvent.Release(Seen(12.5f, 9.5f)));
        Until(() => Captain.Position.x > 12000, .1);

        // A click on him, or near him, tells him to stay. The mouse shows it.
        var cell = MovingState.GetPosRoundedTo500(Captain.Position.x, Captain.Position.y);
        // One click on him, one 2.5 units to the side and one 2.5 units further up the field.
        foreach (var (x, z) in new[] { (0f, 0f), (-2.5f, 0f), (0f, 2.5f) })
        {
            var at = Seen(cell.x / 1000f + x, cell.y / 1000f + z);
            Frames(20);
            Click(at);
            Frames(30);
            Assert.Equal(cell, Captain.Position);
            // A small move of the mouse brings the ghost up again. It must stand in his own cell,
            // not under the pointer, since that is where he would stay.
            Feed(InputEvent.Move(at + Vector2.One));
            Assert.Equal(MovingState.GetConvertedVectorFromInt2(cell), Assert.Single(Battle.PlayerGhostsManager!.Groups).LastWorldPos);
        }

        Until(() => Battle.AIInst.CanSetUseAbility((int)ActorSide.b), .1);
        Click(Hand.HeroControlAbilityWidget.Object);
        Until(() => Captain.ActorData.HasShield);

        // The hand is made anew while he is awake, so the new one must find its mode from the
        // battle and not from clicks it never saw.
        Screen.AllowForms();
        Until(() => Hand is { HeroControlMode: UIFormDeployVorrak.HeroModes.HeroActivated });
    }

    [Theory]
    [InlineData(0)] // further than it may run ahead of what is confirmed
    [InlineData(400)] // further than it comes in a frame
    public void After_a_long_way_back_a_battle_comes_to_where_it_was(int confirmed)
    {
        AwaitBattleWithIdleBot();
        // The goal lies 550 ticks ahead. With 400 confirmed, 150 of them are still beyond what is
        // confirmed; with 0 all of them are.
        var goal = Battle.AIInst.CurrentTick + 550;
        Battle.BattleManager.UpdateMaxTick(Battle.AIInst.CurrentTick + confirmed, TickAhead: true);
        Battle.BattleProcessorInst.CatchUpTo(goal);
        Frames(20, Frame);
        // The battle goes on during the 20 frames, so it may be up to 10 ticks past the goal, but
        // never short of it.
        Assert.InRange(Battle.AIInst.CurrentTick, goal, goal + 10);
    }

    [Fact]
    public void A_bots_greeting_rises_over_its_own_tower()
    {
        AwaitHand();
        // The bot greets in its own time, so the test waits until something hangs in the holder
        // for received ones. The holder for the player's own must stay empty.
        Until(static () => Scene.First<UIFormEmoticons>() is { ReceivedEmoticonHolder.Object.Children.Count: > 0 }, .05);
        Assert.Empty(Scene.First<UIFormEmoticons>()!.SelectedEmoticonHolder.Object.Children);
    }

    [Fact]
    public void Scripts_call_the_screen_by_name()
    {
        AwaitHand();
        // With two dollar signs only double braces are filled in from here, and single ones remain
        // tables of the script. Places are given in thousandths, as the battle counts them.
        Run($$"""
            main_tool:DeployBySide({{Deckhands}}, { x = 20500, y = 3500 }, 0, "r", true)
            main_tool.HideBackButton()
            main_tool:SetHeroicDetails()
            assert(main_tool:IsBattleStarted() == true and main_tool:GetCurrentSelectedCardsCount() == 0)
            time_scale_changer_static.ChangeTimeScale(0.5, 0, 0, 0)
            time_scale_changer_static.Stop()
            """);
        Frames(2);
        Assert.Contains(Battle.AIInst.Actors, actor => actor is { Side: ActorSide.r, Properties.ActorCode: 50010 });
        Assert.False(Screen.GetForm<UIFormAttackButtonsVorrak>()!.Root.Active);
        // Merely reading such a name has to fail, before anything is called. UseCard is a method
        // of the screen all the same, so being public there does not offer it to scripts.
        foreach (var name in (string[])["main_tool.Destroy", "main_tool.UseCard", "main_tool.Nonsense", "time_scale_changer_static.End"])
            Assert.Contains("offers scripts no " + name.Split('.')[1], Assert.Throws<ScriptException>(() => Run("return " + name)).Message);
        // The 2 stands where a place is expected. The message must name the method, so that the
        // writer of a script finds the call.
        Assert.Contains("DeployBySide", Assert.Throws<ScriptException>(() => Run("main_tool:DeployBySide(1, 2, 3, 'b', true)")).Message);
    }

    [Fact]
    public void A_script_can_write_a_whole_step_of_dialogs_and_point_at_a_place()
    {
        AwaitHand();
        // The nested table has to arrive as a dialog with its message and place. The converted
        // place goes straight into Highlight, so what one call returns must be fit to be handed to
        // another.
        Run("""
            main_tool:MakeTutorialStep({ StopTime = true, Dialogs = { { Message = "tutorial_msg_6", DialogAnchoredPosition = { x = 0, y = -200 } } } })
            local place = main_tool:InvertWorldVorrakToWorldUIPoisition({ x = 12.5, y = 0, z = 9 })
            assert(place.x ~= 12.5 and place.z)
            main_tool:Highlight(place, { y = 40 })
            """);
        Until(static () => Screen.GetForm<UIFormTutorial>()!.DialogsWidget.Current.Started);
        // StopTime holds the clock at 0, and the -200 shows that the inner table was read too.
        Assert.Equal((0, -200), (Clock.Scale, Screen.GetForm<UIFormTutorial>()!.DialogsWidget.Current.DialogAnchoredPosition.Y));
        Run("main_tool:ResetDialogs()");
        // An unfit field ends the script with its name in the message and is not passed over in
        // silence.
        Assert.Contains("Sound", Assert.Throws<ScriptException>(() => Run("main_tool:MakeTutorialStep({ Sound = 1 })")).Message);
    }

    /// <summary>
    /// The texts are pasted into the script as the last arguments, where card is a local that holds
    /// the code of the second card in the hand.
    /// </summary>
    [Theory]
    [InlineData("true, true", true)]
    [InlineData("true, false, 0, 0, card", true)]
    [InlineData("true, false, 0, 0, 150999", false)] // nobody holds that one, so the battle does not wait for it
    public void A_dialog_that_waits_for_a_card_gives_everything_back_when_it_is_played(string arguments, bool stopsTime)
    {
        AwaitHand();
        // Full energy, so that playing the card below cannot be refused for its price.
        OurCards.EnergyMgr.AddEnergy(EnergyManager.MAX_ENERGY);
        var card = Hand.Card2.Code;
        Run($"local card = {card}; main_tool:ShowHelpDialog('tutorial_msg_6', '', 0, -200, {arguments})");
        Until(static () => Screen.GetForm<UIFormTutorial>()!.DialogsWidget.Current.Started);
        var buttons = Screen.GetForm<UIFormAttackButtonsVorrak>()!;
        // The buttons go away in all three cases, but time stops only when the dialog can be
        // fulfilled.
        Assert.Equal((stopsTime ? 0 : 1, false), (Clock.Scale, buttons.Root.Active));

        Assert.True(Screen.UseCard(8500, 4500, card, 1, Battle.GetOurSide()));
        // In the third case another card than the awaited one is played, so the buttons stay
        // hidden.
        Assert.Equal((1, stopsTime), (Clock.Scale, buttons.Root.Active));
    }

    /// <summary>Every tool makes its forms anew when the lobby's tutorial allows others than before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_is_there_after_all_forms_were_made_anew(bool duringIntroduction)
    {
        // In one case the forms are replaced as soon as the battle has started, without waiting
        // for the first hand.
        if (duringIntroduction)
            Until(() => App.get.VorrakMapView is { BattleStarted: true });
        else
            AwaitHand();
        var before = Hand;
        Screen.AllowForms();
        AwaitHand();
        // Without this, AwaitHand might have been content with the old hand.
        Assert.NotSame(before, Hand);
        Assert.True(Screen.GetForm<UIFormAttackTimerVorrak>() is { Root.Active: true } && Screen.GetForm<UIFormBattleStars>() != null);
    }

    [Fact]
    public void A_battle_goes_on_once_nobody_holds_it_however_that_came()
    {
        AwaitHand();
        // The first hold on time comes from the dialog, the second from the exit window opened
        // over it.
        Run("main_tool:ShowHelpDialog('tutorial_msg_6', 'Continue', 0, -200, true, false)");
        Until(static () => Screen.GetForm<UIFormTutorial>()!.DialogsWidget.Current.Started);
        App.get.ShowExitWindow();
        Screen.AllowForms();
        Frames(30);
        // The dialog went with the old forms, so now the exit window alone keeps the clock at 0.
        // If it gave back the scale that it met when it opened, the battle would stand still for
        // good.
        Assert.Equal(0, Clock.Scale);
        App.get.HideExitWindow();
        Assert.Equal(1, Clock.Scale);
        Assert.True(Screen.GetForm<UIFormAttackButtonsVorrak>()!.Root.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_battle_that_ends_or_is_left_before_its_cards_have_come_lets_everything_else_load(bool isLeft)
    {
        Until(() => App.get.VorrakMapView is { BattleStarted: true });
        // Makes sure that there is a hold to be released; otherwise the last line would prove
        // nothing.
        Assert.True(LoadingHold.IsAny);
        if (isLeft)
            Battle.ToBuilder();
        else
            Battle.ProcessEndBattle(Battle.AIInst.CurrentTick);
        Frames(3);
        Assert.False(LoadingHold.IsAny);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_flight_while_waiting_gives_the_camera_back_where_the_player_sits(bool red)
    {
        DebugTool.PlayForRed = red;
        AwaitHand();
        // Where a place of the field is seen on the screen depends on the camera, so comparing one
        // such place before and after shows whether the camera came back.
        var (camera, before) = (VorrakCamera.get, Seen(10, 4));
        Screen.BeginFlyByBeforeStart(force: true, 1);
        Frames(50);
        // The flight must not stop the battle's time.
        Assert.True(camera.CameraControlledByFlyby && Clock.Scale == 1);
        Assert.NotEqual(before, Seen(10, 4));
        Screen.StopFlyByBeforeStart();
        Frames(10);
        Assert.True(camera is { CameraControlledByFlyby: false, OrthoCamera.Enabled: true });
        Assert.InRange((before - Seen(10, 4)).Length(), 0, .1f);
    }

    /// <summary>The server's part is played by hand.</summary>
    [Fact]
    public void An_opponent_who_is_long_in_coming_ends_the_flight_and_brings_a_league_battle_that_counts_feats()
    {
        AwaitHand();
        var found = OfflineBattle.CreateBattleOptionsForOfflineMode(new());
        found.battle_options.league = new() { card_code = Deckhands };
        (found.battle_options.blue, found.battle_options.red) = (found.battle_options.red, found.battle_options.blue);
        // The sides were just swapped, so blue is now the opponent, and his squad is the one that
        // the start form has to name.
        found.battle_options.blue.squad = new() { name = "Night Owls", league_level = 2, league_num = 7, league_place = 3 };
        (found.blue_name, found.red_name) = (found.battle_options.blue.name, found.battle_options.red.name);
        LeagueExample.Fill(LeagueStatus.Participating);
        LibModel.Instance.our_world!.Map("user")!.Map("tutor")!["completed"] = 1;
        // No opponent is given here, so the form for waiting comes up and the flight begins.
        App.get.EnterVorrakBattle(scan: false);
        Until(() => VorrakCamera.get.CameraControlledByFlyby, .1);
        var form = Screen.GetForm<UIFormVorrakBattleStart>()!;
        Assert.Equal(1, form.ReturnHomeWaitingForOpponentGroup.Alpha);
        Assert.True(form.LeagueInfoGroup.ActiveInTree);
        Assert.EndsWith("Card of the day: Deckhands", form.LeagueInfoText.text);

        // This stands for the server's answer. It has to end the flight, fill in the opponent and
        // start the battle with the player on the red side.
        Battle.BattleManager.InitBattleWithChanges(found);
        Assert.StartsWith("Night Owls", form.EnemyContent.SquadName.text);
        AwaitHand();
        Assert.NotNull(Battle.BattleProcessorInst.Goals);
        Assert.True(VorrakCamera.get is { CameraControlledByFlyby: false, OrthoCamera.Enabled: true });
        // Red has his own half in front.
        Assert.True(Seen(30, 9).Y < Seen(2, 9).Y);
        Assert.False(Screen.GetForm<UIFormAttackButtonsVorrak>()!.BackButton.Works);
        Forgive("Current state: Offline");
    }

    [Fact]
    public void The_result_shows_greyed_what_a_battle_could_have_brought()
    {
        VorrakBattleAction.BattleReward crate = new() { PackCode = 101 }, brass = new() { Resource = new(20, ResourceType.minerals) };
        // Both times the crate comes first although the second list begins with brass, so the
        // order of that list is not kept. What was not won is added as a copy marked Unavailable.
        Assert.Equal([crate with { Unavailable = true }, brass], BattleReporting.WithMissed([brass], [brass, crate]));
        Assert.Equal([crate, brass with { Unavailable = true }], BattleReporting.WithMissed([crate], [brass, crate]));
    }

    [Fact]
    public void A_battle_that_ends_while_a_card_is_held_leaves_nothing_over_its_result()
    {
        AwaitHand();
        // The card is still held when the battle ends, and the release comes only afterwards.
        Drag(Hand.Card1, Seen(10, 4));
        Screen.ShowMessage<UITextMessage>(static message => message.message = "Oil times 3!", 0.5f);
        Battle.ProcessEndBattle(Battle.AIInst.CurrentTick);
        // A tower reported after the end must not bring the border back.
        Battle.TowerDestroyed.Tell([]);
        Feed(InputEvent.Move(Seen(12, 4)), InputEvent.Release(Seen(12, 4)));
        // The check runs at every step of the wait, so the message may not show up even briefly
        // before the result is there.
        Until(() =>
        {
            Assert.Null(Scene.First<UITextMessage>());
            return Screen.ChildTool is VorrakBattleResultTool;
        });
        Assert.Empty(Battle.PlayerGhostsManager!.Groups);
        Assert.Null(Screen.GetForm<UIFormBattleStars>());
        Assert.False(SceneRenderMgr.instance.GetBorderViewController()!.BorderFull.Active);
    }

    [Fact]
    public void The_clock_runs_on_a_machine_that_ends_no_frame_at_a_full_half_second()
    {
        AwaitHand();
        Until(() => Battle.AIInst.CurrentTick % 2 == 1);
        var clock = Scene.First<UIAttackTimer>()!.CounterTimer;
        for (var i = 0; i < 3; i++)
        {
            var before = clock.text;
            // Twelve frames of a tenth make 1.2 seconds, so a clock that tells seconds has to show
            // another text after each round.
            Frames(12, 0.1);
            Assert.NotEqual(before, clock.text);
        }
    }

    [Fact]
    public void A_new_players_first_battle_has_no_clock_and_no_way_back()
    {
        // Has to be written before AwaitHand, as the forms of the battle depend on it.
        LibModel.Instance.our_world!.Map("user")!.Map("tutor")!["completed"] = 0;
        AwaitHand();
        Assert.True(Screen.GetFormProxy<UIFormAttackTimerVorrak>() == null && Screen.GetFormProxy<UIFormAttackButtonsVorrak>() == null);
    }

    /// <summary>
    /// Of five passes the best and the worst go: 40, 30 and 21 make 91, and a third of it is 30.33.
    /// Three passes are too few for that: 9, 5 and 4 make 18, which gives 6.
    /// </summary>
    [Theory]
    [InlineData(new float[] { 50, 40, 30, 21, 10 }, "1% lowest FPS: 30.33\nAvg FPS: 60.67")]
    [InlineData(new float[] { 9, 5, 4 }, "1% lowest FPS: 06.00\nAvg FPS: 12.00")]
    public void The_benchmark_leaves_out_the_worst_and_the_best_of_many_passes(float[] lowest, string expected)
    {
        Assert.Equal("", MainVorrakTool.GetBenchmarkFPSResult());
        (App.get.BenchmarkTool = new()).ShowBenchmark();
        // NextPass goes on to the last pass, also beyond the numbers given. Passes without an
        // entry must not count in the averages, and each average is set to twice its lowest value.
        for (var i = 0; BenchmarkTool.NextPass(); i++)
            if (i < lowest.Length)
                BenchmarkTool.PassesInfo[BenchmarkTool.CurrentPass] = (lowest[i], 2 * lowest[i]);
        var text = MainVorrakTool.GetBenchmarkFPSResult();
        // The benchmark is ended before the comparison, so a wrong text does not leave it running
        // for other tests.
        App.get.BreakBenchmark();
        Assert.Equal(expected, text);
    }

    /// <summary>
    /// Loads the script into the running battle, so there has to be one. Errors in compiling or
    /// running reach the caller as exceptions.
    /// </summary>
    static void Run(string script) => Battle.BattleProcessorInst.Context.Scripts.Load(ScriptHost.Compile(script, "test"));
}
