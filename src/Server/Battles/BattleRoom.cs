namespace Vantorel;

/// <summary>A battle's room: brings the players together, runs the battle's clock, and passes on what the referee decides.</summary>
sealed class BattleRoom
{
    /// <summary>Ticks between two confirmations.</summary>
    const int ConfirmEvery = 5;

    // In seconds.
    const double LongestWaitForOthers = 15, LongestWaitForAnybody = 60, OpenAfterEnd = 60;

    readonly Referee referee;
    readonly BattleOptions options;
    readonly double ticksPerSecond;
    readonly Store store;
    readonly double opened;
    double? firstReady, started, ended;
    int told; // commands that the players have been sent

    /// <param name="players">Nobody where the bot plays.</param>
    /// <param name="now">Seconds on the server's clock.</param>
    public BattleRoom(int id, BattleTables tables, BattleOptions options, (Account? Blue, Account? Red) players, double ticksPerSecond, Store store, double now)
    {
        (Id, this.options, this.ticksPerSecond, this.store, opened) = (id, options, ticksPerSecond, store, now);
        referee = new(tables, options, players.Blue == null ? ActorSide.b : players.Red == null ? ActorSide.r : null);
        Seats = [.. new[] { (ActorSide.b, players.Blue), (ActorSide.r, players.Red) }
            .Where(p => p.Item2 != null).Select(p => new Seat(this, p.Item1, p.Item2!.Id, p.Item2.Name))];
        // The number is taken from here on, whatever happens to the server.
        store.Save(null, ToRecord());
    }

    public int Id { get; }
    public IReadOnlyList<Seat> Seats { get; }
    public Referee Referee => referee;

    /// <summary>Nobody needs it any more.</summary>
    public bool IsClosed { get; private set; }

    public void Close() => IsClosed = true;

    public void Join(Seat seat, Session session)
    {
        (seat.Session, seat.IsListening, session.Seat) = (session, false, seat);
        session.Send(LinkMessage.RoomJoined(new(Id, $"battle_{Id}", LinkRoom.BATTLE)
        {
            Variables = new() { ["battle_id"] = Id },
            Users = [.. Seats.Where(s => s.Session != null).Select(s => s.Name)],
        }));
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
        Tell(LinkMessage.UserEntered(Id, seat.Name), except: seat);
    }

    /// <param name="forGood">The player wants out; otherwise only the connection is gone.</param>
    public void Leave(Seat seat, bool forGood)
    {
        if (forGood)
            seat.Session?.Send(LinkMessage.UserLeft(Id, seat.Name));
        if (seat.Session != null)
            seat.Session.Seat = null;
        seat.Session = null;
        seat.HasLeft |= forGood;
        Tell(LinkMessage.UserLeft(Id, seat.Name));
    }

    /// <summary>Puts everybody out. Who still waits for the battle's end learns that there will be none.</summary>
    public void Empty()
    {
        if (!referee.IsOver)
            Tell(LinkMessage.Command(LinkCommands.BATTLE_LEFT, new() { ["battle_id"] = Id }));
        foreach (var seat in Seats)
            Leave(seat, forGood: true);
    }

    /// <summary>Sends a player everything after a tick. Their first question says that their battle is ready.</summary>
    public void Sync(Seat seat, long after, double now)
    {
        seat.IsReady = seat.IsListening = true;
        firstReady ??= now;
        Step(now);
        if (started == null)
            return;
        if (referee.Commands.Where(c => c.t > after).ToList() is { Count: > 0 } missing)
            seat.Session?.Send(Update(missing));
        seat.Session?.Send(Ok());
    }

    public void Take(Seat seat, long id, long tick, string command)
    {
        if (started != null && referee.Take(seat.Side, id, tick, command))
            TellCommands();
    }

    public void PassOn(Seat seat, int emoji, bool disconnect) => Tell(LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new()
    {
        ["emoji"] = emoji,
        ["battle_id"] = Id,
        ["from"] = seat.Name,
        ["disconnect"] = disconnect,
        ["squad_id"] = 0,
        ["from_display_name"] = "",
        ["xbox_id"] = "",
    }), except: seat);

    /// <summary>Lets the clock run. Returns in how many seconds there is something to do again.</summary>
    public double Step(double now)
    {
        if (started == null)
        {
            var allReady = Seats.All(seat => seat.IsReady || seat.HasLeft) && firstReady != null;
            if (!allReady && !(now - firstReady > LongestWaitForOthers))
            {
                IsClosed = now - opened > LongestWaitForAnybody || Seats.All(seat => seat.HasLeft);
                return 1;
            }
            started = now;
            TellListeners(Ok());
        }
        var period = ConfirmEvery / ticksPerSecond;
        var due = (int)((now - started.Value) / period) * ConfirmEvery;
        if (due > referee.Confirmed)
        {
            referee.Advance(due);
            TellCommands();
            TellListeners(Ok());
        }
        if (referee.IsOver && ended == null)
        {
            ended = now;
            store.Save(null, ToRecord());
        }
        IsClosed = ended != null && (now - ended > OpenAfterEnd || Seats.All(seat => seat.HasLeft));
        return started.Value + (due / ConfirmEvery + 1) * period - now;
    }

    BattleRecord ToRecord() => new(Id, AccountOf(ActorSide.b), AccountOf(ActorSide.r), Json.Write(options), Json.Write(referee.Commands), referee.IsOver ? referee.Ticks : 0,
        BlueReported: AccountOf(ActorSide.b) == BattleRecord.Bot, RedReported: AccountOf(ActorSide.r) == BattleRecord.Bot);

    int AccountOf(ActorSide side) => Seats.FirstOrDefault(seat => seat.Side == side)?.Account ?? BattleRecord.Bot;

    void TellCommands()
    {
        if (told == referee.Commands.Count)
            return;
        TellListeners(Update(referee.Commands.Skip(told)));
        told = referee.Commands.Count;
    }

    LinkMessage Ok() => LinkMessage.Command(LinkCommands.OK, new() { ["t"] = (long)referee.Confirmed, ["n"] = referee.Commands.Count });

    LinkMessage Update(IEnumerable<BattleActionStruct> commands) => LinkMessage.Command(LinkCommands.UP, new()
    {
        ["t"] = (long)referee.Confirmed,
        ["b"] = Id,
        ["a"] = commands.Select(c => (object?)new JsonMap { ["t"] = c.t, ["s"] = c.s, ["a"] = c.a, ["n"] = c.n }).ToList(),
    });

    void TellListeners(LinkMessage message)
    {
        foreach (var seat in Seats)
            if (seat.IsListening)
                seat.Session?.Send(message);
    }

    void Tell(LinkMessage message, Seat? except = null)
    {
        foreach (var seat in Seats)
            if (seat != except)
                seat.Session?.Send(message);
    }
}
