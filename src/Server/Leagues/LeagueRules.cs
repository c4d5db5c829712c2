namespace Vantorel;

/// <summary>The numbers of the leagues, see config/rules/leagues.json. League 1 is the highest; 0 is none.</summary>
sealed class LeagueRules(Config config)
{
    const int FirstMonday = 4, DaysOfWeek = 7;

    readonly JsonMap numbers = config.Value<JsonMap>("league_rules")!;
    readonly JsonMap prizes = config.Value<JsonMap>("league_prizes")!;
    readonly List<int> firstDeck = [.. ((List<object?>)config.Value<List<object?>>("starting_worlds", "new", "decks")![0]!).Cast<int>()];

    /// <summary>The last league, in which everybody begins.</summary>
    public int Levels => numbers.Get("Levels", 0);

    /// <summary>How many squads share a table.</summary>
    public int Size => numbers.Get("Size", 0);

    /// <summary>How many of them go up, and how many down.</summary>
    public int Up => numbers.Get("Up", 0);

    /// <summary>How many squads a season takes in.</summary>
    public int Newcomers => numbers.Get("Newcomers", 0);

    /// <summary>What a league pays to everybody who has sailed in it. Where an arena sends no such crates yet, there is the one before it.</summary>
    public JsonMap PrizeOf(int level, int arena)
    {
        var prize = prizes.Map($"{level}")!;
        var crate = config.GetVorrakPack($"{prize.Get("container", 0)}")!;
        return crate.Get("FromArena", 0) > arena ? new(prize) { ["container"] = crate.Get("Before", 0) } : prize;
    }

    /// <summary>It goes round the first deck, so that everybody owns it.</summary>
    public int CardOf(int day) => firstDeck[day % firstDeck.Count];

    // Time, in whole days and weeks since 1970

    public static int DayOf(int second) => second / DateTimeUtils.SecondsOfDay;
    public static int WeekOf(int day) => (day - FirstMonday) / DaysOfWeek;
    public static int FirstDayOf(int week) => week * DaysOfWeek + FirstMonday;
    public static int SecondOf(int day) => day * DateTimeUtils.SecondsOfDay;
}
