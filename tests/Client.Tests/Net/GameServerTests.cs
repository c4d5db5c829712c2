using System.Diagnostics;

namespace Vantorel.Tests;

/// <summary>The client's connection and queue with the game's own server behind them.</summary>
public sealed class GameServerTests : IDisposable
{
    static readonly Config Content = ContentParts.Read().ToConfig();

    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
    readonly LocalServer server;
    Player player = null!;
    SyncQueue requests = null!;

    public GameServerTests() => server = new LocalServer(new ServerSettings(folder));

    public void Dispose()
    {
        player.Connection.ForceDisconnectOnQuit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Commands_reach_the_server_once_whatever_happens_to_the_connection_and_the_program()
    {
        StartProgram();
        Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
        Do(new VorrakActivateDeckAction(player.Rules, 2));
        requests.SendAllRequestsImmediately(sendEmpty: false);
        // The answer is on its way when the connection breaks.
        player.Connection.Reconnect();
        Until(() => requests.actionQueueCount == 0);

        // The program ends before the next command has left.
        Do(new VorrakCopyDeckAction(player.Rules, 2, 3));
        Do(new VorrakActivateDeckAction(player.Rules, 3));
        Assert.Equal(2, requests.actionQueueCount);
        player.Connection.ForceDisconnectOnQuit();

        StartProgram();
        Assert.Equal(3, player.Rules.Model.Get("user", "stats", "active_deck_id"));
        Assert.Empty(player.Shown);
    }

    /// <summary>Logs in and fetches the world, with what an earlier run has left.</summary>
    void StartProgram()
    {
        player = new Player(server, new Secrets(folder).ProtocolCipher(), Content);
        var connection = player.Connection;
        player.Requests = requests = new SyncQueue(player.Rules, () => new HttpViaSmartfoxTransport(connection, player.Cipher), player,
            new SavedActions(folder, player.Cipher), () => player.Now)
        { ServerResponse = TakeAnswer };
        connection.Begin();
        Until(() => connection.SfStateMachingInOkState);
        var request = requests.LoadSavedActions() ?? new();
        request.need_world = 1;
        requests.SendAction(request, ActionType.server);
        Until(() => player.Rules.Model.OurWorldLoaded);
    }

    void TakeAnswer(SyncData? answer, QueueStatus status)
    {
        Assert.Equal(QueueStatus.Completed, status);
        player.Rules.User.userName = answer!.system!.name;
        if (answer.world == null)
            return;
        player.Rules.Model.world = player.Rules.Model.our_world = answer.world;
        player.Rules.Processor.ResetCommandCounter();
    }

    void Do(ActionBase action)
    {
        Assert.True(action.ExecuteAction(showMessage: false), action.Result);
        player.Rules.Processor.ProcessRequests(true);
    }

    void Until(Func<bool> reached)
    {
        var start = Stopwatch.StartNew();
        var begin = player.Now;
        while (!reached())
        {
            Assert.True(start.Elapsed.TotalSeconds < 60, "The server does not answer");
            player.Now = begin + start.Elapsed.TotalSeconds;
            player.Connection.Step();
            requests.Step();
            Thread.Sleep(1);
        }
    }
}
