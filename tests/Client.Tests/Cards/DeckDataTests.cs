/*
 * Pure rules of the deck helper are checked on hand-made cards, with no window open: which cards
 * fill a deck, how a card looks in each mode, and how lists are sorted. Results are joined into
 * short strings, so one comparison covers both content and order. The base class still matters,
 * since the cards are made with its client's rules.
 */
using Vorrak;
using SortingType = Vorrak.DeckControlData.SortingType;
using State = Vorrak.CardItemWidgetState;

namespace Vantorel.Tests;

/// <summary>What the screens of decks make of the player's cards.</summary>
public sealed class DeckDataTests : FormTest
{
    /// <summary>
    /// Holds one owned card, an empty place, a card nobody owns and two hero slots. The second
    /// preset is missing on purpose.
    /// </summary>
    static readonly Dictionary<PresetPosition, Deck> Decks = new()
    {
        [PresetPosition.first] = new() { ["1"] = 7, ["2"] = 0, ["3"] = 99, ["t"] = 8, ["la"] = 0 },
    };

    /// <summary>
    /// Card 99 is not among the cards passed in, so its place comes out as 0, like an empty one.
    /// The slot name appears for "la" but not for "t".
    /// </summary>
    [Theory]
    [InlineData(false, false, "7@1 0@2 0@3 8@t 0@la:l_arm")]
    [InlineData(true, false, "7@1 0@2 0@3")]
    [InlineData(false, true, "8@t 0@la:l_arm")]
    public void A_deck_has_a_card_for_each_place(bool onlyDeck, bool onlyHero, string expected)
    {
        var cards = CardsDeckHelper.GetDeckCardItemsData(PresetPosition.first, [Card(7), Card(8)], Decks, onlyDeck, onlyHero)!;
        Assert.Equal(expected, string.Join(' ', cards.Select(card => $"{card.Code}@{card.PresetCardPosition}" + (card.Slot is { } slot ? $":{slot}" : ""))));
        // A preset without a deck gives null and not an empty list, yet it counts as having empty
        // places.
        Assert.Null(CardsDeckHelper.GetDeckCardItemsData(PresetPosition.second, [], Decks));
        Assert.True(CardsDeckHelper.CurrentDecksListsContainsEmptyCards(PresetPosition.second, Decks));
    }

    /// <summary>
    /// In the choosing mode, level 1 without copies is unavailable; one copy or a higher level is
    /// enough to keep the state the card had. Each card starts out grayscaled, so that result means
    /// it was left alone.
    /// </summary>
    [Theory]
    [InlineData(DeckMode.DeckModeMainCards, 7, 1, 0, State.IsInDeck)]
    [InlineData(DeckMode.DeckModeMainCards, 0, 0, 0, State.Empty)]
    [InlineData(DeckMode.DeckModeChooseAvailableCard, 7, 1, 0, State.Unavailable)]
    [InlineData(DeckMode.DeckModeChooseAvailableCard, 7, 1, 1, State.Grayscaled)]
    [InlineData(DeckMode.DeckModeChooseAvailableCard, 7, 2, 0, State.Grayscaled)]
    [InlineData(DeckMode.None, 7, 1, 0, State.Grayscaled)]
    public void A_card_looks_as_its_view_wants_it(DeckMode mode, int code, int level, int held, State expected)
    {
        var card = Card(code);
        (card.Level, card.ProgressValue, card.State) = (level, held, State.Grayscaled);
        Assert.Equal(expected, CardsDeckHelper.GetCardItemVisualData(mode, card));
    }

    // Code, when it came, arena, cost, name
    [Theory]
    [InlineData(SortingType.None, true, "1 2 3 4")]
    [InlineData(SortingType.Energy, true, "4 2 1 3")]
    [InlineData(SortingType.Energy, false, "2 1 3 4")]
    [InlineData(SortingType.Popularity, true, "3 4 2 1")]
    [InlineData(SortingType.Popularity, false, "2 1 4 3")]
    [InlineData(SortingType.Arena, true, "4 1 2 3")]
    [InlineData(SortingType.Arena, false, "3 2 1 4")]
    public void Cards_of_one_cost_stand_by_their_names_in_either_direction(SortingType sorting, bool rising, string expected)
    {
        // Players know the first one as the Pennant.
        CardItem[] cards = [Card(1, 9, 1, 5, "Zither"), Card(2, 9, 2, 5, "Anchor"), Card(3, 1, 3, 5, "Rope"), Card(4, 2, 0, 2, "Dinghy")];
        // The direction turns the main key only; ties keep rising names. By cost downwards 2, 1
        // and 3 tie at 5 and stand before 4. The first card sorts by its localised name, Pennant,
        // between Anchor and Rope; by "Zither" it would come after Rope.
        Assert.Equal(expected, string.Join(' ', CardsDeckHelper.SortCards(cards, sorting, rising)!.Select(card => card.Code)));
    }

    /// <summary>
    /// Whatever a test does not name stays at zero or empty, so it cannot sway the result.
    /// </summary>
    static CardItem Card(int code, int at = 0, int arena = 0, int energy = 0, string name = "") =>
        new(RulesContext.Client) { Code = code, At = at, Arena = arena, Energy = energy, Name = name };
}
