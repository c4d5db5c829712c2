/*
 * Starts the server as a process of its own and connects one or more Machines to it over loopback
 * TCP. The class is itself their route: Connect sends every attempt to the address that
 * StartServer last read from the server's output. Machines from Enter share the server's key and
 * the account but keep saved commands in folders of their own. Tests count with a command that
 * raises fb_messages, then call Start to fetch the world and compare the number.
 */
using System.Diagnostics;
using System.Net;

namespace Vantorel.Tests;

/// <summary>The client and a server that runs by itself, over loopback.</summary>
[Collection("engine")]
public sealed class ServerProcessTests : IDisposable, ILinkRoute
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
    Process server = null!;
    /// <summary>
    /// Port 0 for the first start, then the port that the system chose. A restarted server gets the
    /// same one again.
    /// </summary>
    IPEndPoint address = new(IPAddress.Loopback, 0);

    public ServerProcessTests() => StartServer();

    public void Dispose()
    {
        // Kill does not wait, and the folder can be deleted only when the process has let go of
        // its files.
        server.Kill();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Host and port from the client are ignored. The certificate is read from the server's folder
    /// at each attempt.
    /// </summary>
    public Task<ILink> Connect(string host, int port, CancellationToken cancellation) =>
        new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, cancellation);

    /// <summary>Each command of both counts once, or its player hears that it is lost.</summary>
    /// <param name="elsewhere">How many commands the player gives on the other machine meanwhile.</param>
    /// <param name="isPutOut">The other machine takes over a connection that lives. Otherwise the line was dead, and comes back by itself.</param>
    [Theory]
    [InlineData(0, true, 3, "")]
    [InlineData(2, true, 4, "world_loaded_elsewhere")]
    [InlineData(0, false, 3, "")]
    [InlineData(2, false, 4, "world_loaded_elsewhere")]
    public void Two_machines_with_one_account_lose_nothing_in_silence(int elsewhere, bool isPutOut, int counted, string told)
    {
        var (here, there) = (Enter("here"), Enter("there"));
        here.Start();
        Count(here, 2);
        here.Until(() => here.Requests.actionQueueCount == 0);
        // Here the line is dead before the other machine enters; in the other case the login there
        // has to push this one out.
        if (!isPutOut)
            here.Connection.ForceDisconnectOnQuit();

        there.Start();
        Assert.Equal(2, CountedOn(there));
        // With zero commands nothing is added, and the wait below ends at once.
        Count(there, elsewhere);
        there.Until(() => there.Requests.actionQueueCount == 0);
        there.Connection.ForceDisconnectOnQuit();

        // Given in the belief that nothing has changed.
        here.Do(new IncrementFBMsgCounterAction(here.Player.Rules));
        if (isPutOut)
            here.Until(() => here.Player.Shown.Contains("RunsElsewhere"));
        else
        {
            here.Connection.Begin();
            here.Until(() => here.Connection.SfStateMachingInOkState);
            here.Requests.SendAllRequestsImmediately(sendEmpty: true);
            here.Until(() => here.Requests.actionQueueCount == 0);
            // Expected even when the other machine gave no commands: its login alone makes this
            // one start anew.
            Assert.Contains("restart", here.Player.Shown);
        }
        here.Start();
        // Two commands came first. If the other machine added none, the late one counts: 2 + 1 =
        // 3. If it added two, the late one is dropped and the popup says so: 2 + 2 = 4.
        Assert.Equal((counted, told), (CountedOn(here), string.Join(' ', here.Popups)));
    }

    [Fact]
    public void A_server_that_was_killed_is_found_again_and_has_run_each_command_once()
    {
        var machine = Enter("here");
        machine.Start();
        Count(machine, 3);
        // Nothing has waited for an answer, so the server may die before or after it has run the
        // three commands. The client has to send them again without their counting twice.
        server.Kill();
        server.WaitForExit();
        Count(machine, 2);
        // The client must have noticed the loss before the server returns, so that a real
        // reconnect is tested.
        machine.Until(() => !machine.Connection.SfStateMachingInOkState);
        StartServer();
        machine.Until(() => machine.Requests.actionQueueCount == 0);
        Assert.Empty(machine.Player.Shown);
        machine.Start();
        // 3 + 2 = 5: less would be a lost command, more a repeated one.
        Assert.Equal(5, CountedOn(machine));
    }

    [Fact]
    public void A_request_that_is_too_large_is_given_up_aloud()
    {
        var machine = Enter("here");
        machine.Start();
        // Goes straight to the queue, past the rules, to get 5001 commands into a single request.
        machine.Requests.SendAction(new() { actions = [.. Enumerable.Repeat(new JsonMap { ["cmd"] = "increment_fb_msg_counter" }, 5001)] }, ActionType.server);
        machine.Until(() => machine.Player.Shown.Count > 0);
        // The request has left the queue instead of being tried for ever, and the player was shown
        // exactly one thing.
        Assert.Equal((0, "restart"), (machine.Requests.actionQueueCount, string.Join(' ', machine.Player.Shown)));
        machine.Start();
        Assert.Equal(["houston"], machine.Popups);
    }

    [Fact]
    public void A_player_without_the_servers_secrets_is_told_once()
    {
        // A fresh key, unlike the one in the server's folder, makes the login fail.
        var machine = new Machine(this, new(ProtocolCipher.NewKey()), Path.Combine(folder, "here"));
        machine.Connection.Begin();
        machine.Until(() => machine.Player.Shown.Count > 0);
        Assert.Equal(("LoginFailed", SfState.FullStop), (machine.Player.Shown[0], machine.Connection.States.State));
    }

    Machine Enter(string name) => new(this, new Secrets(folder).ProtocolCipher(), Path.Combine(folder, name));

    static void Count(Machine machine, int times)
    {
        for (; times > 0; times--)
            machine.Do(new IncrementFBMsgCounterAction(machine.Player.Rules));
        machine.Requests.SendAllRequestsImmediately(sendEmpty: false);
    }

    /// <summary>
    /// Reads the client's model, which is the server's count only right after Start has fetched the
    /// world.
    /// </summary>
    static int CountedOn(Machine machine) => machine.Player.Rules.Model.Get("user", "social", "fb_messages");

    /// <summary>
    /// Returns only when the server has printed its address, so clients can connect at once. Called
    /// again after a kill, it uses the same folder and port.
    /// </summary>
    void StartServer()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Vantorel.Server.dll");
        server = Process.Start(new ProcessStartInfo("dotnet", [program, "--data", folder, "--listen", $"{address}"]) { RedirectStandardOutput = true })!;
        const string listening = "listening on ";
        while (server.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith(listening, StringComparison.Ordinal))
            {
                // Goes on emptying the pipe; a full one would block the server at its next output.
                _ = server.StandardOutput.ReadToEndAsync();
                address = IPEndPoint.Parse(line[listening.Length..]);
                return;
            }
        // Reached when the output ends without that line, for instance because the process quit
        // early.
        throw new InvalidOperationException("The server did not start.");
    }
}
