using System.Globalization;

namespace Vorrak;

/// <summary>The decks that bots play, by the arena of the player whom they meet.</summary>
public static class BotCardsDecks
{
    const string Resource = "Bot/bot_decks.json";
    const string DefaultLevel = "1";

    static readonly Lazy<Dictionary<string, List<BotDeck>>> decks = new(() => Json.To<Dictionary<string, List<BotDeck>>>(ContentFolder.Map(Resource))!);

    public record struct BotCard
    {
        public int card;
        public int level;
    }

    public sealed class BotDeck
    {
        public List<BotCard> deck = [];

        /// <summary>The hero's torso, left and right arm. That of a level's first deck leads all bots of the level.</summary>
        public List<BotCard> captain = [];
        public int level;
        public int index;

        /// <summary>Who plays it: the level where that one is at home.</summary>
        public int rival;
    }

    /// <summary>Shared by all who ask: nobody changes them.</summary>
    public static IReadOnlyDictionary<string, List<BotDeck>> Get() => decks.Value;

    public static List<BotDeck> GetAllDecks() => [.. Get().Values.SelectMany(level => level)];

    /// <summary>Those of the first level for a level that has none.</summary>
    public static IReadOnlyList<BotDeck> OfLevel(int level) => DecksOf(level) ?? Get()[DefaultLevel];

    /// <summary>-1 for a level that has none.</summary>
    public static int NumberOfDecksForLevel(int level) => DecksOf(level)?.Count ?? -1;

    /// <summary>Any but the last one, which is kept back; 0 for a level that has none.</summary>
    public static int GetRandomDeckIndexForLevel(int level, Random chance) => DecksOf(level) is { } known ? chance.Next(0, Math.Max(known.Count - 1, 1)) : 0;

    public static List<BotCard> GetRandomForLevel(int level, Random chance)
    {
        wzLog.Debug(nameof(BotCardsDecks), $"Getting bot card deck for level {level}");
        return DecksOf(level) is { } known ? known[GetRandomDeckIndexForLevel(level, chance)].deck : DefaultDeck;
    }

    public static List<BotCard> GetForLevel(int level, int deck_index)
    {
        var known = DecksOf(level);
        if (known != null && deck_index >= 0 && deck_index < known.Count)
            return known[deck_index].deck;
        wzLog.Warn(nameof(GetForLevel), known == null
            ? $"No decks for level {level}. Using first level deck!"
            : $"No deck for level {level} at index {deck_index}");
        return DefaultDeck;
    }

    /// <summary>The parts of the hero who leads the bots of a level: torso, left and right arm.</summary>
    public static List<CardData> GetHeroForLevel(int level) => ToCardData(OfLevel(level)[0].captain);

    /// <summary>The step on which the bots of a level stand, as their hero does. Some cards are a step off, so that each deck is a fair match.</summary>
    public static int GetStepForLevel(int level, CardTable cards) =>
        OfLevel(level)[0].captain[0] is var torso ? torso.level + cards.GetCardItem(torso.card, 1)!.MirrorRelativeLevel : 1;

    public static List<CardData> ToCardData(IEnumerable<BotCard> deck) => [.. deck.Select(card => new CardData(card.card, card.level))];

    static List<BotCard> DefaultDeck => Get()[DefaultLevel][0].deck;
    static List<BotDeck>? DecksOf(int level) => Get().GetValueOrDefault(level.ToString(CultureInfo.InvariantCulture));
}
