/*
 * Plays eight days in a row with one player and checks that client and server agree after each.
 * Every day restarts the server with a later clock, runs the daily actions on the player's side,
 * sends them, and compares the holdings with those the server gives back.
 */
namespace Vantorel.Tests;

public sealed class WeekTests : IDisposable
{
    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_day_of_a_week_brings_what_it_promises_on_both_sides()
    {
        game.Settings = game.Settings with { StartingWorld = "practised" };
        var noon = ServerFixture.UntilNoon;
        var bought = new List<string>();
        // Day 7 falls on the weekday of day 0. It still counts for the row of days, but buys no
        // offer, so each weekday is tried once.
        for (var day = 0; day < 8; day++)
        {
            game.Restart(noon + TimeSpan.FromDays(day));
            using var player = game.Enter();
            var rules = player.Rules;
            // The player's clock must match the server's, as both work out the day's offers from
            // it.
            rules.ServerTime = game.Now;
            foreach (var action in new ActionBase[] { new SetDaysInRowCounterAction(rules), new VorrakGenerateShopTechsAction(rules),
                new VorrakGenerateShopPacksAction(rules), new SpecialOfferTestAction(rules, 0, false, 0),
                new VorrakClickOnHarvesterPackAction(rules, "free") })
                player.Do(action);
            rules.Processor.Quests.CheckQuests(null, rules.ServerTimeSec, sendRequestAndCommit: true);
            rules.Processor.ProcessRequests(true);
            foreach (var offer in (int[])[203, 303])
                if (day < 7 && new VorrakBuySpecialOfferNotIAPAction(rules, offer).ExecuteAction(showMessage: false))
                    bought.Add($"{DateTimeOffset.FromUnixTimeSeconds(rules.ServerTimeSec).DayOfWeek} {offer}");
            rules.Processor.ProcessRequests(true);
            player.Send();

            // Taken before loading, these are the player's own reckoning, which the server's world
            // then has to match.
            var holdings = player.Holdings();
            player.LoadWorld();
            Assert.Equal(holdings, player.Holdings());
            Assert.Equal(day + 1, rules.Model.Get("user", "stats", "days_in_row"));
        }
        // Sorting makes the result independent of the weekday on which the test is run.
        Assert.Equal(["Friday 203", "Tuesday 303"], bought.Order());
    }
}
