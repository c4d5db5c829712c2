using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using System.Threading.Channels;

namespace Vantorel;

/// <summary>What a server that runs by itself can take, seen by players who only want an answer.</summary>
static class ServerLoad
{
    const int MostPlayers = 1000, PlayersStep = 250;
    const int LongestPing = 50; // milliseconds
    const int BatchSize = 5000, BatchesAhead = 4;
    const int SquadsAtOnce = 50, Questions = 21;

    static readonly TimeSpan UntilBattlesRun = TimeSpan.FromSeconds(4), Watched = TimeSpan.FromSeconds(3), BetweenPings = TimeSpan.FromMilliseconds(5);

    /// <summary>Another player's slowest ping in a hundred, in milliseconds, while one sends the heaviest batches without a pause.</summary>
    public static double PingUnderFlood()
    {
        using var server = new OwnServer(MostPlayers);
        using var witness = server.Enter("witness");
        var flooder = server.Enter("flooder");
        UntilTheServerEnds(() => Flood(flooder, "flooder", server.Cipher));
        return SlowestPing([witness]);
    }

    /// <summary>How many players the server holds, half of them in battles, before the slowest ping in a hundred takes too long.</summary>
    public static double PlayersHeld()
    {
        using var server = new OwnServer(MostPlayers);
        var (idle, held) = (new List<HeadlessPlayer>(), 0);
        while (held < MostPlayers)
        {
            for (var i = 0; i < PlayersStep / 2; i++)
            {
                idle.Add(server.Enter($"idle {idle.Count}"));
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

    static double SlowestPing(List<HeadlessPlayer> players)
    {
        var times = new List<double>();
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < Watched; Thread.Sleep(BetweenPings))
        {
            var (player, asked) = (players[times.Count % players.Count], Stopwatch.GetTimestamp());
            player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
            player.Await(message => message.Name == LinkCommands.TCP_PING);
            times.Add(Stopwatch.GetElapsedTime(asked).TotalMilliseconds);
        }
        return times.Order().ElementAt(times.Count * 99 / 100);
    }

    // What a crate holds takes the rules longest to say, and can be asked for ever.
    static void Flood(HeadlessPlayer player, string identifier, ProtocolCipher cipher)
    {
        var loading = player.Rules.Model.Get("user", "other", LibProcessor.LoadingKey);
        var (ahead, number) = (0, 0);
        while (true)
        {
            var commands = new List<object?>(BatchSize);
            for (var i = 0; i < BatchSize; i++)
                commands.Add(new JsonMap
                {
                    ["cmd"] = "vx_get_pack_data",
                    ["object_code"] = GlobalConstants.CommandCenterCode,
                    ["code"] = 401,
                    ["arena"] = 3,
                    ["at"] = player.Rules.ServerTimeSec,
                    ["_command_counter"] = ++number,
                    [LibProcessor.CommandLoading] = loading,
                });
            var text = Json.Write(new JsonMap { ["user_id"] = identifier, ["actions"] = commands });
            var data = cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)));
            player.Tell(LinkMessage.Command(LinkCommands.PROXY, new() { ["id"] = 1, ["path"] = GamePaths.BATCH, ["data"] = data }));
            if (++ahead > BatchesAhead)
                player.Await(message => message.Name == LinkCommands.PROXY_REPLY);
        }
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
