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
        var address = StartServer();
        using var player = new HeadlessPlayer(() => new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, default).Result,
            new Secrets(folder).ProtocolCipher(), ServerFixture.Tables, "somebody");
        var (given, answered) = (0, 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            // No signal that a program can catch: it ends wherever it is.
            var doomed = server!;
            _ = Task.Delay(chance.Next(5, 100)).ContinueWith(_ => doomed.Kill(), TaskScheduler.Default);
            Assert.Throws<System.Threading.Channels.ChannelClosedException>(GiveCommands);
            doomed.WaitForExit();

            address = StartServer();
            player.LogIn();
            Assert.InRange(CountedByServer(), answered, given);
            // What had no answer goes again, whether it has run or not.
            player.Send();
            Assert.Equal(answered = given, CountedByServer());
        }

        void GiveCommands()
        {
            while (true)
            {
                for (var several = chance.Next(1, 10); several > 0; several--, given++)
                    player.Do(new IncrementFBMsgCounterAction(player.Rules));
                player.Send();
                answered = given;
            }
        }

        int CountedByServer() =>
            Json.Parse<SyncData>(player.Ask(GamePaths.BATCH, """{"user_id": "somebody", "need_world": 1}"""))!.world!.Map("user")!.Map("social")?.Get("fb_messages", 0) ?? 0;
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
