/*
 * Plays cards by mouse and touch events and follows them from the hand over the ghost on the field
 * to the command in the battle. Each test begins with Deal, which fixes the hand and the oil and
 * notes every deployment in played. A drop takes its price from EffectiveEnergy at once, but the
 * battle carries it out some ticks later, so AwaitCommand has to stand between the release and a
 * look at played. Places are given in units of the field and turned into screen places by Seen,
 * while the battle answers in thousandths.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>How cards get from the hand to the field, by mouse and by finger.</summary>
public sealed class CardInputTests : PlayedBattleTest
{
    const int Deckhands = 150009, Flarist = 150016, Porter = 150001, BucketOfBolts = 152002, Encore = 152007;

    /// <summary>
    /// The test framework makes a new object for each case, so the list starts empty every time.
    /// </summary>
    readonly List<(int Code, Int2 Place)> played = [];

    static IReadOnlyList<CardGroupGhostView> Previews => Battle.PlayerGhostsManager!.Groups;
    static bool BorderIsShown => SceneRenderMgr.instance.GetBorderViewController()!.BorderFull.Active;

    /// <summary>
    /// A ghost stands in the middle of its cell: 10.3 and 4.9 lie in the cell from 10 to 11 and 4
    /// to 5, which gives 10500 and 4500. Places that are not allowed move to the nearest column or
    /// row that is, so -2.5 becomes 500 and 22.3 becomes 14500. BucketOfBolts is not bound to the
    /// own half and stays at 25500.
    /// </summary>
    [Theory]
    [InlineData(Flarist, false, 10.3f, 4.9f, 10500, 4500)]
    [InlineData(Flarist, true, 21.7f, 4.9f, 21500, 4500)]
    [InlineData(Flarist, false, 10.3f, -2.5f, 10500, 500)] // beside the field
    [InlineData(Flarist, false, 22.3f, 7.5f, 14500, 7500)] // on their half
    [InlineData(BucketOfBolts, false, 25.3f, 3.5f, 25500, 3500)]
    public void A_dropped_card_comes_where_its_ghost_stood(int code, bool red, float x, float z, int expectedX, int expectedY)
    {
        DebugTool.PlayForRed = red;
        Deal(10, code);
        var (card, expected) = (Hand.GetCardByCode(code)!, new Int2(expectedX, expectedY));
        // The drag first rests elsewhere, so the ghost has to cover the whole way in the single
        // frame of the last move.
        Drag(card, Seen(red ? 19 : 13, 9));
        Frames(10, Frame);

        // One frame each for the move and the drop.
        Feed(InputEvent.Move(Seen(x, z)));
        Assert.Equal((code, expected), OnlyGhost());
        Feed(InputEvent.Release(Seen(x, z)));
        Assert.False(card.Visible);
        Assert.InRange(OurCards.EnergyMgr.EffectiveEnergy, 10 - CostOf(code), 11 - CostOf(code)); // a busy machine lets a drop fall meanwhile
        Assert.NotEqual("10", Hand.EnergyProgressController.EnergyCounter.text);

        AwaitCommand();
        Assert.Equal([(code, expected)], played);
        Assert.Empty(Previews);
        // The slot is shown again, but with the next card in it.
        Assert.True(card.Visible && card.Code != code);
    }

    [Fact]
    public void A_clicked_card_is_seen_under_the_mouse_and_played_by_the_next_click()
    {
        Deal(10, Flarist, Porter);
        var (first, second) = (Hand.GetCardByCode(Flarist)!, Hand.GetCardByCode(Porter)!);
        Click(first.Object);
        // The mouse is still over the hand, where a chosen card has no ghost.
        Assert.Empty(Previews);
        Feed(InputEvent.Move(Seen(10.5f, 4.5f)));
        Assert.Equal((Flarist, new Int2(10500, 4500)), OnlyGhost());
        // Longer than a preview lives that nobody holds
        Frames(50);
        Assert.True(first.Visible && Previews.Count == 1 && BorderIsShown);

        Feed(InputEvent.Move(PlaceOf(second.Object)));
        Assert.Empty(Previews);
        // Choosing the second card takes the place of the first, so the next click on the field
        // plays only Porter.
        Click(second.Object);
        Feed(InputEvent.Move(Seen(10.5f, 4.5f)));
        Assert.Equal(Porter, Assert.Single(Previews).CardCode);
        Click(Seen(10.5f, 4.5f));
        Assert.False(second.Visible);
        // The price is gone as soon as the click is made, before the command has run.
        Assert.Equal(10 - CostOf(Porter), OurCards.EnergyMgr.EffectiveEnergy);
        AwaitCommand();
        Assert.Equal([(Porter, new Int2(10500, 4500))], played);
        Assert.Empty(Previews);
        Assert.False(BorderIsShown);
    }

    /// <summary>Over a real line that happens all the time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_late_command_takes_no_card_from_the_finger_that_is_still_in_the_hand(bool isStillThere)
    {
        Deal(10, Flarist);
        Drag(Hand.GetCardByCode(Flarist)!, Seen(10.3f, 4.9f));
        // The battle is set back to a backup and run forward to the same tick, as a command that
        // comes late would make it do. Where the card is to be lost, new seeds are dealt until the
        // hand is without it. The finger stays down all the while.
        var battle = Battle.BattleProcessorInst;
        var tick = battle.AIInst.CurrentTick;
        battle.BackupManager.RestoreBackup("late");
        battle.CatchUpTo(tick);
        // In that other past the player would hold other cards.
        for (var seed = 1; !isStillThere && OurCards.DeckMgr.ContainsCard(Flarist); seed++)
            OurCards.InitDeck(seed, Battle.GetBattleOptions().Of(Battle.GetOurSide()).GetDeck());
        Frames(3, Frame);
        Feed(InputEvent.Move(Seen(10.5f, 4.5f)), InputEvent.Release(Seen(10.5f, 4.5f)));
        AwaitCommand();
        // If the card is gone, the release plays nothing, and no ghost or border may be left from
        // the drag.
        Assert.Equal(isStillThere ? [(Flarist, new Int2(10500, 4500))] : [], played);
        Assert.Equal((0, false), (Previews.Count, BorderIsShown));
    }

    /// <summary>
    /// In the first case there is oil enough but the card is let go over the hand, in the second it
    /// is dropped on the field without oil. Only the second earns a message.
    /// </summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(0, false)]
    public void A_card_that_cannot_be_played_returns_to_the_hand_and_stays_chosen(int oil, bool overHand)
    {
        Deal(oil, Porter);
        var card = Hand.GetCardByCode(Porter)!;
        var to = overHand ? PlaceOf(card.Object) : Seen(10.5f, 4.5f);
        Drag(card, Seen(10.5f, 4.5f));
        Feed(InputEvent.Move(to), InputEvent.Release(to));
        Assert.True(card.Visible && Hand.Selected(card));
        AwaitCommand();
        Assert.Empty(played);
        // Equal values mean that no price is held back for a card that was not played.
        Assert.Equal(OurCards.EnergyMgr.Energy, OurCards.EnergyMgr.EffectiveEnergy);
        Assert.Equal(overHand ? null : GlobalConstants.DialogStrings.NotEnoughEnergy, Scene.First<UITextMessage>()?.message);

        // No ghost stands there as if the card were on its way, neither now nor when there is enough.
        Assert.Empty(Previews);
        // Now there is oil enough. A refused drop must not be made up for, so no ghost may appear
        // until the mouse moves.
        OurCards.Init(10, 10, 56, -1, -1);
        Frames(5, Frame);
        Assert.Empty(Previews);
        Feed(InputEvent.Move(Seen(10.5f, 7.5f)));
        Assert.Single(Previews);

        // It lies down like the others when another one is chosen.
        Click(Hand.Cards.Find(other => other != card)!.Object);
        Frames(30, Frame);
        // Lying down means no offset and full size, which it reaches within the 30 frames.
        Assert.Equal((Vector2.Zero, Vector3.One), (card.Body.AnchoredPosition, card.Body.Object.LocalScale));

        // Taken out again, it is seen in the very cell where it was before.
        Drag(card, Seen(10.5f, 4.5f));
        Frames(10, Frame);
        Assert.Equal((Porter, new Int2(10500, 4500)), OnlyGhost());
    }

    [Fact]
    public void The_mirror_card_waits_for_a_card_that_it_can_copy_and_costs_both()
    {
        // Nothing has been played yet in this battle, so there is no card to copy.
        Deal(10, Encore, Flarist);
        var mirror = Hand.GetCardByCode(Encore)!;
        Click(mirror.Object);
        Assert.False(Hand.Selected(mirror));
        Assert.Equal(GlobalConstants.DialogStrings.CantDeployMirrorCard, Scene.First<UITextMessage>()?.message);
        // Nor does it get out of the hand by being dragged.
        Drag(mirror, Seen(10.5f, 4.5f));
        Feed(InputEvent.Release(Seen(10.5f, 4.5f)));
        Assert.Empty(Previews);

        Play(Flarist, Seen(10.5f, 4.5f));
        Drag(mirror, Seen(10.5f, 13.5f));
        Frames(10, Frame);
        // The ghost is that of the copied card, and the code of the mirror goes with it.
        Assert.Equal((Flarist, Encore), (Assert.Single(Previews).CardCode, Previews[0].MirrorCode));
        var before = OurCards.EnergyMgr.EffectiveEnergy;
        Feed(InputEvent.Release(Seen(10.5f, 13.5f)));
        Assert.Equal(CostOf(Flarist) + CostOf(Encore), before - OurCards.EnergyMgr.EffectiveEnergy);
        AwaitCommand();
        // The mirror is reported twice, once as itself and once as the card it copies, after the
        // Flarist played before it.
        Assert.Equal([Flarist, Encore, Flarist], played.Select(card => card.Code));
        Assert.Empty(Previews);
    }

    [Fact]
    public void Two_fingers_play_two_cards_and_leave_no_ghost_where_they_were()
    {
        Deal(10, Flarist, Deckhands, BucketOfBolts);
        // Both places in the hand are taken before any finger moves, so the first drag cannot
        // shift the start of the second.
        Vector2[] from = [PlaceOf(Hand.GetCardByCode(Flarist)!.Object), PlaceOf(Hand.GetCardByCode(Deckhands)!.Object)],
            to = [Seen(10.5f, 4.5f), Seen(10.5f, 13.5f)];
        // Both fingers hold their cards at the same time, and neither has let go when the ghosts
        // are counted.
        for (var finger = 0; finger < 2; finger++)
            Feed(InputEvent.TouchBegan(finger, from[finger]), InputEvent.TouchMoved(finger, to[finger]));
        Frames(20, Frame);
        Assert.Equal(2, Previews.Count);
        Feed(InputEvent.TouchEnded(0, to[0]), InputEvent.TouchEnded(1, to[1]));
        AwaitCommand();
        Assert.Equal([(Flarist, new Int2(10500, 4500)), (Deckhands, new Int2(10500, 13500))], played);

        // A tap chooses a card, and there is no mouse under which it could be seen.
        var card = PlaceOf(Hand.GetCardByCode(BucketOfBolts)!.Object);
        // The mouse is left over the field on purpose. A card chosen by touch must not show its
        // ghost there.
        Feed(InputEvent.Move(to[0]), InputEvent.TouchBegan(0, card), InputEvent.TouchEnded(0, card));
        Frames(5, Frame);
        Assert.Empty(Previews);
        // Only the finger on the field brings the ghost, and lifting it plays the card.
        Feed(InputEvent.TouchBegan(0, to[1]));
        Assert.Single(Previews);
        Feed(InputEvent.TouchEnded(0, to[1]));
        AwaitCommand();
        Assert.Equal(BucketOfBolts, played[^1].Code);
    }

    /// <summary>A thumb often rests while the other finger spreads the picture.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_finger_that_has_zoomed_is_no_click_as_it_leaves(bool isChosen)
    {
        Deal(10, Flarist);
        var card = Hand.GetCardByCode(Flarist)!;
        if (isChosen)
            Click(card.Object);
        Frames(90, Frame);
        Vector2 thumb = Seen(10.5f, 4.5f), other = thumb + new Vector2(60, 0);
        Feed(InputEvent.TouchBegan(0, thumb), InputEvent.TouchBegan(1, other));
        // The second finger goes from 60 to 160 away from the thumb in five steps, which counts as
        // a zoom.
        for (var way = 20; way <= 100; way += 20)
            Feed(InputEvent.TouchMoved(1, other + new Vector2(way, 0)));
        Assert.True(VorrakCamera.get.DualTouchActive());
        Feed(InputEvent.TouchEnded(1, other));
        Frames(5, Frame);
        // The thumb has not moved, so by itself this would be a tap. It must neither play the
        // chosen card nor ask for one to be chosen.
        Feed(InputEvent.TouchEnded(0, thumb));
        Frames(90, Frame);
        Assert.Equal((isChosen, null), (Hand.Selected(card), Scene.First<UITextMessage>()?.message));

        // After a pause the same tap counts again: it plays the chosen card, or brings the message
        // when there is none.
        Feed(InputEvent.TouchBegan(0, thumb), InputEvent.TouchEnded(0, thumb));
        AwaitCommand();
        Assert.Equal(isChosen ? [(Flarist, new Int2(10500, 4500))] : [], played);
        Assert.Equal(isChosen ? null : GlobalConstants.FormUniversalConstants.ChooseAvailableCardModeTitle, Scene.First<UITextMessage>()?.message);
    }

    [Fact]
    public void The_wheel_zooms_while_a_card_is_chosen_and_plays_nothing()
    {
        Deal(10, Flarist);
        var (card, place) = (Hand.GetCardByCode(Flarist)!, Seen(10.5f, 4.5f));
        Click(card.Object);
        Frames(90, Frame);
        Feed(InputEvent.Move(place), InputEvent.Scroll(place, new(0, 3)));
        Frames(20, Frame);
        // The wheel is treated like two fingers, and that keeps it from being taken as a click.
        Assert.True(VorrakCamera.get.DualTouchActive());
        Frames(150, Frame);
        Assert.True(Hand.Selected(card));
        Assert.Empty(played);
    }

    /// <summary>With one point missing, a card counts as paid when that point comes before its command.</summary>
    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(1, 1, true)]
    [InlineData(2, 1, false)]
    public void A_card_may_be_played_just_before_its_last_point_of_oil(int missing, int ticksAfterNextPoint, bool isPlayed)
    {
        Deal(0, Porter);
        var energy = OurCards.EnergyMgr;
        // Small steps, so that the wait ends soon after the wanted point has come.
        Until(() => energy.Energy == CostOf(Porter) - missing, seconds: .05);
        Frames(3, .05);
        // The next point is due one interval after the last. If that one came at tick 100 and an
        // interval were 56, the point would come at 156: a command for 156 is refused, one for 157
        // is taken. With two points missing, one more is not enough.
        var tick = energy.LastEnergyTick + energy.EnergyTicks(Battle.AIInst.CurrentTick) + ticksAfterNextPoint;
        Assert.Equal(isPlayed, Screen.UseCard(10500, 4500, Porter, Battle.GetOurCardLevel(Porter), ActorSide.b, tick));
        Until(() => Battle.AIInst.CurrentTick > tick);
        Assert.Equal(isPlayed ? 1 : 0, played.Count);
    }

    /// <summary>Begins a battle with these cards in the hand, and a bot that only looks on.</summary>
    void Deal(int oil, params int[] codes)
    {
        // Fills the deck up to eight behind the wanted cards. The codes used by these tests are
        // not among them, so no card is in the deck twice.
        int[] others = [150003, 150005, 150007, 150033, 150038, 151003, 150020, 150002];
        // The deck has to be written before the battle begins, which takes its cards from there.
        // Its places are counted from 1.
        var deck = LibModel.Instance.our_world!.Map("vx_decks")!.Map("1")!;
        foreach (var (place, code) in codes.Concat(others).Take(8).Index())
            deck[$"{place + 1}"] = code;
        AwaitBattleWithIdleBot();
        var cards = Battle.GetBattleOptions().Of(Battle.GetOurSide()).GetDeck();
        // Each seed deals another hand, and the search goes on until all wanted cards are in it.
        // It would not end for cards that can never be held together.
        var seed = 1;
        do
            OurCards.InitDeck(seed++, cards);
        while (!codes.All(OurCards.DeckMgr.ContainsCard));
        AwaitHand();
        // Set only now, because oil has been coming in while the hand was awaited.
        OurCards.Init(oil, 10, 56, -1, -1);
        OurCards.Deploying += (code, place) => played.Add((code, place));
        Frames(60, Frame);
    }

    static (int Code, Int2 Place) OnlyGhost()
    {
        var ghost = Assert.Single(Previews);
        // Rounding after the step to thousandths removes the small errors of floating point. The
        // height is dropped, and Z becomes the second number of the place.
        var place = Vector3.Round(ghost.GhostViewArray![0]!.Position * 1000);
        return (ghost.CardCode, new((int)place.X, (int)place.Z));
    }

    /// <summary>
    /// A whole turn for tests in which this card is only the preparation: it is dragged, dropped
    /// and carried out before the method returns.
    /// </summary>
    static void Play(int code, Vector2 at)
    {
        Drag(Hand.GetCardByCode(code)!, at);
        Feed(InputEvent.Release(at));
        AwaitCommand();
    }

    // It takes two ticks.
    static void AwaitCommand() => Frames(12, Frame);

    /// <summary>
    /// Read from the rules and not written down here, so the tests hold when a price changes.
    /// </summary>
    static int CostOf(int code) => RulesContext.Client.Config.Cards.GetCardItem(code, 1)!.EnergyCost;
}
