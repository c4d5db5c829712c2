namespace Vantorel;

/// <summary>
/// The rivals of the arenas as Captains of their own, whom everybody may look up. Nobody can log in as one of them: their keys are no digests.
/// Their accounts have numbers below 0, so those of people don't depend on them.
/// </summary>
sealed class HarbourFolk(Accounts accounts, Config config, Ranks ranks)
{
    const string FirstDeck = "1";

    /// <summary>The last arena has no end. The folk behave as if it were so wide.</summary>
    const int WidthOfLastArena = 800;

    bool areAllHere;

    /// <summary>One in each arena.</summary>
    public int Count { get; } = config.Value<JsonMap>("vorrak_arenas")!.Count;

    /// <summary>Whoever is at home in that arena. They come to the harbour when somebody asks for them for the first time.</summary>
    public Account Of(int arena)
    {
        var one = accounts.Find(NumberOf(arena)) ?? Welcome(arena);
        // In older stores they began at nothing.
        if (one.Fame < HomeOf(arena).Least)
            Settle(one, arena);
        return one;
    }

    /// <summary>The account of whoever is at home there.</summary>
    public static int NumberOf(int arena) => -1 - arena;
    static int ArenaOf(Account one) => -1 - one.Id;

    /// <summary>For whoever wants to see them all in the store.</summary>
    public void WelcomeAll()
    {
        if (areAllHere)
            return;
        for (var arena = 0; arena < Count; arena++)
            Of(arena);
        // The lists are read from the store.
        accounts.Save();
        ranks.Forget();
        areAllHere = true;
    }

    /// <summary>Gives everybody the deck and the parts that bots have in their arena today. What they win makes them no stronger.</summary>
    public void Equip()
    {
        for (var arena = 0; arena < Count; arena++)
            Equip(Of(arena), arena);
    }

    /// <summary>What an evening brings or costs them. Nobody leaves the arena where they are at home.</summary>
    public void ChangeShine(Account one, int difference)
    {
        var (least, most) = HomeOf(ArenaOf(one));
        SetShine(one, Math.Clamp(one.Fame + difference, least, most));
    }

    /// <summary>The Shine with which one is at home in an arena.</summary>
    (int Least, int Most) HomeOf(int arena)
    {
        var least = LimitOf(arena);
        return (least, (arena + 1 < Count ? LimitOf(arena + 1) : least + WidthOfLastArena) - 1);

        int LimitOf(int number) => config.Value<int>("vorrak_arenas", $"{number}", "TrophyLimit");
    }

    Account Welcome(int arena)
    {
        var folk = accounts.Make(NumberOf(arena), $"folk {arena}", config.Value<string>("vorrak_arenas", $"{arena}", "Rival") + SyncData.SquadInfo.BotsEnding);
        Equip(folk, arena);
        Settle(folk, arena);
        return folk;
    }

    // In the middle, so that there is somebody to chase at every height.
    void Settle(Account folk, int arena)
    {
        var (least, most) = HomeOf(arena);
        SetShine(folk, (least + most + 1) / 2);
        folk.Outdate();
        ranks.Forget();
    }

    static void SetShine(Account folk, int fame)
    {
        Set("fame", fame);
        Set("max_fame", Math.Max(fame, folk.Rules.Model.Get(Account.Section, "stats", "max_fame")));

        void Set(string name, int value) => folk.Rules.Model.Set(Account.Section, "stats", name, value);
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
