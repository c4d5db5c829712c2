/*
 * Checks crates from three sides: when they may be opened, what is inside, and how the promise
 * about their contents is cached. The timing tests move player.Now by hand and read the outcome
 * from the refusal text or the open mode. The content tests dry-run an open action with
 * Player.Try, turn its DryChanges into a PackContentData list and hold that against the promise or
 * the card levels. The caching test replaces the real rules with a small script that counts how
 * often it is asked.
 */
using Vorrak;
using PackType = Vantorel.VorrakGetPackDataAction.PackType;

namespace Vantorel.Tests;

public class CratesTests
{
    /// <summary>
    /// Crate 101 takes 7200 seconds. The clock moves 3601 and then 3599, which lands exactly on the
    /// end, so finishing is tested at the first second at which it has to work.
    /// </summary>
    [Fact]
    public void Winches_haul_one_crate_at_a_time_and_Glints_save_hours()
    {
        var player = new Player { ["vx_packs/1st/pack_code"] = 101, ["vx_packs/2nd/pack_code"] = 102 };
        var packs = player.Context.Packs;
        Assert.Equal(PackOpenModeType.BeginOpen, packs.GetPackOpenMode("1st"));

        Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "1st")));
        Assert.Equal(Player.Monday + 7200, player["vx_packs/1st/at"]);
        Assert.Equal((PackOpenModeType.OpenNow, PackOpenModeType.TryOpenWhileAnotherOpeningError),
            (packs.GetPackOpenMode("1st"), packs.GetPackOpenMode("2nd")));
        Assert.Equal("one pack is opening now", player.Run(new VorrakBeginOpenPackAction(player.Context, "2nd")));
        Assert.Equal("pack can't be open now", player.Run(new VorrakFinishOpenPackAction(player.Context, "1st")));

        player.Now += 3601;
        // With 3599 seconds left, opening at once costs 2. Try only works the price out: the
        // balance is still 50 at the end of the test.
        var now = new VorrakClickOnHarvesterPackAction(player.Context, "1st");
        Player.Try(now);
        Assert.Equal((2, 101), (now.RedminsNeeded, now.OpenedPackCode));

        player.Now += 3599;
        Assert.Equal("", player.Run(new VorrakFinishOpenPackAction(player.Context, "1st")));
        Assert.Equal(PackOpenModeType.OpenUnlocked, packs.GetPackOpenMode("1st"));
        // A click on an unlocked crate opens it and empties its place, so the pack code reads 0.
        Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "1st")));
        Assert.Equal((0, 50), (packs.GetPackCode("1st"), player["user/stats/redmin"]));
    }

    [Fact]
    public void The_free_crate_comes_back_and_the_star_crate_costs_stars()
    {
        var player = new Player();
        Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "free")));
        Assert.Equal("pack can't be open now", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "free")));
        Assert.Equal("you need more stars", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "stars")));
        player["vx_packs/stars/stars"] = 10;
        Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "stars")));
        // Ten stars are there again, so the refusal can only come from the wait since the last
        // opening.
        player["vx_packs/stars/stars"] = 10;
        Assert.Equal("pack can't be open now", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "stars")));
        // The stars are taken away before the hour passes; the refusal then speaks of stars again,
        // and the counter still shows one opened crate.
        player["vx_packs/stars/stars"] = 0;
        player.Now += 3600;
        Assert.Equal("you need more stars", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "stars")));
        Assert.Equal((0, 1), (player.Model.GetCurrentStars(), player.Model.StarsPacksOpened()));
    }

    /// <summary>
    /// Leaves out codes up to 100, and crates of type "h" while the configuration allows no heroes
    /// in a deck. A crate without a type counts as "g".
    /// </summary>
    public static TheoryData<int> CratesOfArenas =>
        [.. from code in Player.Config.Value<JsonMap>("vorrak_packs")!.Keys.Select(int.Parse)
            where code > 100 && !(Player.Config.GetVorrakPack($"{code}")!.Get("type", "g") == "h" && Player.Config.Constants.heroes_in_deck == 0)
            select code];

    [Theory]
    [MemberData(nameof(CratesOfArenas))]
    public void A_crate_holds_what_it_promises(int code)
    {
        var arena = Player.Config.GetPackArenaLevel(code);
        // Contents are drawn at random, so each crate is tried with ten fixed seeds, 1000 to
        // 10000, and a failure can be repeated.
        for (var seed = 1; seed <= 10; seed++)
        {
            var player = new Player(seed: seed * 1000)
            {
                ["user/stats/current_arena"] = arena,
                ["vx_packs/1st/pack_code"] = code,
                ["vx_packs/1st/unlocked"] = 1
            };
            var promised = player.Context.Packs.GetPackDataByCode(code)!;
            var action = new VorrakOpenPackAction(player.Context, "1st");
            Player.Try(action);
            var items = PackContentData.GetPackContentData(player.Context, action.DryChanges)!.DataList;

            // Code 0 marks the minerals. A missing entry counts as 0 and passes only if the
            // promised minimum allows it; two such entries make SingleOrDefault throw.
            Assert.InRange(items.SingleOrDefault(i => i.Code == 0)?.ResourceReward!.Value ?? 0, promised.MinMinerals, promised.MaxMinerals);
            Assert.Equal(promised.TechsCount, items.Sum(i => i.Count));
            Assert.All(items, i => Assert.True(i.Code == 0 || Player.Config.Cards.GetCardItem(i.Code, 1)!.Arena <= arena));
            // The promised count of a rarity is a lower bound, since chance may add more; the
            // total above is exact.
            Assert.All(promised.Rewards, r => Assert.True(items.Where(i => i.Rarity == r.Rarity).Sum(i => i.Count) >= r.Count));
        }
    }

    [Fact]
    public void Cards_that_lead_nowhere_any_more_are_paid_for()
    {
        var player = new Player { ["vx_packs/1st/pack_code"] = 101, ["vx_packs/1st/unlocked"] = 1 };
        // Puts each configured card at level 17, so whatever card is drawn has no further use for
        // copies.
        foreach (var code in Player.Config.Value<JsonMap>("vorrak_cards")!.Keys)
            player[$"vx_techs/{code}/level"] = 17;
        var action = new VorrakOpenPackAction(player.Context, "1st");
        Player.Try(action);

        // A resource reward on a code other than 0 is a card turned into minerals; code 0 is the
        // crate's ordinary share. NotEmpty is needed because Assert.All passes on an empty list.
        var cards = PackContentData.GetPackContentData(player.Context,
            action.DryChanges)!.DataList.Where(i => i.ResourceReward != null && i.Code != 0).ToArray();

        Assert.NotEmpty(cards);
        Assert.All(cards, card => Assert.True(card is { Count: 0, ResourceReward: { Type: ResourceType.minerals, Value: > 0 } }));
    }

    [Fact]
    public void What_a_crate_promises_is_asked_again_when_an_epic_offer_begins_or_the_configuration_changes()
    {
        // The script reports its own call count as techs_count, so an answer from the cache shows
        // an unchanged number.
        var rules = new Rules("""
            "vx_get_pack_data": [{"modifier": "lua", "lua_function": "facts"}]
            """, scripts: """
            asked = 0
            function facts(_, cmd)
                asked = asked + 1
                return {no_err_copy_to_cmd = true, min_epic = cmd.check_epic_offer and 1 or 0, min_rare = 3, techs_count = asked}
            end
            """);
        var packs = rules.Context.Packs;
        PacksData Ask() => packs.GetPackData(1, 0, PackType.normal)!;

        // A minimum of zero epics yields no entry at all, so only the three rares are listed.
        Assert.Equal([new(RarityType.Rare, 3)], Ask().Rewards);
        Assert.Same(Ask(), Ask());
        // The running offer makes the old answer unusable and the script is asked a second time.
        // The Ask after that still reads 2, so the new answer is cached as well.
        rules.Model.Set("new_card_offers", "epic_card_offer", "till", Rules.Now + 60);
        Assert.Equal([new(RarityType.Epic, 1), new(RarityType.Rare, 3)], Ask().Rewards);
        Assert.Equal(2, Ask().TechsCount);
        // Its scripts are new, too, and count from the start.
        rules.Context.Config.Complete();
        Assert.Equal(1, Ask().TechsCount);
    }
}
