/*
 * Checks the worlds that players start from, and the shipped config behind them. The first test
 * plays through the decks of a starting world, the second upgrades an older world by GiveCaptain,
 * and the third looks for gaps in the table of crates by arena.
 */
namespace Vantorel.Tests;

public class WorldsTests
{
    [Theory]
    [InlineData("new", 1, false, 1)]
    [InlineData("practised", 5, true, 6)]
    public void Players_begin_with_decks_that_they_can_play(string world, int decks, bool haveAll, int step)
    {
        var player = new Player(world);
        // Crates and offers fall by it, for each player in another way.
        Assert.NotEqual(0, player["user/other/seed"]);
        for (var deck = 1; deck <= decks; deck++)
        {
            Assert.Equal("", player.Run(new VorrakActivateDeckAction(player.Context, deck)));
            // An empty slot or a card used twice would leave fewer than 11 codes.
            Assert.Equal(11, player.Context.Presets.GetActiveDeckNew().Values.Where(code => code != 0).Distinct().Count());
        }
        var found = player.Context.Presets.GetAllFoundCards();
        // A new player owns just the cards of the one deck, a practised one every card in use.
        Assert.Equal(haveAll ? player.Context.Config.Cards.All.Count(card => !card.NotInUse) : 11, found.Count);
        // Rare cards begin above the first step, legendary ones above the sixth.
        Assert.All(found, card => Assert.True(card.VisualLevel == step || (card.VisualLevel > step && card.Level == 1)));
    }

    [Fact]
    public void Who_began_before_there_were_Captains_gets_one_for_each_deck_and_keeps_what_there_is()
    {
        var world = Json.ParseMap("""{"vx_decks": {"1": {"1": 150001, "t": 155004}}, "vx_techs": {"150001": {"level": 3}, "155002": {"level": 5, "count": 2}}}""");
        // The world is changed in place. Deck 1 keeps its own 155004 and gets the two missing
        // parts.
        StartingWorld.GiveCaptain(world);

        JsonMap decks = world.Map("vx_decks")!, cards = world.Map("vx_techs")!;
        Assert.Equal((150001, 155004, 155002, 155003), (Of(decks, "1", "1"), Of(decks, "1", "t"), Of(decks, "1", "la"), Of(decks, "1", "ra")));
        // Deck 5 was not there at all: it is made with a Captain, while its ordinary slots stay 0.
        Assert.Equal((0, 155001), (Of(decks, "5", "1"), Of(decks, "5", "t")));
        // Cards already owned keep their levels, 5 and 3; new parts start at 1.
        Assert.Equal((1, 5, 1, 3), (Of(cards, "155001", "level"), Of(cards, "155002", "level"), Of(cards, "155003", "level"), Of(cards, "150001", "level")));

        static int Of(JsonMap map, string key, string value) => map.Map(key)!.Get(value, 0);
    }

    [Fact]
    public void Every_arena_sends_every_crate_that_can_be_won_or_bought()
    {
        // Crates come from the winning order and the shop; those of a type other than "g" are left
        // out.
        var crates = Player.Config.Value<List<object?>>("crate_rules", "Order")!.Cast<int>()
            .Concat(Player.Config.Value<JsonMap>("shop_crates")!.Values.Select(offer => ((JsonMap)offer!).Get("Crate", 0)))
            .Where(crate => Player.Config.GetVorrakPack($"{crate}")!.Get("type", "g") == "g").Distinct().ToArray();
        // Arena 0 is not among the codes, so it is put in front. A result of 0 would mean no crate
        // for that arena.
        foreach (var arena in Player.Config.GetArenasCodes().Prepend(0))
            Assert.All(crates, crate => Assert.NotEqual(0, Player.Config.GetVorrakPackForArena(arena, crate)));
    }
}
