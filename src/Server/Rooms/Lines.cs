using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>What was said in each room. The newest lines are kept, and open Askings; their senders by number, since names change.</summary>
/// <param name="battles">Fill in the lines about battles.</param>
sealed class Lines(Store store, ShownBattles? battles = null)
{
    public const int OfPage = 20;

    const int KeptOfSquad = 300, KeptOfEverybody = 200;

    /// <summary>
    /// Whoever has said so much of what is kept for everybody makes room for their own words, and wipes out nobody else's. So does an hour with so much
    /// talk, however many voices it has: first goes what is said by whoever talks most.
    /// </summary>
    const int MostOfVoice = 40, MostOfHour = 40, Hour = 3600;

    /// <summary>What people say, the server's own notices, and battles. Each kind makes room for its own: comings and goings wipe out no talk.</summary>
    static readonly string[] Kinds = ["sender <> 0 AND battle = 0", "sender = 0", "sender <> 0 AND battle <> 0"];

    const string All = "SELECT l.id, l.at, l.line, a.name, l.room, l.battle FROM lines l LEFT JOIN accounts a ON a.id = l.sender WHERE l.room = $0 ";

    int last = store.Find("SELECT COALESCE(MAX(id), 0) FROM lines", row => row.GetInt32(0));

    /// <param name="room">A squad's number, or <see cref="ChatRoom.Everybody"/>.</param>
    /// <param name="sender">The account; 0 for the server's own lines.</param>
    /// <param name="battle">What it is about; 0 for anything else.</param>
    /// <returns>The line as others get it.</returns>
    public JsonMap Add(int room, int sender, int at, JsonMap line, int battle = 0)
    {
        store.Write("INSERT INTO lines VALUES ($0, $1, $2, $3, $4, $5)", ++last, room, sender, at, Json.Write(line), battle);
        if (room == ChatRoom.Everybody)
        {
            store.Write("""
                DELETE FROM lines WHERE id = (SELECT MIN(id) FROM lines WHERE room = $0 AND sender = $1)
                    AND (SELECT COUNT(*) FROM lines WHERE room = $0) > $2 AND (SELECT COUNT(*) FROM lines WHERE room = $0 AND sender = $1) > $3
                """, room, sender, KeptOfEverybody, MostOfVoice);
            store.Write("""
                DELETE FROM lines WHERE id = (SELECT MIN(id) FROM lines WHERE room = $0 AND ABS(at - $1) < $4 GROUP BY sender ORDER BY COUNT(*) DESC, MIN(id))
                    AND (SELECT COUNT(*) FROM lines WHERE room = $0) > $2 AND (SELECT COUNT(*) FROM lines WHERE room = $0 AND ABS(at - $1) < $4) > $3
                """, room, at, KeptOfEverybody, MostOfHour, Hour);
        }
        var kind = Kinds[sender == 0 ? 1 : battle == 0 ? 0 : 2];
        store.Write($"""
            DELETE FROM lines WHERE room = $0 AND {kind} AND id <= (SELECT id FROM lines WHERE room = $0 AND {kind} ORDER BY id DESC LIMIT 1 OFFSET $1)
                AND NOT EXISTS (SELECT 1 FROM askings WHERE line = lines.id AND line <> 0)
            """, room, room == ChatRoom.Everybody ? KeptOfEverybody : KeptOfSquad);
        return store.Find(All + "AND l.id = $1", Read, room, last)!;
    }

    public void Remove(int id) => store.Write("DELETE FROM lines WHERE id = $0", id);

    /// <summary>Takes out what a room says of a battle.</summary>
    /// <returns>When it was said; 0 for never.</returns>
    public int Remove(int room, int battle)
    {
        var at = store.Find("SELECT COALESCE(MAX(at), 0) FROM lines WHERE battle = $0 AND battle <> 0 AND room = $1", row => row.GetInt32(0), battle, room);
        store.Write("DELETE FROM lines WHERE battle = $0 AND battle <> 0 AND room = $1", battle, room);
        return at;
    }

    /// <summary>Takes out challenges whose owners an earlier server has left waiting, and battles that never began.</summary>
    /// <returns>The owners of those challenges.</returns>
    public List<int> RemoveForsaken()
    {
        var waiting = store.List("SELECT sender FROM lines WHERE battle <> 0 AND battle NOT IN (SELECT id FROM battles)", row => row.GetInt32(0));
        store.Write("DELETE FROM lines WHERE battle <> 0 AND battle NOT IN (SELECT id FROM battles WHERE ticks > 0)");
        return waiting;
    }

    /// <summary>A page of older lines, in their order.</summary>
    /// <param name="before">The number of a line that the reader has.</param>
    /// <returns>With what to ask for the next page; null with the oldest line.</returns>
    public (List<JsonMap> Lines, int? Next) Page(int room, int before)
    {
        // By their numbers alone, since some may be damaged.
        var numbers = store.List("SELECT id FROM lines WHERE room = $0 AND id < $1 ORDER BY id DESC LIMIT $2",
            row => row.GetInt32(0), room, before, OfPage + 1);
        var first = numbers.Take(OfPage).LastOrDefault();
        return (store.List(All + "AND l.id >= $1 AND l.id < $2 ORDER BY l.id", Read, room, first, before), numbers.Count > OfPage ? first : null);
    }

    /// <summary>Whether somebody's line stands among everybody's or in that squad's room.</summary>
    public bool HaveSaid(int sender, string words, int squad) => store.Find("""
        SELECT 1 FROM lines WHERE room IN ($0, $1) AND sender = $2 AND json_valid(line) AND json_extract(line, '$.msg') = $3
        """, _ => true, ChatRoom.Everybody, squad, sender, words);

    // The names are those of SyncData.ChatMessage.
    JsonMap Read(SqliteDataReader row)
    {
        var line = Json.ParseMap(row.GetString(2));
        (line["id"], line["ts"]) = (row.GetInt32(0), row.GetInt32(1));
        if (!row.IsDBNull(3))
            line["s_n"] = line["s_d_n"] = row.GetString(3);
        if (row.GetInt32(4) is not ChatRoom.Everybody and var squad)
            (line["s_id"], line["s_u"]) = (squad, line.GetValueOrDefault("s_n"));
        if (row.GetInt32(5) is not 0 and var battle)
            battles?.Complete(line, battle);
        return line;
    }
}
