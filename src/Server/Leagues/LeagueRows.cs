using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>The tables of the present season, who sails for which squad, who has applied for the next one, and what past ones have brought.</summary>
/// <remarks>In the queries, role 0 is the squad's commander and 3 an apprentice, who isn't aboard yet. The folk have numbers below 0.</remarks>
sealed class LeagueRows(Store store)
{
    /// <summary>How squads stand. With equal Points those stand higher who had them first. Whoever asks about one squad reads one table.</summary>
    public const string Standings = """
        (SELECT squad, season, level, num, points, points_before, place_before, (SELECT COUNT(*) FROM league_squads other
            WHERE other.level = own.level AND other.num = own.num
                AND (-other.points, other.scored_at, other.seat) <= (-own.points, own.scored_at, own.seat)) AS place FROM league_squads own)
        """;

    /// <summary>The columns that <see cref="Fill"/> reads, of <see cref="Standings"/> under the name l.</summary>
    public const string Columns = "l.season, l.level, l.num, l.place, l.points, l.points_before";

    /// <summary>Puts into a squad's record how it stands; nothing without a league.</summary>
    /// <param name="from">The first of <see cref="Columns"/>.</param>
    public static T Fill<T>(T record, SqliteDataReader row, int from) where T : SyncData.LeagueStanding
    {
        if (row.IsDBNull(from))
            return record;
        (record.league_season, record.league_level, record.league_num) = (row.GetInt32(from), row.GetInt32(from + 1), row.GetInt32(from + 2));
        (record.league_place, record.league_score, record.league_old_score) = (row.GetInt32(from + 3), row.GetInt32(from + 4), row.GetInt32(from + 5));
        record.league_status = LeagueStatus.Participating;
        return record;
    }

    public T Fill<T>(T record, int squad) where T : SyncData.LeagueStanding
    {
        store.Find($"SELECT {Columns} FROM {Standings} l WHERE squad = $0", row => Fill(record, row, 0), squad);
        return record;
    }

    /// <summary>The number of the season in which all sail; 0 before the first.</summary>
    public int Season() => store.Find("SELECT COALESCE(MAX(season), 0) FROM league_squads", row => row.GetInt32(0));

    /// <summary>0 for a squad that sails in none.</summary>
    public int LevelOf(int squad) => store.Find("SELECT level FROM league_squads WHERE squad = $0", row => row.GetInt32(0), squad);

    /// <summary>The table at which a squad sits, the best first.</summary>
    public List<SyncData.LeagueMemberData> TableOf(int squad) => store.List($"""
        SELECT l.squad, s.name, s.badge, l.place, l.points, l.points_before, l.place_before FROM league_squads mine
        JOIN {Standings} l ON l.level = mine.level AND l.num = mine.num JOIN squads s ON s.id = l.squad WHERE mine.squad = $0 ORDER BY l.place
        """, row => new SyncData.LeagueMemberData
    {
        id = row.GetInt32(0),
        name = row.GetString(1),
        badge = SyncData.Badge.Unpack(row.GetString(2)),
        league_place = row.GetInt32(3),
        league_score = row.GetInt32(4),
        league_old_score = row.GetInt32(5),
        league_old_place = row.IsDBNull(6) ? null : row.GetInt32(6),
    }, squad);

    /// <summary>All tables, as far as their squads are still there.</summary>
    public List<SeatedSquad> All() => store.List($"""
        SELECT l.squad, l.level, l.num, l.place, l.points,
            EXISTS (SELECT 1 FROM squad_members WHERE squad = l.squad AND role = 0 AND account < 0),
            EXISTS (SELECT 1 FROM squad_members WHERE squad = l.squad AND role <> 3 AND account > 0)
        FROM {Standings} l ORDER BY l.level, l.num, l.place
        """, row => new SeatedSquad(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4), row.GetBoolean(5), row.GetBoolean(6)));

    /// <summary>The folk's own squads, which are led by one of them, and whether a person is aboard.</summary>
    public List<(int Id, bool HasPeople)> OfFolk() => store.List("""
        SELECT squad, EXISTS (SELECT 1 FROM squad_members WHERE squad = m.squad AND role <> 3 AND account > 0)
        FROM squad_members m WHERE role = 0 AND account < 0 ORDER BY squad
        """, row => (row.GetInt32(0), row.GetBoolean(1)));

    /// <summary>That of all who are aboard.</summary>
    public int ShineOf(int squad) => store.Find(
        "SELECT COALESCE(SUM(fame), 0) FROM squad_members m JOIN accounts a ON a.id = m.account WHERE m.squad = $0 AND m.role <> 3",
        row => row.GetInt32(0), squad);

    /// <summary>Seats the squads of a new season in place of those of the last one. All who are aboard sail.</summary>
    public void Seat(int season, SortedDictionary<(int Level, int Table), List<int>> tables)
    {
        store.Write("DELETE FROM league_squads");
        foreach (var ((level, table), squads) in tables)
            foreach (var (seat, squad) in squads.Index())
                store.Write("INSERT INTO league_squads VALUES ($0, $1, $2, $3, $4, 0, 0, 0, NULL)", squad, season, level, table, seat);
        store.Write("DELETE FROM league_sailors");
        store.Write("""
            INSERT INTO league_sailors SELECT m.account, m.squad, 0, 0 FROM squad_members m JOIN league_squads l ON l.squad = m.squad WHERE m.role <> 3
            """);
    }

    /// <summary>Notes how all stand, for the arrows in the tables.</summary>
    public void NoteMidnight() =>
        store.Write($"UPDATE league_squads SET points_before = points, place_before = (SELECT place FROM {Standings} l WHERE l.squad = league_squads.squad)");

    // Who sails

    /// <summary>Whether somebody sails for that squad. Whoever came aboard later looks on.</summary>
    public bool Sails(int account, int squad) => store.Find("SELECT 1 FROM league_sailors WHERE account = $0 AND squad = $1", _ => true, account, squad);

    /// <summary>Adds an evening to both, the sailor and the squad.</summary>
    public void Add(int account, int squad, int points, int now)
    {
        store.Write("UPDATE league_sailors SET points = points + $2, evenings = evenings + 1 WHERE account = $0 AND squad = $1", account, squad, points);
        if (points > 0)
            store.Write("UPDATE league_squads SET points = points + $1, scored_at = $2 WHERE squad = $0", squad, points, now);
    }

    /// <summary>The people who are aboard, with their arenas, and the evenings that they have sailed for the squad this season; null for guests.</summary>
    public List<(int Account, int Arena, int? Evenings)> PeopleOf(int squad) => store.List("""
        SELECT m.account, a.arena, s.evenings FROM squad_members m JOIN accounts a ON a.id = m.account
        LEFT JOIN league_sailors s ON s.account = m.account AND s.squad = m.squad
        WHERE m.squad = $0 AND m.role <> 3 AND m.account > 0
        """, row => (row.GetInt32(0), row.GetInt32(1), row.IsDBNull(2) ? (int?)null : row.GetInt32(2)), squad);

    // Who wants to

    public void Apply(int squad, int now) => store.Write("INSERT OR IGNORE INTO league_applications VALUES ($0, $1)", squad, now);

    public bool HasApplied(int squad) => store.Find("SELECT 1 FROM league_applications WHERE squad = $0", _ => true, squad);

    /// <summary>The earliest first.</summary>
    public List<int> ApplicantNumbers() => store.List("SELECT squad FROM league_applications ORDER BY since, squad", row => row.GetInt32(0));

    /// <summary>The same with their Shine, as it is at this moment.</summary>
    public List<(int Id, int Shine)> Applicants() => store.List("""
        SELECT p.squad, COALESCE(SUM(a.fame), 0) FROM league_applications p
        LEFT JOIN squad_members m ON m.squad = p.squad AND m.role <> 3 LEFT JOIN accounts a ON a.id = m.account GROUP BY p.squad ORDER BY p.since, p.squad
        """, row => (row.GetInt32(0), row.GetInt32(1)));

    public void ForgetApplications() => store.Write("DELETE FROM league_applications");

    // What seasons have brought

    /// <summary>Keeps a season's end until the player has read it. Of those that pay nothing only the newest is worth telling.</summary>
    public void Announce(int account, JsonMap result)
    {
        store.Write("DELETE FROM league_results WHERE account = $0 AND json_valid(result) AND result ->> '$.container' IS NULL", account);
        var id = store.NextNumber("newest_league_result", "SELECT MAX(id) FROM league_results");
        store.Write("INSERT INTO league_results VALUES ($0, $1, $2)", id, account, Json.Write(result));
    }

    public List<(int Id, JsonMap Result)> ResultsFor(int account) =>
        store.List("SELECT id, result FROM league_results WHERE account = $0 ORDER BY id", row => (row.GetInt32(0), Json.ParseMap(row.GetString(1))), account);

    public void RemoveResult(int id) => store.Write("DELETE FROM league_results WHERE id = $0", id);
}
