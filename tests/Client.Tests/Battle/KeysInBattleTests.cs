using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A battle in the hands of somebody who has nothing but a keyboard.</summary>
public sealed class KeysInBattleTests : PlayedBattleTest
{
    [Fact]
    public void A_card_is_picked_aimed_and_sent_out()
    {
        AwaitHand();
        Until(() => OurCards.EnergyMgr.Energy >= 9);
        var code = Hand.Card2.Code;
        Hold(Key.Digit2, 2);
        Assert.Equal([Hand.Card2], Hand.SelectedItems);
        var from = Navigation.get.Marker.MiddleOnScreen();
        Hold(Key.Down, 20);
        var aimed = Navigation.get.Marker.MiddleOnScreen();
        Assert.Equal((from.X, true), (aimed.X, aimed.Y < from.Y - 20));
        Assert.Equal(code, Assert.Single(Battle.PlayerGhostsManager!.Groups).CardCode);
        Hold(Key.Enter, 2);
        Until(() => Hand.Card2.Code != code);

        // Whoever takes the mouse keeps the card that he has picked. A hand that is not on the mouse may lie on the keypad.
        Hold(Key.Keypad1, 2);
        Input.Feed(InputEvent.Move(new(5, 5)));
        Frames(2, Frame);
        Assert.False(Navigation.NavigationIsOn());
        Assert.Equal([Hand.Card1], Hand.SelectedItems);
    }

    [Theory]
    [InlineData(Key.Digit1)]
    [InlineData(Key.Digit2)]
    [InlineData(Key.Tab)]
    [InlineData(Key.Up)]
    public void A_card_under_the_mouse_is_not_lost_to_a_key(Key key)
    {
        AwaitHand();
        Until(() => OurCards.EnergyMgr.Energy >= 9);
        var (card, code, place) = (Hand.Card1, Hand.Card1.Code, Seen(8.5f, 4.5f));
        Drag(card, place);
        Frames(20, Frame);
        Hold(key, 3);
        Assert.True(card.IsDragging);
        Assert.Equal(new(8.5f, 0, 4.5f), Assert.Single(Battle.PlayerGhostsManager!.Groups).LastWorldPos);
        Feed(InputEvent.Release(place));
        Until(() => card.Code != code);
    }

    [Fact]
    public void Who_aims_with_the_mouse_picks_by_number_and_sees_the_card_there_alone()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        OurCards.Init(0, 10, 0, -1, -1);
        // What the cross has shown goes when the mouse takes over.
        Hold(Key.Digit1, 2);
        Hold(Key.Down, 10);
        Assert.Single(Battle.PlayerGhostsManager!.Groups);
        Input.Feed(InputEvent.Move(Seen(9.5f, 4.5f)));
        Frames(3, Frame);
        Assert.Equal([Hand.Card1], Hand.SelectedItems);
        Assert.Empty(Battle.PlayerGhostsManager.Groups);

        // The mouse may move in that very moment.
        Input.Feed(InputEvent.Move(Seen(8.5f, 4.5f)));
        Hold(Key.Digit2, 2);
        Assert.Equal([Hand.Card2], Hand.SelectedItems);
        Assert.False(Navigation.NavigationIsOn());
        Assert.Empty(Battle.PlayerGhostsManager.Groups);
        OurCards.Init(10, 10, 0, -1, -1);
        Frames(3, Frame);
        var ghost = Assert.Single(Battle.PlayerGhostsManager.Groups);
        Assert.Equal((Hand.Card2.Code, new Vector3(8.5f, 0, 4.5f)), (ghost.CardCode, ghost.LastWorldPos));
    }

    [Fact]
    public void Two_cards_go_to_one_place_however_soon_the_second_follows()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        OurCards.Init(10, 10, 0, -1, -1);
        var (first, second) = (Hand.Card1.Code, Hand.Card2.Code);
        var place = Seen(8.5f, 4.5f);
        Input.Feed(InputEvent.Move(place));
        foreach (var key in new[] { Key.Digit1, Key.Digit2 })
        {
            Hold(key, 2);
            Click(place);
        }
        Until(() => Hand.Card1.Code != first && Hand.Card2.Code != second);
    }

    [Fact]
    public void The_Captains_key_is_heard_while_the_mouse_moves_and_nothing_stays_that_it_has_shown()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        OurCards.Init(10, 10, 56, -1, -1);
        Until(() => Hand.HeroActivateWidget is { Works: true, CurrentState: UIHeroActivateWidget.State.CanBeActivatedNow }, .05);
        Hold(Key.Digit1, 2);
        HoldInMotion(null);
        Assert.Single(Battle.PlayerGhostsManager!.Groups);
        HoldInMotion(Key.Digit5);
        Assert.Empty(Battle.PlayerGhostsManager.Groups);
        HoldInMotion(Key.Enter);
        Until(() => Screen.CardHeroMoveAvailable() && !Hand.CardHeroMove.IsFlying, .05);

        // His Pennant goes as the cards do, also when the mouse rests.
        Click(Hand.CardHeroMove.Object);
        HoldInMotion(null);
        Assert.Equal(HeroicCardsHelper.AttractorCode, Assert.Single(Battle.PlayerGhostsManager.Groups).CardCode);
        Hold(Key.Digit5, 2);
        Assert.Empty(Battle.PlayerGhostsManager.Groups);
    }

    /// <summary>Whatever a lesson asks for keeps the marker to itself, but not from a question that lies in front.</summary>
    [Fact]
    public void Enter_answers_a_question_although_a_lesson_points_at_the_hand()
    {
        AwaitHand();
        Hand.TutorialHighlightGroup.Object.Active = true;
        var isAnswered = false;
        Screen.AddMessageBoxTool(static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "Go?", "Go?"), yes: _ => isAnswered = true);
        Until(static () => Scene.First<UIFormMessageBox>()?.IsIdleState() == true);
        Hold(Key.Enter, 2);
        Assert.True(isAnswered);
    }

    [Fact]
    public void An_arrow_that_still_aims_when_a_question_comes_chooses_no_answer()
    {
        AwaitHand();
        Input.Feed(InputEvent.Press(Key.Right));
        Frames(10, Frame);
        App.get.ShowExitWindow();
        Frames(60, Frame);
        Assert.Equal(Scene.First<UIFormMessageBox>()!.ButtonNo.Object, Navigation.get.Target?.Object);
        Input.Feed(InputEvent.Release(Key.Right));
        Hold(Key.Right, 2);
        Assert.Equal(Scene.First<UIFormMessageBox>()!.ButtonYes.Object, Navigation.get.Target?.Object);
    }

    /// <summary>A lost connection, say. It lies over everything, and a gamepad's button would send out a card instead.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void What_the_game_has_to_say_over_a_battle_is_answered_without_a_mouse(bool isLesson, bool byPad)
    {
        AwaitHand();
        Hand.TutorialHighlightGroup.Object.Active = isLesson;
        App.get.ShowPopups([new() { title = "t", no_close = true, buttons = [new() { text = "b" }] }]);
        Until(static () => Scene.First<UIFormPopup>()?.IsIdleState() == true);
        if (byPad)
            Feed(InputEvent.Pads(1), InputEvent.Press(PadButton.South), InputEvent.Release(PadButton.South));
        else
            Hold(Key.Enter, 2);
        Assert.False(Scene.First<UIFormPopup>()?.IsIdleState() == true);
    }

    public static TheoryData<string, Action> Covers => new()
    {
        { "a question", static () => App.get.ShowExitWindow() },
        { "a wait", static () => App.get.SetBlurScreen("", disableCurrentView: false, showButton: false) },
        { "a lock", static () => App.get.LockInterface() },
        { "a screen", static () => Screen.Open(new SettingsTool(null)) },
    };

    /// <summary>Whoever writes a form that covers a battle has to think of no keys.</summary>
    [Theory]
    [MemberData(nameof(Covers))]
    public void No_key_picks_a_card_behind_what_covers_the_battle(string what, Action cover)
    {
        AwaitHand();
        cover();
        Frames(10, Frame);
        Hold(Key.Digit1, 2);
        Assert.True(Hand.SelectedItems.Count == 0, what);
    }

    /// <summary>It was meant for a card, and not for what the marker would find then.</summary>
    [Fact]
    public void Enter_opens_nothing_when_the_battle_has_just_ended()
    {
        AwaitHand();
        Scene.First<UIFormEmoticons>()!.SendEmoticonsGroup.Active = true;
        Hold(Key.Down, 5);
        Battle.ProcessEndBattle(Battle.AIInst.CurrentTick);
        Frames(30, Frame);
        Hold(Key.Enter, 2);
        Assert.False(UIFormEmoticons.Shown);
    }

    /// <summary>Held down for seconds, the arrows lead to the edge of the ground that is open to the card, and back at once.</summary>
    [Theory]
    [InlineData(Key.Up, 14)]
    [InlineData(Key.Left, 17)]
    [InlineData(Key.Right, 0)]
    [InlineData(Key.Down, 0)]
    public void The_cross_stops_where_the_card_can_go(Key way, int lastCell)
    {
        AwaitHand();
        // The mouse shows the card first, and rests then.
        Until(() => OurCards.EnergyMgr.Energy >= 7);
        Input.Feed(InputEvent.Move(Seen(8.5f, 8.5f)));
        Hold(Key.Digit1, 2);
        // One edge leads to the other, and not over it.
        Hold(way is Key.Up or Key.Down ? Key.Left : Key.Up, 120);
        Hold(way, 120);
        Assert.Equal((lastCell, lastCell), (CellOfCross(), Cell(Assert.Single(Battle.PlayerGhostsManager!.Groups).LastWorldPos)));

        // Short taps don't lead out, either.
        for (var i = 0; i < 5; i++)
            Hold(way, 4);
        Hold(way switch { Key.Up => Key.Down, Key.Down => Key.Up, Key.Left => Key.Right, _ => Key.Left }, 8);
        Assert.NotEqual(lastCell, CellOfCross());

        int CellOfCross() => Cell(VorrakCamera.get.GetRayAndHit(Navigation.get.Marker.MiddleOnScreen()).Hit);
        int Cell(Vector3 place) => (int)MathF.Floor(way is Key.Up or Key.Down ? place.X : place.Z);
    }

    // The mouse goes to and fro over the field meanwhile.
    static void HoldInMotion(Key? key)
    {
        if (key != null)
            Input.Feed(InputEvent.Press(key.Value));
        for (var i = 0; i < 8; i++)
        {
            Input.Feed(InputEvent.Move(Seen(8.5f + i % 2, 4.5f)));
            if (i == 4 && key != null)
                Input.Feed(InputEvent.Release(key.Value));
            Frames(1, Frame);
        }
    }

    static void Hold(Key key, int frames)
    {
        Input.Feed(InputEvent.Press(key));
        Frames(frames, Frame);
        Input.Feed(InputEvent.Release(key));
        Frames(3, Frame);
    }
}
