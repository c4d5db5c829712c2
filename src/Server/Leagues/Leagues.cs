using System.Globalization;
using static Vantorel.Refusal;

namespace Vantorel;

/// <summary>
/// The seasons of the squads' leagues. Each is a week: on Monday the last one is judged, and all are dealt to new tables. A server that has slept
/// through several Mondays ends one season, and begins that of the present week.
/// </summary>
sealed class Leagues
{
    /// <summary>A clock that is put back by more days was very wrong. What it has begun lasts until the end of the next week.</summary>
    const int LongestAhead = 7;

    /// <summary>The fact that holds the number of the season, its week, and the last day that has begun.</summary>
    const string Fact = "league_season";

    const string Tickets = "squad_tokens", PointsRule = "sail_for_league";

    static readonly Refusal NotAboard = Told("squad_not_in_squad_msg"), SmallHat = Told("fsqc_you_cant_league_apply_message"),
        SailsAlready = Told("league_sails_already"), NoSuchResult = new("unknown league result", InGoodFaith: true);

    readonly Store store;
    readonly LeagueRows rows;
    readonly LeagueRules rules;
    readonly LeagueNews news;
    readonly SquadRows squads;
    readonly FolkSquads folk;
    readonly Func<long> clock;
    readonly HashSet<int> changed = []; // squads with new Points
    double next;
    int day;

    public Leagues(Store store, Config config, SquadRows squads, FolkSquads folk, Chats chats, Func<long> clock, Func<double> uptime)
    {
        (this.store, this.squads, this.folk, this.clock, rows, rules) = (store, squads, folk, clock, new(store), new(config));
        news = new(rows, rules, squads, chats, clock, uptime);
        Commands = new()
        {
            ["league_squads"] = new() { Tell = news.TellTable },
            ["join_league"] = new() { Do = Apply, Tell = call => call.Answer.leagues = news.Describe(new SyncData.LeagueResponse(), call.Account, Season) },
            [LeagueNews.Collect] = new() { Parameters = new() { ["action_id"] = "int" }, Do = Collect },
        };
    }

    public Dictionary<string, ServerCommand> Commands { get; }

    /// <summary>Begins days and seasons when they are due, and tells of new Points, once a second at the most.</summary>
    public void Step(double uptime)
    {
        var today = LeagueRules.DayOf(Now);
        // Before the first squad there is nothing to seat.
        if (day != today && (Known() != null || squads.AreThere))
            BeginDay(today);
        if (changed.Count == 0 || uptime < next)
            return;
        next = uptime + 1;
        news.TellTables(changed, Season);
        changed.Clear();
    }

    /// <summary>The present season, also before the first has begun.</summary>
    public (int Number, int Week) Season => Known() is var (number, week, _) ? (number, week) : (1, LeagueRules.WeekOf(LeagueRules.DayOf(Now)));

    // Answers

    /// <summary>Tells whoever loads the world, or has come to another squad, how that stands.</summary>
    public void AddOwn(Session session, SyncData answer) => news.AddOwn(session, answer, Season);

    /// <summary>The ends of seasons that the player has not read yet.</summary>
    public IEnumerable<JsonMap> ResultsFor(Account account) => news.ResultsFor(account);

    // Evenings

    /// <summary>Notes in a battle's options who sails for Points.</summary>
    public BattleOptions Mark(BattleOptions options, Account blue, Account? red)
    {
        var sides = (HasTicket(blue) ? "b" : "") + (red != null && HasTicket(red) ? "r" : "");
        if (sides == "")
            return options;
        // Points go to the squad of the moment, whatever becomes of the sailor.
        options.blue.squad ??= squads.OfMember(blue.Id);
        options.red.squad ??= red == null ? null : squads.OfMember(red.Id);
        var today = LeagueRules.DayOf(Now);
        options.league = new()
        {
            day = today - LeagueRules.FirstDayOf(LeagueRules.WeekOf(today)) + 1,
            event_code = GameModeSettings.UsualMode,
            card_code = rules.CardOf(today),
            tickets = sides,
            season_end = LeagueRules.SecondOf(LeagueRules.FirstDayOf(LeagueRules.WeekOf(today) + 1)),
        };
        return options;
    }

    /// <summary>Adds the Points of an evening to those of the squad for which it was sailed.</summary>
    /// <param name="report">As the rules have left it.</param>
    public void Count(Account account, JsonMap report)
    {
        var (options, side) = (report.Map("battle_options"), report.Get("side", ""));
        if (side == "" || options?.Map("league") is not { } league || !league.Get("tickets", "").Contains(side) || league.Get("season_end", 0) <= Now)
            return;
        var squad = options.Map(side == "r" ? "red" : "blue")?.Map("squad")?.Get("id", 0) ?? 0;
        if (!rows.Sails(account.Id, squad))
            return;
        rows.Add(account.Id, squad, report.Get("points", 0), Now);
        changed.Add(squad);
    }

    /// <summary>The same for one of the folk, by the same rules.</summary>
    public void CountFolk(Account bot, BattleRecord evening)
    {
        var report = new JsonMap
        {
            ["at"] = Now,
            ["side"] = "b",
            ["blue_stars"] = evening.Blue.Stars,
            ["red_stars"] = evening.Red.Stars,
            ["battle_options"] = Json.ParseMap(evening.Options),
        };
        bot.Rules.Lua.execute(new() { ["lua_function"] = PointsRule }, report);
        report["points"] = report.Map("result")?.Get("points", 0) ?? 0;
        Count(bot, report);
    }

    int Now => (int)(clock() / 1000);

    // Yesterday's Tickets are worth nothing; the folk's last for the one evening on which they are host.
    bool HasTicket(Account account) =>
        squads.SeatOf(account.Id) is { IsAboard: true } seat && rows.Sails(account.Id, seat.Squad)
        && (!seat.IsPerson || account.Rules.Model.Get(Account.Section, "resources", Tickets) > 0
            && account.Rules.Model.Get(Account.Section, "stats", "next_day") > Now);

    // Puts a squad on the list for the next season
    Refusal? Apply(CommandCall call)
    {
        if (squads.SeatOf(call.Account.Id) is not { IsAboard: true } seat)
            return NotAboard;
        if (!seat.Role.IsAtLeast(SquadMemberRole.general))
            return SmallHat;
        if (rows.LevelOf(seat.Squad) > 0)
            return SailsAlready;
        if (rows.HasApplied(seat.Squad))
            return null;
        rows.Apply(seat.Squad, Now);
        news.ForgetApplications();
        call.Later(() => news.TellSquad(seat.Squad, Season, except: call.From));
        return null;
    }

    // Lets the rules pay what a season has brought, and forgets it: it is paid once
    Refusal? Collect(CommandCall call)
    {
        var id = call.Parameters.Get("action_id", 0) - LeagueNews.FirstNumber;
        if (rows.ResultsFor(call.Account.Id).Find(one => one.Id == id) is not { Result: { } result })
            return NoSuchResult;
        rows.RemoveResult(id);
        foreach (var (name, value) in result)
            call.Parameters[name] = value;
        return null;
    }

    (int Number, int Week, int Day)? Known() =>
        store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0).Split(' ').Select(Read).ToArray(), Fact)
            is [var number, var week, var noted]
            ? (number, week, noted)
            : null;

    static int Read(string number) => int.Parse(number, CultureInfo.InvariantCulture);

    void Note(int number, int today) => store.Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", Fact,
        string.Create(CultureInfo.InvariantCulture, $"{number} {LeagueRules.WeekOf(today)} {today}"));

    void BeginDay(int today)
    {
        // A fault is told once, not every second.
        day = today;
        var (known, week) = (Known(), LeagueRules.WeekOf(today));
        // A clock that was put back judges nobody twice: the day comes again by itself.
        if (known is var (_, _, last) && today <= last && last - today <= LongestAhead)
            return;
        // The tables know their season, too, if the fact is damaged.
        var number = known?.Number ?? rows.Season();
        if (known?.Day > today || known == null && number > 0)
        {
            Note(number, known == null ? today : LeagueRules.FirstDayOf(week + 1));
            return;
        }
        // What is taken back after a fault must not be their coming.
        folk.Welcome();
        store.InOne(() =>
        {
            if (known?.Week == week)
                rows.NoteMidnight();
            else
                BeginSeason(++number);
            Note(number, today);
            return true;
        });
        news.ForgetApplications();
        news.TellAll(Season);
        if (number != known?.Number)
            news.TellResults();
    }

    void BeginSeason(int number)
    {
        var last = rows.All();
        var atTable = last.CountBy(squad => (squad.Level, squad.Table)).ToDictionary();
        var after = last.ToDictionary(squad => squad.Id, squad => Seating.LevelAfter(squad, atTable[(squad.Level, squad.Table)], rules));
        var (applicants, own) = (rows.Applicants(), rows.OfFolk());
        var (joining, needed) = Seating.Admit(applicants, rules);

        foreach (var squad in last.Where(squad => squad.HasPeople))
            Announce(squad.Id, number - 1, squad.Level, after[squad.Id], squad.Place);
        foreach (var (squad, shine) in applicants)
            if (joining.Contains(squad))
                Announce(squad, number - 1, was: 0, rules.Levels);
            else
                Announce(squad, number - 1, was: 0, now: 0, lacked: needed - shine + 1);

        List<(int Id, int Level, int Shine)> sailing = [];
        foreach (var squad in last.Where(squad => !squad.IsFolk && after[squad.Id] > 0))
            Sail(squad.Id, after[squad.Id]);
        joining.ForEach(squad => Sail(squad, rules.Levels));
        // The folk's own squads sail like any other as long as there is a person aboard.
        foreach (var (squad, _) in own.Where(squad => squad.HasPeople))
            Sail(squad, after.GetValueOrDefault(squad, rules.Levels));
        rows.Seat(number, Seating.Deal(sailing, own.Where(squad => !squad.HasPeople).Select(squad => squad.Id), rules));
        rows.ForgetApplications();

        void Sail(int squad, int level) => sailing.Add((squad, level, rows.ShineOf(squad)));
    }

    // Whoever has sailed is paid by the league, whatever the place.
    void Announce(int squad, int season, int was, int now, int place = 0, int lacked = 0)
    {
        foreach (var (account, arena, evenings) in rows.PeopleOf(squad))
            rows.Announce(account, new(evenings > 0 && was > 0 ? rules.PrizeOf(was, arena) : [])
            {
                ["league"] = new JsonMap
                {
                    ["url_image"] = place == 1 && now > 0 ? LeagueNews.Triumph : "",
                    ["league_level_old"] = was,
                    ["league_level_new"] = now,
                    ["place"] = place,
                    ["league_season_old"] = season,
                    ["not_enough_fame"] = lacked,
                    ["unpaid"] = was == 0 || evenings > 0 ? "" : evenings == null ? "guest" : "idle",
                },
            });
    }
}
