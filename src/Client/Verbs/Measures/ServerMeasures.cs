using System.Diagnostics;

namespace Vantorel;

/// <summary>What the server inside the program can take on one core, with everything safe on the disk before it answers.</summary>
static class ServerMeasures
{
    const int Players = 8, Batches = 60, BatchSize = 30;
    const int Questions = 200;

    public static double Commands()
    {
        using var server = new PassingServer(ticksPerSecond: 20);
        var players = Enumerable.Range(0, Players).Select(number => server.Enter($"player {number}")).ToList();
        try
        {
            foreach (var player in players)
                player.Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
            Run(players, 2); // until everything is compiled
            return Players * Batches * BatchSize / Run(players, Batches).TotalSeconds;
        }
        finally
        {
            players.ForEach(player => player.Dispose());
        }
    }

    // The players' own side of the work is done before the clock runs.
    static TimeSpan Run(List<HeadlessPlayer> players, int batches)
    {
        foreach (var player in players)
            for (var i = 0; i < batches * BatchSize; i++)
                player.Do(new VorrakActivateDeckAction(player.Rules, 1 + i % 2));
        var (start, work) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        Task.WaitAll([.. players.Select(player => Task.Factory.StartNew(() => player.Send(most: BatchSize), TaskCreationOptions.LongRunning))]);
        // One core would have to do the work of all threads, the players' packing included.
        return new[] { Stopwatch.GetElapsedTime(start), Environment.CpuUsage.TotalTime - work }.Max();
    }

    /// <summary>Milliseconds from a battle's question to the server's answer, in the middle of many.</summary>
    public static double Roundtrip()
    {
        using var server = new PassingServer(ticksPerSecond: 20);
        using var player = server.Enter("player");
        var battle = player.FindBattle().battleId;
        var times = new List<double>();
        for (var i = 0; i < Questions; i++)
        {
            var start = Stopwatch.GetTimestamp();
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L, ["at"] = 0L, ["a"] = new List<object?>() }));
            player.Await(message => message.Name == LinkCommands.OK);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return times.Order().ElementAt(Questions / 2);
    }
}
