using System.Diagnostics;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Vantorel;

/// <summary>What a server that runs by itself can take, seen by players who only want an answer.</summary>
static class ServerLoad
{
    const int MostPlayers = 1000, PlayersStep = 250;
    const int LongestPing = 50; // milliseconds
    const int BatchesAhead = 4, HeavyPlayers = 20;
    const int SquadsAtOnce = 50, Questions = 21;

    static readonly TimeSpan UntilBattlesRun = TimeSpan.FromSeconds(4), Watched = TimeSpan.FromSeconds(3), BetweenPings = TimeSpan.FromMilliseconds(5),
        BetweenSignsOfLife = TimeSpan.FromSeconds(20),
        HeavyWarmUp = TimeSpan.FromSeconds(3), HeavyWatched = TimeSpan.FromSeconds(10), BetweenAnswers = TimeSpan.FromMilliseconds(30);

    static readonly Lazy<(double Answer, double Memory)> Heavy = new(UnderHeavyRequests);

    /// <summary>Another player's slowest ping in a hundred, in milliseconds, while one sends the heaviest batches without a pause.</summary>
    public static double PingUnderFlood()
    {
        using var server = new OwnServer(MostPlayers);
        using var witness = server.Enter("witness");
        var flooder = new HeavyPlayer(server.Enter("flooder"), "flooder", server.Cipher);
        for (var ahead = 0; ahead < BatchesAhead; ahead++)
            flooder.AskForCrates();
        UntilTheServerEnds(() =>
        {
            flooder.AskForCrates();
            flooder.Await();
        });
        return SlowestPing([witness]);
    }

    /// <summary>
    /// Another player's slowest answer in a hundred, in milliseconds, while some others in a crowded harbour send the largest and slowest requests that are
    /// allowed.
    /// </summary>
    public static double HeavyAnswer() => Heavy.Value.Answer;

    /// <summary>What the server has taken of the memory meanwhile, in megabytes.</summary>
    public static double HeavyMemory() => Heavy.Value.Memory;

    /// <summary>How many players the server holds, half of them in battles, before the slowest ping in a hundred takes too long.</summary>
    public static double PlayersHeld()
    {
        using var server = new OwnServer(MostPlayers);
        var (idle, held) = (new List<HeadlessPlayer>(), 0);
        // On a busy machine it takes long until all are there, and who says nothing for a minute is put out.
        UntilTheServerEnds(() =>
        {
            Thread.Sleep(BetweenSignsOfLife);
            lock (idle)
                idle.ForEach(static player => player.Tell(LinkMessage.Command(LinkCommands.UDP_PING, [])));
        });
        while (held < MostPlayers)
        {
            for (var i = 0; i < PlayersStep / 2; i++)
            {
                var looker = server.Enter($"idle {idle.Count}");
                lock (idle)
                    idle.Add(looker);
                var player = server.Enter($"fighter {idle.Count}");
                UntilTheServerEnds(() => player.Report(player.Fight()));
            }
            Thread.Sleep(UntilBattlesRun);
            if (SlowestPing(idle) > LongestPing)
                break;
            held += PlayersStep;
        }
        return held;
    }

    /// <summary>
    /// The longest of the usual answers about squads and the best players, in milliseconds, where there are thousands of them. Questions about squads
    /// travel together, so that it is the server that counts and not the disk.
    /// </summary>
    public static double CrowdedAnswer()
    {
        using var server = new OwnServer(MostPlayers, isCrowded: true);
        using var player = server.Enter(CrowdedHarbour.IdentifierOf(1));
        return new[]
        {
            Usual(() => player.Send(), before: () => AskAboutSquads(firstOne: CrowdedHarbour.FullSquad, step: 0)) / SquadsAtOnce,
            Usual(() => player.Send(), before: () => AskAboutSquads(firstOne: CrowdedHarbour.FullSquad, step: 1)) / SquadsAtOnce,
            Usual(() => player.Ask(GamePaths.TOP_PLAYERS, "")),
            Usual(() => player.Ask(GamePaths.TOP_SQUADS, "")),
        }.Max();

        void AskAboutSquads(int firstOne, int step)
        {
            for (var i = 0; i < SquadsAtOnce; i++)
                player.Do(new SquadsGetInfoAction(player.Rules, firstOne + i * step));
        }
    }

    static double Usual(Action ask, Action? before = null)
    {
        var times = new List<double>();
        for (var i = 0; i < Questions; i++)
        {
            before?.Invoke();
            var start = Stopwatch.GetTimestamp();
            ask();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return times.Order().ElementAt(Questions / 2);
    }

    static double SlowestPing(List<HeadlessPlayer> players) => Slowest(Watched, BetweenPings, count =>
    {
        var player = players[count % players.Count];
        player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        player.Await(message => message.Name == LinkCommands.TCP_PING);
    });

    /// <summary>In a hundred.</summary>
    static double Slowest(TimeSpan watched, TimeSpan pause, Action<int> ask)
    {
        var times = new List<double>();
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < watched; Thread.Sleep(pause))
        {
            var asked = Stopwatch.GetTimestamp();
            ask(times.Count);
            times.Add(Stopwatch.GetElapsedTime(asked).TotalMilliseconds);
        }
        return times.Order().ElementAt(times.Count * 99 / 100);
    }

    static (double Answer, double Memory) UnderHeavyRequests()
    {
        using var server = new OwnServer(MostPlayers, isCrowded: true);
        using var witness = server.Enter("witness");
        for (var captain = 1; captain <= HeavyPlayers; captain++)
        {
            var (number, identifier) = (captain, CrowdedHarbour.IdentifierOf(captain));
            var heavy = new HeavyPlayer(server.Enter(identifier), identifier, server.Cipher);
            UntilTheServerEnds(() => heavy.AskForAll(number));
        }
        Slowest(HeavyWarmUp, BetweenAnswers, _ => witness.Send());
        return (Slowest(HeavyWatched, BetweenAnswers, _ => witness.Send()), server.PeakMemory);
    }

    static void UntilTheServerEnds(Action action) => new Thread(() =>
    {
        try
        {
            while (true)
                action();
        }
        catch (Exception e) when (e is ChannelClosedException or SocketException or IOException or TimeoutException)
        {
            // The measure is over.
        }
    })
    { IsBackground = true }.Start();
}
