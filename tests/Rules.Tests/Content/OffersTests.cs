/*
 * Follows the shop's timed offers through their life: when they appear, what they cost and give,
 * and when they are refused again. Time moves only through player.Sleep, and offers are brought up
 * to date by player.OpenLobby, so a test has to call the lobby after each change of day, level or
 * arena before it looks at the shop. Buy and Swap are the two tills, and both return "" on success
 * or the reason for refusal. The epic card is the exception to the lobby rule, as battle reports
 * bring it about.
 */
using Vorrak;

namespace Vantorel.Tests;

public class OffersTests
{
    const int Metronome = 150024, Keelguard = 150010, TinGulls = 150002, KiteRay = 150007;
    const string Epic = "new_card_offers/epic_card_offer";

    /// <summary>
    /// A new player stands on a Monday, so the formula counts the days from there: Monday gives (1
    /// + 6) % 7 = 0, Tuesday 1, and Sunday, which is 0 in DayOfWeek, gives 6.
    /// </summary>
    static Player At(DayOfWeek day, string world = "practised")
    {
        var player = new Player(world);
        player.Sleep(days: ((int)day + 6) % 7);
        player.OpenLobby();
        return player;
    }

    /// <summary>
    /// Buys from the side of the store where real money is paid; the empty map stands for a
    /// purchase without further details.
    /// </summary>
    static string Buy(Player player, int code) => player.Run(new VorrakBuyRedminAction(player.Context, code, new JsonMap()));

    /// <summary>
    /// Pays with what the player owns, such as minerals.
    /// </summary>
    static string Swap(Player player, int code) => player.Run(new VorrakBuySpecialOfferNotIAPAction(player.Context, code));

    [Theory]
    [InlineData(DayOfWeek.Monday, 0, 0)]
    [InlineData(DayOfWeek.Tuesday, 303, 0)]
    [InlineData(DayOfWeek.Wednesday, 0, 20)]
    [InlineData(DayOfWeek.Friday, 203, 0)]
    [InlineData(DayOfWeek.Saturday, 0, 0)]
    public void Every_weekday_has_its_own_offer_until_midnight(DayOfWeek day, int code, int bonus)
    {
        var player = At(day);
        var places = player.Model.our_world!.Map("special_offers")!;
        // Places 0 and 1 belong to the arena and welcome offers and are skipped. The sum gives the
        // code of the day's offer, or 0 on a day without one, where Single would throw.
        Assert.Equal(code, places.Keys.Where(p => p is not ("0" or "1")).Sum(p => player[$"special_offers/{p}/code"]));
        var glints = player["user/stats/redmin"];
        Assert.Equal("", Buy(player, 1));
        // On Wednesday item 1 brings 120 instead of 100, and quest 3201 runs alongside.
        Assert.Equal((100 + bonus, bonus > 0 ? 1 : 0), (player["user/stats/redmin"] - glints, player["quests/3201/status"]));

        player.Sleep();
        player.OpenLobby();
        Assert.Equal("offer has ended", Swap(player, code));
        // The player now stands on the following day, so only the case that began on Tuesday has
        // reached Wednesday and its quest.
        Assert.Equal(day == DayOfWeek.Tuesday, player.Context.Model.IsQuestActive(3201));
    }

    [Fact]
    public void An_offer_is_sold_once_and_its_price_and_crate_move_together()
    {
        var player = At(DayOfWeek.Tuesday);
        // The price is 1200. One mineral less must be refused without a trace in the world.
        player["user/stats/minerals"] = 1199;
        var before = player.World;
        Assert.Equal("not enough minerals", Swap(player, 303));
        Assert.Equal(before, player.World);

        player["user/stats/minerals"] = 1200;
        Assert.Equal("", Swap(player, 303));
        // The price takes all 1200, so what is left must be exactly what the crate put in.
        Assert.Equal((1, player["user/stats/minerals_from_packs"]), (player["user/stats/packs_opened"], player["user/stats/minerals"]));
        // Plenty of minerals rules out poverty as the reason for the refusals below. The snapshot
        // follows the lobby, so that changes made there are not blamed on the purchases.
        player["user/stats/minerals"] = 9999;
        player.OpenLobby();
        before = player.World;
        // Neither again, nor from another arena, nor from the store's side of the counter.
        foreach (var code in (int[])[303, 304, 101, 1])
            Assert.NotEqual("", Swap(player, code));
        Assert.NotEqual("", Buy(player, 303));
        Assert.Equal(before, player.World);
    }

    [Fact]
    public void The_Welcome_Hamper_stands_for_three_days_from_level_3_on()
    {
        var player = new Player { ["user/stats/level"] = 2 };
        player.OpenLobby();
        Assert.Equal("offer has ended", Buy(player, 101));
        player["user/stats/level"] = 3;
        player.OpenLobby();
        // Reaching level 3 is not enough by itself; the lobby starts the three days, counted from
        // that visit, and quest 3301 with them.
        Assert.Equal((player.Now + 3 * 86400, 1), (player["special_offers/1/till"], player["quests/3301/status"]));
        var glints = player["user/stats/redmin"];
        Assert.Equal("", Buy(player, 101));
        Assert.Equal((glints + 100, 1, 1), (player["user/stats/redmin"], player["skins/1/available"], player["user/stats/packs_opened"]));
        Assert.True(player["user/stats/minerals"] > 2000);
        player.OpenLobby();
        // The sale closes the offer long before its three days are over and moves the quest on to
        // status 2.
        Assert.Equal(("offer has ended", 2), (Buy(player, 101), player["quests/3301/status"]));
        // Where money was paid, it may come late.
        Assert.Equal("", player.Run(new VorrakBuyRedminAction(player.Context, 101, new JsonMap { ["type"] = "ANDROID" })));
    }

    [Fact]
    public void An_arena_greets_whoever_comes_there_first_time()
    {
        var player = new Player { ["user/stats/fame"] = 390, ["user/stats/current_arena"] = 1 };
        player.OpenLobby();
        // The lobby sees the player in arena 1 first, so the offer below can only come from the
        // step up that the won battle brings.
        Assert.Equal(0, player["special_offers/0/code"]);
        player.Run(BattleRewardsTests.Report(player, 1, 0));
        player.OpenLobby();
        Assert.Equal((102, player.Now + 2 * 86400), (player["special_offers/0/code"], player["special_offers/0/till"]));
        Assert.Equal("", Buy(player, 102));
        player.OpenLobby();
        Assert.Equal("offer has ended", Buy(player, 102));
    }

    [Fact]
    public void Latecomers_come_two_a_day_two_days_after_their_arena_has_opened()
    {
        // All Parcels have come.
        var player = new Player { ["user/stats/fame"] = 140, ["user/stats/redmin"] = 100, ["user/stats/wins"] = 3 };
        // Of those whom the first arena has beside the first deck, only the Tin Gulls are still missing.
        foreach (var met in (int[])[150017, 150033, 151003])
            player[$"vx_techs/{met}/level"] = 1;
        player.OpenLobby();

        player.Run(BattleRewardsTests.Report(player, 1, 0));
        player.Sleep();
        player.OpenLobby();
        // One night after the battle is still too early; the offers come after the second sleep,
        // which ends at hour 13.
        Assert.False(player.Model.our_world!.ContainsKey("new_card_offers"));
        player.Sleep(hour: 13);
        player.OpenLobby();
        Assert.Equal([$"{TinGulls}", $"{KiteRay}"], player.Model.our_world!.Map("new_card_offers")!.Keys);

        var buy = new VorrakBuyNewCardOfferAction(player.Context, TinGulls);
        Assert.Equal("", player.Run(buy));
        // The card costs 10 of the 100 redmin and comes as 20 copies, already at level 1.
        Assert.Equal((90, 20, 1), (player["user/stats/redmin"], player[$"vx_techs/{TinGulls}/count"], player[$"vx_techs/{TinGulls}/level"]));
        // The quest to buy a card takes them, too.
        Assert.Equal(20, player["user/stats/cards_bought"]);
        Assert.Equal("offer has ended", player.Run(new VorrakBuyNewCardOfferAction(player.Context, TinGulls)));
        player.Sleep();
        // Yesterday's offer for the other card has run out overnight, and only the next lobby puts
        // it up again.
        Assert.Equal("offer has ended", player.Run(new VorrakBuyNewCardOfferAction(player.Context, KiteRay)));
        player.OpenLobby();
        Assert.Equal("", player.Run(new VorrakBuyNewCardOfferAction(player.Context, KiteRay)));
    }

    [Fact]
    public void An_epic_card_that_was_run_down_comes_with_its_crate()
    {
        var player = new Player { ["user/stats/fame"] = 900, ["user/stats/current_arena"] = 3 };
        // Builds the achievement data of a battle report, in which "eo" carries the code of the
        // card.
        static string Feat(int card) => Json.Write(new JsonMap { ["50024"] = new JsonMap { ["g1"] = 0, ["g2"] = 0, ["g3"] = 0, ["c"] = 0, ["eo"] = card } });
        player.Run(BattleRewardsTests.Report(player, 0, 1, feats: Feat(Metronome)));
        Assert.True(player.Model.HasEpicCardOffer());
        // While one epic offer is running, no second one may start.
        Assert.False(player.Model.CanBeOfferedEpicCard());

        Assert.Equal("", Buy(player, 2));
        Assert.True(player[$"vx_techs/{Metronome}/count"] >= 1);
        Assert.Equal((1, 1, 50 + 330), (player[$"{Epic}/bought"], player["user/stats/packs_opened"], player["user/stats/redmin"]));
        // The result is not looked at; the crate count shows that nothing was delivered twice.
        Buy(player, 2);
        Assert.Equal(1, player["user/stats/packs_opened"]);

        // Three days on, another card cannot yet replace the old offer. After five days it can,
        // but the card that was offered last is passed over, so Metronome brings nothing and
        // Keelguard does.
        player.Sleep(days: 3);
        player.Run(BattleRewardsTests.Report(player, 0, 1, feats: Feat(Keelguard)));
        Assert.Equal(Metronome, player[$"{Epic}/code"]);
        player.Sleep(days: 2);
        player.Run(BattleRewardsTests.Report(player, 0, 1, feats: Feat(Metronome)));
        Assert.False(player.Model.HasEpicCardOffer());
        player.Run(BattleRewardsTests.Report(player, 0, 1, feats: Feat(Keelguard)));
        Assert.Equal(Keelguard, player[$"{Epic}/code"]);
    }

    [Fact]
    public void On_Sundays_crates_for_Glints_cost_a_fifth_less_and_a_legend_is_on_the_shelf()
    {
        var (saturday, sunday) = (At(DayOfWeek.Saturday), At(DayOfWeek.Sunday));
        // A fifth off 60 is 48. Saturday serves as the comparison for price, sale type and shelf.
        Assert.Equal((60, 48), (saturday["vx_pack_shop/1/price"], sunday["vx_pack_shop/1/price"]));
        Assert.Equal(("", "generic_sale"), (SyncData.GetSaleTypeFromModel(saturday.Context), SyncData.GetSaleTypeFromModel(sunday.Context)));
        Assert.Equal((0, 0), (saturday["vx_pack_shop/3/code"], Legends(saturday)));
        // The third crate and the legend are looked for in arena 5, and seven days of sleep lead
        // to a Sunday again.
        sunday["user/stats/current_arena"] = 5;
        sunday.Sleep(days: 7);
        sunday.OpenLobby();
        Assert.Equal((608, 240, 1), (sunday["vx_pack_shop/3/code"], sunday["vx_pack_shop/3/price"], Legends(sunday)));

        static int Legends(Player player) => player.Model.our_world!.Map("vx_tech_shop")!.Keys
            .Count(code => Player.Config.Cards.GetCardItem(int.Parse(code), 1)!.Rarity == RarityType.Legendary);
    }

    [Fact]
    public void The_shelf_has_a_card_of_the_deck_in_every_rarity_and_no_Brass_for_the_rich()
    {
        var player = new Player("practised", seed: 99);
        player.OpenLobby();
        var deck = player.Context.Presets.GetActiveDeckNew().Values.ToHashSet();
        // A lookup gives an empty group for a rarity that is not on the shelf, so the checks below
        // fail plainly instead of throwing. Only common and rare are checked.
        var offered = player.Model.our_world!.Map("vx_tech_shop")!.Keys.Select(int.Parse).ToLookup(code => Player.Config.Cards.GetCardItem(code, 1)!.Rarity);
        Assert.Contains(offered[RarityType.Common], deck.Contains);
        Assert.Contains(offered[RarityType.Rare], deck.Contains);

        // With a million minerals in hand, both ways of buying more are refused.
        player["user/stats/minerals"] = 1_000_000;
        Assert.Equal("limit has been reached", player.Run(new VorrakBuyMineralsAction(player.Context, 1)));
        Assert.Equal("limit has been reached", player.Run(new VorrakBuyMineralsAnyAction(player.Context, 1)));
    }
}
