using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>A squad's papers.</summary>
/// <param name="Badge">Six bytes of Base64.</param>
sealed record SquadRecord(int Id, string Name, string Description, SquadType Type, int MinFame, string Badge);

/// <summary>A bunk in a squad. An apprentice's is one at the door: they are not aboard yet.</summary>
/// <param name="Since">In server seconds.</param>
sealed record SquadSeat(int Account, int Squad, SquadMemberRole Role, int Since)
{
    public bool IsAboard => Role != SquadMemberRole.apprentice;

    /// <summary>The harbour folk have numbers below 0.</summary>
    public bool IsPerson => Account > 0;
}

/// <summary>Squads and their members, as the store keeps them. Everybody has one bunk at most.</summary>
sealed class SquadRows(Store store, Ranks ranks)
{
    readonly LeagueRows leagues = new(store);

    const string Papers = "SELECT id, name, description, type, min_fame, badge FROM squads ", Seats = "SELECT account, squad, role, since FROM squad_members ";

    /// <summary>What others see of the squads whose numbers stand in a list.</summary>
    const string Figures = $"""
        SELECT s.id, s.name, s.description, s.type, s.min_fame, s.badge, n.fame, n.place, {LeagueRows.Columns}
        FROM json_each($0) wanted JOIN squads s ON s.id = wanted.value
        LEFT JOIN squads_at_midnight n ON n.id = s.id LEFT JOIN {LeagueRows.Standings} l ON l.squad = s.id ORDER BY wanted.key
        """;

    // Role 3 is an apprentice: whoever waits at the door has a bunk, but is no member yet.
    const string Sums = """
        SELECT COUNT(*), COALESCE(SUM(a.fame), 0)
        FROM squad_members m LEFT JOIN accounts a ON a.id = m.account WHERE m.squad = $0 AND m.role <> 3
        """;

    public SquadRecord? Find(int id) => store.Find(Papers + "WHERE id = $0", Read, id);

    /// <summary>What everybody may know of somebody's squad, and their hat there; null without one.</summary>
    public SyncData.SquadBasicInfo? OfMember(int account) =>
        SeatOf(account) is { IsAboard: true } seat && Find(seat.Squad) is { } squad
            ? leagues.Fill(new SyncData.SquadBasicInfo
            {
                id = squad.Id,
                name = squad.Name,
                role = (int)seat.Role,
                badge = SyncData.Badge.Unpack(squad.Badge),
                lvl = 1,
            }, squad.Id)
            : null;

    /// <summary>As the lists know it.</summary>
    public int ShineOf(int squad) => ranks.Find(squad)?.Fame ?? 0;

    /// <summary>The league in which a squad sails; 0 without one.</summary>
    public int LeagueOf(int squad) => leagues.LevelOf(squad);

    /// <summary>Whether a squad has that name, or one that looks like it.</summary>
    public bool IsTaken(string name) => AlikeNames.Find(store, "squads", name).Any();

    /// <summary>Where somebody belongs, or waits; null for who has no squad, or one that a damage has cost.</summary>
    public SquadSeat? SeatOf(int account) => store.Find(Seats + "WHERE account = $0 AND squad IN (SELECT id FROM squads)", ReadSeat, account);

    /// <summary>The longest aboard first.</summary>
    public List<SquadSeat> SeatsOf(int squad) => store.List(Seats + "WHERE squad = $0 ORDER BY since, account", ReadSeat, squad);

    public int Make(string name, string description, SquadType type, int minFame, string badge)
    {
        var id = store.NextNumber("newest_squad", "SELECT MAX(id) FROM squads");
        store.Write("INSERT INTO squads VALUES ($0, $1, $2, $3, $4, $5, $6)", id, name, Names.Fold(name), description, (int)type, minFame, badge);
        ranks.Forget();
        return id;
    }

    public void Change(int id, string description, SquadType type, int minFame, string badge) =>
        store.Write("UPDATE squads SET description = $1, type = $2, min_fame = $3, badge = $4 WHERE id = $0", id, description, (int)type, minFame, badge);

    public void Remove(int id)
    {
        foreach (var (table, column) in (ReadOnlySpan<(string, string)>)
            [("squads", "id"), ("squad_members", "squad"), ("turned_away", "squad"), ("squads_at_midnight", "id"), ("lines", "room"),
            ("league_squads", "squad"), ("league_sailors", "squad"), ("league_applications", "squad"), ("askings", "squad")])
            store.Write($"DELETE FROM {table} WHERE {column} = $0", id);
        ranks.Forget();
    }

    /// <summary>Whatever bunk they had before is free again.</summary>
    public void Seat(int account, int squad, SquadMemberRole role, int now) =>
        store.Write("INSERT OR REPLACE INTO squad_members VALUES ($0, $1, $2, $3)", account, squad, (int)role, now);

    public void GiveHat(int account, SquadMemberRole role) => store.Write("UPDATE squad_members SET role = $1 WHERE account = $0", account, (int)role);

    public void Unseat(int account) => store.Write("DELETE FROM squad_members WHERE account = $0", account);

    /// <summary>Keeps somebody away from a squad for a day.</summary>
    public void TurnAway(int account, int squad, int now)
    {
        store.Write("DELETE FROM turned_away WHERE until <= $0", now);
        store.Write("INSERT INTO turned_away SELECT COALESCE(MAX(id), 0) + 1, $0, $1, $2 FROM turned_away", account, squad, now + DateTimeUtils.SecondsOfDay);
    }

    public bool IsTurnedAway(int account, int squad, int now) =>
        store.Find("SELECT 1 FROM turned_away WHERE account = $0 AND squad = $1 AND until > $2 AND until <= $2 + $3", _ => true,
            account, squad, now, DateTimeUtils.SecondsOfDay);

    /// <summary>Who has waited at a door since before that moment.</summary>
    public List<SquadSeat> WaitingSince(int before) =>
        store.List(Seats + "WHERE role = 3 AND since <= $0", ReadSeat, before);

    /// <summary>The oldest squads that have one member aboard, who is a person.</summary>
    public List<SquadRecord> OfOnePerson() =>
    [
        .. from rank in ranks.Squads
           where rank is { Aboard: 1, People: 1 }
           orderby rank.Id
           where SeatsOf(rank.Id).FindAll(seat => seat.IsAboard) is [{ IsPerson: true }]
           select Find(rank.Id),
    ];

    /// <summary>Whether there is any squad at all.</summary>
    public bool AreThere => store.Find("SELECT 1 FROM squads", _ => true);

    // What others see of squads

    public SyncData.SquadInfo? InfoOf(int id) => InfosOf([id]) is [var info] ? info : null;

    /// <summary>Whose name contains the text.</summary>
    public List<SyncData.SquadInfo> Search(string text, int most) => InfosOf(
        store.List("SELECT id FROM squads WHERE INSTR(folded, $0)", row => row.GetInt32(0), Names.Fold(text)).OrderBy(PlaceOf).Take(most));

    /// <summary>Those that would take a Captain with that Shine, the best first.</summary>
    public List<SyncData.SquadInfo> WouldTake(int account, int fame, int mostMembers, int most, int now)
    {
        var own = SeatOf(account)?.Squad ?? 0;
        return InfosOf(ranks.Squads.Where(squad => squad.Type != SquadType.closed && squad.MinFame <= fame && squad.Members < mostMembers
            && squad.Id != own && !IsTurnedAway(account, squad.Id, now)).Select(squad => squad.Id).Take(most));
    }

    /// <summary>As they were when the ranks were worked out.</summary>
    public List<SyncData.SquadInfo> Best(int most) => store.List(Figures, row =>
    {
        var rank = ranks.Find(row.GetInt32(0))!;
        return ReadInfo(row, rank.Place, rank.Aboard, rank.Fame);
    }, Json.Write(ranks.Squads.Take(most).Select(squad => squad.Id).ToList()));

    List<SyncData.SquadInfo> InfosOf(IEnumerable<int> squads) => store.List(Figures, row =>
    {
        var (members, fame) = store.Find(Sums, sums => (sums.GetInt32(0), sums.GetInt32(1)), row.GetInt32(0));
        return ReadInfo(row, PlaceOf(row.GetInt32(0)), members, fame);
    }, Json.Write(squads.ToList()));

    int PlaceOf(int squad) => ranks.Find(squad)?.Place ?? ranks.Squads.Count + 1;

    /// <param name="week">That in which the cards count that they have sent, see <see cref="Askings.WeekOf"/>.</param>
    public List<SyncData.SquadMember> MembersOf(int squad, int week) => store.List("""
        SELECT a.name, m.role, a.level, a.fame, COALESCE(n.fame, a.fame), l.points, COALESCE(s.weight, 0)
        FROM squad_members m JOIN accounts a ON a.id = m.account
        LEFT JOIN midnight n ON n.id = a.id LEFT JOIN league_sailors l ON l.account = a.id AND l.squad = m.squad
        LEFT JOIN sent_in_week s ON s.account = a.id AND s.week = $1
        WHERE m.squad = $0 ORDER BY a.fame DESC, a.folded
        """, ReadMember, squad, week);

    /// <summary>What members may see and change of each other, by their names.</summary>
    public Dictionary<string, SyncData.Onlines> OnlinesOf(int squad)
    {
        var found = store.List("""
            SELECT a.name, CASE WHEN json_valid(a.world) THEN a.world -> '$.online' END
            FROM squad_members m JOIN accounts a ON a.id = m.account WHERE m.squad = $0 AND m.role <> 3
            """, row => (Name: row.GetString(0), Online: row.IsDBNull(1) ? [] : Json.ParseMap(row.GetString(1))), squad);
        return found.ToDictionary(one => one.Name, one =>
            new SyncData.Onlines { online = one.Online, version = one.Online.Get(LibModel.ONLINE_VERSION_KEY, 0) });
    }

    /// <summary>Notes how all squads stand, for the arrows in lists.</summary>
    public void NoteMidnight()
    {
        ranks.Forget();
        store.Write("DELETE FROM squads_at_midnight");
        store.Write("INSERT INTO squads_at_midnight SELECT value ->> 0, value ->> 1, value ->> 2 FROM json_each($0)",
            Json.Write(ranks.Squads.Select(squad => (int[])[squad.Id, squad.Fame, squad.Place]).ToList()));
    }

    static SquadRecord Read(SqliteDataReader row) =>
        new(row.GetInt32(0), row.GetString(1), row.GetString(2), (SquadType)row.GetInt32(3), row.GetInt32(4), row.GetString(5));

    static SquadSeat ReadSeat(SqliteDataReader row) => new(row.GetInt32(0), row.GetInt32(1), (SquadMemberRole)row.GetInt32(2), row.GetInt32(3));

    static SyncData.SquadInfo ReadInfo(SqliteDataReader row, int place, int members, int fame) => LeagueRows.Fill(new SyncData.SquadInfo
    {
        id = row.GetInt32(0),
        name = row.GetString(1),
        description = row.GetString(2),
        type = row.GetInt32(3),
        min_fame = row.GetInt32(4),
        badge = SyncData.Badge.Unpack(row.GetString(5)),
        lvl = 1,
        members_count = members,
        total_fame = fame,
        place = place,
        // Who was founded since has nothing to compare with.
        old_total_fame = row.IsDBNull(6) ? fame : row.GetInt32(6),
        old_place = row.IsDBNull(7) ? place : row.GetInt32(7),
    }, row, 8);

    static SyncData.SquadMember ReadMember(SqliteDataReader row) => new()
    {
        uid = row.GetString(0),
        name = row.GetString(0),
        display_name = row.GetString(0),
        type = row.GetInt32(1),
        level = row.GetInt32(2),
        fame = row.GetInt32(3),
        old_fame = row.GetInt32(4),
        league_score = row.IsDBNull(5) ? null : row.GetInt32(5),
        squad_units_donated_weekly = row.GetInt32(6),
    };
}
