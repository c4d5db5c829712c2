/*
 * Covers what a player does with cards: raising them, placing them in decks, copying decks, and
 * buying in the daily shop. Tests set levels, counts and money through the player's paths, then
 * run an action, or ask the preset manager as a screen would, and compare the error text and the
 * state. Player.Try checks an action and leaves its results readable without applying them, while
 * Player.Run applies it. Several expectations therefore rest on the order in which actions are
 * tried, run and repeated.
 */
using Vorrak;

namespace Vantorel.Tests;

public class CollectionTests
{
    /// <summary>
    /// The new player has Porter and Flarist but not GrannyMoth, and CaptainVane does not fit a
    /// numbered place. The deck tests below depend on these facts about the content.
    /// </summary>
    const int Porter = 150001, Stilter = 150005, Flarist = 150016, GrannyMoth = 150008, CaptainVane = 155001, Barrow = 155004;

    /// <summary>
    /// The first case has exactly what the step costs, 3 cards and 10 Brass, and ends with 0 of
    /// both. Each of the next two lacks one unit of one of them. Level 17 is the last, and level 0
    /// stands for a card that the player does not have.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 10, "")]
    [InlineData(1, 2, 10, "not enough techs")]
    [InlineData(1, 3, 9, "not enough minerals")]
    [InlineData(17, 9999, 99999, "tech is already maxed")]
    [InlineData(0, 0, 99999, "not enough techs")]
    public void A_card_rises_for_its_cards_and_its_Brass(int level, int count, int minerals, string error)
    {
        var player = new Player { [$"vx_techs/{Porter}/level"] = level, [$"vx_techs/{Porter}/count"] = count, ["user/stats/minerals"] = minerals };
        // A refused action must leave the whole world as it was, not just the card and the Brass.
        var before = player.World;

        Assert.Equal(error, player.Run(new VorrakUpgradeTechAction(player.Context, Porter)));

        if (error != "")
            Assert.Equal(before, player.World);
        else
            Assert.Equal((2, 0, 0, 4), (player[$"vx_techs/{Porter}/level"], player[$"vx_techs/{Porter}/count"], player["user/stats/minerals"],
                player["user/stats/exp"]));
    }

    /// <summary>
    /// Card 0 empties a place. The position is compared as text, so "1.0" is refused although it
    /// equals 1 as a number, and an ordinary card does not fit "t".
    /// </summary>
    [Theory]
    [InlineData(2, "1", Porter, "")]
    [InlineData(1, "1", 0, "")]
    [InlineData(1, "1", Flarist, "tech is already in the deck")]
    [InlineData(1, "1", GrannyMoth, "not enough techs")]
    [InlineData(1, "9", Porter, "Wrong action parameters")]
    [InlineData(1, "1.0", Porter, "Wrong action parameters")]
    [InlineData(1, "t", Porter, "Wrong action parameters")]
    [InlineData(1, "1", CaptainVane, "Wrong action parameters")]
    [InlineData(6, "1", Porter, "Wrong action parameters")]
    [InlineData(1, "1", 7, "Wrong action parameters")]
    public void A_deck_takes_each_card_that_the_player_has_once(int preset, string position, int card, string error)
    {
        var player = new Player();

        Assert.Equal(error == "", player.Context.Presets.SetCardToPresetPosition(preset, position, card, processRequests: true));
        // The manager and the action have to agree on each case. Where the manager has just placed
        // the card, the action finds it standing in that same place and must still accept it.
        Assert.Equal(error, Player.Try(new VorrakAddToDeckAction(player.Context, preset, position, card)));
        if (error == "")
            Assert.Equal(card, player[$"vx_decks/{preset}/{position}"]);
    }

    [Fact]
    public void A_deck_with_an_empty_place_goes_to_no_battle()
    {
        var player = new Player();
        var decks = player.Context.Presets;
        var card = decks.GetTechsForPresetNew(1)["3"];

        decks.SetCardToPresetPosition(1, "3", 0, processRequests: true);
        // One empty place is enough to make the deck unfit; putting the same card back restores
        // it.
        Assert.False(decks.HasActiveDeck());

        decks.SetCardToPresetPosition(1, "3", card, processRequests: true);
        Assert.Equal("", player.Run(new VorrakActivateDeckAction(player.Context, 1)));
        Assert.True(decks.HasActiveDeck());
    }

    [Fact]
    public void Decks_are_copied_whole_or_not_at_all()
    {
        var player = new Player();
        var decks = player.Context.Presets;
        var posted = decks.GetTechsForPresetNew(1, forChat: true);
        // For the chat the eight numbered places get a "c" in front, and t, la and ra keep their
        // names. Such a posted deck can be copied through the last argument, with 0 as the source.
        Assert.Equal(["c1", "c2", "c3", "c4", "c5", "c6", "c7", "c8", "t", "la", "ra"], posted.Keys);

        Assert.Equal("", decks.CopyDeckFromTo(1, 2));
        Assert.Equal(decks.GetTechsForPresetNew(1), decks.GetTechsForPresetNew(2));
        Assert.True(decks.CanCopyDeckFromTo(posted));
        Assert.Equal("", decks.CopyDeckFromTo(0, 3, posted));
        Assert.Equal(decks.GetTechsForPresetNew(1), decks.GetTechsForPresetNew(3));

        // The player lacks this card, so the posted deck is refused as a whole. Deck 4 stays
        // empty, although the first seven cards could have been placed.
        posted["c8"] = GrannyMoth;
        Assert.False(decks.CanCopyDeckFromTo(posted));
        Assert.NotEqual("", decks.CopyDeckFromTo(0, 4, posted));
        Assert.NotEqual("", decks.CopyDeckFromTo(5, 4));
        Assert.Equal(0, decks.GetTechsForPresetNew(4)["1"]);
    }

    [Fact]
    public void Screens_see_the_collection_as_it_is()
    {
        var player = new Player();
        var decks = player.Context.Presets;

        decks.GetAllAvailableCardsCount(out var found, out var all, [""]);
        Assert.Equal((8, Player.CardsInGame, Player.CardsInGame), (found, all, decks.GetAllAvailableCards([""]).Count));
        Assert.Equal(0, decks.GetNewCardsCount());
        Assert.Equal(3, decks.GetAvailablePresetsCount());
        player["vx_decks/5/1"] = Porter;
        // A card in deck 5 raises the number of decks from 3 to 5, so the gap at deck 4 is counted
        // too.
        Assert.Equal(5, decks.GetAvailablePresetsCount());

        var shown = decks.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: false);
        // Eight numbered places and then t, la and ra make eleven, which puts the left arm at
        // index 9.
        Assert.Equal(11, shown.Length);
        Assert.Equal((CardItemWidgetState.Normal, "l_arm", "la"), (shown[9].State, shown[9].Slot, shown[9].PresetCardPosition));
        Assert.Equal(3.38f, PresetManager.GetAvarageCost(shown));
        // A rare card begins two steps higher.
        Assert.Equal((Stilter, 1, 3, 15), (shown[2].Code, shown[2].Level, shown[2].VisualLevel, shown[2].MaxLevel));

        // Cards of earlier levels are spent; those in hand count.
        player[$"vx_techs/{GrannyMoth}/level"] = 7;
        player[$"vx_techs/{GrannyMoth}/count"] = 5;
        // 17 + 24 = 41 cards are needed from level 7 on; the 5 in hand leave 36.
        Assert.Equal(17 + 24 - 5, decks.GetCardsLeftToMax(GrannyMoth));
        Assert.Equal(1, decks.GetNewCardsCount());
        player[$"vx_techs/{Barrow}/level"] = 1;
        // Barrow is a part: it makes the count 2, and leaving the parts out gives 1 again, for
        // GrannyMoth alone.
        Assert.Equal((2, 1), (decks.GetNewCardsCount(), decks.GetNewCardsCount(withParts: false)));

        // A screen knows the place by the card that stands there.
        var deck = decks.GetActiveDeckNew();
        Assert.True(decks.SaveChosenItemToDeck(new CardItem(player.Context) { Code = Flarist }, decks.GetCardItem(GrannyMoth), 1, deck));
        // Flarist stood at place 5. The change has to reach both the map that was passed in and
        // the player's stored deck.
        Assert.Equal((GrannyMoth, GrannyMoth), (deck["5"], player["vx_decks/1/5"]));
        // Flarist has left the deck by now, so naming it as the card to replace has to fail.
        Assert.False(decks.SaveChosenItemToDeck(new CardItem(player.Context) { Code = Flarist }, decks.GetCardItem(Porter), 1, deck));
    }

    [Theory]
    [InlineData(1, 2, true)]
    [InlineData(1, 1, false)] // nobody parts with the only one
    [InlineData(2, 1, true)]
    [InlineData(2, 0, false)]
    public void A_card_can_be_sent_while_its_kind_stays(int level, int count, bool canBeSent)
    {
        // At level 1 one card has to stay, so it takes 2 to send one. At level 2 a single card in
        // hand is enough.
        var player = new Player { [$"vx_techs/{Porter}/level"] = level, [$"vx_techs/{Porter}/count"] = count };
        Assert.Equal(canBeSent, player.Context.Presets.GetCardItem(Porter).CanBeDonated);
    }

    [Fact]
    public void The_shop_sells_at_its_prices_and_for_a_day()
    {
        var player = new Player("practised");
        Assert.Equal("", player.Run(new VorrakGenerateShopTechsAction(player.Context)));
        Assert.Equal("too_early_to_finish", player.Run(new VorrakGenerateShopTechsAction(player.Context)));
        // The offer differs from day to day, so the test takes the first rare card that it finds
        // there.
        var offer = player.Model.world!.Map("vx_tech_shop")!.Keys.Select(int.Parse)
            .First(code => Player.Config.Cards.GetCardItem(code, 1)!.Rarity == RarityType.Rare);

        var buy = new VorrakBuyTechAction(player.Context, offer, 2);
        Player.Try(buy);
        // The price is read after Try, which works it out before anything is paid: 80 Brass for
        // two rare cards.
        Assert.Equal(80, buy.MineralsNeeded);
        Assert.Equal("", player.Run(buy));
        // Two cards move from the shop to the player. With 6 left in the offer, asking for 7 is
        // refused.
        Assert.Equal((5000 - 80, 6, 3), (player["user/stats/minerals"], player[$"vx_tech_shop/{offer}/count"], player[$"vx_techs/{offer}/count"]));
        Assert.Equal("not enough techs", player.Run(new VorrakBuyTechAction(player.Context, offer, 7)));

        // What a Glint lacks is told with its amount.
        player["user/stats/redmin"] = 39;
        var bundle = new VorrakBuyMineralsAction(player.Context, 1);
        // 39 is one less than the price of 40. The insufficient resource names the full price and
        // not the missing 1.
        Assert.Equal("not enough redmins", player.Run(bundle));
        Assert.Equal((40, "[CostValueType: Value=1, Type=redmin]"), (bundle.RedminsNeeded, $"{bundle.GetInsufficientResource()}"));
    }

    // Notifications ask today what tomorrow's shop will have.
    [Fact]
    public void Tomorrows_cards_can_be_known()
    {
        var player = new Player("practised");
        player.Run(new SetDaysInRowCounterAction(player.Context));
        player.Run(new VorrakGenerateShopTechsAction(player.Context));
        var ahead = new VorrakGenerateShopTechsAction(player.Context);
        // The time of the next day stands in for the present, and no_time_check lifts the refusal
        // that a second shop on the same day would meet.
        ahead.AddParameter("at", player["user/stats/next_day"]);
        ahead.AddParameter("no_time_check", true);
        Player.Try(ahead);

        // The clock goes 5,000 seconds into the next day, and a free pack is opened first. The
        // offer must depend neither on the exact time nor on what the player does in between.
        player.Now = player["user/stats/next_day"] + 5000;
        player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "free"));
        var today = new VorrakGenerateShopTechsAction(player.Context);
        Assert.Equal("", Player.Try(today));

        Assert.Equal(Codes(ahead), Codes(today));
        // For real, nobody opens tomorrow's shop today.
        var server = new Player("practised", isServer: true);
        // The server gets the same action name and parameters that worked as a forecast, and has
        // to refuse them.
        Assert.Equal("Wrong action parameters", Player.Try(new BasicAction(server.Context, 40101, 1, -1, ahead.Parameters, ahead.ActionName)));
        // Reads the offered card codes from the changes that the tried action would make, so
        // neither shop has to be opened for the comparison.
        static IEnumerable<int> Codes(ActionBase action) => action.DryChanges!.Where(c => c is { Class: "vx_tech_shop", Name: "code" }).Select(c => c.Value);
    }
}
