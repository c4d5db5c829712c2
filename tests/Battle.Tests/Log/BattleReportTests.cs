/*
 * Writes one report and checks its keys, in their order, and the form that options, commands and
 * card counts take in it.
 */
namespace Vorrak.Tests;

public class BattleReportTests
{
    [Fact]
    public void A_battle_is_reported_with_all_that_it_takes_to_fight_it_again()
    {
        var report = BattleReport.Write(7, ActorSide.b, 3, 1, new() { battle_type = 2, blue = new() { c1 = 150001, l1 = 4 } },
            [new() { t = 120, n = 1, s = "b", a = "A/FJAgAMBgk=" }], 3600, null, new Dictionary<int, int> { [150001] = 3 }, null);

        Assert.Equal(["battle_id", "side", "blue_stars", "red_stars", "battle_options", "action_log", "battle_log", "synced_battle_length",
            "cards_usage", "ach_data"], report.Keys);
        Assert.Equal(150001, report.Map("battle_options")!.Map("blue")!["c1"]);
        Assert.Equal("""[{"t":120,"n":1,"s":"b","a":"A/FJAgAMBgk="}]""", Json.Write(report["action_log"]));
        Assert.Equal("""{"150001":3}""", Json.Write(report["cards_usage"]));
        // A battle without a log keeps the key and holds null there.
        Assert.Null(report["battle_log"]);
    }
}
