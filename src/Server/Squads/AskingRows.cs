using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>What somebody has asked their squad for.</summary>
/// <param name="Size">How many cards it takes.</param>
/// <param name="Share">How many of them one sender may give.</param>
/// <param name="Line">What the squad reads of it; 0 once it is full.</param>
sealed record Asking(int Account, int Squad, int Card, int Size, int Share, int Line);

/// <summary>A place in an Asking that is kept for a card on its way.</summary>
/// <param name="Token">The sender's own mark for it.</param>
/// <param name="Until">In server seconds.</param>
sealed record KeptPlace(int Sender, string Token, int Asker, int Card, int Until);

/// <summary>Askings and what was sent to them, as the store keeps them. Everybody has one Asking at most.</summary>
sealed class AskingRows(Store store)
{
    const string Askings = "SELECT account, squad, card, size, share, line FROM askings ",
        Places = "SELECT sender, token, asker, card, until FROM kept_places ";

    /// <summary>The last one, also when it is full.</summary>
    public Asking? Find(int account) => store.Find(Askings + "WHERE account = $0", ReadAsking, account);

    /// <summary>Those of people that still wait for cards, in squads where one of the folk is aboard.</summary>
    public List<Asking> OpenBesideFolk() => store.List(Askings + """
        WHERE squad IN (SELECT squad FROM squad_members WHERE account < 0 AND role <> 3) AND line <> 0 AND account > 0 ORDER BY line
        """, ReadAsking);

    /// <summary>Begins somebody's Asking, in place of the one before.</summary>
    public void Put(Asking asking)
    {
        Remove(asking.Account);
        store.Write("INSERT INTO askings VALUES ($0, $1, $2, $3, $4, $5)", asking.Account, asking.Squad, asking.Card, asking.Size, asking.Share, asking.Line);
    }

    /// <summary>Nobody has to read of it any more.</summary>
    public void Close(int account) => store.Write("UPDATE askings SET line = 0 WHERE account = $0", account);

    public void Remove(int account)
    {
        store.Write("DELETE FROM askings WHERE account = $0", account);
        store.Write("DELETE FROM kept_places WHERE asker = $0", account);
        store.Write("DELETE FROM sent_cards WHERE asker = $0", account);
    }

    // Cards on their way

    public KeptPlace? FindPlace(int sender, string token) => store.Find(Places + "WHERE sender = $0 AND token = $1", ReadPlace, sender, token);

    public List<KeptPlace> PlacesFor(int asker) => store.List(Places + "WHERE asker = $0", ReadPlace, asker);

    public List<KeptPlace> PlacesOf(int sender) => store.List(Places + "WHERE sender = $0", ReadPlace, sender);

    /// <summary>Those whose time is up, and those that a wrong clock would keep for ever.</summary>
    public List<KeptPlace> PlacesUntil(int now) =>
        store.List(Places + "WHERE until <= $0 OR until > $0 + $1", ReadPlace, now, 2 * OnlineStateManager.PromiseSeconds);

    public void Keep(KeptPlace place) =>
        store.Write("INSERT INTO kept_places VALUES ($0, $1, $2, $3, $4)", place.Sender, place.Token, place.Asker, place.Card, place.Until);

    public void Free(KeptPlace place) => store.Write("DELETE FROM kept_places WHERE sender = $0 AND token = $1", place.Sender, place.Token);

    // Cards that have arrived

    /// <summary>Who has sent how many to the present Asking, by their names.</summary>
    public List<(string Sender, int Count)> SentTo(int asker) =>
        store.List("SELECT a.name, s.count FROM sent_cards s JOIN accounts a ON a.id = s.sender WHERE s.asker = $0",
            row => (row.GetString(0), row.GetInt32(1)), asker);

    public int SentBy(int sender, int asker) =>
        store.Find("SELECT count FROM sent_cards WHERE asker = $0 AND sender = $1", row => row.GetInt32(0), asker, sender);

    /// <summary>Those whose present Asking has got something from there.</summary>
    public List<int> AskersOf(int sender) => store.List("SELECT asker FROM sent_cards WHERE sender = $0", row => row.GetInt32(0), sender);

    /// <param name="week">Counted from any Monday.</param>
    public void Count(int sender, int asker, int weight, int week)
    {
        store.Write("INSERT INTO sent_cards VALUES ($0, $1, 1) ON CONFLICT DO UPDATE SET count = count + 1", asker, sender);
        store.Write("""
            INSERT INTO sent_in_week VALUES ($0, $1, $2)
            ON CONFLICT DO UPDATE SET weight = weight * (week = excluded.week) + excluded.weight, week = excluded.week
            """, sender, week, weight);
    }

    static Asking ReadAsking(SqliteDataReader row) => new(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5));

    static KeptPlace ReadPlace(SqliteDataReader row) => new(row.GetInt32(0), row.GetString(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4));
}
