using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>Where a link leads, and who has made it. It leads to a battle, to a squad, or only to the game.</summary>
/// <param name="Made">In server seconds, like <paramref name="Until"/>.</param>
/// <param name="Source">The screen from which it was shared.</param>
/// <param name="Replay">The battle's name; empty without one.</param>
/// <param name="Battle">The same battle's number; 0 without one.</param>
/// <param name="Squad">0 without one.</param>
sealed record SharedLink(string Code, int Account, int Made, int Until, string Source, string Replay, int Battle, int Squad);

/// <summary>The links in the store.</summary>
sealed class SharedLinkRows(Store store)
{
    /// <summary>Of one player's links the oldest make room for new ones.</summary>
    const int MostOfEach = 100;

    const string All = "SELECT code, account, made, until, source, replay, battle, squad FROM links ";

    public SharedLink? Find(string code, int now) => store.Find(All + "WHERE code = $0 AND until > $1", Read, code, now);

    public void Add(SharedLink link)
    {
        store.Write("DELETE FROM links WHERE until <= $0", link.Made);
        store.Write("INSERT INTO links VALUES ($0, $1, $2, $3, $4, $5, $6, $7)",
            link.Code, link.Account, link.Made, link.Until, link.Source, link.Replay, link.Battle, link.Squad);
        store.Write("DELETE FROM links WHERE code IN (SELECT code FROM links WHERE account = $0 ORDER BY made DESC, rowid DESC LIMIT -1 OFFSET $1)",
            link.Account, MostOfEach);
    }

    static SharedLink Read(SqliteDataReader row) => new(row.GetString(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetString(4),
        row.GetString(5), row.GetInt32(6), row.GetInt32(7));
}
