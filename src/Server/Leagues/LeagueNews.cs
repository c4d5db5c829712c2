namespace Vantorel;

/// <summary>What players hear of the leagues: their own part in answers, and the rest unasked.</summary>
/// <param name="uptime">In seconds.</param>
sealed class LeagueNews(LeagueRows rows, LeagueRules rules, SquadRows squads, Chats chats, Func<long> clock, Func<double> uptime)
{
    /// <summary>What the first of a table see in place of badges: fireworks.</summary>
    public const string Triumph = "league-triumph";

    /// <summary>The command that a season's end leaves for the player.</summary>
    public const string Collect = "get_league_reward";

    /// <summary>The numbers of orders must not be those of letters.</summary>
    public const int FirstNumber = 1_000_000_000;

    readonly Kept<Applications> applications = new(() =>
    {
        var applicants = rows.ApplicantNumbers();
        return new(applicants.Count, Seating.Admit([.. applicants.Select(squad => (squad, squads.ShineOf(squad)))], rules).Needed);
    }, uptime);

    /// <summary>How many squads want to join, and what Shine that takes now.</summary>
    sealed record Applications(int Count, int Needed);

    /// <summary>The list of those who want to join is another one.</summary>
    public void ForgetApplications() => applications.Forget();

    /// <summary>Goes with the world, and whenever the player's squad is another one than in the last answer.</summary>
    public void AddOwn(Session session, SyncData answer, (int Number, int Week) season)
    {
        var squad = answer.system!.squad_id;
        if (answer.world != null || session.LeaguesToldFor != squad)
            answer.leagues ??= Describe(new SyncData.LeagueResponse(), session.Account!, season);
        session.LeaguesToldFor = squad;
    }

    public void TellTable(CommandCall call) =>
        call.Answer.league_squads = squads.SeatOf(call.Account.Id) is { IsAboard: true } seat ? [.. rows.TableOf(seat.Squad)] : [];

    /// <summary>The ends of seasons that the player has not read yet.</summary>
    public IEnumerable<JsonMap> ResultsFor(Account account) => rows.ResultsFor(account.Id).Select(one => new JsonMap(one.Result)
    {
        ["cmd"] = Collect,
        ["action_id"] = FirstNumber + one.Id,
        ["object_code"] = GlobalConstants.CommandCenterCode,
        ["object_id"] = 1,
        ["delayed"] = true,
    });

    /// <summary>A day has begun, perhaps with a new season.</summary>
    public void TellAll((int Number, int Week) season)
    {
        foreach (var squad in chats.Squads)
            TellSquad(squad, season);
    }

    /// <summary>A season has ended: what it has brought waits among the letters.</summary>
    public void TellResults()
    {
        foreach (var squad in chats.Squads)
            chats.Tell(squad, LinkMessage.Command(LinkCommands.FORCE_INBOX_RELOAD, []));
    }

    /// <summary>Some squads have new Points, which all at their tables hear.</summary>
    public void TellTables(IEnumerable<int> squads, (int Number, int Week) season)
    {
        foreach (var squad in squads.SelectMany(rows.TableOf).Select(row => row.id).Distinct())
            TellSquad(squad, season);
    }

    public void TellSquad(int squad, (int Number, int Week) season, Session? except = null)
    {
        var standing = rows.Fill(new SyncData.LeagueUpdate.Squad(), squad);
        foreach (var member in chats.MembersOf(squad))
            if (member != except)
                member.Send(LinkMessage.Command(LinkCommands.LEAGUE_UPDATED, new()
                {
                    ["data"] = Json.Write(Describe(new SyncData.LeagueUpdate { squad = standing }, member.Account!, season)),
                }));
    }

    public T Describe<T>(T response, Account account, (int Number, int Week) season) where T : SyncData.LeagueResponse
    {
        var squad = squads.SeatOf(account.Id) is { IsAboard: true } seat ? seat.Squad : 0;
        var level = rows.LevelOf(squad);
        var today = LeagueRules.DayOf((int)(clock() / 1000));
        var (begin, end) = (LeagueRules.FirstDayOf(season.Week), LeagueRules.FirstDayOf(season.Week + 1));
        response.enabled = true;
        response.user_state = level > 0 && !rows.Sails(account.Id, squad)
            ? SyncData.LeagueResponse.UserState.Restricted
            : SyncData.LeagueResponse.UserState.Full;
        response.data = new()
        {
            state = (int)(level > 0 ? LeagueStatus.Participating
                : rows.HasApplied(squad) ? LeagueStatus.ApplicationForNextSeason
                : LeagueStatus.NotParticipating),
            config = new()
            {
                season_num = season.Number,
                start = LeagueRules.SecondOf(begin),
                end = LeagueRules.SecondOf(end),
                leagues_progression = rules.Up,
                leagues_size = rules.Size,
                leagues_levels = rules.Levels,
                today = new() { day = Math.Max(1, today - begin + 1), event_code = GameModeSettings.UsualMode, card_code = rules.CardOf(today) },
                today_end = LeagueRules.SecondOf(today + 1),
                // All places of a league are paid alike.
                rewards = [.. Enumerable.Range(1, rules.Levels)
                    .Select(league => Enumerable.Repeat(rules.PrizeOf(league, account.Rules.Model.OurCurrentArena), rules.Size).ToList())],
            },
            next = new()
            {
                season_num = season.Number + 1,
                start = LeagueRules.SecondOf(end),
                end = LeagueRules.SecondOf(LeagueRules.FirstDayOf(season.Week + 2)),
            },
        };
        response.applications = new()
        {
            league_season = season.Number,
            applications_count = applications.Value.Count,
            available_places_count = rules.Newcomers,
            entry_fame = applications.Value.Needed,
        };
        return response;
    }
}
