namespace Vantorel.Tests;

public class BattleRewardsTests
{
    static VorrakBattleAction Report(Player player, int ours, int theirs, int battleType = 1)
    {
        var action = new VorrakBattleAction(player.Context);
        action.AddParameter("side", "r");
        action.AddParameter("blue_stars", theirs);
        action.AddParameter("red_stars", ours);
        action.AddParameter("battle_options", Json.ParseMap($$"""{"blue": {}, "red": {"win_fame": 30, "lose_fame": -20}, "battle_type": {{battleType}}}"""));
        action.AddParameter("action_log", null);
        return action;
    }

    [Theory]
    [InlineData(3, 0, 930, 18, 401, 3)]
    [InlineData(1, 1, 900, 0, 0, 1)]
    [InlineData(0, 2, 880, 0, 0, 0)]
    public void An_evening_earns_Shine_Brass_a_crate_and_stars(int ours, int theirs, int fame, int minerals, int crate, int stars)
    {
        var player = new Player("practised");
        var report = Report(player, ours, theirs);
        Player.Try(report);

        var rewards = report.Rewards;
        Assert.Equal((minerals, crate, stars), (rewards.Sum(r => r.Resource?.Value ?? 0), rewards.Sum(r => r.PackCode), report.StarsForStarsPack));
        Assert.Equal("", player.Run(report));
        Assert.Equal(fame, player["user/stats/fame"]);
    }

    [Fact]
    public void A_victory_without_a_free_winch_keeps_the_crate_for_the_next_one()
    {
        var player = new Player("practised");
        for (var i = 0; i < 5; i++)
            Assert.Equal("", player.Run(Report(player, 2, 1)));
        Assert.Equal([401, 401, 402, 401], GlobalConstants.WorldSections.HarvesterPacksIds.Select(player.Context.Packs.GetPackCode));

        var missed = new VorrakGetBattleRewardsAction(player.Context);
        missed.Enqueue();
        Assert.Equal([(18, 0), (0, 402)], missed.Rewards.Select(r => (r.Resource?.Value ?? 0, r.PackCode)));
        Assert.False(missed.Executed);
    }

    [Fact]
    public void Shine_opens_arenas_and_closes_the_last_alone()
    {
        var player = new Player { ["user/stats/fame"] = 140 };
        player.Run(Report(player, 1, 0));
        Assert.Equal(1, player.Model.OurCurrentArena);
        for (var i = 0; i < 3; i++)
            player.Run(Report(player, 0, 1));
        Assert.Equal((1, 150, 170), (player.Model.OurCurrentArena, player["user/stats/fame"], player["user/stats/max_fame"]));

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
        Assert.Equal("", player.Run(Report(player, 3, 0, (int)BattleRoomTypes.friendly)));
        Assert.Equal(before, player.World);
    }
}
