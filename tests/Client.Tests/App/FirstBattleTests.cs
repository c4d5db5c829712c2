/*
 * Plays the tutorial battle from the first start until the player reaches the Bridge, by winning,
 * losing, skipping or quitting. A Pupil does what the current line asks, once per polled frame,
 * and PlayUntil drives it until a condition holds. The tests watch Pupil.Line for progress and
 * read wins and tutor completion from the model at the end. Several start the game a second time
 * to see what the server has kept.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The game of somebody who has never played it, from the first start to the Bridge.</summary>
public sealed class FirstBattleTests : StartedGameTest
{
    /// <summary>
    /// Short frames are used while the lines are being followed, since a line is noticed only when
    /// a frame polls it. Long ones do for the rest of the battle.
    /// </summary>
    const double Frame = 1 / 20.0, LongFrame = 1 / 4.0;

    readonly Pupil pupil = new();

    long begin = MondayMorning.ToUnixTimeMilliseconds();

    // A battle takes minutes, which pass in seconds here: the server's clock has to keep up. The second start comes some minutes later.
    protected override ServerSettings Settle(ServerSettings usual)
    {
        // Adds ten minutes whenever settings are made, so a second start lies later than the
        // first. The clock reads the field at the time of the call, not a copy of it.
        begin += (long)TimeSpan.FromMinutes(10).TotalMilliseconds;
        return usual with { Clock = () => begin + (long)(Clock.RealNow * 1000) };
    }

    static UIFormTutorial Form => Scene.First<UIFormTutorial>()!;

    protected override void AwaitFirstScreen() => Await(static () =>
    {
        // The dark in which the film ends lifts from the field on which the evening begins.
        if (App.get.VorrakMapView is { } battle && Scene.First<UIFormMessages>() is { canvasGroup.Alpha: < 1 })
        {
            Assert.False(SceneRenderMgr.instance.GetLevelManager()!.NonBattleArenaItemsGroup!.Active);
            Assert.All(battle.AIInst.MainTowers, captain => Assert.NotNull(battle.MainRendererInst!.GetArenaViewControllerBaseByActor(captain)));
        }
        return Pupil.Line > 0 || App.get.VorrakBuilderMapView != null;
    }, Frame);

    [Fact]
    public void Whoever_does_what_Marigold_says_wins_and_comes_to_the_Bridge()
    {
        StartGame();
        var completed = 0;
        var stop = App.TutorialCompleted.Subscribe(Count);
        SortedSet<int> heard = [];
        PlayUntil(() =>
        {
            heard.Add(Pupil.Line);
            return Pupil.Line == FirstBattleScript.LastLine;
        }, Frame);
        // Range takes a count, hence the + 1 to include the last line. The sorted set yields its
        // numbers in ascending order, so a line that was skipped shows up as a difference.
        Assert.Equal(Enumerable.Range(0, FirstBattleScript.LastLine + 1), heard);

        PlayUntil(() => App.get.VorrakMapView is { BattleFinished: true }, LongFrame);
        Await(static () => Scene.First<UIFormVorrakBattleResult>() is { BottomButtonsContentAlphaGroup.Interactable: true });
        GoHome();
        Assert.Equal((1, 1, 1), (Rules.Model.Get("user", "stats", "wins"), Rules.Model.Get("user", "tutor", "completed"), completed));
        // Ends the subscription before the second start, so that the counter belongs to the first
        // game alone.
        stop();

        // The server has believed it, and the next start begins on the Bridge.
        Network.End();
        StartGame();
        AwaitLobby();
        Assert.Equal(1, Rules.Model.Get("user", "stats", "wins"));

        void Count() => completed++;
    }

    [Fact]
    public void Whoever_quits_in_the_very_moment_in_which_he_has_won_has_won()
    {
        StartGame();
        PlayUntil(static () => Pupil.Line == FirstBattleScript.LastLine, Frame);
        PlayUntil(static () => App.get.VorrakMapView is { BattleFinished: true }, LongFrame);
        // Quitting comes right after the battle is seen as finished, without a visit to the result
        // form. The win can then be found at the next start only if it reached the server before
        // MayQuit allowed the end.
        App.get.QuitNow();
        Await(static () => Window.MayQuit!());

        StartGame();
        AwaitLobby();
        Assert.Equal(1, Rules.Model.Get("user", "stats", "wins"));
    }

    [Fact]
    public void Whoever_clicks_at_random_can_skip_it_at_any_time()
    {
        StartGame();
        for (var i = 0; i < 400; i++)
            Click(SomePlace());
        // Marigold comes to whatever she waits for.
        Frames(60);
        Assert.True(App.get.VorrakMapView is { BattleFinished: false });

        // Taken before the question opens, because Skip finds the clock at 0 while it is shown.
        // Escape has to bring back this pace, not simply 1.
        var (line, pace) = (Pupil.Line, Clock.Scale);
        // The back key leads nowhere on this evening, but it does take that back.
        Skip(static _ => Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape)));
        Assert.Equal((line, pace), (Pupil.Line, Clock.Scale));
        // Marigold, who holds the keys otherwise, lets them answer.
        Skip(static _ => Feed(InputEvent.Press(Key.Enter), InputEvent.Release(Key.Enter)));
        AwaitLobby();
        // Skipping counts as completing the tutorial but not as a win, and the clock runs at its
        // normal pace again.
        Assert.Equal((1f, 1, 0), (Clock.Scale, Rules.Model.Get("user", "tutor", "completed"), Rules.Model.Get("user", "stats", "wins")));
    }

    [Fact]
    public void Hasty_clicks_and_bad_drops_leave_a_way_on_and_a_lost_battle_ends_on_the_Bridge_too()
    {
        StartGame();
        HashSet<int> heard = [];
        // Add is true only the first time a line is met, so each line gets at most eight random
        // drags and clicks, and fewer if one of them moves the tutorial on. Afterwards the pupil
        // alone has to find the way.
        PlayUntil(() =>
        {
            var line = Pupil.Line;
            if (heard.Add(line))
                // A click that comes too late would end the last line unheard.
                for (var i = 0; i < 8 && Pupil.Line == line; i++)
                {
                    var (from, to) = (SomePlace(), SomePlace());
                    Feed(InputEvent.Press(from), InputEvent.Move(Vector2.Lerp(from, to, .5f)), InputEvent.Move(to), InputEvent.Release(to));
                    Click(SomePlace());
                }
            // Asks whether the last line was ever met, as the clicks above may already have moved
            // past it in this same call.
            return heard.Contains(FirstBattleScript.LastLine);
        }, Frame);

        // A main star for side b ends the battle as a defeat, without playing it out.
        App.get.VorrakMapView!.AIInst.RegisterStar(ActorSide.b, main: true);
        Await(static () => Scene.First<UIFormVorrakBattleResult>() is { BottomButtonsContentAlphaGroup.Interactable: true });
        GoHome();
        Assert.Equal((0, 1), (Rules.Model.Get("user", "stats", "wins"), Rules.Model.Get("user", "tutor", "completed")));
    }

    [Fact]
    public void Whoever_lays_the_mouse_aside_can_play_with_the_keys()
    {
        const int SendsTheCaptain = 11;
        StartGame();
        PlayUntil(static () =>
        {
            // The Down key is pressed in every frame that finds the tutorial at this line, beside
            // whatever the pupil does.
            if (Pupil.Line == SendsTheCaptain)
                Press(Key.Down);
            return Pupil.Line == FirstBattleScript.LastLine;
        }, Frame);
        var hand = Scene.First<UIFormDeployVorrak>()!;
        var card = hand.Card1.Code;
        // This is a plain Await, without the pupil, so a changed first card can only come from the
        // keys. They are repeated because a single attempt may come too early.
        Await(() =>
        {
            Press(Key.Digit1);
            Press(Key.Enter);
            return hand.Card1.Code != card;
        }, Frame);

        static void Press(Key key)
        {
            Feed(InputEvent.Press(key));
            Feed(InputEvent.Release(key));
        }
    }

    [Fact]
    public void Whoever_leaves_while_the_battle_stands_still_begins_anew()
    {
        StartGame();
        PlayUntil(static () => Pupil.Line == 12, Frame);
        Network.End();
        StartGame();
        // The new start has to clear what the old one left behind: the line goes back from 12 to
        // 1, the stopped clock runs, and the battle counts as not begun.
        Assert.Equal((1, 1f, false), (Pupil.Line, Clock.Scale, TutorialTool.TutorialBattleStarted));
    }

    // Anywhere but at the upper edge, where the way out is
    static Vector2 SomePlace() => new(Chance.Range(0, Window.Width), Chance.Range(0, Window.Height * 5 / 6));

    /// <summary>
    /// The pupil acts before the condition is checked, so nothing more has been done when the wait
    /// ends.
    /// </summary>
    void PlayUntil(Func<bool> isReached, double frame) => Await(() =>
    {
        pupil.Act();
        return isReached();
    }, frame);

    /// <summary>
    /// Opens the question whether to skip, waits until its box has come to rest, and gives the
    /// answer. The clock must stand still meanwhile; the ten frames after it let the answer take
    /// effect.
    /// </summary>
    static void Skip(Action<UIFormMessageBox> answer)
    {
        Click(Form.SkipTutorialButton.Object);
        Await(static () => Scene.First<UIFormMessageBox>() is { } box && box.IsIdleState(), Frame);
        Assert.Equal(0, Clock.Scale);
        answer(Scene.First<UIFormMessageBox>()!);
        Frames(10);
    }

    /// <summary>
    /// The result form must be there with its buttons enabled, so callers wait for that first.
    /// </summary>
    static void GoHome()
    {
        Click(Scene.First<UIFormVorrakBattleResult>()!.ReturnButton.Object);
        AwaitLobby();
    }
}
