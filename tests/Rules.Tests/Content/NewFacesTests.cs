/*
 * Measures how quickly a player meets cards outside the first deck, through crates, the shop shelf
 * and purchases. Each test plays with fixed seeds or a prepared world and then compares the codes
 * from Found, or those on the shelf, with what was known before. The first test mixes all the ways
 * over ten rounds; the others take the shelf, the free crate and the won crate separately.
 */
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Whom a player meets beside the first deck, by all ways together.</summary>
public class NewFacesTests
{
    const int Hour = 3600;

    /// <summary>Three visits a day, every other evening won, each crate opened when it is up, and the newcomer of the day bought.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2000)]
    [InlineData(30000)]
    [InlineData(400000)]
    public void Ten_evenings_bring_five_new_crews(int seed)
    {
        var player = new Player("stranger", seed: seed);
        // Found is lazy and reads the world when enumerated. It must be stored before play starts,
        // or Except would compare the final state with itself and find nobody new.
        var atFirst = Found(player).ToHashSet();

        for (var evening = 0; evening < 10; evening++)
        {
            // Four hours pass only before rounds 0, 3, 6 and 9. Otherwise a round takes 570
            // seconds: nine looks of 30 and 300 after the battle.
            if (evening % 3 == 0)
                player.Now += 4 * Hour;
            player.OpenLobby();
            player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "free"));
            // A Parcel is up while one looks at the shop.
            for (var look = 0; look < 9; look++, player.Now += 30)
                foreach (var place in GlobalConstants.WorldSections.HarvesterPacksIds)
                {
                    // The result is ignored, as a place that is empty or still busy simply
                    // refuses.
                    player.Run(new VorrakFinishOpenPackAction(player.Context, place));
                    // The mode OpenNow is left out because a click would then pay redmin for the
                    // remaining time instead of waiting.
                    if (player.Context.Packs.GetPackOpenMode(place) is PackOpenModeType.BeginOpen or PackOpenModeType.OpenUnlocked)
                        player.Run(new VorrakClickOnHarvesterPackAction(player.Context, place));
                }
            // ToArray settles the list before the first purchase, since buying changes the
            // vx_techs that the filter reads. A purchase may fail for want of money.
            foreach (var code in player.Model.world!.Map("vx_tech_shop")!.Keys.Select(int.Parse).Where(code => !Found(player).Contains(code)).ToArray())
                player.Run(new VorrakBuyTechAction(player.Context, code, 1));
            // Rounds 0, 1, 3, 5, 7 and 9 are won, the others lost.
            player.Run(BattleRewardsTests.Report(player, evening == 0 ? 1 : evening % 2, 0)); // a defeat costs no Shine here
            player.Now += 300;
        }

        Assert.True(Found(player).Except(atFirst).Count() >= 5, string.Join(' ', Found(player).Except(atFirst)));
    }

    [Fact]
    public void One_new_face_a_day_is_on_the_shelf_and_nobody_comes_before_their_Parcel()
    {
        const int MortarBuoy = 151003;
        for (var seed = 1; seed <= 20; seed++)
        {
            var player = new Player("stranger", seed: seed * 1000);
            var atFirst = Found(player).ToArray();
            player.OpenLobby();
            Assert.Equal([MortarBuoy], player.Model.world!.Map("vx_tech_shop")!.Keys.Select(int.Parse).Except(atFirst));
            // Sleep runs after each crate, so the free one is ready again next time. The newcomer
            // on the shelf is never bought here.
            for (var crate = 0; crate < 5; crate++, player.Sleep())
                Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "free")));
            Assert.Empty(Found(player).Except([.. atFirst, MortarBuoy]));
        }
    }

    [Fact]
    public void The_shelf_has_somebody_new_until_all_are_met()
    {
        var player = new Player("practised");
        var cards = Player.Config.Cards;
        // Marks all crews as met and then takes two epics back. With just those two unknown,
        // exactly one must appear, which shows both that a newcomer is offered and that there is
        // no more than one.
        foreach (var code in Crews())
            player[$"vx_techs/{code}/level"] = 1;
        var last = Crews().Where(code => cards.GetCardItem(code, 1)!.Rarity == RarityType.Epic).Take(2).ToArray();
        foreach (var code in last)
            player[$"vx_techs/{code}/level"] = 0;

        player.Run(new VorrakGenerateShopTechsAction(player.Context));
        Assert.Single(Shelf(), code => last.Contains(code));

        // Crews are the cards up to the player's arena whose configuration has no "slot" key.
        int[] Crews() => [.. from code in Player.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse)
            let card = cards.GetCardItem(code, 1)
            where card != null && card.Arena <= player.Model.OurCurrentArena && !Player.Config.Value<JsonMap>("vorrak_cards")!.Map($"{code}")!.ContainsKey("slot")
            select code];
        IEnumerable<int> Shelf() => player.Model.world!.Map("vx_tech_shop")!.Keys.Select(int.Parse);
    }

    [Fact]
    public void Every_second_crate_that_is_won_brings_somebody_new()
    {
        for (var seed = 1; seed < 10; seed++)
        {
            var player = new Player(seed: seed * 777) { ["user/stats/current_arena"] = 3 };
            for (var crate = 0; crate < 6; crate++)
            {
                var before = Found(player).Count();
                // Refills the same place and unlocks it directly, so that no waiting time is
                // involved.
                player["vx_packs/1st/pack_code"] = 401;
                player["vx_packs/1st/unlocked"] = 1;
                Assert.Equal("", player.Run(new VorrakOpenPackAction(player.Context, "1st")));
                // Crates 0, 2 and 4 must bring somebody new; 1, 3 and 5 may, but need not.
                Assert.True(crate % 2 == 1 || Found(player).Count() > before);
            }
        }
    }

    /// <summary>
    /// Counts a card as met from level 1 on; an entry at level 0 is still unknown. Codes from
    /// 155000 up are left out.
    /// </summary>
    static IEnumerable<int> Found(Player player) => from code in player.Model.world!.Map("vx_techs")!.Keys.Select(int.Parse)
                                                    where code < 155000 && player[$"vx_techs/{code}/level"] > 0
                                                    select code;
}
