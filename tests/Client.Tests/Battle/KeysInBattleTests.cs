using Vantorel.Engine;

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

        // Whoever takes the mouse keeps the card that he has picked.
        Hold(Key.Digit1, 2);
        Input.Feed(InputEvent.Move(new(5, 5)));
        Frames(2, Frame);
        Assert.False(Navigation.NavigationIsOn());
        Assert.Equal([Hand.Card1], Hand.SelectedItems);
    }

    static void Hold(Key key, int frames)
    {
        Input.Feed(InputEvent.Press(key));
        Frames(frames, Frame);
        Input.Feed(InputEvent.Release(key));
        Frames(3, Frame);
    }
}
