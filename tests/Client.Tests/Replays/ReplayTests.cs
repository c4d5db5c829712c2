/*
 * Plays made-up replays in the running game and checks the speed of the clock, the caption of the
 * speed button and the arena on the screen. Each test awaits a hand, makes a replay, changes it
 * and gives it to Play, which comes back when the replayed battle has begun and its buttons are
 * there. Buttons and Tick look up the scene and the battle at each use, so they go on working when
 * one battle gives way to another.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A battle that is played back, from the first look to the last.</summary>
public sealed class ReplayTests : PlayedBattleTest
{
    static UIFormReplayButtons Buttons => Scene.First<UIFormReplayButtons>()!;
    static int Tick => Battle.AIInst.CurrentTick;

    [Fact]
    public void It_hurries_to_the_first_card_runs_as_the_player_likes_and_ends_at_rest()
    {
        AwaitHand(1 / 20.0);
        var replay = ReplayExamples.Make(seed: 1, playerIsRed: true);
        // All actions move by the same amount, so the earliest lands on tick 200 and the gaps
        // stay: with first = 40, actions at 40 and 100 go to 200 and 260.
        var first = (int)replay.action_log!.Min(action => action.t);
        // A quiet opening
        replay.action_log = [.. replay.action_log!.Select(action => action with { t = action.t + 200 - first })];
        Play(replay);
        Assert.Equal((4f, "4x", ActorSide.r), (Clock.Scale, Buttons.speedText.text, Battle.GetOurSide()));
        Until(() => Tick > 201, 1 / 20.0);
        Assert.Equal((1f, "1x"), (Clock.Scale, Buttons.speedText.text));

        Buttons.OnPause();
        var (still, speeds) = (Tick, new List<(string, float)>());
        Frames(30);
        Assert.Equal((still, 0f, ""), (Tick, Clock.Scale, Buttons.speedText.text));
        for (var i = 0; i < 5; i++)
        {
            Buttons.OnSpeed();
            speeds.Add((Buttons.speedText.text, Clock.Scale));
        }
        // The first press only ends the pause at 1x; the next ones go round through 2x, 4x and
        // 1/2x.
        Assert.Equal([("1x", 1), ("2x", 2), ("4x", 4), ("1/2x", 0.5f), ("1x", 1)], speeds);

        App.get.ShowExitWindow();
        Buttons.OnSpeed();
        // An open exit window keeps the clock at 0, but the press still counts: the 2x on the
        // button comes into force when the window goes.
        Assert.Equal((0f, "2x"), (Clock.Scale, Buttons.speedText.text));
        App.get.HideExitWindow();
        Assert.Equal(2, Clock.Scale);

        Battle.ProcessEndBattle(Tick);
        Frames(80, 1 / 20.0);
        Assert.Equal(0, Clock.Scale);
        // Kept because the finished battle may match the same pattern as the new one; only the
        // comparison tells them apart.
        var before = Battle;
        Scene.First<UIFormVorrakBattleResult>()!.PlayAgainClicked();
        Until(() => App.get.VorrakMapView is { ReplayMode: true, BattleStarted: true } view && view != before);
        Assert.InRange(Clock.Scale, 1, 4);
        Buttons.OnPause();
        Buttons.OnClose();
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true });
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void It_is_seen_where_it_was_fought_whoever_was_at_home_there()
    {
        const int Fought = 6;
        AwaitHand(1 / 20.0);
        var (arenas, home) = (SceneRenderMgr.instance.GetArenasSelector()!, LibModel.Instance.OurCurrentArena);
        var replay = ReplayExamples.Make(seed: 1);
        (replay.battle_options.arena, replay.battle_options.blue.arena, replay.battle_options.red.arena) = (Fought, home, 2);
        Play(replay);
        Until(() => arenas.LastArena == Fought);
        Battle.ToBuilder();
        Until(() => arenas.LastArena == home);
    }

    static void Play(SyncData.Replay replay)
    {
        ReplayHelper.instance.PlayReplay(replay);
        Until(() => App.get.VorrakMapView is { ReplayMode: true, BattleStarted: true } && Buttons != null);
        Frames(1);
    }
}
