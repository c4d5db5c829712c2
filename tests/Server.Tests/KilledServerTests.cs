using System.Diagnostics;
using System.Net;

namespace Vantorel.Tests;

public sealed class KilledServerTests : IDisposable
{
    const int Kills = 50;

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;
    Process? server;

    public void Dispose()
    {
        server?.Kill();
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whenever_the_server_is_killed_it_has_run_each_answered_command_once()
    {
        var chance = new Random(3);
        var (given, answered) = (0, 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            var route = StartServer();
            using var player = new HeadlessPlayer(() => new TcpRoute().Connect("127.0.0.1", route.Port, default).Result, new Secrets(folder).ProtocolCipher(), ServerFixture.Tables, "somebody");
            var counted = player.Rules.Model.Get("user", "social", "fb_messages");
            Assert.InRange(counted, answered, given);

            (given, answered) = (counted, counted);
            using var timer = new Timer(_ => server!.Kill(), null, chance.Next(5, 100), Timeout.Infinite);
            try
            {
                while (true)
                {
                    for (var several = chance.Next(1, 10); several > 0; several--, given++)
                        player.Do(new IncrementFBMsgCounterAction(player.Rules));
                    player.Send();
                    answered = given;
                }
            }
            catch (System.Threading.Channels.ChannelClosedException)
            {
                server!.WaitForExit();
            }
        }
        Assert.True(answered > Kills);
    }

    IPEndPoint StartServer()
    {
        server = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vantorel.Server.dll"), "--data", folder, "--listen", "127.0.0.1:0"])
        {
            RedirectStandardOutput = true,
        })!;
        while (server.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith("listening on ", StringComparison.Ordinal))
            {
                _ = server.StandardOutput.ReadToEndAsync();
                return IPEndPoint.Parse(line["listening on ".Length..]);
            }
        throw new InvalidOperationException("The server did not start.");
    }
}
