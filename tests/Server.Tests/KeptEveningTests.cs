using Vorrak;

namespace Vantorel.Tests;

/// <summary>Where nobody else waits, an evening stands still while its player is away.</summary>
public sealed class KeptEveningTests : IDisposable
{
    // Whoever gives no command can have lost after 1,700 ticks: until the server has gone and come back, far fewer may pass.
    const int TicksPerSecond = 400;

    readonly ServerFixture game;

    // The tests alone let it pass: on a busy machine no evening is over before its player has seen it.
    readonly Leaps leaps = new();
    double now; // goes on while the server's thread stands still, too

    public KeptEveningTests()
    {
        game = new(() => now + leaps.Seconds);
        game.Settings = game.Settings with { BattlesWait = true, TicksPerSecond = TicksPerSecond };
        game.Restart();
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_comes_back_goes_on_where_the_evening_stopped(bool isKilled)
    {
        var server = game.Server;
        var player = new HeadlessPlayer(() => server.Connect("", 0, default).Result, game.Cipher, ServerFixture.Tables, "somebody");
        var battle = player.FindBattle();
        Sync(player);
        var left = 0L;
        for (var i = 0; i < 3; i++)
            left = Sail(player, left);
        // What a killed program leaves are its files as they lie there.
        var folder = Directory.CreateTempSubdirectory("vantorel").FullName;
        if (isKilled)
            // No answer leaves before everything is on the disk.
            player.Send();
        else
            game.Server.Dispose();
        foreach (var file in Directory.GetFiles(game.Folder).Where(file => !file.EndsWith(".lock", StringComparison.Ordinal)))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        using (server = new(game.Settings with { DataFolder = folder }))
        {
            player.LogIn();
            player.LoadWorld();
            Assert.Equal(battle.battleId, player.Battle!.Value.battleId);
            now += 0.3;
            // The last second may be lost.
            Assert.InRange(Sync(player), left - (isKilled ? TicksPerSecond : 0), left);

            using var clock = new Timer(_ => now += 0.01, null, 0, 2);
            var fight = new HeadlessFight(player, ServerFixture.Tables, player.Battle!.Value);
            fight.Run();
            player.Report(fight);
            // It pays once.
            var holdings = player.Holdings();
            player.LogIn();
            player.LoadWorld();
            Assert.Equal(holdings, player.Holdings());
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void It_also_waits_while_the_player_looks_away()
    {
        using var player = game.Enter();
        player.FindBattle();
        Sync(player);
        var left = Sail(player, after: 0);
        player.Tell(LinkMessage.Variables(new() { [LinkMessage.LOOKS_AWAY] = true }));
        player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        player.Await(message => message.Name == LinkCommands.TCP_PING);
        now += 0.3;
        Assert.Equal(left, Sync(player));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // nor do evenings on a server for others go on without anybody
    public void It_stands_still_while_the_whole_machine_sleeps(bool waits)
    {
        game.Settings = game.Settings with { BattlesWait = waits };
        game.Restart();
        using var player = game.Enter();
        player.FindBattle();
        Sync(player);
        var left = Sail(player, after: 0);
        game.Server.Turns.Add(() =>
        {
            now += 60;
            Thread.Sleep(TimeSpan.FromSeconds(BattleClock.LongestPause + 0.1));
        });
        Assert.Equal(left, Sync(player));
    }

    [Fact]
    public void An_evening_that_was_fought_by_other_rules_is_called_off_and_costs_nothing()
    {
        using (var player = game.Enter())
        {
            player.FindBattle();
            Sync(player);
            Sail(player, after: 0);
        }
        game.Edit(store => store.Write("UPDATE battles SET content = 'older' WHERE NOT is_over"));
        using var again = game.Enter();
        Assert.Null(again.Battle);
        Assert.Equal(0, again.Rules.Model.Get("user", "stats", "last_activity"));
        again.FindBattle();
    }

    /// <summary>Lets the evening go on for less than a second.</summary>
    /// <returns>The tick that it has reached.</returns>
    long Sail(HeadlessPlayer player, long after)
    {
        // Not just up to a confirmation: a rounding would decide whether that comes.
        leaps.Add(0.702);
        return Confirmed(player, after);
    }

    /// <summary>Takes part in the evening.</summary>
    /// <returns>Its tick.</returns>
    static long Sync(HeadlessPlayer player)
    {
        player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = player.Battle!.Value.battleId, ["lt"] = 0L }));
        return Confirmed(player);
    }

    static long Confirmed(HeadlessPlayer player, long after = -1) =>
        player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > after).Values.Get("t", 0L);
}
