namespace Vorrak;

/// <summary>
/// One battle's end of the lock-step protocol. The server numbers all commands and confirms ticks; this keeps the battle within
/// what is confirmed, sends the player's own commands, and lets the battle go back when one comes too late.
/// Battles without a server take the same way: what a server would say comes from the caller.
/// </summary>
public sealed class RealtimeBattleManager
{
    /// <summary>How far a battle may run ahead of what is confirmed.</summary>
    public const int TICKS_AHEAD = 160;

    const int MostOksBeforeStart = 10;
    const int NoticeableLead = 10;

    readonly BattleProcessor processor;
    readonly IBattleRoom? room;
    readonly bool offlineMode, replayMode;
    float maxTickTime;
    int battleOkIncomingButDidNotStart;

    internal RealtimeBattleManager(int battleId, BattleProcessor battleProcessor, bool offlineMode, bool replayMode)
    {
        processor = battleProcessor;
        room = battleProcessor.Surroundings.Room;
        BattleId = battleId;
        ActionsManager = new(battleProcessor.Context);
        (this.offlineMode, this.replayMode) = (offlineMode, replayMode);
        if (offlineMode || room == null)
            return;
        room.onBattleChanged += BattleChangedHandler;
        room.onBattleUpdated += BattleUpdatedHandler;
        room.onBattleOk += BattleOkHandler;
    }

    /// <summary>Hears no more of the server.</summary>
    public void Clear()
    {
        if (room == null)
            return;
        room.onBattleChanged -= BattleChangedHandler;
        room.onBattleUpdated -= BattleUpdatedHandler;
        room.onBattleOk -= BattleOkHandler;
    }

    public int BattleId { get; private set; }
    public ActionsManager ActionsManager { get; }
    [Given] public BattleProcessor getBattleProcessor() => processor;

    /// <summary>The side from which the player on this machine sees the battle.</summary>
    public ActorSide Side
    {
        get;
        set
        {
            field = value;
            SideChanged?.Invoke();
        }
    }

    /// <summary>Neither side is the player on this machine.</summary>
    public bool Spectator { get; private set; }

    /// <summary>The player only watches: the camera stands as for replays.</summary>
    public bool IsWatched => replayMode || Spectator;

    /// <summary>The last confirmed tick.</summary>
    public int MaxTick { get; private set; }

    /// <summary>The tick that the battle must not reach.</summary>
    public int MaxTickAhead { get; private set; }

    /// <summary>A valid battle begins.</summary>
    public event Action<onBattleChangedStruct>? onBattleChanged;

    /// <summary>The camera has to turn to the side.</summary>
    public event Action? SideChanged;

    /// <summary>The server has long confirmed ticks of a battle that never began here: the program must start anew.</summary>
    public event Action? StartMissed;

    /// <summary>Takes the battle as the server described it before this object was there.</summary>
    public void InitBattleWithChanges(onBattleChangedStruct data) => BattleChangedHandler(data);

    // What the server says.

    void BattleChangedHandler(onBattleChangedStruct data)
    {
        if (string.IsNullOrEmpty(data.blue_name) || string.IsNullOrEmpty(data.red_name) || data.status != EBattleStatus.BATTLE_STARTED)
            return;
        var options = data.battle_options;
        bool red = processor.ValidateDeckSize(options.red), blue = red && processor.ValidateDeckSize(options.blue);
        if (!blue)
        {
            wzLog.Debug(this, $"One of the decks were not validated. Red {red}, Blue: {blue}");
            wzLog.Debug(this, $"One of the decks were not validated. Red {Json.Write(options.red)}, Blue: {Json.Write(options.blue)}, "
                + $"DeckManager.MIN_DECK_SIZE: {DeckManager.MIN_DECK_SIZE}, ConfigConstants.heroes_in_deck: {processor.Context.Constants.heroes_in_deck}");
            return;
        }
        var player = processor.Surroundings.Player;
        var side = player.SideIn(data.blue_name, data.red_name);
        Spectator = side == null;
        Side = side ?? player.SideOfSquad(options);
        if (data.battleId > 0)
            BattleId = data.battleId;
        wzLog.Debug(this, "Firing battle changed from here");
        onBattleChanged?.Invoke(data);
    }

    void BattleOkHandler(onBattleOkStruct data)
    {
        if (processor.BattleStarted)
            battleOkIncomingButDidNotStart = 0;
        else if (!AwaitStart())
            return;
        if (Math.Abs(processor.AIInst.CurrentTick - data.ts) > NoticeableLead)
            wzLog.Info(this, $"Bad Battle ok. ts: {data.ts} n: {data.n}  current tick: {processor.AIInst.CurrentTick - data.ts}");
        if (ActionsManager.MaxOrderedN < data.n)
        {
            wzLog.Info(this, $"We need sync! MaxOrderedN {ActionsManager.MaxOrderedN} data.n {data.n}");
            SyncSinceCheckpoint();
            return;
        }
        ActionsManager.RegisterOkEvent((int)data.ts, data.n);
        UpdateMaxTick((int)data.ts, TickAhead: true);
    }

    bool AwaitStart()
    {
        battleOkIncomingButDidNotStart++;
        wzLog.Info(this, $"battleOkIncomingButDidNotStart {battleOkIncomingButDidNotStart}");
        if (battleOkIncomingButDidNotStart <= MostOksBeforeStart)
            return true;
        battleOkIncomingButDidNotStart = 0;
        wzLog.Warn(this, $"battleOkIncomingButDidNotStart {battleOkIncomingButDidNotStart}");
        StartMissed?.Invoke();
        return false;
    }

    /// <summary>Takes commands from the server, from a stored log or from a battle without a server.</summary>
    public void BattleUpdatedHandler(onBattleUpdatedStruct data)
    {
        if (data.b is not (-1 or 0) && data.b != BattleId)
            wzLog.Warn(this, $"Ignoring battle update from bad room: {data.b} while we are in {BattleId}");
        else if (ActionsManager.AddAction(data, processor.AIInst.CurrentTick))
            UpdateMaxTick((int)data.ts, TickAhead: true);
        else
            Resync("action from the past");
    }

    // What the battle tells the server.

    /// <summary>Gives a command for a tick. It applies when it has come back from the server.</summary>
    public void DeployCard(int cardCode, int level, Int2 position, int tick, ActorSide sideForOfflineMode)
    {
        var action = ActionsManager.GetActionStringified(cardCode, level, position);
        if (offlineMode)
            OfflineSync(tick, action, sideForOfflineMode);
        else
            Async(tick, action);
    }

    public void Async(int tick, string action)
    {
        if (!offlineMode && action != "")
            room?.VorrakAsync(BattleId, MaxTick, tick, [action]);
    }

    /// <summary>Shows an emoticon to all who see the battle; false in a battle without a server.</summary>
    public bool SendEmoticon(EmoticonData data)
    {
        if (offlineMode || room == null)
            return false;
        room.SendInBattleMessageFromUser(data.From, BattleId, data.Emoji, data.Disconnect, data.SquadId, data.FromDisplayName, data.FromXboxId);
        return true;
    }

    /// <summary>Asks for what comes after the last confirmed tick.</summary>
    public void Sync()
    {
        if (!offlineMode)
            room?.VorrakSync(BattleId, MaxTick, 0, []);
    }

    /// <summary>Asks for everything since the checkpoint.</summary>
    public void SyncSinceCheckpoint() => room?.VorrakSync(BattleId, processor.AIInst.CheckPointTick, 0, []);

    /// <summary>Goes back to the checkpoint and waits there for the server's next word.</summary>
    public void Resync(string reason)
    {
        var world = processor.AIInst;
        wzLog.Debug(this, $"RESYNC {world.CurrentTick}->{world.CheckPointTick} ({reason})");
        UpdateMaxTick(world.CheckPointTick, TickAhead: false);
        if (world.CurrentTick is > 0 and var reached)
        {
            processor.BackupManager.RestoreBackup(reason);
            processor.CatchUpTo(reached);
        }
        Sync();
    }

    // Battles without a server.

    public void OfflineSetSide(ActorSide side)
    {
        Side = side;
        processor.AIInst.SetTrueBlue(side == ActorSide.b);
    }

    /// <param name="newMaxTick">-1 for one more than before.</param>
    public void OfflineBattleOk(int newMaxTick) => UpdateMaxTick(newMaxTick == -1 ? MaxTick + 1 : newMaxTick, TickAhead: true);

    public void OfflineSync(int tick, string action, ActorSide side) =>
        BattleUpdatedHandler(GetTestAction(action, tick, MaxTick, ActionsManager.MaxOrderedN + 1, side));

    [Given] public void OfflineTest(int tick, string action, ActorSide side, int n, int ts) => BattleUpdatedHandler(GetTestAction(action, tick, ts, n, side));

    public static onBattleUpdatedStruct GetTestAction(string action, int actionTick, int maxTick, int n, ActorSide side) =>
        new() { actions = [new() { t = actionTick, n = n, s = side.ToString(), a = action }], ts = maxTick };

    // The server's clock.

    /// <param name="TickAhead">Whether the battle may run ahead of the tick.</param>
    public void UpdateMaxTick(int newMaxTick, bool TickAhead)
    {
        MaxTick = newMaxTick;
        maxTickTime = processor.Surroundings.Time();
        MaxTickAhead = TickAhead ? (int)Math.Min(MaxTick + (long)TICKS_AHEAD, int.MaxValue) : MaxTick;
    }

    /// <summary>How many ticks the server has probably run since it last confirmed one.</summary>
    public float ExpectedServerTickProgressFloat(int ticksPerSec) => ticksPerSec * (processor.Surroundings.Time() - maxTickTime);
    [Given] public int ExpectedServerTickProgress(int ticksPerSec) => (int)ExpectedServerTickProgressFloat(ticksPerSec);
}
