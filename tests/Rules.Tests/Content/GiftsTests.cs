/*
 * Covers gifts that arrive without a purchase: coupons, and the daily letters that the coupon
 * "milk" sets going. Both tests compare balances with a new player's 50 redmin and, for coupons,
 * 100 minerals.
 */
namespace Vantorel.Tests;

public class GiftsTests
{
    [Theory]
    [InlineData("fairwinds", 100, 0, 0, "coupon_fairwinds")]
    [InlineData("BISCUITS", 0, 1000, 100, "coupon_biscuits")]
    [InlineData("LastYear", 0, 0, 0, "coupon_lastyear")]
    [InlineData("FAIR WINDS", 0, 0, 0, "coupon_unknown")]
    public void A_coupon_pays_once(string coupon, int glints, int brass, int cogs, string says)
    {
        var player = new Player();
        var use = new CheckCouponAction(player.Context, coupon);
        // Run also returns "" for unknown and used coupons. The verdict is in the _message
        // parameter, which is why that is checked as well.
        Assert.Equal("", player.Run(use));
        Assert.Equal((50 + glints, 100 + brass, cogs), (player["user/stats/redmin"], player["user/stats/minerals"], player["user/stats/coins"]));
        Assert.Equal(says, use.Parameters["_message"]);

        var before = player.World;
        var again = new CheckCouponAction(player.Context, coupon);
        Assert.Equal("", player.Run(again));
        // Only a coupon that paid something can be used up; the others repeat their first message.
        Assert.Equal((before, glints + brass > 0 ? "coupon_used" : says), (player.World, again.Parameters["_message"]));
    }

    [Fact]
    public void Letters_bring_Glints_on_seven_mornings_and_wait_until_they_are_read()
    {
        var player = new Player();
        player.OpenLobby();
        player.Run(new CheckCouponAction(player.Context, "milk"));
        var letters = 0;
        // Twelve days leave room for the missed day and for several after the seventh letter, when
        // nothing more may come.
        for (var day = 0; day < 12; day++)
        {
            // Nobody reads on the third day.
            if (day != 2 && player.Model.Inbox.CheckAndAddSubscriptionToInbox(40201, raiseEvent: false)
                && player.Run(new GetQuestRewardAction(player.Context, 4001)) == "")
                letters++;
            // A second claim on the same day must fail. On the unread day it asks for 0, because
            // claiming 4001 could take the waiting letter without counting it.
            Assert.NotEqual("", player.Run(new GetQuestRewardAction(player.Context, day == 2 ? 0 : 4001)));
            player.Sleep();
            player.OpenLobby();
        }
        Assert.Equal((7, 50 + 70), (letters, player["user/stats/redmin"]));
        Assert.False(player.Model.Inbox.CheckAndAddSubscriptionToInbox(40201, raiseEvent: false));
    }
}
