using Vantorel.Engine;
using Vorrak;
using Vorrak.Tests;

namespace Vantorel.Tests;

/// <summary>The Lessons as a player sails them: with the mouse, and with Marigold, who stops the battle when she asks for a card.</summary>
public sealed class PlayedLessonTests : PlayedBattleTest
{
    const double Quick = 1 / 20.0;
    const int MostFrames = 6000;

    /// <summary>How often Marigold is waited for, unless that takes too long.</summary>
    const int Taught = 2;

    int lesson;

    protected override BattleKind Settle(BattleKind usual) => usual with { Lesson = lesson };

    // Whether each can be won is tested without a screen. These two also ask for a place on the ground, and for one among the others.
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void A_Lesson_is_won_as_taught(int code)
    {
        lesson = code;
        AwaitHand();
        var (listener, pupil, stops) = (new Pupil(), new LessonPupil(Battle.BattleProcessorInst, lesson), 0);
        for (var (frame, wasStopped) = (0, false); !Battle.BattleFinished; frame++, Frames(1, Quick))
        {
            Assert.InRange(frame, 0, MostFrames);
            var isStopped = Clock.Scale == 0;
            stops += isStopped && !wasStopped ? 1 : 0;
            wasStopped = isStopped;
            if (isStopped)
                listener.Act();
            else if ((stops >= Taught || Battle.TimeLeft() < 100) && pupil.Next() is var (card, place)
                && Hand.GetCardByCode(card) is { Visible: true, IsFlying: false } held)
            {
                var target = Seen(place.x / 1000f, place.y / 1000f);
                Drag(held, target);
                Feed(InputEvent.Release(target));
                pupil.Played();
            }
        }
        Assert.Equal((1, 0), (Battle.AIInst.GetStarsBySide(ActorSide.b), Battle.AIInst.GetStarsBySide(ActorSide.r)));
        Assert.InRange(stops, Taught, 3);
        Assert.Equal(1, Clock.Scale);
    }
}
