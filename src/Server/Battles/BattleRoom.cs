namespace Vantorel;

/// <summary>A battle's room: its players and whoever watches, the battle's clock, and what the referee decides.</summary>
sealed class BattleRoom : Room
{
    /// <summary>Ticks between two confirmations.</summary>
    const int ConfirmEvery = 5;

    // In seconds.
    const double LongestWaitForOthers = 15, LongestWaitForAnybody = 60, OpenAfterEnd = 60, SaveEvery = 1;

    /// <summary>Ticks for which the machines still hear of the clock, so that each comes to the end. The clock may have jumped over it.</summary>
    const int ConfirmedAfterEnd = 20;

    /// <summary>
    /// So often a player is led back into a battle from the same place. After that it goes on without them: whatever ends their program there must not do
    /// so for ever.
    /// </summary>
    public const int MostReturns = 5;

    /// <summary>Whoever has got on by so many ticks is through with that place.</summary>
    const int Progress = 100;

    readonly BattleOptions options;
    readonly double ticksPerSecond;
    readonly bool waits;
    readonly BattleRows rows;
    readonly Backroom backroom;
    readonly double opened;
    readonly HashSet<Session> listening = []; // a machine that hears of ticks before it has the battle starts anew
    readonly HashSet<Account> lostWatchers = []; // their line has broken
    readonly Dictionary<ActorSide, BattleGoals> feats = [];
    BattleRecord record;
    double? firstReady, started, ended;
    Task? fightOn;
    readonly int tookUpAt; // ticks
    double savedAt, steppedAt, due;
    int told, saved; // commands that the listeners and the store know
    int toldTick;

    /// <param name="record">A new battle, one that broke off, or one whose end somebody has not seen yet.</param>
    /// <param name="players">Nobody where a bot plays.</param>
    /// <param name="now">Seconds on the clock of the battles.</param>
    public BattleRoom(BattleRecord record, BattleTables tables, (Account? Blue, Account? Red) players, ServerSettings settings, BattleRows rows,
        Backroom backroom, double now)
        : base(record.Id, $"battle_{record.Id}", LinkRoom.BATTLE)
    {
        (this.record, this.rows, this.backroom, opened, steppedAt) = (record, rows, backroom, now, now);
        (ticksPerSecond, waits, tookUpAt) = (settings.TicksPerSecond, settings.BattlesWait, record.Ticks);
        options = Json.Parse<BattleOptions>(record.Options);
        var sides = new[] { (Side: ActorSide.b, Account: players.Blue), (Side: ActorSide.r, Account: players.Red) };
        var bots = sides.Where(one => one.Account == null).Select(one => one.Side).ToList();
        Referee = new(tables, options, bots, Json.Parse<List<BattleActionStruct>>(record.Commands), record.Ticks, record.IsOver);
        foreach (var (side, account) in sides)
        {
            if (account == null)
                continue;
            Seats.Add(new(side, account));
            feats[side] = Referee.CountFeats(side, new(account.Rules, tables.Actors));
        }
        // Bots wait for nobody.
        if (Seats.Count == 0)
            Start(now);
        if (record.IsOver)
        {
            Start(now);
            ended = now;
        }
        // The number is taken from here on, whatever happens to the server.
        rows.Save(record);
    }

    public List<Seat> Seats { get; } = [];
    public Referee Referee { get; }

    public BattleOptions Options => options;

    /// <summary>The accounts whose evening it is, a bot's too.</summary>
    public IEnumerable<int> Players => [record.Blue.Account, record.Red.Account];

    public int Watchers => Members.Count(member => SeatOf(member) == null);

    /// <summary>Somebody has watched until their connection broke.</summary>
    public bool HasLost(Session session) => lostWatchers.Contains(session.Account!);

    /// <summary>Somebody's machine has the battle, so that it counts.</summary>
    public bool HasBegun => started != null || record.Ticks > 0;

    /// <summary>It stands still until its player comes back.</summary>
    public bool Waits => waits && ended == null && record.Returns <= MostReturns && Seats.Exists(seat => !seat.HasLeft);

    /// <summary>All who have sailed here are gone for good.</summary>
    public bool IsForsaken => Seats.TrueForAll(seat => seat.HasLeft);

    public bool IsOver => ended != null;

    /// <summary>Nobody needs it any more.</summary>
    public bool IsClosed { get; private set; }

    protected override JsonMap Variables => new() { ["battle_id"] = Id };

    public Seat? SeatOf(Session session) => Seats.Find(seat => seat.Account == session.Account);

    public void Join(Session session)
    {
        if (SeatOf(session) is { } seat)
        {
            seat.HasLeft = false;
            // Whoever comes after the end has as much time to see it as the others had.
            if (ended != null)
                ended = steppedAt;
        }
        lostWatchers.Remove(session.Account!);
        Enter(session);
        session.Send(LinkMessage.Command(LinkCommands.BATTLE_CHANGED, new()
        {
            ["battle_id"] = Id,
            ["data"] = new JsonMap
            {
                ["status"] = (int)EBattleStatus.BATTLE_STARTED,
                ["red_name"] = options.red.name,
                ["blue_name"] = options.blue.name,
                ["battle_options"] = Json.Write(options),
            },
        }));
    }

    public override void Leave(Session session, bool forGood)
    {
        listening.Remove(session);
        if (SeatOf(session) is { } seat)
            seat.HasLeft |= forGood;
        else if (!forGood)
            lostWatchers.Add(session.Account!);
        base.Leave(session, forGood);
        due = 0;
        if (!Members.Any(member => SeatOf(member) != null))
            StandStill();
    }

    /// <summary>A player has other things before them.</summary>
    public void LookAway(Session session)
    {
        if (SeatOf(session) != null)
            StandStill();
    }

    /// <summary>Puts everybody out. Who still waits for the battle's end learns that there will be none.</summary>
    public void Empty()
    {
        foreach (var member in Members.ToList())
        {
            if (!Referee.IsOver)
                member.Send(LinkMessage.Command(LinkCommands.BATTLE_LEFT, new() { ["battle_id"] = Id }));
            Leave(member, forGood: true);
        }
    }

    /// <summary>Sends everything after a tick. A player's first question says that their battle is ready.</summary>
    public void Sync(Session session, long after, double now)
    {
        // It asks again.
        if (IsFoughtOn)
            return;
        listening.Add(session);
        if (SeatOf(session) is { } seat)
        {
            seat.IsReady = true;
            firstReady ??= now;
        }
        Step(now);
        if (started == null)
            return;
        if (Referee.Commands.Where(c => c.t > after).ToList() is { Count: > 0 } missing)
            session.Send(Update(missing));
        session.Send(Ok());
    }

    public void Take(Session session, long id, long tick, string command)
    {
        if (started != null && !IsFoughtOn && SeatOf(session) is { } seat && Referee.Take(seat.Side, id, tick, command))
            TellCommands();
    }

    /// <param name="squad">The sender's: machines show friends' emoticons on another side than strangers'.</param>
    public void PassOn(Session session, int squad, int emoji, bool disconnect) => Tell(LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new()
    {
        ["emoji"] = emoji,
        ["battle_id"] = Id,
        ["from"] = session.Account!.Name,
        ["disconnect"] = disconnect,
        ["squad_id"] = squad,
        ["from_display_name"] = "",
        ["xbox_id"] = "",
    }), except: session);

    /// <summary>When there is something to do again, on the clock of the battles.</summary>
    public double Due => IsFoughtOn ? double.PositiveInfinity : due;

    /// <summary>Lets the clock run.</summary>
    public void Step(double now)
    {
        // What went wrong elsewhere is told here.
        fightOn?.GetAwaiter().GetResult();
        due = now + 1;
        steppedAt = now;
        if (started == null && !TryStart(now))
            return;
        var period = ConfirmEvery / ticksPerSecond;
        var reached = (int)((now - started!.Value) / period) * ConfirmEvery;
        due = started.Value + (reached / ConfirmEvery + 1) * period;
        if (reached > Referee.Confirmed)
        {
            Referee.Advance(reached);
            TellCommands();
            // Whoever reads the result needs no more ticks.
            if (ended == null || toldTick < Referee.Ticks + ConfirmedAfterEnd)
                TellListeners(Ok());
            toldTick = Referee.Confirmed;
        }
        var isEmpty = Members.Count == 0 && IsForsaken;
        if (Referee.IsOver && ended == null)
            End(now);
        // Bots sail on although nobody looks: somebody may come.
        else if (ended == null && isEmpty && Seats.Count > 0)
            FightOn();
        else if (ended == null && now > savedAt + SaveEvery && (waits || record.Ticks == 0 || saved < Referee.Commands.Count))
        {
            savedAt = now;
            Save();
        }
        IsClosed = ended != null && (now - ended > OpenAfterEnd || isEmpty);
    }

    // Nobody waits for ever for somebody else's machine. A battle that no machine has counts for nobody.
    bool TryStart(double now)
    {
        var hasAll = firstReady != null && Seats.TrueForAll(seat => seat.IsReady || seat.HasLeft);
        if (hasAll || now - firstReady > LongestWaitForOthers || IsForsaken && HasBegun)
        {
            Start(now);
            TellListeners(Ok());
        }
        else if (IsForsaken || now - opened > LongestWaitForAnybody && !HasBegun)
            Void();
        return started != null;
    }

    // One that broke off goes on from there.
    void Start(double now)
    {
        Referee.Advance(record.Ticks);
        started = now - Referee.Confirmed / ticksPerSecond;
    }

    // Until a player asks for the battle's commands again.
    void StandStill()
    {
        if (started == null || !Waits)
            return;
        Save();
        (started, firstReady) = (null, null);
        Seats.ForEach(seat => seat.IsReady = false);
    }

    /// <summary>Fights what nobody sails any more to its end, beside the server's thread. Until then nothing else touches it.</summary>
    public Task FightOn() => fightOn ??= backroom.Do(Seats[0].Account, Referee.Finish);

    bool IsFoughtOn => fightOn is { IsCompleted: false };

    /// <summary>The same at once. Any thread may do it.</summary>
    public void FightOnNow()
    {
        if (fightOn == null)
            Referee.Finish();
        else
            fightOn.GetAwaiter().GetResult();
    }

    /// <summary>Fights the battle to its end at once. One that has never begun counts for nobody.</summary>
    public void Finish(double now)
    {
        if (!HasBegun)
        {
            Void();
            return;
        }
        FightOnNow();
        if (ended == null)
            End(now);
    }

    /// <summary>A battle that can't go on ends as it stands.</summary>
    public void Break(double now)
    {
        if (ended == null)
            End(now);
        IsClosed = true;
    }

    void Void()
    {
        IsClosed = true;
        record = record.Close();
        rows.Save(record);
    }

    // After a bad end of the server the battle goes on from here.
    void Save()
    {
        saved = Referee.Commands.Count;
        // Whoever goes before the battle has caught up with itself finds it as it was.
        if (Referee.Confirmed <= record.Ticks)
            return;
        record = record with { Ticks = Referee.Confirmed, Commands = Json.Write(Referee.Commands) };
        if (record.Ticks > tookUpAt + Progress)
            record = record with { Returns = 0 };
        rows.SaveProgress(record);
    }

    void End(double now)
    {
        ended = now;
        record = record.End(Referee.World, Referee.Commands);
        record = record with { Blue = record.Blue with { Feats = FeatsOf(ActorSide.b) }, Red = record.Red with { Feats = FeatsOf(ActorSide.r) } };
        rows.Save(record);
    }

    string FeatsOf(ActorSide side) => Json.Write(feats.GetValueOrDefault(side)?.AchievementsForBattleAction ?? []);

    void TellCommands()
    {
        if (told == Referee.Commands.Count)
            return;
        TellListeners(Update(Referee.Commands.Skip(told)));
        told = Referee.Commands.Count;
    }

    LinkMessage Ok() => LinkMessage.Command(LinkCommands.OK, new() { ["t"] = (long)Referee.Confirmed, ["n"] = Referee.Commands.Count });

    LinkMessage Update(IEnumerable<BattleActionStruct> commands) => LinkMessage.Command(LinkCommands.UP, new()
    {
        ["t"] = (long)Referee.Confirmed,
        ["b"] = Id,
        ["a"] = commands.Select(c => (object?)new JsonMap { ["t"] = c.t, ["s"] = c.s, ["a"] = c.a, ["n"] = c.n }).ToList(),
    });

    void TellListeners(LinkMessage message)
    {
        foreach (var listener in listening)
            listener.Send(message);
    }
}
