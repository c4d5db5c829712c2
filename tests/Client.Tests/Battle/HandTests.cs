using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The hand of cards in a running battle, under the mouse.</summary>
public sealed class HandTests : EngineTest
{
    const int Width = 640, Height = 960;

    /// <summary>On our side of the field.</summary>
    static readonly Vector2 Field = new(200, 430);

    readonly UIFormDeployVorrak hand;
    readonly EnergyManager energy;
    int played;

    public HandTests()
    {
        Window.Resize(Width, Height);
        Starter.Begin();
        Until(() => Scene.First<UIFormDeployVorrak>() is { IsInUse: true });
        hand = Scene.First<UIFormDeployVorrak>()!;
        energy = Battle.GetCardManagerBySide(Battle.GetOurSide()).EnergyMgr;
        Until(() => !ArenaResourcesManager.get.Paused);
        energy.AddEnergy(EnergyManager.MAX_ENERGY);
        Battle.AIInst.CardDeployedEvent += (_, side) => played += side == Battle.GetOurSide() ? 1 : 0;
    }

    static VorrakMapView Battle => App.get.VorrakMapView!;

    [Fact]
    public void A_card_that_is_dragged_to_the_field_is_played_and_the_next_one_flies_in()
    {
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
        for (var i = 0; i < 10; i++)
            Feed(InputEvent.Move(home));
        Drop(home);
        Frames(5);
        Assert.Equal((0, true, 1f), (played, hand.Card3.Visible, hand.Card3.DragControlAlpaCanvasGroup.Alpha));
        Assert.Equal(home, PlaceOf(hand.Card3.Object));
    }

    [Fact]
    public void A_click_chooses_a_card_and_a_click_on_the_field_plays_it()
    {
        Click(PlaceOf(hand.Card2.Object));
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
        Window.Resize(1600, 900);
        Feed(InputEvent.Move(new(800, 20)));
        Drop(new(800, 20));
        Frames(3);
        Assert.Equal(hand.Card1.rectTransform.AnchoredPosition.Y, hand.Card2.rectTransform.AnchoredPosition.Y);
        Assert.InRange(PlaceOf(hand.Card2.Object).X - PlaceOf(hand.Card1.Object).X, 120, 130);
    }

    static void Take(UIArenaDeployWidget card, Vector2 to)
    {
        var from = PlaceOf(card.Object);
        Feed(InputEvent.Press(from));
        for (var i = 1; i <= 20; i++)
            Feed(InputEvent.Move(Vector2.Lerp(from, to, i / 20f)));
    }

    static void Drop(Vector2 at) => Feed(InputEvent.Release(at));
}
