/*
 * Checks two helpers for testers: the deck that autoplay makes, and the map on which a bot's view
 * is drawn.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class TestersToolsTests : FormTest
{
    [Fact]
    public void Autoplay_fills_a_bots_deck_with_what_the_player_has()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        // With ten cards he lacks some of every deck.
        var cards = rules.Model.our_world.Map("vx_techs")!;
        // Keeps every fourth of the first forty codes in sorted order: 0, 4, up to 36. ToArray
        // ends the query before the first card is removed.
        foreach (var code in cards.Keys.Order().Where((_, i) => i >= 40 || i % 4 != 0).ToArray())
            cards.Remove(code);
        // The bots' decks must come out unchanged, so filling the gaps may not write into them.
        var before = Json.Write(BotCardsDecks.GetAllDecks());

        AutoplayHelper.CreateDeckAndActivate();

        Assert.Equal(8, rules.Presets.GetActiveDeckNew().Values.Distinct().Count(rules.Cards.CardIsFound));
        Assert.Equal(before, Json.Write(BotCardsDecks.GetAllDecks()));
    }

    [Theory]
    [InlineData(ActorSide.b, 0, 0, 63)]
    [InlineData(ActorSide.r, 0, 0, 4032)]
    [InlineData(ActorSide.b, -300, 40000, 0)]
    public void The_bots_map_is_turned_for_its_side(ActorSide side, int x, int y, int cell)
    {
        using var map = new AiDebugHolder(64);
        map.SetSide(side);
        map.Set(new Int2(x, y), Rgba.White, 9);
        // Alpha 9 marks the cell that was set. In a map of 64 by 64, cells 63 and 4032 are
        // opposite corners, as 63 + 4032 = 4095. The point far outside still lands on a corner,
        // cell 0.
        Assert.Equal(cell, Array.FindIndex(map.colors, color => color.A == 9));
    }
}
