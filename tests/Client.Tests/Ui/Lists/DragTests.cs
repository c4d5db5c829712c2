/*
 * Plays pointer events against swipes, a dragged note, a model turned by hand and a chat's button
 * to its end. Place puts a copy of a template on the main canvas and lets it settle; the tests
 * then read screen places from it and feed touches around them. Offsets within a gesture count
 * from the point of the press, not from the move before.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What the player flicks, draws along and turns, and the way back to the newest message of a chat.</summary>
public sealed class DragTests : FormTest
{
    const double Step = 1 / 60.0;

    readonly List<string> heard = [];

    /// <summary>
    /// A way of 50 is too short and 51 is enough; a move to the left gives side 1, one to the right
    /// side -1. Joining what was heard also catches a swipe told twice, which would read "swipe 1,
    /// swipe 1".
    /// </summary>
    [Theory]
    [InlineData(-51, "swipe 1")]
    [InlineData(60, "swipe -1")]
    [InlineData(-50, "")]
    public void Only_a_quick_move_turns_the_page(int way, string told)
    {
        var page = Place("KitDrags").GetBelow<SwipeController>()!;
        page.SwipeEvent.Subscribe(side => heard.Add($"swipe {side}"));
        var at = PlaceOf(page.Object) + new Vector2(0, 100);
        Feed(InputEvent.TouchBegan(0, at), InputEvent.TouchMoved(0, at + new Vector2(0, 20)));
        // A mouse takes many small steps within a frame.
        for (var i = 1; i <= 10; i++)
            Input.Feed(InputEvent.TouchMoved(0, at + new Vector2(way * i / 10f, 20)));
        Frames(2, Step);
        Assert.Equal(told, string.Join(", ", heard));
    }

    [Fact]
    public void A_note_follows_the_pointer()
    {
        var note = Place("KitDrags").GetBelow<DragHandler>()!.Object;
        var from = PlaceOf(note);
        // The moves must not add up: the note belongs at (-30, 60) from its start, where a sum of
        // both would put it at (10, 85).
        Feed(InputEvent.TouchBegan(0, from), InputEvent.TouchMoved(0, from + new Vector2(40, 25)), InputEvent.TouchMoved(0, from + new Vector2(-30, 60)));
        Assert.True(Vector2.Distance(from + new Vector2(-30, 60), PlaceOf(note)) < 1);
    }

    [Fact]
    public void A_model_rests_in_the_players_hand_and_turns_on_when_let_go()
    {
        var view = Place("KitDrags").GetBelow<UIDraggableRenderer3D>()!;
        view.SetObjectToRender(ArenaObjectsPool.get.request_object("50010"));
        Frames(2, Step);
        var spin = view.ObjectToRender!.GetAbove<RotateObjectForUI>()!;
        var at = PlaceOf(view.Object);
        Feed(InputEvent.TouchBegan(0, at), InputEvent.TouchMoved(0, at + new Vector2(20, 0)));
        // Read after the first move, so the turn is measured from 20 to -10: 30 units to the left
        // make 30 degrees. Adding 360 before the remainder keeps a turn across zero positive, as
        // from 350 to 20.
        var (held, angle) = (spin.Enabled, spin.Object.LocalEuler.Y);
        Feed(InputEvent.TouchMoved(0, at + new Vector2(-10, 0)));
        Assert.Equal((false, 30f), (held, MathF.Round((spin.Object.LocalEuler.Y - angle + 360) % 360)));
        Feed(InputEvent.TouchEnded(0, at));
        Assert.True(spin.Enabled);
    }

    [Fact]
    public void A_chat_that_was_scrolled_back_offers_the_way_to_its_newest_message()
    {
        var page = Place("KitPages");
        var (chat, way) = (page.GetBelow<UIScrollList>()!, page.GetBelow<UIScrollUpDownController>()!);
        chat.Refresh(LetterExample.Letters(200));
        // Nobody scrolls here: the refreshed chat is not at its newest message, and time alone
        // brings the button out, later than 10 frames but within 210.
        Frames(10, Step);
        Assert.False(way.DownButton.Object.Active);
        Frames(200, Step);
        Assert.True(way.DownButton.Object.Active);
        Click(way.DownButton.Object);
        Frames(200, Step);
        Assert.Equal((false, 199), (way.DownButton.Object.Active, chat.GetLastVisibleWidgetDataIndex()));
    }

    static SceneObject Place(string template)
    {
        Window.Resize(640, 960);
        var placed = Resources.Load<SceneObject>(template)!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        placed.Active = true;
        Frames(2, Step);
        return placed;
    }
}
