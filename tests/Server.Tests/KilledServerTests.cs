/*
 * Runs the real server as a process of its own, ends it abruptly or fills its disk, and checks
 * what is left after a new start on the same folder. StartServer must come before Enter, since it
 * finds out the address to connect to. One HeadlessPlayer then outlives several servers: it keeps
 * the commands that had no answer and sends them again, while Counted asks the server how many
 * have run.
 */
using System.Diagnostics;
using System.Net;

namespace Vantorel.Tests;

public sealed class KilledServerTests : IDisposable
{
    const int Kills = 50;

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;
    Process? server;
    /// <summary>
    /// Each server listens on port 0 and so gets whichever port is free; StartServer stores the
    /// real one here.
    /// </summary>
    IPEndPoint address = new(IPAddress.Loopback, 0);

    public void Dispose()
    {
        server?.Kill();
        // The folder can only be deleted once the process has let go of its files.
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whenever_the_server_is_killed_it_has_run_each_answered_command_once()
    {
        // The seed fixes the sequence of draws, but how many of them GiveCommands takes before a
        // kill depends on timing.
        var chance = new Random(3);
        StartServer();
        using var player = Enter();
        var (given, answered) = (0, 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            // No signal that a program can catch: it ends wherever it is.
            var doomed = server!;
            // The local variable matters: StartServer puts the next process into the field, and a
            // late kill must not hit that one.
            _ = Task.Delay(chance.Next(5, 100)).ContinueWith(_ => doomed.Kill(), TaskScheduler.Default);
            Assert.Throws<System.Threading.Channels.ChannelClosedException>(GiveCommands);
            doomed.WaitForExit();

            StartServer();
            player.LogIn();
            // With 20 answered and 26 given, any count from 20 to 26 is right here. Fewer would
            // mean that an answered command was lost.
            Assert.InRange(Counted(player), answered, given);
            // What had no answer goes again, whether it has run or not.
            player.Send();
            // Now the count must be exact: more means that a command ran twice, fewer that one was
            // lost. The assignment also sets the lower bound for the next kill.
            Assert.Equal(answered = given, Counted(player));
        }

        void GiveCommands()
        {
            while (true)
            {
                for (var several = chance.Next(1, 10); several > 0; several--, given++)
                    player.Do(new IncrementFBMsgCounterAction(player.Rules));
                player.Send();
                // Only reached when Send has returned. If the connection breaks, answered stays
                // behind given by the last batch, at most nine commands.
                answered = given;
            }
        }
    }

    /// <param name="hasRoomAgain">Before the server ends: what the disk has refused must get there then.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_disk_costs_nobody_what_was_answered(bool hasRoomAgain)
    {
        if (!OperatingSystem.IsLinux())
            return;
        StartServer(mayFillDisk: true);
        using var player = Enter();
        player.ChooseName();
        var given = 0;
        // No file can grow any more, which to the store is the same.
        LimitFiles("1000");
        Assert.Equal(LinkCommands.TRY_LATER, Assert.Throws<InvalidDataException>(GiveCommands).Message);
        player.Tell(LinkMessage.RoomText(ChatRoom.IdOf(ChatRoom.Everybody), """{"tp": 4, "msg": "Ahoy!"}"""));
        Assert.Equal("chat_not_sayable", player.Await(message => message.Name == LinkCommands.REFUSED).Values.Get("error", ""));
        if (hasRoomAgain)
        {
            LimitFiles("unlimited");
            Patience.Until(HasAnswer, pause: 100);
        }
        server!.Kill();
        server.WaitForExit();
        StartServer();
        player.LogIn();
        // given is raised before Send, so it includes the one refused command. If five were given
        // and the disk never had room, the store holds four or five; if HasAnswer got its answer,
        // exactly five.
        Assert.InRange(Counted(player), hasRoomAgain ? given : given - 1, given);
        player.Send();
        Assert.Equal(given, Counted(player));
        Assert.Empty(Directory.GetFiles(folder, "*.new*"));

        void GiveCommands()
        {
            for (; ; given++, player.Send())
                player.Do(new IncrementFBMsgCounterAction(player.Rules));
        }

        // Only the soft limit changes. The hard one stays unlimited, so the limit can be lifted
        // again later. The id is right although a shell was started, because exec keeps the
        // process id.
        void LimitFiles(string bytes) => Process.Start("prlimit", ["--pid", $"{server!.Id}", $"--fsize={bytes}:unlimited"]).WaitForExit();

        bool HasAnswer()
        {
            try
            {
                player.Send();
                return true;
            }
            catch (InvalidDataException e) when (e.Message == LinkCommands.TRY_LATER)
            {
                return false;
            }
        }
    }

    [Theory]
    [InlineData("KILL")]
    [InlineData("TERM")]
    public void Nobody_loses_an_evening_because_the_server_has_gone(string signal)
    {
        StartServer();
        using var player = Enter();
        var battle = player.FindBattle().battleId;
        player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
        // Past tick 40 the evening is surely under way, not merely found.
        player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > 40);
        // No answer leaves before the battle's beginning is on the disk. Without that it would count for nobody.
        player.Send();
        if (OperatingSystem.IsWindows())
            server!.Kill();
        else
            Process.Start("kill", ["-" + signal, $"{server!.Id}"]).WaitForExit();
        Assert.True(server.WaitForExit(TimeSpan.FromMinutes(5)));

        StartServer();
        var notices = new List<string>();
        // Listening starts before the first login, and the player logs in twice, so that a notice
        // given again would show up as a second entry.
        player.Received += message => notices.AddRange(message.Name == LinkCommands.NOTICE ? [message.Values.Get("n", "")] : []);
        player.LogIn();
        player.LoadWorld();
        player.LogIn();
        player.LoadWorld();
        Assert.Equal(["evening_broken_off"], notices);
        Assert.Equal(0, player.Rules.Model.Get("user", "stats", "last_activity"));
        Assert.NotEqual(battle, player.FindBattle().battleId);
    }

    /// <summary>
    /// The lambda reads address whenever it connects, so the same player finds the next server on
    /// its new port.
    /// </summary>
    HeadlessPlayer Enter() => new(() => new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, default).Result,
        new Secrets(folder).ProtocolCipher(), ServerFixture.Tables, "somebody");

    /// <summary>
    /// Asks the server for its world instead of reading the player's own model, which also counts
    /// commands that the server never got. A missing entry counts as 0.
    /// </summary>
    static int Counted(HeadlessPlayer player)
    {
        var answer = player.Ask(GamePaths.BATCH, """{"user_id": "somebody", "need_world": 1}""");
        return Json.Parse<SyncData>(answer)!.world!.Map("user")!.Map("social")?.Get("fb_messages", 0) ?? 0;
    }

    /// <param name="mayFillDisk">A file that can't grow must not end it.</param>
    void StartServer(bool mayFillDisk = false)
    {
        string[] words = ["dotnet", Path.Combine(AppContext.BaseDirectory, "Vantorel.Server.dll"), "--data", folder, "--listen", "127.0.0.1:0"];
        // Going over a file size limit normally ends a process by signal. The shell ignores that
        // signal, exec hands this on to the server, and the write fails with an error instead. The
        // second "sh" is only the script's $0.
        if (mayFillDisk)
            words = ["sh", "-c", "trap '' XFSZ; exec \"$@\"", "sh", .. words];
        server = Process.Start(new ProcessStartInfo(words[0], words[1..])
        {
            RedirectStandardOutput = true,
            // The runtime keeps its code in a file, too.
            Environment = { ["DOTNET_EnableWriteXorExecute"] = mayFillDisk ? "0" : null },
        })!;
        // ReadLine waits for the next line and gives null once the server has closed its output,
        // so a server that ends early leads to the exception below instead of a hang.
        while (server.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith("listening on ", StringComparison.Ordinal))
            {
                // Somebody must go on reading, or the pipe would fill up and block the server at
                // its next line.
                _ = server.StandardOutput.ReadToEndAsync();
                address = IPEndPoint.Parse(line["listening on ".Length..]);
                return;
            }
        throw new InvalidOperationException("The server did not start.");
    }
}
