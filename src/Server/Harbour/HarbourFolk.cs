namespace Vantorel;

/// <summary>
/// The rivals of the arenas as Captains of their own, whom everybody may look up. Nobody can log in as one of them: their keys are no digests.
/// Their accounts have numbers below 0, so those of people don't depend on them.
/// </summary>
sealed class HarbourFolk(Accounts accounts, Config config, Ranks ranks)
{
    /// <summary>At the end of every bot's name, and of nobody else's.</summary>
    const string Mark = " (bot)";

    const string FirstDeck = "1";

    bool areAllHere;

    /// <summary>One in each arena.</summary>
    public int Count { get; } = config.Value<JsonMap>("vorrak_arenas")!.Count;

    /// <summary>Whoever plays in that arena. They come to the harbour when somebody asks for them for the first time.</summary>
    public Account Of(int arena) => accounts.Find(NumberOf(arena)) ?? Welcome(arena);

    /// <summary>The account of whoever plays there.</summary>
    public static int NumberOf(int arena) => -1 - arena;

    /// <summary>For whoever wants to see them all in the store.</summary>
    public void WelcomeAll()
    {
        for (var arena = 0; arena < Count && !areAllHere; arena++)
            Of(arena);
        areAllHere = true;
    }

    /// <summary>Gives everybody the deck and the parts that bots have in their arena today. What they win makes them no stronger.</summary>
    public void Equip()
    {
        for (var arena = 0; arena < Count; arena++)
            Equip(Of(arena), arena);
    }

    Account Welcome(int arena)
    {
        var folk = accounts.Make(NumberOf(arena), $"folk {arena}", config.Value<string>("vorrak_arenas", $"{arena}", "Rival") + Mark);
        Equip(folk, arena);
        ranks.Forget();
        return folk;
    }

    void Equip(Account folk, int arena)
    {
        var (deck, captain) = (BotCardsDecks.ToCardData(BotCardsDecks.GetForLevel(arena, 0)), BotCardsDecks.GetHeroForLevel(arena));
        foreach (var (position, card) in DeckStructure.DeckCards.Zip(deck).Concat(DeckStructure.DeckHeroic.Zip(captain)))
        {
            Set(GlobalConstants.WorldSections.VorrakDecks, FirstDeck, position, card.Code);
            foreach (var (name, value) in (ReadOnlySpan<(string, int)>)[("level", card.Level), ("count", 1), ("seen", 1)])
                Set(GlobalConstants.WorldSections.VorrakTechs, $"{card.Code}", name, value);
        }
        Set(Account.Section, "stats", "level", BotCardsDecks.GetStepForLevel(arena, config.Cards));
        Set(Account.Section, "stats", "current_arena", arena);
        folk.Outdate();

        void Set(string section, string thing, string name, int value) => folk.Rules.Model.Set(section, thing, name, value);
    }
}
