using Vorrak;

namespace Vantorel.Tests;

public sealed class RemadeFormsTests : PlayedBattleTest
{
    // The player's world may allow other forms at any moment of a battle.
    [Fact]
    public void A_hand_that_is_made_anew_leaves_no_ghost_of_the_old_one_on_the_field()
    {
        AwaitBattleWithIdleBot();
        AwaitHand();
        Drag(Hand.Cards[0], Seen(10.5f, 4.5f));
        Assert.Single(Battle.PlayerGhostsManager!.Groups);

        Screen.AddAllForms();
        Assert.Empty(Battle.PlayerGhostsManager!.Groups);
    }
}
