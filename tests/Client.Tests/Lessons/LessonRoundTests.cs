/*
 * Plays Lesson 1 through the whole client against a server, once with the mouse up to the payment
 * and once with the keyboard alone. Begin opens the list through OpenList, presses a button of the
 * Lesson's row and waits for the battle; Sail then lets a Pupil play it to its end. State, Row,
 * Marked and Hints read the model and the scene afresh at each use, so the waits can poll them.
 * The field hasLeft carries over from one OpenList to the next, and begin from one Settle to the
 * next.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A Lesson from the list and back to it, with the server that pays.</summary>
public sealed class LessonRoundTests : StartedGameTest
{
    const int Lesson = 1;
    const double Quick = 1 / 20.0;

    bool hasLeft;
    /// <summary>
    /// In milliseconds. The clock given out by Settle reads this field at each call, so a later
    /// Settle also moves the clocks given out before.
    /// </summary>
    long begin = MondayMorning.ToUnixTimeMilliseconds();

    // Minutes pass in seconds here, and the server's clock has to keep up.
    protected override ServerSettings Settle(ServerSettings usual)
    {
        // Each settling puts the server ten minutes further on; real time then comes on top, so
        // 2.5 real seconds add 2500.
        begin += (long)TimeSpan.FromMinutes(10).TotalMilliseconds;
        return base.Settle(usual) with { Clock = () => begin + (long)(Clock.RealNow * 1000) };
    }

    [Fact]
    public void A_Lesson_can_be_left_midway_is_paid_once_when_won_and_moves_no_Shine()
    {
        StartGame();
        Begin(static row => row.StartButton);
        Await(static () => Clock.Scale == 0, Quick); // Marigold speaks
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
        AwaitLobby();
        Assert.Equal((1f, 0), (Clock.Scale, State));
        // One arrow leads to the Lesson, and none to the way out.
        Await(static () => Hints > 0, Quick);
        // Twenty more frames give a second arrow the time to show itself before they are counted.
        Frames(20);
        Assert.Equal(1, Hints);

        Begin(static row => row.StartButton);
        Sail();
        Await(static () => Scene.First<UIFormVorrakBattleResult>() is { BottomButtonsContentAlphaGroup.Interactable: true });
        Assert.Equal(LessonData.CLAIM_STATE, State);
        Assert.Equal("Your Glints wait in Lessons.", Scene.First<UIFormVorrakBattleResult>()!.MatchOverText.text);
        Click(Scene.First<UIFormVorrakBattleResult>()!.ReturnButton.Object);
        AwaitLobby();

        // Read before the claim, as the sum to which the ten Glints of the payment are added
        // below.
        var glints = Rules.Model.Get("user", "stats", "redmin");
        Click(OpenList().ClaimButton.Object);
        Await(() => Row is { RestartButton.Works: true }, Quick);
        // The first game has to end here, so that the values below come from a new start and not
        // from what this client remembered.
        Network.End();

        // The server has believed it.
        StartGame();
        Assert.Equal((LessonData.RESTART_STATE, glints + 10, 0), (State, Rules.Model.Get("user", "stats", "redmin"), Rules.Model.Get("user", "stats", "fame")));
    }

    [Fact]
    public void The_marker_comes_back_to_the_Lesson_and_from_there_to_its_lever()
    {
        StartGame();
        Strike(Key.Tab);
        // At most forty steps, so that a marker that never gets there fails in the assertion below
        // and does not loop for ever.
        for (var i = 0; i < 40 && Marked?.Name != "AcademyButton"; i++)
            Strike(Key.Tab);
        Assert.Equal("AcademyButton", Marked?.Name);
        Strike(Key.Enter);
        Await(static () => Row != null && Marked == Row.StartButton.Object, Quick);
        Strike(Key.Enter);
        Await(static () => App.get.VorrakMapView is { BattleStarted: true } && Clock.Scale == 0, Quick);
        Strike(Key.Escape);
        AwaitLobby();
        Await(static () => Row != null && Marked == Row.StartButton.Object, Quick);
        Strike(Key.Escape);
        Await(static () => Marked?.Name == "AcademyButton", Quick);
    }

    static SceneObject? Marked => Navigation.get.Target.OrNull()?.Object;

    static void Strike(Key key)
    {
        // Ten frames of a twentieth give the marker half a second to move before the next key.
        Feed(InputEvent.Press(key), InputEvent.Release(key));
        Frames(10, Quick);
    }

    static int Hints => Scene.Roots.Sum(static root =>
    {
        var forms = new List<UIFormTutorial>();
        root.GetAllBelow(forms);
        return forms.Count;
    });

    static int State => Rules.Model.Get("lessons", $"{Lesson}", "state");

    /// <summary>
    /// Null while the list is closed or the Lesson's row is not among the visible ones, which is
    /// why callers wait for it.
    /// </summary>
    static UILessonWidget? Row => Scene.First<UILessonsContentWidget>()?.Scroll.GetVisibleWidgets().OfType<UILessonWidget>()
        .FirstOrDefault(static row => row.Data?.LessonCode == Lesson);

    UILessonWidget OpenList()
    {
        // After a Lesson it is still open.
        if (!hasLeft)
            Click(Scene.First<UIFormCentralMonitors>()!.AcademyButton);
        hasLeft = true;
        Await(static () => Row != null, Quick);
        Frames(20);
        return Row!;
    }

    void Begin(Func<UILessonWidget, UISelectableItem> button)
    {
        // The button is picked from the row only after the list is open, as there may be no row
        // before.
        Click(button(OpenList()).Object);
        Await(static () => App.get.VorrakMapView is { BattleStarted: true }, Quick);
    }

    static void Sail()
    {
        var pupil = new Pupil();
        Await(() =>
        {
            pupil.Act();
            return App.get.VorrakMapView!.BattleFinished;
        }, Quick);
    }
}
