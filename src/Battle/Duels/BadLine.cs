namespace Vorrak;

/// <summary>
/// The server of a battle whose commands are known from the start, behind a line on which messages are late, overtake each other,
/// get lost, come twice or all at once. Time passes a tick at a time.
/// </summary>
sealed class BadLine(IReadOnlyList<BattleActionStruct> commands, int length, Random chance) : IBattleRoom
{
    const int TicksBetweenOks = 10;
    const int LongestDelay = 30;
    const int LongestSilence = 100;

    /// <summary>How many ticks before it applies the server gets a command.</summary>
    const int Lead = 24;

    readonly List<(int At, Action Deliver)> underway = [];
    int issued, silentUntil;

    public event Action<onBattleChangedStruct>? onBattleChanged { add { } remove { } }
    public event Action<onBattleUpdatedStruct>? onBattleUpdated;
    public event Action<onBattleOkStruct>? onBattleOk;

    /// <summary>The server's clock.</summary>
    public int Tick { get; private set; }

    /// <summary>Lets one tick pass.</summary>
    public void Step()
    {
        Tick++;
        while (issued < commands.Count && commands[issued].t <= Tick + Lead)
            SendUpdate([commands[issued++]]);
        if (Tick % TicksBetweenOks == 0 || Tick >= length)
            SendOk();
        if (Tick >= silentUntil && chance.Next(300) == 0)
            silentUntil = Tick + chance.Next(LongestSilence);
        Deliver();
    }

    public void VorrakSync(int battle_id, long last_ts, long actions_ts, List<string> _actions)
    {
        SendUpdate([.. commands.Take(issued).Where(c => c.t >= last_ts)]);
        SendOk();
    }

    public void VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string> _actions) { }
    public void SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId) { }

    void SendUpdate(List<BattleActionStruct> actions)
    {
        var update = new onBattleUpdatedStruct { actions = actions, ts = Tick };
        Send(() => onBattleUpdated?.Invoke(update));
    }

    void SendOk()
    {
        var ok = new onBattleOkStruct { ts = Tick, n = issued };
        Send(() => onBattleOk?.Invoke(ok));
    }

    // One message in ten gets lost, one in five comes twice.
    void Send(Action deliver)
    {
        for (var copies = chance.Next(10) switch { 0 => 0, 1 or 2 => 2, _ => 1 }; copies > 0; copies--)
            underway.Add((Tick + chance.Next(LongestDelay), deliver));
    }

    // What arrives may cause an answer, which is underway at once.
    void Deliver()
    {
        if (Tick < silentUntil)
            return;
        var due = underway.FindAll(m => m.At <= Tick);
        underway.RemoveAll(m => m.At <= Tick);
        foreach (var (_, deliver) in due)
            deliver();
    }
}
