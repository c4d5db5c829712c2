using System.Diagnostics;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The client's connection and queue with the game's own server behind them.</summary>
public sealed class GameServerTests : IDisposable
{
    static readonly Config Content = ContentParts.Read().ToConfig();

    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
    readonly LocalServer server;
    Player player = null!;
    SyncQueue requests = null!;

    // Each confirmation that the player hears lets the battle go on a little: however busy the machine is, cards get played.
    volatile int confirmations;

    public GameServerTests() => server = new LocalServer(new ServerSettings(folder) { OpponentWait = TimeSpan.Zero, TicksPerSecond = 1000, BattleClock = () => confirmations * 0.012 });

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

        // The program dies before the next command has left.
        Do(new VorrakCopyDeckAction(player.Rules, 2, 3));
        Do(new VorrakActivateDeckAction(player.Rules, 3));
        Assert.Equal(2, requests.actionQueueCount);
        player.Connection.ForceDisconnectOnQuit();

        StartProgram();
        Assert.Equal(3, player.Rules.Model.Get("user", "stats", "active_deck_id"));
        Assert.Empty(player.Shown);
    }

    [Fact]
    public void A_battle_is_fought_to_its_end_over_a_connection_that_breaks()
    {
        StartProgram();
        var connection = player.Connection;
        var scan = new ScanAction(player.Rules);
        ScanAction.AddDeckParams(scan);
        Do(scan);
        Until(() => connection.Battles is { CurrentBattle.status: EBattleStatus.BATTLE_STARTED, CurrentBattleRoomId: > 0 });

        // A new player has no Shine to lose.
        Assert.Equal((30, 0), (connection.Battles.CurrentBattle.battle_options.blue.win_fame, connection.Battles.CurrentBattle.battle_options.blue.lose_fame));
        var tables = new BattleTables(Content);
        var battle = new BattleProcessor(new(tables), connection.Battles.CurrentBattleRoomId, offlineMode: false,
            surroundings: new() { Room = connection, Player = new(player.Rules.User.userName, null), Time = () => (float)player.Now });
        var (world, manager) = (battle.AIInst, battle.BattleManager);
        manager.onBattleChanged += battle.StartBattle;
        manager.InitBattleWithChanges(connection.Battles.CurrentBattle);
        battle.Goals = new(world, battle.BackupManager, manager.Side, new BattleAchievementsHelper(player.Rules, tables.Actors).Achievements, new Dictionary<int, int>());
        var bot = new Bot(battle, manager.Side);
        var (end, heard, breaks, played) = (0, 0.0, new Queue<int>([100, 400]), 0);
        connection.onBattleOk += _ => (heard, confirmations) = (player.Now, confirmations + 1);
        Until(() =>
        {
            while (world.CurrentTick < manager.MaxTick + 5 && !battle.IsOverHere() && battle.ExecuteTick(manager.MaxTickAhead)) { }
            if (breaks.TryPeek(out var tick) && world.CurrentTick > tick)
            {
                breaks.Dequeue();
                connection.Reconnect();
            }
            if (!connection.SfStateMachingInOkState)
                return false;
            if (player.Now > heard + 0.5)
            {
                heard = player.Now;
                manager.Sync();
            }
            if (bot.Choose(battle.GetCardManagerBySide(bot.Side), world.CurrentTick) is { } choice)
            {
                manager.DeployCard(choice.Card.Code, choice.Card.Level, choice.Point, battle.MinTickForNewAction(), bot.Side);
                played++;
            }
            return battle.IsOverForGood(out end);
        });
        world.EndBattle(end);
        manager.Clear();

        // The server fights it again and refuses a report that says anything else.
        var report = new VorrakBattleAction(player.Rules);
        battle.AddBattleParametersToActionFromBattleProcessor(report);
        Do(report);
        Until(() => requests.actionQueueCount == 0);
        Assert.Empty(player.Shown);
        Assert.Empty(breaks);
        Assert.True(played > 5);
    }

    /// <summary>Logs in and fetches the world, with what an earlier run has left.</summary>
    void StartProgram()
    {
        player = new Player(server, new Secrets(folder).ProtocolCipher(), Content);
        var connection = player.Connection;
        // The disk is so busy that nothing in the background is ever through.
        var savedActions = new SavedActions(folder, player.Cipher, static () => { }) { InBackground = static _ => { } };
        player.Requests = requests = new SyncQueue(player.Rules, () => new HttpViaSmartfoxTransport(connection, player.Cipher), player, savedActions, () => player.Now)
        {
            ServerResponse = TakeAnswer,
        };
        connection.Begin();
        Until(() => connection.SfStateMachingInOkState);
        var request = requests.LoadSavedActions() ?? new();
        request.need_world = 1;
        requests.SendAction(request, ActionType.server);
        Until(() => player.Rules.Model.OurWorldLoaded);
    }

    Job? TakeAnswer(SyncData? answer, QueueStatus status)
    {
        Assert.Equal(QueueStatus.Completed, status);
        player.Rules.User.userName = answer!.system!.name;
        if (answer.world == null)
            return null;
        player.Rules.Model.world = player.Rules.Model.our_world = answer.world;
        player.Rules.Processor.ResetCommandCounter();
        return null;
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
