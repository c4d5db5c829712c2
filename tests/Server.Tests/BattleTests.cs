using System.Net;
using Vorrak;

namespace Vantorel.Tests;

public sealed class BattleTests : IDisposable
{
    readonly ServerFixture game = new(opponentWait: 30);

    public void Dispose() => game.Dispose();

    [Fact]
    public async Task Two_players_on_bad_lines_and_the_server_see_the_same_battle()
    {
        var port = game.Server.Listen(new(IPAddress.Loopback, 0)).Port;
        // Who is alone on a server gets the bot at once.
        using var here = new Barrier(2);
        var fights = await Task.WhenAll(Enumerable.Range(1, 2).Select(number => Task.Factory.StartNew(() => Play(port, number, here), TaskCreationOptions.LongRunning))).WaitAsync(TimeSpan.FromMinutes(3));

        game.Server.Dispose();
        using var store = new Store(game.Folder);
        var record = store.FindBattle(fights[0].Battle)!;
        var battle = Referee.Prepare(ServerFixture.Tables, Json.Parse<BattleOptions>(record.Options));
        battle.BattleManager.BattleUpdatedHandler(new() { actions = Json.Parse<List<BattleActionStruct>>(record.Commands), ts = record.Ticks });
        battle.ExecuteBattle();

        Assert.Equal([(record.Id, battle.Hash()), (record.Id, battle.Hash())], fights.Select(f => (f.Battle, f.Hashes[record.Ticks])));
        Assert.True(record is { BlueReported: true, RedReported: true });
        Assert.Contains("\"s\":\"b\"", record.Commands);
        Assert.Contains("\"s\":\"r\"", record.Commands);
    }

    // The server takes both reports without a word only if it has seen the same.
    (int Battle, Dictionary<int, ulong> Hashes) Play(int port, int number, Barrier here)
    {
        var lines = new List<BadLink>();
        using var player = game.Enter($"player {number}", () =>
        {
            lines.Add(new(new TcpRoute().Connect("127.0.0.1", port, default).Result, lines.Count * 2 + number));
            return lines[^1];
        });
        here.SignalAndWait();
        var hashes = new Dictionary<int, ulong>();
        var fight = player.Fight(fight =>
        {
            var (world, cuts) = (fight.Processor.AIInst, new Queue<int>([150 * number, 300 * number]));
            fight.Processor.TickDone += () =>
            {
                hashes[world.CurrentTick] = fight.Processor.Hash();
                // A machine that catches up runs past several marks at once; only a line that stands can be cut.
                if (!cuts.TryPeek(out var cut) || world.CurrentTick < cut || lines.Count != 3 - cuts.Count)
                    return;
                cuts.Dequeue();
                lines[^1].Dispose();
            };
        });
        player.Report(fight);
        Assert.True(lines.Count > 1, "The line was never cut.");
        return (fight.Processor.BattleManager.BattleId, hashes);
    }
}
