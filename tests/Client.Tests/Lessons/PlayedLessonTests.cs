using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The Lessons as a player sails them: with the mouse, and with Marigold, who stops the battle when she asks for a card.</summary>
public sealed class PlayedLessonTests : PlayedBattleTest
{
    const double Quick = 1 / 20.0;
    const int MostFrames = 3000;

    readonly Pupil pupil = new();
    int lesson = 1;

    protected override BattleKind Settle(BattleKind usual) => usual with { Lesson = lesson };

    static string? Said => Pupil.Spoken?.Message;

    // That each can be won is tested without a screen. These also ask for a place on the ground, for one before a guest, and for one among the others.
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void A_Lesson_is_won_by_doing_what_Marigold_says_and_nothing_else(int code)
    {
        lesson = code;
        AwaitHand();
        var heard = new HashSet<string>();
        for (var frame = 0; !Battle.BattleFinished; frame++, Frames(1, Quick))
        {
            Assert.InRange(frame, 0, MostFrames);
            // A line comes to its place in its first frame.
            if (Said is { } line && !heard.Add(line))
                Assert.False(HidesWhatSheShows(), line);
            pupil.Act();
        }
        Assert.Equal((1, 0), (Battle.AIInst.GetStarsBySide(ActorSide.b), Battle.AIInst.GetStarsBySide(ActorSide.r)));
        Assert.Equal([$"lesson_{code}_1", $"lesson_{code}_2", $"lesson_{code}_3"], heard.Order());
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void Whoever_plays_another_card_is_asked_again_and_not_praised()
    {
        const int Whirls = 150003;
        AwaitHand();
        Until(static () => Clock.Scale == 0 && Said == "lesson_1_1", Quick);
        Drag(Hand.GetCardByCode(Whirls)!, Seen(10.5f, 4.5f));
        Feed(InputEvent.Release(Seen(10.5f, 4.5f)));
        Until(static () => Said == null, Quick);
        Until(static () => Said != null, Quick);
        Assert.Equal("lesson_1_1", Said);
        Until(() =>
        {
            pupil.Act();
            return Said is not (null or "lesson_1_1");
        }, Quick);
        Assert.Equal("lesson_1_2", Said);
    }

    [Fact]
    public void The_second_card_is_shown_behind_the_first_at_the_other_bridge_too()
    {
        const int Porter = 150001;
        AwaitHand();
        Until(static () => Clock.Scale == 0 && Said == "lesson_1_1", Quick);
        Drag(Hand.GetCardByCode(Porter)!, Seen(14, 3.5f));
        Feed(InputEvent.Release(Seen(14, 3.5f)));
        Until(() =>
        {
            if (Said == "lesson_1_2")
                pupil.Act();
            return Battle.AIInst.Actors.Exists(actor => actor is { Side: ActorSide.b, Properties.IsUnit: true, DeployPos: { x: < 12500, y: < 6000 } });
        }, Quick);
    }

    static bool HidesWhatSheShows()
    {
        var form = Scene.First<UIFormTutorial>()!;
        if (form.HandPointerMarkerWidget.Way is not { To: var place })
            return false;
        var seen = UICamera.get.Camera.ToScreen(place);
        return form.DialogsWidget.MessageGroup.Contains(new(seen.X, seen.Y), UICamera.get.Camera)
            || form.DialogsWidget.Npc.Contains(new(seen.X, seen.Y), UICamera.get.Camera);
    }
}
