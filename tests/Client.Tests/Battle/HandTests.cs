using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The hand of cards in a running battle, under the mouse.</summary>
public sealed class HandTests : EngineTest
{
    static readonly Vector2 Field = new(200, 430);

    readonly UIFormDeployVorrak hand;
    readonly List<string> told = [];

    public HandTests()
    {
        Window.OpenHidden(640, 960);
        Starter.Begin();
        Until(() => Scene.First<UIFormDeployVorrak>() is { IsInUse: true });
        hand = Scene.First<UIFormDeployVorrak>()!;
        Until(() => ArenaResourcesManager.get.Paused == false && !hand.Card4.IsFlying && Battle.GetCardManagerBySide(Battle.GetOurSide()).EnergyMgr.Energy >= 6);
        Hear(hand.CardSelectedEvent, "selected");
        Hear(hand.OnDragEvent, "drag");
        Hear(hand.OnEndDragEvent, "dropped");
        Hear(hand.TappedTheSameCardEvent, "field");
    }

    static VorrakMapView Battle => App.get.VorrakMapView!;

    [Fact]
    public void A_card_that_is_dragged_to_the_field_is_played()
    {
        var played = 0;
        Battle.AIInst.CardDeployedEvent += (_, side) => played += side == Battle.GetOurSide() ? 1 : 0;
        Drag(hand.Card1, Field);
        Frames(20);
        Assert.Equal("selected drag dropped", string.Join(" ", told.Distinct()));
        Assert.Equal(1, played);
    }

    void Hear(UIBase.UIAction action, string name) => action.Subscribe(_ => told.Add(name));

    static void Drag(UIArenaDeployWidget card, Vector2 to)
    {
        var from = FormTest.PlaceOf(card.Object);
        Feed(InputEvent.Press(from));
        for (var i = 1; i <= 6; i++)
            Feed(InputEvent.Move(Vector2.Lerp(from, to, i / 6f)));
        Feed(InputEvent.Release(to));
    }

    static void Feed(InputEvent e)
    {
        Input.Feed(e);
        Frames(1, 1 / 60.0);
    }

    static void Until(Func<bool> reached)
    {
        for (var i = 0; i < 1500 && !reached(); i++)
            Frames(1, 1 / 60.0);
        Assert.True(reached());
    }
}
