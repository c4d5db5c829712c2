namespace Vorrak;

/// <summary>
/// All commands of one battle, by the tick at which they apply and in the order of their numbers.
/// It notices which ones are missing, came twice or come too late.
/// </summary>
public sealed class ActionsManager(BattleContext context)
{
    static readonly ActionData[] none = [];

    readonly Dictionary<int, List<ActionData>> actionsByTick = [];
    readonly List<BattleActionStruct> rawActions = [];
    readonly SortedSet<int> beyondGap = []; // numbers that came before one in front of them
    int okTick = -1, okN = -1;

    /// <summary>All commands up to this number are here.</summary>
    public int MaxOrderedN { get; private set; }

    public IReadOnlyDictionary<int, List<ActionData>> ActionsByTick => actionsByTick;

    /// <summary>The commands as they came, in that order: with the battle's options enough to fight it again.</summary>
    public IReadOnlyList<BattleActionStruct> RawActions => rawActions;

    /// <summary>The text as which a command travels.</summary>
    public static string GetActionStringified(int cardCode, int level, Int2 position) => DeployCommand.Write(cardCode, level, position);

    /// <summary>
    /// Files an update's commands. False when one of them applies to a tick that is over: it counts all the same, so the battle must go back.
    /// </summary>
    public bool AddAction(onBattleUpdatedStruct data, int currentTick)
    {
        if (data.actions == null)
            return false;
        var inTime = true;
        foreach (var record in data.actions)
        {
            if (!DeployCommand.TryRead(record, out var action, out var fault))
            {
                wzLog.Error(this, fault);
                continue;
            }
            if (action.n <= MaxOrderedN || beyondGap.Contains(action.n))
            {
                wzLog.Info(this, $"DUPLICATE ACTION: {action.n}");
                continue;
            }
            if (currentTick >= action.Tick)
            {
                wzLog.Info(this, $"NEED RESYNC! actionTick =  {action.Tick} currentTick =  {currentTick}");
                inTime = false;
            }
            // Bots that learn fight thousands of battles, which nobody reads.
            if (!context.TeachBots)
                wzLog.Debug(this, $"ACTION: {Describe(action)}");
            File(action);
            rawActions.Add(record);
            Count(action.n);
        }
        return inTime;
    }

    /// <summary>The commands of a tick. False while the server has confirmed some that are not here yet: the tick must wait.</summary>
    /// <param name="canBackup">The server has confirmed exactly this tick, all commands are here, and none belongs to it.</param>
    public bool TryGetActions(int tick, out IReadOnlyList<ActionData> actions, out bool canBackup)
    {
        actions = none;
        canBackup = false;
        if (okTick >= 1 && tick >= okTick && MaxOrderedN < okN)
        {
            wzLog.Error(this, $" bad ok state _okTick:{okTick} / tick:{tick} / _okN:{okN} / _maxOrderedN:{MaxOrderedN}");
            return false;
        }
        if (actionsByTick.TryGetValue(tick, out var filed))
            actions = filed;
        else
            canBackup = okTick >= 1 && tick == okTick && okN == MaxOrderedN;
        return true;
    }

    /// <summary>The server's word that a tick is over and how many commands there were up to it.</summary>
    public void RegisterOkEvent(int okTick, int okN)
    {
        if (okTick > this.okTick)
            (this.okTick, this.okN) = (okTick, okN);
    }

    /// <summary>Nothing is missing that the server has confirmed or that a later number lets us miss.</summary>
    public bool HaveAllCommands() => MaxOrderedN >= okN && beyondGap.Count == 0;

    /// <summary>Forgets what applies later. The numbers stay known, so the same commands are not taken again.</summary>
    public void RemoveActionAfterTick(int tick)
    {
        rawActions.RemoveAll(a => a.t > tick);
        foreach (var later in actionsByTick.Keys.Where(t => t > tick).ToList())
            actionsByTick.Remove(later);
    }

    void File(ActionData action)
    {
        if (!actionsByTick.TryGetValue(action.Tick, out var sameTick))
            actionsByTick[action.Tick] = sameTick = [];
        var place = sameTick.FindIndex(other => other.n > action.n);
        sameTick.Insert(place < 0 ? sameTick.Count : place, action);
    }

    void Count(int n)
    {
        beyondGap.Add(n);
        while (beyondGap.Remove(MaxOrderedN + 1))
            MaxOrderedN++;
    }

    string Describe(ActionData a) =>
        $"n:{a.n} t:{a.Tick} pos: {a.Position} card: {context.GetCardItem(a.CardCode, 1)?.Name}({a.CardCode}) l: {a.SelectedTickBeforeDeploy} s: {a.Side}";
}
