/*
 * Plays battles, a long list and a result screen with a virtual gamepad alone. Buttons go down and
 * up through Press, which runs frames in between so that the program can notice both, while sticks
 * stay leaned until they are put back. Most checks read the selected cards, the ghosts on the
 * field or the target of the navigation, which is whatever the marker has found.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The game in the hands of somebody who has nothing but a gamepad.</summary>
public sealed class GamepadTests : PlayedBattleTest
{
    /// <summary>
    /// C# runs field initialisers before the base constructor, so the pad exists before the window
    /// opens and the training begins. Made in a constructor body, it would come after both.
    /// </summary>
    readonly VirtualPad pad = new();

    public override void Dispose()
    {
        // The pad goes while frames can still run. The base comes last because it reads the log,
        // so an error in these two frames fails the test as well.
        pad.Dispose();
        Frames(2);
        base.Dispose();
    }

    [Fact]
    public void A_card_is_picked_aimed_and_sent_out()
    {
        AwaitHand();
        Until(() => OurCards.EnergyMgr.Energy >= 9);
        Assert.False(Navigation.NavigationIsOn());
        Press(PadButton.Left);
        Assert.True(Navigation.NavigationIsOn());
        Assert.True(TapticManager.IsSupport());
        Assert.NotEqual(0, VirtualPad.Shakes);
        TapticManager.SetTapticLevel(TapticLevel.None);
        var felt = VirtualPad.Shakes;
        // A lesson that has given the player a card leaves it in his hand.
        Hand.AllowSelect(false);
        Press(PadButton.Up);
        Assert.Equal([Hand.Card1], Hand.SelectedItems);
        Hand.AllowSelect(true);
        // The slot stays the same widget and takes the next card later, so a changed code is the
        // sign that this card has gone.
        var code = Hand.Card1.Code;
        pad.Lean(PadStick.Left, new(0, -0.6f));
        Frames(20, Frame);
        pad.Lean(PadStick.Left, default);
        Assert.Equal(code, Assert.Single(Battle.PlayerGhostsManager!.Groups).CardCode);
        Press(PadButton.South);
        Assert.Equal([Hand.Card2], Hand.SelectedItems);
        Until(() => Hand.Card1.Code != code);
        Assert.Equal(felt, VirtualPad.Shakes);
        // The level is set through a static class and could outlive this test, so it is put back.
        TapticManager.SetTapticLevel(TapticLevel.Full);

        // The marker presses buttons as well.
        var way = Screen.GetForm<UIFormAttackButtonsVorrak>()!.BackButton;
        Until(() =>
        {
            pad.Guide(PlaceOf(way.Object));
            return Navigation.get.Target?.Object == way.Object;
        });
        pad.Lean(PadStick.Left, default);
        Press(PadButton.South);
        // A null view matches no property pattern, so this ends both when the view is gone and
        // when its battle has finished.
        Until(() => App.get.VorrakMapView is not { BattleFinished: false });
    }

    [Fact]
    public void One_button_wakes_the_Captain_and_then_means_his_trick()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        OurCards.Init(10, 10, 56, -1, -1);
        Until(() => Hand.HeroActivateWidget is { Works: true, CurrentState: UIHeroActivateWidget.State.CanBeActivatedNow }, .05);
        Press(PadButton.Up);
        // North lays down the card that Up has picked, and its price must no longer be marked in
        // the energy bar.
        Press(PadButton.North);
        Assert.DoesNotContain(Hand.EnergyProgressController.Segments, static cell => cell.Sprite!.Name == "oil-taken");
        // West is the one button: here it wakes the Captain, and further down, when his ability
        // can be used, it gives his actor a shield.
        Press(PadButton.West);
        Until(() => Screen.CardHeroMoveAvailable() && !Hand.CardHeroMove.IsFlying, .05);
        Until(() => Battle.AIInst.CanSetUseAbility((int)ActorSide.b), .1);
        Press(PadButton.North);
        Assert.Empty(Hand.SelectedItems);
        Press(PadButton.West);
        Until(() => Battle.AIInst.MainActor((int)ActorSide.b)!.ActorData.HasShield);
        // In long frames a second press comes before the first is forgotten, and the cards must hear the mouse again after both.
        Screen.JoystickSelectCardHandler(4, heroAbility: false);
        Screen.JoystickJoystickDeployHandler(new(8.5f, 0, 9.5f));
        Assert.True(UIArenaDeployWidget.IgnorePoinerEventsAllWidgets);
        Screen.JoystickJoystickDeployHandler(new(8.5f, 0, 9.5f));
        Frames(3);
        Assert.False(UIArenaDeployWidget.IgnorePoinerEventsAllWidgets);
    }

    [Fact]
    public void Steps_lead_through_a_long_list_and_out_of_it()
    {
        const int Further = 14;
        AwaitHand();
        new ExampleTool(null).SetupTool();
        // From row 0, fourteen steps end on row 14, which takes at least fifteen rows.
        Until(() => Scene.First<UIExample>()?.Places.ItemsData?.Count > Further);
        var list = Scene.First<UIExample>()!.Places;
        Frames(60, Frame);
        Press(PadButton.Down);
        // Tap presses and returns false, so Down is repeated until the marker stands on a row, and
        // not once more after that.
        Until(() => RowUnderMarker != null || Tap(PadButton.Down));
        var first = RowUnderMarker!.Place;
        for (var i = 0; i < Further; i++)
            Press(PadButton.Down, rest: 24);
        Assert.Equal(first + Further, RowUnderMarker?.Place);

        Press(PadButton.South);
        Until(() => Scene.First<UIExampleMenu>() is { Object.ActiveInTree: true });
        Assert.Equal(RowUnderMarker!.Who, Scene.First<UIExampleMenu>()!.Who);
        Press(PadButton.East);
        Until(() => Scene.First<UIExampleMenu>() is not { Object.ActiveInTree: true });

        // Stops as soon as the marker has left the rows; the 42 presses are only a limit against a
        // list that never lets it out.
        for (var i = 0; i < 3 * Further && RowUnderMarker != null; i++)
            Press(PadButton.Up, rest: 24);
        Assert.Equal(0, list.GetFirstVisibleWidgetDataIndex());
        Assert.NotNull(Navigation.get.Target);
    }

    [Fact]
    public void The_result_is_left_by_the_very_first_press()
    {
        // Set before the frames that start the battle are run. It is static, and the base class
        // clears it in Dispose.
        DebugTool.ShowFormBattleResultOnBattleStart = true;
        Until(() => Scene.First<UIFormVorrakBattleResult>()?.ReturnButton.Object.GetAbove<CanvasGroup>() is { Alpha: >= 1, Interactable: true }, 0.1);
        Frames(20, 0.1);
        // Nothing has been pressed before, so this press finds the navigation asleep and must
        // still reach the button.
        Press(PadButton.South);
        Until(() => Scene.First<UIFormVorrakBattleResult>() == null, 0.1);
    }

    /// <summary>
    /// Null both when the marker has no target and when its target is no row; the loops above rely
    /// on either.
    /// </summary>
    static LadderExample? RowUnderMarker => Navigation.get.Target?.Object.Get<UILadderExampleRow>()?.Data;

    bool Tap(PadButton button)
    {
        Press(button);
        return false;
    }

    void Press(PadButton button, int rest = 3)
    {
        pad.Hold(button, true);
        Frames(3, Frame);
        pad.Hold(button, false);
        Frames(rest, Frame);
    }
}
