/*
 * Plays the hand of cards with fed mouse events in a running training battle. The constructor
 * waits for the hand, fills the energy and starts counting the cards that our side deploys, and
 * most tests compare that count with what the widgets show. A drag is a Take, which leaves the
 * card in the air, and then a Drop; between the two a test may forbid the choice, resize the
 * window or let another card fly in. The last tests measure the layout in many windows and the
 * memory that a refresh takes.
 */
using System.Drawing;
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The hand of cards in a running battle, under the mouse.</summary>
public sealed class HandTests : PlayedBattleTest
{
    /// <summary>On our side of the field.</summary>
    static readonly Vector2 Field = new(200, 430);

    readonly UIFormDeployVorrak hand;
    readonly EnergyManager energy;
    int played;

    public HandTests()
    {
        // Hand and OurCards reach through the running battle, so they can be read only after this
        // wait.
        AwaitHand();
        (hand, energy) = (Hand, OurCards.EnergyMgr);
        Until(() => !ArenaResourcesManager.get.Paused);
        // With a full store no price stands in the way of a play; the test of a card that is too
        // dear empties it first.
        energy.AddEnergy(EnergyManager.MAX_ENERGY);
        // The event comes for both sides, and the other side plays its own cards meanwhile, so
        // only ours are counted.
        Battle.AIInst.CardDeployedEvent += (_, side) => played += side == Battle.GetOurSide() ? 1 : 0;
    }

    [Fact]
    public void A_card_that_is_dragged_to_the_field_is_played_and_the_next_one_flies_in()
    {
        // Read before the drag, because the code moves on to Card1 once that has been played.
        var next = hand.NextCard.Code;
        Take(hand.Card1, Field);
        Assert.True(hand.Card1.AllowedPreviewOnDrag);
        Drop(Field);
        Assert.False(hand.Card1.Visible);
        // The player has the next card in his hand already when the new one comes.
        Take(hand.Card2, Field);
        Until(() => hand.Card1.Code == next);
        Assert.True(hand.Card1.IsFlying);
        Frames(10);
        Assert.Equal((1, true, true, false), (played, hand.Card2.IsDragging, hand.Card1.Visible, hand.Card1.IsFlying));
        Assert.Equal(hand.Card1.Slot, hand.Card1.rectTransform.AnchoredPosition);
    }

    [Fact]
    public void A_card_that_is_laid_back_is_not_played()
    {
        var home = PlaceOf(hand.Card3.Object);
        Take(hand.Card3, Field);
        // The card trails behind the pointer, so it gets several moves at home to catch up before
        // it is released.
        for (var i = 0; i < 10; i++)
            Feed(InputEvent.Move(home));
        Drop(home);
        Frames(5);
        Assert.Equal((0, true, 1f), (played, hand.Card3.Visible, hand.Card3.DragControlAlpaCanvasGroup.Alpha));
        Assert.Equal(home, PlaceOf(hand.Card3.Object));
    }

    /// <summary>Marigold may begin to speak at any moment.</summary>
    [Fact]
    public void A_card_that_is_forbidden_while_it_is_dragged_lies_in_the_hand_again()
    {
        Take(hand.Card1, Field);
        hand.AllowSelect(false);
        Drop(Field);
        Assert.Equal((false, 1f), (hand.Card1.IsDragging, hand.Card1.DragControlAlpaCanvasGroup.Alpha));
        Assert.Equal(hand.Card1.Slot, hand.Card1.rectTransform.AnchoredPosition);
        hand.AllowSelect(true);
        // Shows that the card is no longer chosen: a chosen one would be played by a click on the
        // field.
        Click(Field);
        Frames(5);
        Assert.Equal((0, 0), (played, Battle.PlayerGhostsManager!.Groups.Count));
    }

    [Fact]
    public void A_click_chooses_a_card_and_a_click_on_the_field_plays_it()
    {
        Click(PlaceOf(hand.Card2.Object));
        // The second choice replaces the first, so only one card is selected and only one glows.
        Click(PlaceOf(hand.Card4.Object));
        Assert.Equal([hand.Card4], hand.SelectedItems);
        Frames(5);
        Assert.Equal((UIArenaDeployWidget.VisualState.Selected, 0f, 1f), (hand.Card4.CurrentVisualState, hand.Card2.Glow.Alpha, hand.Card4.Glow.Alpha));
        // On the card itself, and on the board beside it, nothing is played.
        Click(PlaceOf(hand.Card4.Object));
        Click(PlaceOf(hand.NextCardLabel.Object));
        Frames(5);
        Assert.Equal(0, played);
        Click(Field);
        Frames(5);
        Assert.Equal((1, 0), (played, hand.SelectedItems.Count));
    }

    [Fact]
    public void A_card_that_is_too_dear_returns_and_stays_chosen()
    {
        // Using up exactly what is there succeeds and leaves nothing. The frame after it lets the
        // card draw its cooldown.
        Assert.True(energy.UseEnergy(energy.Energy, Battle.AIInst));
        Frames(1, 1 / 60.0);
        Assert.InRange(hand.Card1.CooldownSprite!.FillAmount, .5f, 1);
        Take(hand.Card1, Field);
        Drop(Field);
        Frames(3);
        Assert.Equal((0, true), (played, hand.Card1.Visible));
        Assert.Equal([hand.Card1], hand.SelectedItems);
    }

    [Fact]
    public void In_a_window_of_another_size_cards_return_to_their_places_there()
    {
        Take(hand.Card2, Field);
        // The resize comes in mid-drag and moves the slots, so the card is compared with its
        // neighbour and not with a place remembered from before.
        Window.Resize(1600, 900);
        Feed(InputEvent.Move(new(800, 20)));
        Drop(new(800, 20));
        Frames(3);
        Assert.Equal(hand.Card1.rectTransform.AnchoredPosition.Y, hand.Card2.rectTransform.AnchoredPosition.Y);
        Assert.InRange(PlaceOf(hand.Card2.Object).X - PlaceOf(hand.Card1.Object).X, 120, 130);
    }

    [Fact]
    public void The_arena_shows_a_dragged_card_from_the_first_row_of_the_field_on()
    {
        Take(hand.Card1, new(120, 216));
        Frames(3);
        Assert.True(hand.Card1.AllowedPreviewOnDrag);
    }

    [Fact]
    public void A_chosen_card_reaches_all_of_a_window_that_has_grown_and_leaves_the_buttons_their_clicks()
    {
        var woken = 0;
        hand.ActivateHeroEvent.Subscribe(_ => woken++);
        Screen.ShowAttractorTestButton();
        Click(PlaceOf(hand.Card2.Object));
        Window.Resize(1600, 900);
        Frames(3);
        // Two pixels inside opposite corners of the 1600 by 900 window: the chosen card listens
        // everywhere, and the hero's button must still get its own click.
        Assert.True(hand.Card2.Trigger.Contains(new(2, 2)) && hand.Card2.Trigger.Contains(new(1598, 898)));
        Click(PlaceOf(hand.HeroActivateWidget.Object));
        Assert.Equal((1, 0), (woken, played));
    }

    [Fact]
    public void A_lesson_finds_the_hand_without_a_hero_and_can_lift_what_it_points_at()
    {
        hand.SetupFormForTutorialBeginning();
        Assert.Equal((hand.Card4, false, false), (hand.GetCardByNumber(5), hand.TutorialHighlightGroup.Object.Active, hand.HeroActivateWidget.Interactable));
        hand.TutorialHighlightGroup.Object.Active = true;
        // The card hangs under another parent now, as it does when a lesson lifts it, and the
        // simulated drag has to work from there.
        hand.Card1.Object.SetParent(hand.TutorialHighlightGroup.Object, keepWorld: true);
        // Stays null until the callback comes, and Assert.True refuses null as it does false, so a
        // drag that never reports its end fails too.
        bool? ended = null;
        hand.SimulateDrag(1, Field, .3f, whole => ended = whole);
        Until(() => played == 1);
        Assert.True(ended);
    }

    /// <summary>One window goes through all shapes. The outermost metre of the field is its kerb and its cut corners.</summary>
    [Fact]
    public void Nothing_stands_on_the_field_or_on_its_neighbour_in_any_window()
    {
        Scene.First<UIFormEmoticons>()!.SendEmoticonsGroup.Active = true;
        var plates = Scene.First<UIFormPlayerInBattle>()!;
        UIRect[] parts =
        [
            plates.OurPlate.rectTransform, plates.OpponentPlate.rectTransform, Scene.First<UIAttackTimer>()!.Object.Get<UIRect>()!,
            Scene.First<UIFormAttackButtonsVorrak>()!.BackButton.rectTransform, Scene.First<UIFormEmoticons>()!.PopupButton.rectTransform,
            hand.Card1.rectTransform, hand.Card4.rectTransform,
        ];
        foreach (var (width, height) in new[] { (360, 640), (2560, 1080), (390, 844), (640, 1030), (640, 1050), (640, 1170), (360, 720), (1180, 960),
            (1170, 960), (640, 960) })
        {
            Window.Resize(width, height);
            Frames(30);
            var camera = VorrakCamera.get.GetActiveCamera();
            // The list begins with the field, from (1, 1) to (31, 17), and each part joins it
            // after passing. Every part is thus held against the field and all parts before it.
            // Edges that merely touch do not count as an overlap.
            var taken = new List<RectangleF> { Between(camera.ToScreen(new(1, 0, 1)), camera.ToScreen(new(31, 0, 17))) };
            foreach (var part in parts)
            {
                var area = AreaOf(part);
                Assert.True(new RectangleF(0, 0, width, height).Contains(area) && !taken.Exists(area.IntersectsWith),
                    $"{part.Object.Path} at {width}x{height}");
                taken.Add(area);
            }
        }

        static RectangleF AreaOf(UIRect rect)
        {
            var corners = new Vector3[4];
            rect.Corners(corners);
            // Corners 0 and 2 lie opposite each other, which is enough to span the rectangle.
            return Between(UICamera.get.Camera.ToScreen(corners[0]), UICamera.get.Camera.ToScreen(corners[2]));
        }

        // Sorts the coordinates, since the corners may come in any order: (300, 40) and (100, 90)
        // give left 100, top 40, right 300, bottom 90. Unsorted, the width would be -200 and the
        // overlap test would mean nothing.
        static RectangleF Between(Vector3 a, Vector3 b) => RectangleF.FromLTRB(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }

    [Fact]
    public void Showing_the_hand_makes_no_garbage()
    {
        // The first refresh may still allocate things that are made once, so it runs before the
        // count begins.
        hand.Refresh(Battle, refreshFromUpdate: true, resetAll: false);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            hand.Refresh(Battle, refreshFromUpdate: true, resetAll: false);
        // Not one byte is allowed in a hundred refreshes, so a single closure or boxed value on
        // that path fails. Only this thread is counted, which keeps background work out.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    // The card takes some frames to catch up with the pointer.
    static void Take(UIArenaDeployWidget card, Vector2 to)
    {
        Drag(card, to);
        Frames(14, Frame);
    }

    /// <summary>
    /// Feeds only the release, so a Take must have come before.
    /// </summary>
    static void Drop(Vector2 at) => Feed(InputEvent.Release(at));
}
