using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>The lists of the best: every Captain with a name, folk included. Arrows compare with last midnight.</summary>
sealed class Rankings(Store store, HarbourFolk folk, SquadRows squads, FolkSquads folkSquads, Func<long> clock)
{
    const int MillisecondsOfDay = 1000 * DateTimeUtils.SecondsOfDay;

    /// <summary>Seconds for which a machine shows the list that it has.</summary>
    const int ListsHold = 20;

    /// <summary>How many the list holds, and how many around a player who is not among them.</summary>
    const int Listed = 100, AroundPlayer = 21, ListedSquads = 500;

    /// <summary>The fact that holds the day of the last midnight that was noted.</summary>
    const string Fact = "midnight";

    const string Named = $"name NOT LIKE '{Names.Unnamed}%'", Order = "ORDER BY a.fame DESC, a.folded";

    int day;

    /// <summary>Notes at midnight how everybody stands. Of the midnights that the server has slept through, the last one counts.</summary>
    public void Step()
    {
        var today = (int)(clock() / MillisecondsOfDay);
        if (day == today)
            return;
        day = today;
        if (store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0), Fact) == $"{day}")
            return;
        store.Write("DELETE FROM midnight");
        store.Write($"INSERT INTO midnight SELECT id, fame, ROW_NUMBER() OVER ({Order}) FROM accounts a WHERE {Named}");
        squads.NoteMidnight();
        store.Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", Fact, $"{day}");
    }

    public TopResponse Players(Account asking)
    {
        folk.WelcomeAll();
        var count = store.Find($"SELECT COUNT(*) FROM accounts WHERE {Named}", row => row.GetInt32(0));
        var place = Standing(asking.Id);
        folkSquads.Welcome();
        var (best, around) = (Places(0, Listed), place > Listed ? Places(Math.Max(Listed, place - 1 - AroundPlayer / 2), AroundPlayer) : null);
        return new()
        {
            top100 = best,
            top_excerpt = around,
            squads = best.Concat(around ?? []).Select(one => one.squad_id).Where(id => id > 0).Distinct().Select(id => squads.Find(id)!)
                .ToDictionary(squad => $"{squad.Id}", squad => new TopSquadInfo
                {
                    name = squad.Name,
                    badge = SyncData.Badge.Unpack(squad.Badge),
                    lvl = 1,
                    league_level = squads.LeagueOf(squad.Id),
                }),
            top_points = count > Listed ? [.. Samples(count)] : null,
            next = Now + ListsHold,
        };
    }

    /// <summary>Where somebody stands in the list; 0 for who is not in it.</summary>
    public int PlaceOf(int account) => Standing(account) is <= Listed and var place ? place : 0;

    public TopSquadsResponse Squads()
    {
        folkSquads.Welcome();
        var best = squads.Best(ListedSquads);
        return new()
        {
            top500 = [.. best.Select(squad => new TopSquadsResponse.TopData
            {
                squad_id = squad.id,
                place = squad.place,
                old_place = squad.old_place,
                total_fame = squad.total_fame,
                members_count = squad.members_count,
            })],
            squads = best.ToDictionary(squad => $"{squad.id}", squad => new TopSquadInfo
            {
                name = squad.name,
                badge = squad.badge,
                lvl = squad.lvl,
                league_level = squad.GetLeagueLevel(),
            }),
            next = Now + ListsHold,
        };
    }

    int Now => (int)(clock() / 1000);

    // Among all, in the order of the list; 0 without a name
    int Standing(int account) => store.Find("SELECT 1 + (SELECT COUNT(*) FROM accounts "
        + $"WHERE {Named} AND (fame > a.fame OR fame = a.fame AND folded < a.folded)) FROM accounts a WHERE id = $0 AND a.{Named}",
        row => row.GetInt32(0), account);

    TopResponse.TopData[] Places(int from, int most)
    {
        var places = store.List($"SELECT a.name, a.level, a.fame, m.fame, m.place, s.squad FROM accounts a LEFT JOIN midnight m ON m.id = a.id "
            + $"LEFT JOIN squad_members s ON s.account = a.id AND s.role <> {(int)SquadMemberRole.apprentice} WHERE {Named} {Order} "
            + "LIMIT $0 OFFSET $1", Read, most, from);
        for (var i = 0; i < places.Count; i++)
        {
            places[i].place = from + i + 1;
            // Who has come since then has no place to compare with.
            if (places[i].old_place == 0)
                places[i].old_place = places[i].place;
        }
        return [.. places];
    }

    // Further down places lie further apart.
    IEnumerable<TopResponse.TopPoint> Samples(int count)
    {
        for (var place = Listed; ; place = Math.Min(place * 2, count))
        {
            yield return new()
            {
                place = place,
                fame = store.Find($"SELECT fame FROM accounts a WHERE {Named} {Order} LIMIT 1 OFFSET $0", row => row.GetInt32(0), place - 1),
            };
            if (place == count)
                yield break;
        }
    }

    static TopResponse.TopData Read(SqliteDataReader row) => new()
    {
        name = row.GetString(0),
        lvl = row.GetInt32(1),
        fame = row.GetInt32(2),
        old_fame = row.IsDBNull(3) ? 0 : row.GetInt32(3),
        old_place = row.IsDBNull(4) ? 0 : row.GetInt32(4),
        squad_id = row.IsDBNull(5) ? 0 : row.GetInt32(5),
    };
}
