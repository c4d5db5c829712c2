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
sealed class SquadRows(Store store)
{
    readonly LeagueRows leagues = new(store);

    const string Papers = "SELECT id, name, description, type, min_fame, badge FROM squads ", Seats = "SELECT account, squad, role, since FROM squad_members ";

    // Role 3 is an apprentice: whoever waits at the door has a bunk, but adds no Shine.
    const string Ranked = """
        WITH sums AS (
            SELECT s.*, COUNT(m.account) AS members, COALESCE(SUM(CASE WHEN m.role <> 3 THEN a.fame END), 0) AS fame
            FROM squads s LEFT JOIN squad_members m ON m.squad = s.id LEFT JOIN accounts a ON a.id = m.account GROUP BY s.id
        ), ranked AS (SELECT *, ROW_NUMBER() OVER (ORDER BY fame DESC, folded) AS place FROM sums)
        """;

    const string Figures = $"""
        {Ranked}
        SELECT r.id, r.name, r.description, r.type, r.min_fame, r.badge, r.members, r.fame, r.place, n.fame, n.place, {LeagueRows.Columns}
        FROM ranked r LEFT JOIN squads_at_midnight n ON n.id = r.id LEFT JOIN {LeagueRows.Standings} l ON l.squad = r.id 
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

    /// <summary>The league in which a squad sails; 0 without one.</summary>
    public int LeagueOf(int squad) => leagues.LevelOf(squad);

    public bool IsTaken(string name) => store.Find("SELECT 1 FROM squads WHERE folded = $0", _ => true, Names.Fold(name));

    /// <summary>Where somebody belongs, or waits; null for who has no squad.</summary>
    public SquadSeat? SeatOf(int account) => store.Find(Seats + "WHERE account = $0", ReadSeat, account);

    /// <summary>The longest aboard first.</summary>
    public List<SquadSeat> SeatsOf(int squad) => store.List(Seats + "WHERE squad = $0 ORDER BY since, account", ReadSeat, squad);

    public int Make(string name, string description, SquadType type, int minFame, string badge)
    {
        var id = store.NextNumber("newest_squad");
        store.Write("INSERT INTO squads VALUES ($0, $1, $2, $3, $4, $5, $6)", id, name, Names.Fold(name), description, (int)type, minFame, badge);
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
        store.Find("SELECT 1 FROM turned_away WHERE account = $0 AND squad = $1 AND until > $2", _ => true, account, squad, now);

    /// <summary>Who has waited at a door since before that moment.</summary>
    public List<SquadSeat> WaitingSince(int before) =>
        store.List(Seats + "WHERE role = $0 AND since <= $1", ReadSeat, (int)SquadMemberRole.apprentice, before);

    /// <summary>The oldest squads that have one member aboard, who is a person.</summary>
    public List<SquadRecord> OfOnePerson() => store.List(
        Papers + "s WHERE (SELECT COUNT(*) = 1 AND MIN(account) > 0 FROM squad_members WHERE squad = s.id AND role <> 3) ORDER BY id", Read);

    /// <summary>Whether there is any squad at all.</summary>
    public bool AreThere => store.Find("SELECT 1 FROM squads", _ => true);

    // What others see of squads

    public SyncData.SquadInfo? InfoOf(int id) => store.Find(Figures + "WHERE r.id = $0", ReadInfo, id);

    /// <summary>Whose name contains the text.</summary>
    public List<SyncData.SquadInfo> Search(string text, int most) =>
        store.List(Figures + "WHERE INSTR(r.folded, $0) ORDER BY r.place LIMIT $1", ReadInfo, Names.Fold(text), most);

    /// <summary>Those that would take a Captain with that Shine, the best first. Type 2 is closed.</summary>
    public List<SyncData.SquadInfo> WouldTake(int account, int fame, int mostMembers, int most, int now) => store.List(Figures + """
        WHERE r.type <> 2 AND r.min_fame <= $1 AND r.members < $2
            AND NOT EXISTS (SELECT 1 FROM squad_members WHERE account = $0 AND squad = r.id)
            AND NOT EXISTS (SELECT 1 FROM turned_away WHERE account = $0 AND squad = r.id AND until > $4)
        ORDER BY r.place LIMIT $3
        """, ReadInfo, account, fame, mostMembers, most, now);

    public List<SyncData.SquadInfo> Best(int most) => store.List(Figures + "ORDER BY r.place LIMIT $0", ReadInfo, most);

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
            SELECT a.name, a.world -> '$.online' FROM squad_members m JOIN accounts a ON a.id = m.account WHERE m.squad = $0 AND m.role <> 3
            """, row => (Name: row.GetString(0), Online: row.IsDBNull(1) ? [] : Json.ParseMap(row.GetString(1))), squad);
        return found.ToDictionary(one => one.Name, one =>
            new SyncData.Onlines { online = one.Online, version = one.Online.Get(LibModel.ONLINE_VERSION_KEY, 0) });
    }

    /// <summary>Notes how all squads stand, for the arrows in lists.</summary>
    public void NoteMidnight()
    {
        store.Write("DELETE FROM squads_at_midnight");
        store.Write(Ranked + "INSERT INTO squads_at_midnight SELECT id, fame, place FROM ranked");
    }

    static SquadRecord Read(SqliteDataReader row) =>
        new(row.GetInt32(0), row.GetString(1), row.GetString(2), (SquadType)row.GetInt32(3), row.GetInt32(4), row.GetString(5));

    static SquadSeat ReadSeat(SqliteDataReader row) => new(row.GetInt32(0), row.GetInt32(1), (SquadMemberRole)row.GetInt32(2), row.GetInt32(3));

    static SyncData.SquadInfo ReadInfo(SqliteDataReader row) => LeagueRows.Fill(new SyncData.SquadInfo
    {
        id = row.GetInt32(0),
        name = row.GetString(1),
        description = row.GetString(2),
        type = row.GetInt32(3),
        min_fame = row.GetInt32(4),
        badge = SyncData.Badge.Unpack(row.GetString(5)),
        lvl = 1,
        members_count = row.GetInt32(6),
        total_fame = row.GetInt32(7),
        place = row.GetInt32(8),
        // Who was founded since has nothing to compare with.
        old_total_fame = row.IsDBNull(9) ? row.GetInt32(7) : row.GetInt32(9),
        old_place = row.IsDBNull(10) ? row.GetInt32(8) : row.GetInt32(10),
    }, row, 11);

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
