/*
 * Checks how a bot's deck is drawn for a level and what stands in for a level or index that
 * doesn't exist.
 */
namespace Vorrak.Tests;

public class BotCardsDecksTests
{
    [Fact]
    public void A_level_gives_any_of_its_decks_but_the_last_one()
    {
        // Index 10 doesn't exist at level 3, so at most nine decks can be drawn, and 500 draws
        // practically never miss one.
        var count = BotCardsDecks.NumberOfDecksForLevel(3);
        var drawn = Enumerable.Range(0, 500).Select(_ => BotCardsDecks.GetRandomDeckIndexForLevel(3, Random.Shared)).Distinct().Order();
        Assert.Equal(Enumerable.Range(0, count - 1), drawn);
        Assert.Equal(8, BotCardsDecks.GetForLevel(3, count - 1).Count);
    }

    [Theory]
    [InlineData(3, -1)]
    [InlineData(3, 10)]
    [InlineData(99, 0)]
    public void What_is_not_there_is_replaced_by_the_first_deck_of_all(int level, int index) =>
        Assert.Same(BotCardsDecks.GetForLevel(1, 0), BotCardsDecks.GetForLevel(level, index));
}
