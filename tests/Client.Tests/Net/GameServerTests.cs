/*
 * Plays the client against a LocalServer in the same process, in real time. StartProgram puts a
 * new Machine in the shared field, so a second call acts as a restart over the same folder and
 * server. Tests give commands through machine.Do, which leaves them in the queue, and
 * machine.Until then steps connection and queue until a condition holds. In the battle test the
 * server's battle clock hangs on the confirmations counter, which the client raises for each
 * onBattleOk.
 */
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The client's connection and queue with the game's own server behind them.</summary>
[Collection("engine")]
public sealed class GameServerTests : IDisposable
{
    static readonly Config Content = ContentParts.Read().ToConfig();

    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
    readonly LocalServer server;
    /// <summary>
    /// Null until StartProgram runs. Each test has to call that first, as the two properties below
    /// and Dispose go through this field.
    /// </summary>
    Machine machine = null!;

    // Each confirmation that the player hears lets the battle go on a little: however busy the machine is, cards get played.
    volatile int confirmations;

    Player Player => machine.Player;
    SyncQueue Requests => machine.Requests;

    /// <summary>
    /// BattleClock reads the counter anew at each call, so it stands still until a confirmation
    /// arrives: ten of them put it at 0.12.
    /// </summary>
    public GameServerTests() =>
        server = new(new ServerSettings(folder)
        {
            OpponentWait = TimeSpan.Zero,
            TicksPerSecond = 1000,
            BattleClock = () => confirmations * 0.012,
            StartingWorld = "new",
        });

    public void Dispose()
    {
        // The client leaves first, then the server ends, and last goes the folder that the server
        // keeps its data in.
        Player.Connection.ForceDisconnectOnQuit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Commands_reach_the_server_once_whatever_happens_to_the_connection_and_the_program()
    {
        StartProgram();
        machine.Do(new VorrakCopyDeckAction(Player.Rules, 1, 2));
        machine.Do(new VorrakActivateDeckAction(Player.Rules, 2));
        Requests.SendAllRequestsImmediately(sendEmpty: false);
        // The answer is on its way when the connection breaks.
        Player.Connection.Reconnect();
        // Until steps the connection, so the reconnect happens inside this wait.
        machine.Until(() => Requests.actionQueueCount == 0);

        // The program dies before the next command has left.
        machine.Do(new VorrakCopyDeckAction(Player.Rules, 2, 3));
        machine.Do(new VorrakActivateDeckAction(Player.Rules, 3));
        // Do does not step the network, so both commands are still waiting here.
        Assert.Equal(2, Requests.actionQueueCount);
        Player.Connection.ForceDisconnectOnQuit();

        // The new machine shares the folder, so its Start loads the two saved commands and sends
        // them along with the request for the world.
        StartProgram();
        Assert.Equal(3, Player.Rules.Model.Get("user", "stats", "active_deck_id"));
        Assert.Empty(Player.Shown);
    }

    [Fact]
    public void A_battle_is_fought_to_its_end_over_a_connection_that_breaks()
    {
        StartProgram();
        var connection = Player.Connection;
        // An error also ends up as the name, so a refusal ends the wait below instead of running
        // into its time limit.
        Requests.requestRoute("/choose_name", """{"name": "Odile"}""", (error, _) => Player.Rules.User.userName = error ?? "Odile");
        machine.Until(() => Player.Rules.User.userName != null);
        var scan = new ScanAction(Player.Rules);
        ScanAction.AddDeckParams(scan);
        machine.Do(scan);
        machine.Until(() => connection.Battles is { CurrentBattle.status: EBattleStatus.BATTLE_STARTED, CurrentBattleRoomId: > 0 });

        // A new player has no Shine to lose.
        Assert.Equal((30, 0), (connection.Battles.CurrentBattle.battle_options.blue.win_fame, connection.Battles.CurrentBattle.battle_options.blue.lose_fame));
        var tables = new BattleTables(Content);
        var battle = new BattleProcessor(new BattleContext(tables), connection.Battles.CurrentBattleRoomId, offlineMode: false,
            surroundings: new() { Room = connection, Player = new(Player.Rules.User.userName, null), Time = () => (float)Player.Now });
        var (world, manager) = (battle.AIInst, battle.BattleManager);
        // Subscribed before InitBattleWithChanges, so that a change raised during that call
        // already starts the battle.
        manager.onBattleChanged += battle.StartBattle;
        manager.InitBattleWithChanges(connection.Battles.CurrentBattle);
        battle.Goals = new(world, battle.BackupManager, manager.Side, new BattleAchievementsHelper(Player.Rules, tables.Actors).Achievements,
            new Dictionary<int, int>());
        var bot = new Bot(battle, manager.Side);
        // The connection is broken once after tick 100 and once after tick 400; heard is the time
        // of the last confirmation or Sync.
        var (end, heard, breaks, played) = (0, 0.0, new Queue<int>([100, 400]), 0);
        connection.onBattleOk += _ => (heard, confirmations) = (Player.Now, confirmations + 1);
        machine.Until(() =>
        {
            // Runs at most a few ticks past MaxTick: with MaxTick 200 the loop still enters at
            // tick 204 but not at 205. It also stops when ExecuteTick returns false.
            while (world.CurrentTick < manager.MaxTick + 5 && !battle.IsOverHere() && battle.ExecuteTick(manager.MaxTickAhead)) { }
            if (breaks.TryPeek(out var tick) && world.CurrentTick > tick)
            {
                breaks.Dequeue();
                connection.Reconnect();
            }
            // Without a connection no card is played and no Sync is sent; returning false lets
            // Until go on stepping the reconnect.
            if (!connection.SfStateMachingInOkState)
                return false;
            // After more than half a second of silence the client syncs. Setting heard to now
            // spaces the next attempt by another half second.
            if (Player.Now > heard + 0.5)
            {
                heard = Player.Now;
                manager.Sync();
            }
            foreach (var (code, level, point) in bot.Decide(battle.GetCardManagerBySide(bot.Side), world.CurrentTick))
            {
                manager.DeployCard(code, level, point, battle.MinTickForNewAction(), bot.Side);
                played++;
            }
            return battle.IsOverForGood(out end);
        });
        world.EndBattle(end);
        manager.Clear();

        // The server fights it again and refuses a report that says anything else.
        var report = new VorrakBattleAction(Player.Rules);
        battle.AddBattleParametersToActionFromBattleProcessor(report);
        machine.Do(report);
        machine.Until(() => Requests.actionQueueCount == 0);
        Assert.Empty(Player.Shown);
        // An empty queue proves that both breaks took place before the battle was over.
        Assert.Empty(breaks);
        Assert.True(played > 5);
    }

    /// <summary>
    /// The cipher is made from the secrets in the server's folder, so both ends use the same key.
    /// </summary>
    void StartProgram()
    {
        machine = new(server, new Secrets(folder).ProtocolCipher(), folder);
        machine.Start();
    }
}
