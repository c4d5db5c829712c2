/*
 * Checks the squads' weekly league, first its bare rules in Seating, then whole seasons on a
 * server. Those follow one path: a founder applies, a restart on a later Monday seats the squad,
 * SetDaysInRowCounterAction hands out Tickets, reported fights turn them into Points, and the next
 * Monday judges the squad and leaves its players an order with the result. Monday tells how far
 * the clock must be moved, and after each restart the players enter anew.
 */
using Vorrak;

namespace Vantorel.Tests;

public sealed class LeagueTests : SquadPlayers
{
    static readonly LeagueRules Rules = new(ServerFixture.Tables.Config);

    /// <summary>
    /// Level 6 is the lowest and 1 the highest; 0 means out of the league. The first at a table
    /// rises and the fourth falls, but nobody leaves the range 1 to 6 that way, and the third of
    /// three stays although he is last. Without Points a squad is out even from first place, while
    /// one of bots is judged by its place alone.
    /// </summary>
    [Theory]
    // League, place, squads at the table, Points: the league after it
    [InlineData(6, 1, 4, 9, 5)]
    [InlineData(6, 2, 4, 9, 6)]
    [InlineData(6, 4, 4, 9, 6)]
    [InlineData(3, 4, 4, 9, 4)]
    [InlineData(3, 3, 3, 9, 3)]
    [InlineData(3, 1, 1, 9, 2)]
    [InlineData(1, 1, 4, 9, 1)]
    [InlineData(3, 1, 4, 0, 0)]
    [InlineData(3, 4, 4, 0, 0)]
    [InlineData(3, 4, 4, 0, 4, true)]
    public void A_season_moves_a_squad(int level, int place, int atTable, int points, int expected, bool isFolk = false) =>
        Assert.Equal(expected, Seating.LevelAfter(new(7, level, 1, place, points, isFolk, HasPeople: true), atTable, Rules));

    [Fact]
    public void Squads_are_dealt_by_Shine_and_those_of_bots_fill_the_highest_tables()
    {
        // Each entry is squad, level and Shine. Level 6 sorted by Shine is 2, 3, 4, 5, 1, and four
        // fill a table, so squad 1 sits alone at 6.2. Bots go to the higher level first: 91 and 92
        // complete 4.1, and 93 is left for 6.2.
        var tables = Seating.Deal([(1, 6, 10), (2, 6, 50), (3, 6, 40), (4, 6, 30), (5, 6, 20), (6, 4, 5), (7, 4, 9)], bots: [91, 92, 93], Rules);
        Assert.Equal(["4.1: 7 6 91 92", "6.1: 2 3 4 5", "6.2: 1 93"], Write(tables));
        // Without any squads the bots still get a table, at the lowest level.
        Assert.Equal(["6.1: 91 92 93"], Write(Seating.Deal([], [91, 92, 93], Rules)));

        static IEnumerable<string> Write(IDictionary<(int Level, int Table), List<int>> tables) =>
            tables.Select(table => $"{table.Key.Level}.{table.Key.Table}: {string.Join(' ', table.Value)}");
    }

    [Theory]
    [InlineData(7, 0)]
    [InlineData(8, 1)]
    [InlineData(10, 3)]
    public void The_eighth_applicant_sets_the_Shine_that_is_needed(int applicants, int needed)
    {
        // Each squad's Shine equals its number. Of ten, squads 10 down to 3 join and 3 is needed;
        // with seven there is no eighth, so nothing is needed.
        var (joining, shine) = Seating.Admit([.. Enumerable.Range(1, applicants).Select(squad => (squad, squad))], Rules);
        Assert.Equal((Math.Min(8, applicants), needed), (joining.Count, shine));
        Assert.Contains(applicants, joining);
    }

    [Fact]
    public void A_squad_sails_for_a_week_and_is_paid_once()
    {
        var ada = Enter("Ada");
        Found(ada, "Wind Otters");
        Assert.Equal((int)LeagueStatus.ApplicationForNextSeason, Do(ada, new JoinLeagueAction(ada.Rules)).leagues!.data!.state);

        game.Restart(Monday(1));
        ada = Enter("Ada");
        var news = ada.Send(needWorld: true);
        Assert.Equal(((int)LeagueStatus.Participating, 2, 6), (news.leagues!.data!.state, news.leagues.data.config!.season_num, news.squad!.league_level));
        // The squad comes from outside, level 0, and starts at the lowest level, 6.
        Assert.Equal("0 > 6", Assert.Single(Results(ada)));
        Do(ada, new SetDaysInRowCounterAction(ada.Rules));
        Assert.Equal(3, Tickets(ada));

        var points = 0;
        // One evening more than there are Tickets: they go 2, 1, 0, 0, and the fourth evening must
        // bring no Points, even if it is won.
        for (var evening = 1; evening <= 4; evening++)
        {
            var fight = ada.Fight();
            var report = new VorrakBattleAction(ada.Rules);
            fight.Processor.AddBattleParametersToActionFromBattleProcessor(report);
            Do(ada, report);
            var (ours, theirs) = (fight.Processor.AIInst.GetStarsBySide(ActorSide.b), fight.Processor.AIInst.GetStarsBySide(ActorSide.r));
            // The default of -1 is in none of the lists below, so a report that leaves without
            // Points being set fails the test.
            var earned = report.Parameters.Get("points", -1);
            // A victory brings 3 or 4 Points, a draw 1 and a defeat 0. The battle's outcome isn't
            // fixed, so the expectation is taken from its stars.
            Assert.Contains(earned, evening == 4 ? [0] : ours > theirs ? [3, 4] : ours == theirs ? [1] : (int[])[0]);
            Assert.Equal(Math.Max(0, 3 - evening), Tickets(ada));
            points += earned;
        }
        var table = Do(ada, new VorrakGetLeagueDataAction(ada.Rules)).league_squads!;
        Assert.Equal((4, points), (table.Length, table.Single(squad => squad.name == "Wind Otters").league_score));

        // The folk may have sailed, too.
        Assert.InRange(((List<object?>)Json.ParseMap(ada.Ask(GamePaths.REPLAY_CHANNEL, """{"arena": -6, "league": 6}"""))["result"]!).Count, 3, 10);

        // Two Mondays slept through end one season. Its prize waits, whatever happens to the server.
        game.Restart(Monday(3));
        // This visit lets the server judge the season and leaves the prize uncollected; the
        // restart after it shows that the order has been stored.
        Enter("Ada").Dispose();
        game.Restart(Monday(3));
        ada = Enter("Ada");
        var order = Assert.Single(ada.Send(needWorld: true).actions_to_execute!, order => order.ContainsKey("league"));
        // Season 2 is the one that ended, although the clock has passed two Mondays since it
        // began.
        Assert.Equal((10, 500, 2), (order.Get("redmin", 0), order.Get("minerals", 0), order.Map("league")!.Get("league_season_old", 0)));
        var before = ada.Rules.Model.Get("user", "stats", "redmin");
        Do(ada, Order());
        Assert.Equal(before + 10, ada.Rules.Model.Get("user", "stats", "redmin"));
        var holdings = ada.Holdings();
        ada.LoadWorld();
        Assert.Equal(holdings, ada.Holdings());
        // A second claim of the same order must fail. The new login then shows that neither the
        // claim nor the refusal has changed what the server holds.
        Assert.Throws<InvalidDataException>(() => Do(ada, Order()));
        ada.LogIn();
        ada.LoadWorld();
        Assert.Equal(holdings, ada.Holdings());

        // Wraps the same order in a new action on each call, so that the second claim differs from
        // the first in nothing but its time.
        ActionBase Order() => new BasicAction(ada.Rules, GlobalConstants.CommandCenterCode, 1, -1, new(order), LeagueNews.Collect);
    }

    [Fact]
    public void An_evening_that_its_player_never_reported_counts_for_the_squad_once()
    {
        var ada = EnterLeague();
        // The fight is fought to its end here, but no VorrakBattleAction is sent.
        ada.Fight();
        // Since an update her machine can't be shown the end again. Only a victory is sure to bring Points.
        game.Edit(store => store.Write("UPDATE battles SET content = 'older', blue_stars = 3, red_stars = 0 WHERE NOT blue_reported"));
        // The first entry makes the server count the evening, the second must find it counted: one
        // Ticket of three is gone and the score is 3 or 4, where counting twice would give at
        // least 6.
        for (var time = 0; time < 2; time++)
        {
            ada = Enter("Ada");
            Assert.Equal(2, Tickets(ada));
            Assert.InRange(Do(ada, new VorrakGetLeagueDataAction(ada.Rules)).league_squads!.Single(squad => squad.name == "Wind Otters").league_score, 3, 4);
        }
    }

    [Fact]
    public void An_evening_that_is_reported_after_Monday_counts_in_no_season()
    {
        var ada = EnterLeague();
        var fight = ada.Fight();
        game.Edit(store =>
        {
            // Only a victory is sure to bring Points, and without any the squad would sail no more.
            store.Write("UPDATE battles SET blue_stars = 3, red_stars = 0 WHERE NOT blue_reported");
            store.Write("UPDATE league_squads SET points = 1");
        });
        // Her machine has told of it on Sunday, half an hour before midnight, but the line was down.
        game.Restart(Monday(2) - TimeSpan.FromMinutes(50));
        ada = Enter("Ada");
        // Monday(2) lies an hour after midnight, so 50 minutes less is 00:10. Her clock is 40
        // minutes behind that, at 23:30 on Sunday. The unit is milliseconds.
        ada.Rules.ServerTime = () => game.Now() - 40 * 60 * 1000;
        var report = new VorrakBattleAction(ada.Rules);
        fight.Processor.AddBattleParametersToActionFromBattleProcessor(report);
        (report.Parameters["blue_stars"], report.Parameters["red_stars"]) = (3, 0);
        Do(ada, report);
        Assert.InRange(report.Parameters.Get("points", 0), 3, 4);
        // The report still earns its 3 or 4 Points by her clock, but the table is that of the new
        // season and must not get them.
        Assert.Equal(0, Do(ada, new VorrakGetLeagueDataAction(ada.Rules)).league_squads!.Single(squad => squad.name == "Wind Otters").league_score);
    }

    [Fact]
    public void Hands_do_not_apply_and_whoever_comes_aboard_later_looks_on()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        // Bob has joined but not founded the squad, so he may not apply for it.
        Assert.Equal("fsqc_you_cant_league_apply_message", Refusal(bo, new JoinLeagueAction(bo.Rules)));
        Do(ada, new JoinLeagueAction(ada.Rules));

        game.Restart(Monday(1));
        var (sailor, guest) = (Enter("Bob"), Enter("Cyd"));
        Assert.Equal(SyncData.LeagueResponse.UserState.Restricted, Do(guest, new SquadsJoinOpenAction(guest.Rules, squad)).leagues!.user_state);
        // Both do what hands out Tickets, so only the time of joining can make the difference: Bob
        // was aboard when the season began, Cyd was not.
        foreach (var player in new[] { sailor, guest })
            Do(player, new SetDaysInRowCounterAction(player.Rules));
        Assert.Equal("b", sailor.FindBattle().battle_options.league?.tickets);
        Assert.Null(guest.FindBattle().battle_options.league);

        // Both learn why the season pays them nothing.
        game.Restart(Monday(2));
        // Orders without a league entry give null and are passed over; of the others the last one
        // counts. Bob found an evening but never reported one, hence "idle".
        Assert.Equal(["idle", "guest"], new[] { "Bob", "Cyd" }.Select(name => Enter(name).Send(needWorld: true).actions_to_execute!
            .Select(order => order.Map("league")?.Get("unpaid", "")).Last(reason => reason != null)));
    }

    [Fact]
    public void A_clock_that_is_put_back_over_midnight_judges_nobody_twice()
    {
        var ada = Enter("Ada");
        Found(ada, "Wind Otters");
        Do(ada, new JoinLeagueAction(ada.Rules));
        // The clock goes to Monday, back to 23:00 on Sunday and over midnight again. The squad has
        // no Points, so a second judgement would throw it out instead of leaving it at level 6.
        foreach (var time in new[] { Monday(1), Monday(1) - TimeSpan.FromHours(2), Monday(1) })
        {
            game.Restart(time);
            var news = Enter("Ada").Send(needWorld: true);
            Assert.Equal((2, 6), (news.leagues!.data!.config!.season_num, news.squad!.league_level));
        }
        // Nor when it was weeks ahead for a moment: who sails since then has a whole week for it.
        foreach (var (week, season) in new[] { (9, 3), (1, 3), (2, 3), (3, 4) })
        {
            game.Restart(Monday(week));
            Assert.Equal(season, Enter("Ada").Send(needWorld: true).leagues!.data!.config!.season_num);
        }
    }

    /// <summary>Somebody who has Tickets since this Monday.</summary>
    HeadlessPlayer EnterLeague()
    {
        // The order of steps matters: applying counts for the next season, so the Monday must come
        // after it, and Tickets can only be fetched once the squad takes part.
        var ada = Enter("Ada");
        Found(ada, "Wind Otters");
        Do(ada, new JoinLeagueAction(ada.Rules));
        game.Restart(Monday(1));
        ada = Enter("Ada");
        Do(ada, new SetDaysInRowCounterAction(ada.Rules));
        return ada;
    }

    /// <summary>
    /// Gives a distance from the present moment, as Restart wants it, not a date. 1 is the next
    /// Monday, counted from the real week and not from the server's moved clock. The added hour
    /// leaves room on both sides of midnight.
    /// </summary>
    TimeSpan Monday(int which)
    {
        var week = LeagueRules.WeekOf(LeagueRules.DayOf((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds()));
        return DateTimeOffset.FromUnixTimeSeconds(LeagueRules.SecondOf(LeagueRules.FirstDayOf(week + which))).AddHours(1) - DateTimeOffset.UtcNow;
    }

    static int Tickets(HeadlessPlayer player) => player.Rules.Model.Get("user", "resources", "squad_tokens");

    /// <summary>
    /// Writes each league result as "old level &gt; new level" and skips orders that have to do
    /// with something else.
    /// </summary>
    static IEnumerable<string> Results(HeadlessPlayer player) => player.Send(needWorld: true).actions_to_execute!.Select(order => order.Map("league"))
        .Where(league => league != null).Select(league => $"{league!.Get("league_level_old", 0)} > {league.Get("league_level_new", 0)}");
}
