/*
 * Runs the two sides of card trading, asking for a card and sending one, against the real game
 * content. Each test sets a player's clock or card counts, runs SendRequestAction or
 * DonateUnitAction and compares the refusal text, where an empty text means success, and then what
 * has changed in the player's stats.
 */
using Vorrak;

namespace Vantorel.Tests;

public class AskingRulesTests
{
    readonly Player player = new("practised");

    [Theory]
    [InlineData(RarityType.Common, 0, "")]
    [InlineData(RarityType.Rare, 0, "")]
    [InlineData(RarityType.Epic, 5, "epic card can be requested only on sunday")]
    [InlineData(RarityType.Epic, 6, "")]
    [InlineData(RarityType.Legendary, 6, "Wrong action parameters")]
    public void What_may_be_asked_for_depends_on_rarity_and_day(RarityType rarity, int day, string refusal)
    {
        // The day counts from the player's starting time. Epic cards are refused on day 5 and
        // allowed on day 6, so day 6 is the Sunday.
        player.Now += day * 86_400;
        // Takes the first card of the wanted rarity, passing over codes that give no card item.
        var card = Player.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse)
            .First(code => Player.Config.Cards.GetCardItem(code, 1)?.Rarity == rarity);
        Assert.Equal(refusal, player.Run(new SendRequestAction(player.Context, card)));
        if (refusal != "")
            return;
        // After exactly 6 hours, 21,600 seconds, the request is still active; one second later it
        // is not. Another refusal may then apply, so only this one is ruled out.
        player.Now += 6 * 3600;
        Assert.Equal("you have active request", player.Run(new SendRequestAction(player.Context, card)));
        player.Now++;
        Assert.NotEqual("you have active request", player.Run(new SendRequestAction(player.Context, card)));
    }

    [Theory]
    [InlineData(150009, 1, 2, "", 3, 1)]
    [InlineData(150009, 1, 1, "not enough techs", 0, 0)]
    [InlineData(150009, 2, 1, "", 3, 1)]
    [InlineData(150038, 2, 1, "", 25, 4)]
    public void A_sent_card_pays_and_the_last_of_its_kind_stays(int card, int level, int count, string refusal, int brass, int miles)
    {
        (player[$"vx_techs/{card}/level"], player[$"vx_techs/{card}/count"]) = (level, count);
        var (before, exp) = (player["user/stats/minerals"], player["user/stats/exp"]);
        Assert.Equal(refusal, player.Run(new DonateUnitAction(player.Context, card, "Ada", "Bob", "token&")));
        // Math.Sign gives 1 when Brass was paid and 0 when the sending was refused, so the same
        // line expects one card less or an unchanged count.
        Assert.Equal((count - Math.Sign(brass), brass, miles),
            (player[$"vx_techs/{card}/count"], player["user/stats/minerals"] - before, player["user/stats/exp"] - exp));
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(4, 0)]
    public void Whoever_sends_a_card_gains_the_same_Miles_at_the_end_of_a_level(int missing, int left)
    {
        const int BellMender = 150038;
        var level = player["user/stats/level"];
        // The card brings 4 Miles. With 2 missing, the level rises and 2 are left over; with 4
        // missing, nothing is left. The action reports the full 4 in both cases.
        player["user/stats/exp"] = Player.Config.GetVorrakExpLevels(level)!.Get("ExpToNextLevel", 0) - missing;
        (player[$"vx_techs/{BellMender}/level"], player[$"vx_techs/{BellMender}/count"]) = (2, 1);
        var sending = new DonateUnitAction(player.Context, BellMender, "Ada", "Bob", "token&");
        Assert.Equal("", player.Run(sending));
        Assert.Equal((level + 1, left, 4), (player["user/stats/level"], player["user/stats/exp"], sending.Exp));
    }
}
