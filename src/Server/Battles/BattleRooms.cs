namespace Vantorel;

/// <summary>Finds opponents and keeps all battles going. Who finds nobody in time plays the rival of their arena.</summary>
sealed class BattleRooms(Config config, Store store, ServerSettings settings)
{
    // What a battle moves; the rules have a limit of their own.
    const int WinFame = 30, LoseFame = 20;

    readonly BattleTables tables = new(config);
    readonly List<BattleRoom> rooms = [];
    readonly List<(Session Session, double Until)> scanning = [];
    int last = store.LastBattle;

    public BattleTables Tables => tables;

    /// <summary>Looks for an opponent. Asking again changes nothing.</summary>
    /// <returns>Why there can't be a battle, or nothing.</returns>
    public string? Scan(Session session, double now, bool isAlone)
    {
        if (DataOf(session.Account!).GetDeck().Count < DeckManager.MIN_DECK_SIZE)
            return "deck is not full";
        if (session.Seat is { Room.Referee.IsOver: false, HasLeft: false })
            return null;
        if (session.Seat is { } old)
            old.Room.Leave(old, forGood: true);
        if (!scanning.Exists(s => s.Session == session))
            scanning.Add((session, isAlone ? now : now + settings.OpponentWait.TotalSeconds));
        return null;
    }

    public void StopScan(Session session) => scanning.RemoveAll(s => s.Session == session);

    /// <summary>Brings a player back into the battle that the connection broke off, even if it has ended since: their machine must still see the end.</summary>
    public void Return(Session session)
    {
        foreach (var room in rooms)
            foreach (var seat in room.Seats)
                if (seat.Account == session.Account!.Id && !seat.HasLeft && !(room.Referee.IsOver && HasReported(room, seat)))
                    room.Join(seat, session);
    }

    bool HasReported(BattleRoom room, Seat seat) =>
        store.FindBattle(room.Id) is { Ticks: > 0 } record && !record.IsUnreportedBy(seat.Account);

    /// <summary>Returns in how many seconds there is something to do again.</summary>
    public double Step(double now)
    {
        while (scanning.Count > 1)
            Begin(scanning[0].Session, scanning[1].Session, now);
        if (scanning is [var (alone, until)] && now >= until)
            Begin(alone, null, now);
        var next = scanning is [var (_, end)] ? end - now : double.PositiveInfinity;
        foreach (var room in rooms)
            next = Math.Min(next, Step(room, now));
        foreach (var room in rooms.Where(room => room.IsClosed).ToList())
        {
            rooms.Remove(room);
            room.Empty();
        }
        return Math.Max(0, next);
    }

    // One battle that can't go on must not end the others.
    double Step(BattleRoom room, double now)
    {
        try
        {
            return room.Step(now);
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            room.Close();
            return 0;
        }
    }

    void Begin(Session blue, Session? red, double now)
    {
        scanning.RemoveAll(s => s.Session == blue || s.Session == red);
        var options = new BattleOptions
        {
            blue = DataOf(blue.Account!),
            red = red == null ? Rival(blue.Account!) : DataOf(red.Account!),
            battle_type = (int)BattleRoomTypes.vorrak,
        };
        var room = new BattleRoom(++last, tables, options, (blue.Account, red?.Account), settings.TicksPerSecond, store, now);
        rooms.Add(room);
        foreach (var (seat, session) in room.Seats.Zip([blue, red]))
            room.Join(seat, session!);
    }

    // From the server's own copy of the world: what the client says of its deck doesn't count.
    static PlayerBattleData DataOf(Account account)
    {
        var scan = new ScanAction(account.Rules);
        ScanAction.AddDeckParams(scan);
        return WithChance(Json.To<PlayerBattleData>(scan.Parameters) with
        {
            name = account.Name,
            fame = account.Rules.Processor.fame(),
        });
    }

    PlayerBattleData Rival(Account player)
    {
        var arena = player.Rules.Model.OurCurrentArena;
        var rival = WithChance(new()
        {
            name = config.Value<string>("vorrak_arenas", $"{arena}", "Rival"),
            arena = Math.Max(1, arena),
            player_lvl = Math.Max(1, player.Rules.Processor.level()),
            fame = player.Rules.Processor.fame(),
            bot = true,
            ai_version = PlayerBattleData.NewestRules,
        });
        rival.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetRandomForLevel(arena, Random.Shared)));
        return rival;
    }

    static PlayerBattleData WithChance(PlayerBattleData data) => data with { seed = Random.Shared.Next(1, int.MaxValue), win_fame = WinFame, lose_fame = LoseFame };
}
