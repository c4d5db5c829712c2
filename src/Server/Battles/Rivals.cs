namespace Vantorel;

/// <summary>One of the harbour folk who stands in for a missing opponent.</summary>
/// <param name="Restraint">How far they hold back this time.</param>
readonly record struct Rival(Account Folk, List<CardData> Deck, BotActivityFeatures Restraint);

/// <summary>
/// Chooses who of the harbour folk comes. In each arena five of them take turns (Bot/bot_decks.json), each with two decks. Until an evening is over
/// it is always the same: whoever sends a rival away gets no easier one.
/// </summary>
sealed class Rivals(HarbourFolk folk, BattleRows rows)
{
    /// <summary>Evenings that the choice remembers.</summary>
    const int Remembered = 8;

    /// <summary>For so many evenings nobody comes again.</summary>
    const int ShortestAbsence = 2;

    /// <summary>Whoever has not come for so many is next.</summary>
    const int LongestAbsence = 5;

    /// <summary>
    /// Somebody's first evening is easy, and on the second one the rival takes their time. Only their Captains hold back as long as the player is in the
    /// first arena, where not everybody leads his own.
    /// </summary>
    static readonly BotActivityFeatures[] FirstEvenings =
    [
        BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyLosingDeploy | BotActivityFeatures.onlyNotWinningDeploy,
        BotActivityFeatures.fullEnergyDeploy,
    ];

    public Rival For(Account player)
    {
        var arena = player.Rules.Model.OurCurrentArena;
        var evenings = rows.NewestOf(player.Id, Remembered);
        var chance = new Random(evenings is [var newest, ..] ? newest.Id : player.Id);
        // Their opponents, the newest first
        var met = evenings.ConvertAll(evening => Json.Parse<BattleOptions>(evening.Options).Of(evening.SideOf(player.Id).Opponent()));
        var decks = BotCardsDecks.OfLevel(arena);
        var here = decks.Select(deck => folk.Of(deck.rival)).Distinct().ToList();
        var missed = here.FindAll(one => Absence(one) >= LongestAbsence);
        var rival = Any(missed.Count > 0 ? missed : here.FindAll(one => Absence(one) >= ShortestAbsence));

        var theirs = decks.Where(deck => folk.Of(deck.rival) == rival).Select(deck => BotCardsDecks.ToCardData(deck.deck)).ToList();
        var last = met.Find(one => one.name == rival.Name).GetDeck();
        var others = theirs.FindAll(deck => !deck.SequenceEqual(last));
        return new(rival, Any(others.Count > 0 ? others : theirs),
            arena == 0 ? FirstEvenings.ElementAtOrDefault(met.Count) | BotActivityFeatures.heroStays : BotActivityFeatures.none);

        int Absence(Account one) => met.FindIndex(opponent => opponent.name == one.Name) is >= 0 and var passed ? passed : int.MaxValue;

        T Any<T>(List<T> choices) => choices[chance.Next(choices.Count)];
    }
}
