/*
 * Tests the order of cards in a player's own deck and in the guessed deck of an opponent. Deck
 * builds the same eight cards with a chosen seed, and Hand reads the four open slots in order. A
 * played card goes to the back of the queue and the next one takes its slot, so the tests follow
 * single cards through ReplaceCard, which answers false for a card not in hand.
 */
namespace Vorrak.Tests;

public class DeckManagerTests
{
    const int Encore = 152007;
    static readonly int[] codes = [150001, 150003, 150005, 150009, 150016, 150020, 151001, Encore];

    readonly BattleContext context = BattleContent.NewContext();

    DeckManager Deck(int seed) => new(context, [.. codes.Select(c => new CardData(c, 1))], seed);
    static int[] Hand(DeckManager deck) => [deck.Card1.Code, deck.Card2.Code, deck.Card3.Code, deck.Card4.Code];

    [Fact]
    public void A_seed_deals_the_same_hand_on_every_machine()
    {
        Assert.Equal([150001, 150009, 150003, 151001], Hand(Deck(1)));
        Assert.NotEqual(Hand(Deck(1)), Hand(Deck(2)));
        var whole = Deck(-1); // whose generator begins with nothing but zeros
        Assert.Equal(codes[..4], Hand(whole));
        Assert.Equal(codes[4], whole.CardNext.Code);
    }

    [Fact]
    public void Of_two_equal_cards_the_first_one_leaves_the_deck()
    {
        // Code 1 is there twice. Once 5 and the last 1 are drawn, taking out the first 1 leaves 2,
        // 3, 4, 1. Taking out the drawn one would leave 1, 2, 3, 4, and the same draws would give
        // another hand.
        CardData[] cards = [new(1, 1), new(2, 1), new(3, 1), new(4, 1), new(1, 1), new(5, 1)];
        // The generator draws the last two of them first.
        Assert.Equal([5, 1, 4, 1], Hand(new(context, cards, seed: 0)));
    }

    [Fact]
    public void A_played_card_comes_back_after_four_others()
    {
        var deck = Deck(7);
        var card = deck.Card2.Code;
        Assert.True(deck.ReplaceCard(card, 1));
        for (var i = 0; i < 4; i++)
        {
            Assert.False(deck.ReplaceCard(card, 1));
            // Plays slots 3, 4, 1 and 2 in turn. Four cards wait ahead of the played one, the
            // first of which already filled its slot, so the fourth play here brings it back.
            Assert.True(deck.ReplaceCard(Hand(deck)[(i + 2) % 4], 1));
        }
        Assert.True(deck.ContainsCard(card));
    }

    [Fact]
    public void A_checkpoint_can_be_restored_again_and_again()
    {
        var deck = Deck(7);
        deck.ReplaceCard(deck.Card1.Code, 1);
        deck.Backup();
        var (text, last) = (deck.ToString(), deck.Last);
        for (var i = 0; i < 2; i++)
        {
            deck.ReplaceCard(deck.Card3.Code, 1);
            deck.ReplaceCard(deck.Card1.Code, 1);
            // Restoring must not use up or change the checkpoint, which the second round would
            // show.
            deck.RestoreDeck();
            Assert.Equal((text, last), (deck.ToString(), deck.Last));
        }
    }

    [Fact]
    public void A_mirror_card_shows_what_was_played_before_it()
    {
        var deck = Deck(-1);
        // Puts Encore into slot 2 in place of the dealt card, without touching the queue.
        deck.SetCard(Encore, 1, 2, clearQueue: false, enqueueCard: false);
        deck.ReplaceCard(150001, 1);
        Assert.Equal(150001, deck.Card2.MirroredCode);
        deck.ReplaceCard(Encore, 1);
        deck.VisualLast = new(Encore, 1);
        Assert.Equal(Encore, deck.Last!.Value.Code);
    }

    /// <summary>
    /// Four cards are in hand, so a card must wait for size - 4 others: four in a deck of 8, two in
    /// a deck of 6.
    /// </summary>
    [Theory]
    [InlineData(8, 4)]
    [InlineData(6, 2)]
    public void An_unseen_deck_repeats_no_card_sooner_than_a_real_one(int size, int others)
    {
        var deck = new OpponentDeckManager(context, size, []);
        Assert.True(deck.ReplaceCard(1, 1));
        for (var i = 0; i < others; i++)
        {
            Assert.False(deck.ReplaceCard(1, 1));
            Assert.True(deck.ReplaceCard(10 + i, 1));
        }
        Assert.True(deck.ReplaceCard(1, 1));
    }

    [Fact]
    public void An_unseen_deck_has_no_ninth_card()
    {
        var deck = new OpponentDeckManager(context, 8, []);
        // Eight different codes make the deck fully known, after which a new code is refused but
        // the first one is due again.
        Assert.All(Enumerable.Range(1, 8), code => Assert.True(deck.ReplaceCard(code, 1)));
        Assert.False(deck.ReplaceCard(9, 1));
        Assert.True(deck.ReplaceCard(1, 1));
    }
}
