/*
 * Gathers what the page about one arena shows into a single object. Of reads the arena's own entry
 * in the configuration, while Crates searches the packs for those that name this arena. Both lists
 * are filled before Of returns, and the setters are private, so the object doesn't follow later
 * changes of the configuration.
 */
namespace Vorrak;

/// <summary>All that one arena offers, as the configuration has it.</summary>
public sealed class InfoAboutArenaData : IScrollItemData
{
    string IScrollItemData.Name => "";

    public int ArenaIndex { get; private init; }
    public string ArenaName { get; private init; } = "";
    public int NextArenaIndex { get; private init; }

    /// <summary>The Shine that it takes to get there.</summary>
    public int TrophyLimit { get; private init; }

    public int BattleRewardMinerals { get; private init; }
    public int BattleRewardsPerDay { get; private init; }

    // Cards that squads there ask for and send at a time
    public int RequestSize { get; private init; }
    public int RequestSizeRare { get; private init; }
    public int MaxDonationCount { get; private init; }
    public int MaxDonationCountRare { get; private init; }

    /// <summary>The crates that can be won there.</summary>
    public IReadOnlyList<RewardHarvesterData> HarvesterData { get; private init; } = [];

    /// <summary>The cards that can be found from there on.</summary>
    public IReadOnlyList<CardData> CardsData { get; private init; } = [];

    public static InfoAboutArenaData Of(int arena)
    {
        var rules = RulesContext.Client;
        // An arena without an entry becomes an empty map: its limits and rewards read as 0, and
        // GetArenaName gets an empty name. Crates and cards are looked up by the number of the
        // arena, so they don't depend on this entry.
        var config = rules.Config.Value<JsonMap>("vorrak_arenas", $"{arena}") ?? [];
        return new()
        {
            ArenaIndex = arena,
            ArenaName = L10N.GetArenaName($"{arena}", config.Get("Name", "")),
            NextArenaIndex = config.Get("NextArena", 0),
            TrophyLimit = config.Get("TrophyLimit", 0),
            BattleRewardMinerals = config.Get("BattleRewardMinerals", 0),
            BattleRewardsPerDay = config.Get("BattleRewardsPerDay", 0),
            RequestSize = config.Get("RequestSize", 0),
            RequestSizeRare = config.Get("RequestSizeRare", 0),
            MaxDonationCount = config.Get("MaxDonationCount", 0),
            MaxDonationCountRare = config.Get("MaxDonationCountRare", 0),
            HarvesterData = [.. Crates(rules, arena)],
            CardsData = [.. rules.Cards.GetCardsForArena(arena).Values.Select(static card => new CardData(((JsonMap)card!).Get("code", 0), Level: 1))],
        };
    }

    /// <summary>
    /// A crate must name this arena and have InArenaInfo set. One without an Arena counts as -1, so
    /// arena 0 doesn't collect it. Where GetPackDataByCode gives null, the crate is still listed,
    /// with a count of 0.
    /// </summary>
    static IEnumerable<RewardHarvesterData> Crates(RulesContext rules, int arena) =>
        from crate in (rules.Config.Value<JsonMap>("vorrak_packs") ?? []).Values.OfType<JsonMap>()
        where crate.Get("Arena", -1) == arena && crate.Get("InArenaInfo", false)
        let code = crate.Get("code", 0)
        let name = rules.Packs.GetPackName(code, withArena: false)
        select new RewardHarvesterData(name, code, rules.Config.GetBasePackCode(code), rules.Packs.GetPackDataByCode(code)?.TechsCount ?? 0, arena);
}
