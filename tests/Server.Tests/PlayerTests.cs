namespace Vantorel.Tests;

public sealed class PlayerTests : IDisposable
{
    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_evening_is_kept_for_the_next_one()
    {
        string world;
        using (var player = game.Enter())
        {
            player.Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
            player.Do(new VorrakActivateDeckAction(player.Rules, 2));
            player.Send();
            player.Report(player.Fight());
            Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
            player.LoadWorld();
            world = Json.Write(player.Rules.Model.world);
        }
        game.Restart();
        using var again = game.Enter();
        Assert.Equal(world, Json.Write(again.Rules.Model.world));
        Assert.Equal(2, again.Rules.Model.Get("user", "stats", "active_deck_id"));
    }

    [Fact]
    public void A_battle_is_rewarded_once_and_as_it_was()
    {
        using var player = game.Enter();
        var fight = player.Fight();
        var stars = fight.Processor.AIInst.GetStarsBySide(fight.Processor.BattleManager.Side);
        var report = new VorrakBattleAction(player.Rules);
        fight.Processor.AddBattleParametersToActionFromBattleProcessor(report);
        (report.Parameters["blue_stars"], report.Parameters["red_stars"]) = (3, 3);
        player.Do(report);

        Assert.Throws<InvalidDataException>(() => player.Send());
        player.LoadWorld();
        Assert.Equal(stars, player.Rules.Model.Get("vx_packs", "stars", "stars"));
        Assert.Throws<InvalidDataException>(() => player.Report(fight));
    }

    [Fact]
    public void A_battle_whose_end_the_program_did_not_live_to_see_is_rewarded_all_the_same()
    {
        int stars;
        using (var player = game.Enter())
        {
            var fight = player.Fight();
            stars = fight.Processor.AIInst.GetStarsBySide(fight.Processor.BattleManager.Side);
        }
        game.Restart();
        using var again = game.Enter();
        Assert.True(again.Rules.Model.Get("user", "stats", "last_activity") > 0);
        Assert.Equal(stars, again.Rules.Model.Get("vx_packs", "stars", "stars"));
    }

    [Fact]
    public void Time_goes_on_after_the_clock_was_wrong()
    {
        foreach (var days in (int[])[400, 0])
        {
            game.Restart(TimeSpan.FromDays(days));
            using var player = game.Enter();
            player.Rules.ServerTime = game.Now;
            player.Do(new IncrementFBMsgCounterAction(player.Rules));
            player.Send();
            player.LoadWorld();
            Assert.InRange(player.Rules.Model.Get("user", "other", "last_at"), player.Rules.ServerTimeSec - 60, player.Rules.ServerTimeSec);
        }
    }

    [Fact]
    public void Two_servers_never_share_their_players() => Assert.Throws<IOException>(() => new LocalServer(new(game.Folder)));

    [Theory]
    [InlineData("Odile", "true")]
    [InlineData("o.d-i_l3", "true")]
    [InlineData("MARLOW", "name_exists")]
    [InlineData("Od", "sanity_failed")]
    [InlineData("Odile,Odile", "sanity_failed")]
    [InlineData("Odile'; DROP", "sanity_failed")]
    public void A_name_belongs_to_one_player(string name, string expected)
    {
        using var other = game.Enter("other");
        Choose(other, "Marlow");
        using var player = game.Enter();
        Assert.Equal(expected, Choose(player, name));
        player.LoadWorld();
        Assert.Equal(expected == "true", player.Rules.User.userName == name);

        static string Choose(HeadlessPlayer player, string name)
        {
            var answer = Json.ParseMap(player.Ask(GamePaths.CHOOSE_NAME, Json.Write(new JsonMap { ["name"] = name })));
            return answer.Map("error")?.Get("reason", "") ?? answer.Get("result", "");
        }
    }

    [Fact]
    public void Commands_that_come_again_or_from_another_time_do_not_run()
    {
        using var player = game.Enter();
        player.Rules.ServerTime = () => DateTimeOffset.UtcNow.AddHours(1).ToUnixTimeMilliseconds();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        Assert.Equal("wrong time", Assert.Throws<InvalidDataException>(() => player.Send()).Message);

        player.Rules.ServerTime = () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        player.LoadWorld();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        player.Send(again: true);
        player.Send();
        player.LoadWorld();
        Assert.Equal(1, player.Rules.Model.Get("user", "social", "fb_messages"));
    }
}
