using Vorrak;

namespace Vantorel.Tests;

/// <summary>Where nobody else waits, an evening stands still while its player is away.</summary>
public sealed class KeptEveningTests : IDisposable
{
    const int Left = 600;

    readonly ServerFixture game = new();

    public KeptEveningTests()
    {
        game.Settings = game.Settings with { BattlesWait = true };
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
        player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > Left);
        // What a killed program leaves are its files as they lie there.
        var folder = Directory.CreateTempSubdirectory("vantorel").FullName;
        if (isKilled)
            // The last second may be lost.
            player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > Left + 1500);
        else
            game.Server.Dispose();
        foreach (var file in Directory.GetFiles(game.Folder).Where(file => !file.EndsWith(".lock", StringComparison.Ordinal)))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        using (server = new(game.Settings with { DataFolder = folder }))
        {
            player.LogIn();
            player.LoadWorld();
            Assert.Equal(battle.battleId, player.Battle!.Value.battleId);
            Thread.Sleep(300);
            Sync(player);
            var first = player.Await(message => message.Name == LinkCommands.OK).Values.Get("t", 0L);
            Assert.InRange(first, Left, Left + 2000);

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
        var last = player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > Left).Values.Get("t", 0L);
        player.Tell(LinkMessage.Variables(new() { [LinkMessage.LOOKS_AWAY] = true }));
        player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        player.Await(message =>
        {
            last = Math.Max(last, message.Values.Get("t", 0L));
            return message.Name == LinkCommands.TCP_PING;
        });
        Thread.Sleep(300);
        Sync(player);
        Assert.InRange(player.Await(message => message.Name == LinkCommands.OK).Values.Get("t", 0L), last, last + 50);
    }

    [Fact]
    public void It_stands_still_while_the_whole_machine_sleeps()
    {
        var (awake, slept) = (System.Diagnostics.Stopwatch.StartNew(), 0.0);
        game.Settings = game.Settings with { BattleClock = () => awake.Elapsed.TotalSeconds + slept };
        game.Restart();
        using var player = game.Enter();
        player.FindBattle();
        Sync(player);
        var last = player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > Left).Values.Get("t", 0L);
        slept = 60;
        Thread.Sleep(300);
        player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        player.Await(message =>
        {
            last = Math.Max(last, message.Values.Get("t", 0L));
            return message.Name == LinkCommands.TCP_PING;
        });
        Assert.InRange(last, Left, Left + 10000);
    }

    [Fact]
    public void An_evening_that_was_fought_by_other_rules_is_called_off_and_costs_nothing()
    {
        using (var player = game.Enter())
        {
            player.FindBattle();
            Sync(player);
            player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > Left);
        }
        game.Edit(store => store.Write("UPDATE battles SET content = 'older' WHERE NOT is_over"));
        using var again = game.Enter();
        Assert.Null(again.Battle);
        Assert.Equal(0, again.Rules.Model.Get("user", "stats", "last_activity"));
        again.FindBattle();
    }

    static void Sync(HeadlessPlayer player) =>
        player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = player.Battle!.Value.battleId, ["lt"] = 0L }));
}
