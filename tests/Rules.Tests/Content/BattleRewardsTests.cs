/*
 * Follows a reported battle into what the player gets for it: Shine, Brass, Cogs, stars, crates
 * and arenas. Report builds the action with the player on the red side, and the tests run it once
 * or many times, moving the clock or setting stats in between. Expected values are compared both
 * with what the action itself reports and with the player's state afterwards.
 */
namespace Vantorel.Tests;

public class BattleRewardsTests
{
    /// <summary>
    /// The player is side "r", so ours becomes red_stars and theirs blue_stars. A victory is worth
    /// 30 Shine and a defeat costs 20, unless a test expects a limit to apply.
    /// </summary>
    internal static VorrakBattleAction Report(Player player, int ours, int theirs, int battleType = 1, string feats = "{}")
    {
        var action = new VorrakBattleAction(player.Context);
        action.AddParameter("side", "r");
        action.AddParameter("blue_stars", theirs);
        action.AddParameter("red_stars", ours);
        action.AddParameter("battle_options", Json.ParseMap($$"""{"blue": {}, "red": {"win_fame": 30, "lose_fame": -20}, "battle_type": {{battleType}}}"""));
        action.AddParameter("ach_data", Json.ParseMap(feats));
        action.AddParameter("action_log", null);
        return action;
    }

    /// <summary>
    /// The practised player stands at 900 Shine: 900 + 30 = 930 for the victory, 900 for the draw
    /// and 880 for the defeat. Stars are counted without a victory too, as the draw brings 1.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 930, 80, 401, 3)]
    [InlineData(1, 1, 900, 0, 0, 1)]
    [InlineData(0, 2, 880, 0, 0, 0)]
    public void An_evening_earns_Shine_Brass_a_crate_and_stars(int ours, int theirs, int fame, int minerals, int crate, int stars)
    {
        var player = new Player("practised");
        var report = Report(player, ours, theirs);
        // Trying the action fills its rewards but leaves the player as he was. Otherwise the Run
        // below would add the 30 a second time and end at 960.
        Player.Try(report);

        var rewards = report.Rewards;
        Assert.Equal((minerals, crate, stars), (rewards.Sum(r => r.Resource?.Value ?? 0), rewards.Sum(r => r.PackCode), report.StarsForStarsPack));
        Assert.Equal("", player.Run(report));
        Assert.Equal(fame, player["user/stats/fame"]);
    }

    [Fact]
    public void A_report_names_only_what_its_own_evening_has_earned()
    {
        var player = new Player("practised");
        player.Run(Report(player, 2, 0));
        var report = Report(player, 3, 1);
        Assert.Equal("", player.Run(report));
        // The report names its own 3 stars and 80 Brass, although the pack already holds the 2
        // stars of the evening before and reaches 5.
        Assert.Equal((3, 80), (report.StarsForStarsPack, report.Rewards.Sum(reward => reward.Resource?.Value ?? 0)));
        Assert.Equal(5, player["vx_packs/stars/stars"]);
    }

    [Fact]
    public void A_victory_without_a_free_winch_keeps_the_crate_for_the_next_one()
    {
        var player = new Player("practised");
        // There are four places for crates, so the fifth victory finds them all taken.
        for (var i = 0; i < 5; i++)
            Assert.Equal("", player.Run(Report(player, 2, 1)));
        Assert.Equal([401, 401, 402, 401], GlobalConstants.WorldSections.HarvesterPacksIds.Select(player.Context.Packs.GetPackCode));

        var missed = new VorrakGetBattleRewardsAction(player.Context);
        missed.Enqueue();
        // The waiting crate 402 is named together with the 80 Brass of the victory. The action is
        // only queued, and Executed stays false.
        Assert.Equal([(80, 0), (0, 402)], missed.Rewards.Select(r => (r.Resource?.Value ?? 0, r.PackCode)));
        Assert.False(missed.Executed);
    }

    [Fact]
    public void The_first_three_victories_bring_a_Parcel_each_and_no_luck_is_needed_for_what_is_inside()
    {
        var player = new Player();
        for (var i = 0; i < 4; i++)
            player.Run(Report(player, 1, 0));
        Assert.Equal([11, 11, 11, 101], GlobalConstants.WorldSections.HarvesterPacksIds.Select(player.Context.Packs.GetPackCode));
        Assert.Equal((8, 60), (player.Context.Packs.GetPackDataByCode(11)!.TechsCount, player.Context.Packs.GetPackDataByCode(11)!.MaxMinerals));

        var (porters, brass) = (player["vx_techs/150001/count"], player["user/stats/minerals"]);
        // The first click starts the opening, and the second, 30 seconds later, brings the
        // content.
        player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "2nd"));
        player.Now += 30;
        Assert.Equal("", player.Run(new VorrakClickOnHarvesterPackAction(player.Context, "2nd")));
        Assert.Equal((porters + 3, 1, brass + 60), (player["vx_techs/150001/count"], player["vx_techs/150002/count"], player["user/stats/minerals"]));
    }

    [Fact]
    public void Twenty_victories_a_day_pay_Brass_and_Cogs()
    {
        var player = new Player("practised");
        for (var i = 0; i < 25; i++)
            player.Run(Report(player, 0, 0));
        // The Brass is noted after 25 draws, so the test also shows that draws do not use up the
        // twenty paid victories.
        var brass = player["user/stats/minerals"];
        for (var i = 0; i < 25; i++)
        {
            // Without this, 25 victories would add 750 Shine and could move the player to other
            // arenas in the middle of the count.
            player["user/stats/fame"] = 900;
            player.Run(Report(player, 1, 0));
        }
        // Of 25 victories 20 are paid: 1,600 Brass and 800 Cogs. A day later one more victory pays
        // again, which makes 840 Cogs.
        Assert.Equal((brass + 20 * 80, 20 * 40), (player["user/stats/minerals"], player["user/stats/coins"]));
        player.Now += 86400;
        player.Run(Report(player, 1, 0));
        Assert.Equal(21 * 40, player["user/stats/coins"]);
    }

    [Fact]
    public void Shine_opens_arenas_and_closes_the_last_alone()
    {
        // 140 + 30 = 170 opens arena 1. Three defeats would lead to 110, but the Shine stops at
        // 150 and the arena stays open, while max_fame keeps the 170.
        var player = new Player { ["user/stats/fame"] = 140 };
        player.Run(Report(player, 1, 0));
        Assert.Equal(1, player.Model.OurCurrentArena);
        for (var i = 0; i < 3; i++)
            player.Run(Report(player, 0, 1));
        Assert.Equal((1, 150, 170), (player.Model.OurCurrentArena, player["user/stats/fame"], player["user/stats/max_fame"]));

        // In arena 9 a defeat can cost the arena: at 6910 it is still held, at 6890 the player is
        // back in arena 8.
        var best = new Player { ["user/stats/fame"] = 6930, ["user/stats/current_arena"] = 9 };
        best.Run(Report(best, 0, 1));
        Assert.Equal((9, 6910), (best.Model.OurCurrentArena, best["user/stats/fame"]));
        best.Run(Report(best, 0, 1));
        Assert.Equal((8, 6890), (best.Model.OurCurrentArena, best["user/stats/fame"]));
    }

    [Fact]
    public void A_friendly_battle_changes_nothing()
    {
        var player = new Player();
        var before = player.World;
        // A victory of 3 to 0 would pay in a ranked evening; here the report is accepted and the
        // world stays equal to what it was before.
        Assert.Equal("", player.Run(Report(player, 3, 0, (int)BattleRoomTypes.friendly)));
        Assert.Equal(before, player.World);
    }
}
