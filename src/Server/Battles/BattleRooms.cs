namespace Vantorel;

/// <summary>Keeps all battles going. Who finds nobody in time plays a rival of their arena.</summary>
sealed class BattleRooms(BattleTables tables, string content, Accounts accounts, Rivals rivals, BattleRows rows, BattleReports reports, Crews crews,
    SquadRows squads, Leagues leagues, Backroom backroom, ServerSettings settings)
{
    const int MostWatchers = 10;

    readonly List<BattleRoom> rooms = [];
    readonly HashSet<BattleRoom> goingOn = [];
    readonly Dictionary<int, string> calledOff = []; // what those accounts have not heard yet
    readonly Matchmaking matchmaking = new(settings.OpponentWait.TotalSeconds);
    int lastWithoutBattle = -Random.Shared.Next(1, int.MaxValue / 2); // the next server must not begin with the same

    /// <summary>Those that stand still cost nothing.</summary>
    public int Count => rooms.Count(room => !room.Waits || room.Members.Count > 0);

    public event Action<BattleRoom>? Began;

    /// <summary>Raised once for each battle, also for one that counts for nobody.</summary>
    public event Action<BattleRoom>? Ended;

    /// <summary>
    /// Takes up what an earlier server has left open. Whatever waits for its player goes on, friendly evenings are fought to their end, and all others
    /// count for nobody.
    /// </summary>
    public void TakeUp(double now)
    {
        foreach (var record in rows.Unfinished())
        {
            try
            {
                var news = !CanGoOn(record) ? "evening_called_off" : BreaksOff(Json.Parse<BattleOptions>(record.Options)) ? "evening_broken_off" : null;
                if (news == null)
                {
                    rooms.Add(Open(record with { Returns = record.Returns + 1 }, now));
                    continue;
                }
                CallOff(record);
                calledOff[record.Blue.Account] = calledOff[record.Red.Account] = news;
            }
            catch (Exception e)
            {
                wzLog.Error(this, $"Battle {record.Id} can't be fought on and counts for nobody: {e.Message}");
                CallOff(record);
            }
        }
        FinishAll(now);
        rooms.RemoveAll(room => !room.Waits);
        foreach (var room in rooms)
        {
            goingOn.Add(room);
            Began?.Invoke(room);
        }
    }

    /// <summary>When the server closes, those are fought to their end that wait for nobody. What stays open is called off by the next server.</summary>
    public void Close(double now)
    {
        // Nobody loses an evening because the server goes. But whoever has sailed home before escapes no defeat by it.
        var open = rooms.FindAll(room => !room.IsOver && BreaksOff(room.Options));
        FightOn(open.Where(room => room.Seats.Exists(seat => seat.HasLeft)));
        open.RemoveAll(room => room.Referee.IsOver && !room.Seats.Exists(seat => !seat.HasLeft && room.Referee.IsLostBy(seat.Side)));
        rooms.RemoveAll(open.Contains);
        FinishAll(now);
    }

    void FinishAll(double now)
    {
        var left = rooms.FindAll(room => !room.Waits);
        FightOn(left.Where(room => room.HasBegun));
        // What a fault leaves unfinished breaks here.
        foreach (var room in left)
            Guard.Run(() => room.Finish(now), otherwise: () => room.Break(now));
    }

    // Battles don't feel each other, so each processor can take one.
    static void FightOn(IEnumerable<BattleRoom> rooms) => Parallel.ForEach(rooms, room => Guard.Run(room.FightOnNow));

    /// <summary>The squad in which somebody sails; 0 for none.</summary>
    public int SquadOf(int account) => squads.SeatOf(account) is { IsAboard: true } seat ? seat.Squad : 0;

    /// <summary>Why somebody can't have a battle now, or nothing.</summary>
    public static Refusal? Check(Session session, double now) =>
        !session.Scans.Take(now) ? new("too fast", InGoodFaith: true)
        : Crews.DeckOf(session.Account!).GetDeck().Count < DeckManager.MIN_DECK_SIZE ? new("deck is not full", InGoodFaith: true)
        : null;

    /// <summary>Has the battles fought to their end that somebody has left: nothing new begins for them before that.</summary>
    public Task? FightOn(Account account) =>
        OpenOf(account).FindAll(room => room.IsForsaken && room.HasBegun) is { Count: > 0 } left ? Task.WhenAll(left.Select(room => room.FightOn())) : null;

    /// <summary>Looks for an opponent. Asking again changes nothing; a battle that still goes on takes its player back.</summary>
    public void Scan(Session session, double now)
    {
        if (MakeFree(session, now))
            matchmaking.Add(session, now);
    }

    /// <summary>Brings somebody to where a new battle can begin for them.</summary>
    /// <returns>False when an old one comes first.</returns>
    public bool MakeFree(Session session, double now)
    {
        var account = session.Account!;
        foreach (var left in OpenOf(account))
            if (left.IsForsaken)
                left.Finish(now);
        if (OpenOf(account) is [var open, ..])
        {
            if (!open.Members.Contains(session))
                open.Join(session);
            return false;
        }
        // Whoever doesn't tell how a battle ended can't leave it behind.
        if (reports.SettleForgotten(account))
        {
            account.Outdate();
            return false;
        }
        foreach (var room in session.Rooms.OfType<BattleRoom>().ToList())
            room.Leave(session, forGood: true);
        return true;
    }

    /// <summary>Begins a battle, and brings in all players who are here.</summary>
    /// <param name="number">From <see cref="BattleRows.TakeNumber"/>.</param>
    /// <param name="red">Null for a rival of the arena.</param>
    public void Begin(int number, BattleOptions options, Account blue, Account? red, double now)
    {
        var record = new BattleRecord(number, SideOf(blue), SideOf(red), blue.Rules.ServerTimeSec, content, Json.Write(options));
        var room = Open(record, now);
        rooms.Add(room);
        goingOn.Add(room);
        foreach (var seat in room.Seats)
            if (seat.Account.Session is { } session)
                room.Join(session);
        Began?.Invoke(room);
    }

    /// <summary>Stops looking, or leaves the battle that has been found. Either way the server's word leads back to the Bridge.</summary>
    public void LeaveScan(Session session, double now)
    {
        matchmaking.Remove(session);
        var found = session.Rooms.OfType<BattleRoom>().ToList();
        foreach (var room in found)
        {
            // Whoever gives up in the moment in which a rival is found has not lost to them. Done often, it would be a choice of rivals.
            var isCalledOff = !room.HasBegun && room.SeatOf(session) != null && (room.Seats.Count == 1 || session.Account!.Cancels.Take(now));
            room.Leave(session, forGood: true);
            if (!isCalledOff)
                continue;
            room.Finish(now);
            rooms.Remove(room);
            TellEnd(room);
            var others = room.Members.ToList();
            room.Empty();
            others.ForEach(other => Tell(other, "rival_turned_back"));
        }
        SendHome(session, found is [var left, ..] ? left : null);
    }

    /// <summary>Leads somebody back to the Bridge who waits for a battle, or sees one.</summary>
    public void SendHome(Session session, BattleRoom? from = null) =>
        // A client hears of each battle's end but once, so without a battle it needs a number that is always new.
        session.Send(LinkMessage.Command(LinkCommands.BATTLE_LEFT, new() { ["battle_id"] = from?.Id ?? --lastWithoutBattle }));

    /// <summary>Why somebody can't watch a battle, or nothing.</summary>
    public Refusal? CheckWatching(Session session, int battle, double now) =>
        !session.Scans.Take(now) ? new("too fast", InGoodFaith: true)
        : Find(battle) is not { } room || room.SeatOf(session) != null ? new("the battle is over", InGoodFaith: true, Message: "battle_is_over")
        : !MayWatch(session.Account!, room) ? new("no business of theirs", InGoodFaith: true, Message: "battle_is_private")
        : room.Watchers >= MostWatchers ? new("no room to watch", InGoodFaith: true, Message: "battle_is_crowded")
        : null;

    public void Watch(Session session, int battle)
    {
        matchmaking.Remove(session);
        Find(battle)?.Join(session);
    }

    /// <summary>Lets somebody go on watching after their connection broke; null for all others.</summary>
    public BattleRoom? WatchOn(Session session, int battle)
    {
        var room = rooms.Find(room => room.Id == battle && !room.IsClosed && room.HasLost(session));
        room?.Join(session);
        return room;
    }

    public void StopScan(Session session) => matchmaking.Remove(session);

    /// <summary>Somebody is in a battle's room, or looks for an opponent.</summary>
    public bool Holds(Session session) => matchmaking.Has(session) || session.Rooms.OfType<BattleRoom>().Any();

    /// <summary>Brings a player back into the battle that the connection broke off, even if it has ended since: they must still see the end.</summary>
    public void Return(Session session, double now)
    {
        var account = session.Account!;
        if (calledOff.Remove(account.Id, out var news))
        {
            // A program that has lived through it still shows the evening.
            SendHome(session);
            Tell(session, news);
        }
        if (!rooms.Exists(room => room.SeatOf(session) != null) && rows.UnreportedBy(account.Id) is [.., var unseen])
            // One that can't be read must not keep its player out.
            Guard.Run(() =>
            {
                if (!CanGoOn(unseen))
                    Tell(session, "evening_ended_unseen");
                else if (unseen.Returns < BattleRoom.MostReturns)
                    rooms.Add(Open(unseen with { Returns = unseen.Returns + 1 }, now));
            });
        foreach (var room in rooms)
            if (room.SeatOf(session) is { HasLeft: false } seat && !(room.IsOver && IsReported(room, seat)))
                room.Join(session);
    }

    /// <summary>Whoever has seen the end of a battle needs not be led back into it.</summary>
    public void LeaveReported(Session session)
    {
        foreach (var room in session.Rooms.OfType<BattleRoom>().ToList())
            if (room.IsOver && room.SeatOf(session) is { } seat && IsReported(room, seat))
            {
                room.Leave(session, forGood: true);
                SendHome(session, room);
            }
    }

    /// <summary>Returns in how many seconds there is something to do again.</summary>
    public double Step(double now)
    {
        // One at a time: to begin an evening takes longer than to answer somebody.
        if (matchmaking.Next(now) is var (blue, red))
            Guard.Run(() => Begin(blue.Account!, red?.Account, now), otherwise: () =>
            {
                SendHome(blue);
                if (red != null)
                    SendHome(red);
            });
        var next = matchmaking.Wait(now);
        foreach (var room in rooms)
        {
            if (room.Due <= now)
                Step(room, now);
            next = Math.Min(next, room.Due - now);
            if (room.IsOver || room.IsClosed)
                TellEnd(room);
        }
        foreach (var room in rooms.Where(room => room.IsClosed).ToList())
        {
            rooms.Remove(room);
            room.Empty();
        }
        return Math.Max(0, next);
    }

    void Step(BattleRoom room, double now)
    {
        Guard.Run(() => room.Step(now), otherwise: () => room.Break(now));
        if (room.IsOver)
            SettleQuietOnes(room);
    }

    // Who has gone before the end, or has kept it to themselves until the room closes, gets it now. Who is away may still bring a report:
    // they are asked at the next loading of the world.
    void SettleQuietOnes(BattleRoom room)
    {
        foreach (var seat in room.Seats)
            if (!seat.IsSettled && (seat.HasLeft || room.IsClosed) && seat.Account.Session != null)
            {
                seat.IsSettled = true;
                if (reports.SettleForgotten(seat.Account))
                    seat.Account.Outdate();
            }
    }

    void TellEnd(BattleRoom room)
    {
        if (goingOn.Remove(room))
            Ended?.Invoke(room);
    }

    // Those of one squad watch each other. Testers watch anybody.
    bool MayWatch(Account account, BattleRoom room) =>
        settings.ForTesters || SquadOf(account.Id) is not 0 and var squad && room.Players.Any(player => SquadOf(player) == squad);

    BattleRoom Open(BattleRecord record, double now) =>
        new(record, tables, (Person(accounts.Find(record.Blue.Account)), Person(accounts.Find(record.Red.Account))), settings, rows, backroom, now);

    // By other rules or numbers it would go another way than its players have seen.
    bool CanGoOn(BattleRecord record) =>
        record.Content == content && Json.Parse<BattleOptions>(record.Options).blue.ai_version == PlayerBattleData.NewestRules;

    // Their crews would have to fight on without them. Friendly evenings cost nothing, and leave a replay.
    bool BreaksOff(in BattleOptions options) => options.battle_type == (int)BattleRoomTypes.vorrak && !(settings.BattlesWait && options.red.bot);

    // Nobody finds it among their evenings.
    void CallOff(BattleRecord record) => rows.Save(record.Close() with { Ticks = 0 });

    // What has become of somebody's evening. A toast could pass unread.
    static void Tell(Session session, string notice) =>
        session.Send(LinkMessage.Command(LinkCommands.NOTICE, new() { ["n"] = notice, ["stays"] = true }));

    bool IsReported(BattleRoom room, Seat seat) => rows.Find(room.Id)?.Of(seat.Side).IsReported != false;

    static SideRecord SideOf(Account? account) => account == null ? SideRecord.OfBot : new(account.Id, IsReported: Person(account) == null);

    // Bots need no seat.
    static Account? Person(Account? account) => account is { Id: > 0 } ? account : null;

    BattleRoom? Find(int battle) => rooms.Find(room => room.Id == battle && !room.IsOver && !room.IsClosed);

    List<BattleRoom> OpenOf(Account account) =>
        rooms.FindAll(room => !room.IsOver && !room.IsClosed && room.Seats.Exists(seat => seat.Account == account));

    void Begin(Account blue, Account? red, double now)
    {
        var options = crews.Options(blue, red, rivals);
        if (settings.ForTesters && blue.Session is { WantedMode: not "" and var mode })
            options = crews.InMode(options, mode);
        Begin(rows.TakeNumber(), leagues.Mark(options, blue, red), blue, red, now);
    }
}
