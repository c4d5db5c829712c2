using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>The lists of the best: every Captain with a name, folk included. Arrows compare with last midnight.</summary>
/// <param name="uptime">In seconds.</param>
sealed class Rankings(Store store, HarbourFolk folk, SquadRows squads, FolkSquads folkSquads, Ranks ranks, Func<long> clock, Func<double> uptime)
{
    const int MillisecondsOfDay = 1000 * DateTimeUtils.SecondsOfDay;

    /// <summary>Seconds for which a machine shows the list that it has.</summary>
    const int ListsHold = 20;

    /// <summary>How many the list holds, and how many around a player who is not among them.</summary>
    const int Listed = 100, AroundPlayer = 21, ListedSquads = 500;

    /// <summary>The fact that holds the day of the last midnight that was noted.</summary>
    const string Fact = "midnight";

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
        store.Write($"INSERT INTO midnight SELECT id, fame, ROW_NUMBER() OVER (ORDER BY fame DESC, folded) FROM accounts WHERE {Names.IsChosen}");
        squads.NoteMidnight();
        store.Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", Fact, $"{day}");
    }

    public TopResponse Players(Account asking)
    {
        CheckPace(asking);
        folk.WelcomeAll();
        folkSquads.Welcome();
        var (all, place) = (ranks.ListOf(MakePlayers), ranks.PlaceOf(asking.Id));
        var around = place > Listed ? Places(Math.Max(Listed, place - 1 - AroundPlayer / 2), AroundPlayer) : null;
        return new()
        {
            top100 = all.top100,
            top_excerpt = around,
            squads = around == null ? all.squads : new(SquadsOf(around).Concat(all.squads!).DistinctBy(squad => squad.Key)),
            top_points = all.top_points,
            next = Now + ListsHold,
        };
    }

    /// <summary>Where somebody stands in the list; 0 for who is not in it.</summary>
    public int PlaceOf(int account) => ranks.PlaceOf(account) is <= Listed and var place ? place : 0;

    public TopSquadsResponse Squads(Account asking)
    {
        CheckPace(asking);
        folkSquads.Welcome();
        var all = ranks.ListOf(MakeSquads);
        all.next = Now + ListsHold;
        return all;
    }

    void CheckPace(Account asking)
    {
        if (!asking.Lists.Take(uptime()))
            throw new InvalidDataException("too fast");
    }

    int Now => (int)(clock() / 1000);

    TopResponse MakePlayers()
    {
        var top = Places(0, Listed);
        return new()
        {
            top100 = top,
            squads = SquadsOf(top).ToDictionary(),
            top_points = ranks.Captains.Count > Listed ? [.. Samples()] : null,
        };
    }

    TopSquadsResponse MakeSquads()
    {
        var top = squads.Best(ListedSquads);
        return new()
        {
            top500 = [.. top.Select(squad => new TopSquadsResponse.TopData
            {
                squad_id = squad.id,
                place = squad.place,
                old_place = squad.old_place,
                total_fame = squad.total_fame,
                members_count = squad.members_count,
            })],
            squads = top.ToDictionary(squad => $"{squad.id}", squad => new TopSquadInfo
            {
                name = squad.name,
                badge = squad.badge,
                lvl = squad.lvl,
                league_level = squad.GetLeagueLevel(),
            }),
        };
    }

    IEnumerable<KeyValuePair<string, TopSquadInfo>> SquadsOf(IEnumerable<TopResponse.TopData> captains) =>
        from number in captains.Select(one => one.squad_id).Distinct()
        let squad = squads.Find(number)
        where squad != null
        select KeyValuePair.Create($"{number}", new TopSquadInfo
        {
            name = squad.Name,
            badge = SyncData.Badge.Unpack(squad.Badge),
            lvl = 1,
            league_level = squads.LeagueOf(number),
        });

    TopResponse.TopData[] Places(int from, int most)
    {
        var captains = ranks.Captains.Skip(from).Take(most).ToList();
        return [.. store.List($"""
            SELECT wanted.key, a.name, a.level, m.fame, m.place, s.squad FROM json_each($0) wanted JOIN accounts a ON a.id = wanted.value
            LEFT JOIN midnight m ON m.id = a.id
            LEFT JOIN squad_members s ON s.account = a.id AND s.role <> {(int)SquadMemberRole.apprentice} ORDER BY wanted.key
            """, row => Read(row, from + row.GetInt32(0) + 1, captains[row.GetInt32(0)].Fame), Json.Write(captains.Select(one => one.Id).ToList()))];
    }

    // Further down places lie further apart.
    IEnumerable<TopResponse.TopPoint> Samples()
    {
        var captains = ranks.Captains;
        for (var place = Listed; ; place = Math.Min(place * 2, captains.Count))
        {
            yield return new() { place = place, fame = captains[place - 1].Fame };
            if (place == captains.Count)
                yield break;
        }
    }

    static TopResponse.TopData Read(SqliteDataReader row, int place, int fame) => new()
    {
        name = row.GetString(1),
        lvl = row.GetInt32(2),
        fame = fame,
        // Who has come since then has nothing to compare with. Machines work out the arrows from the old Shine.
        old_fame = row.IsDBNull(3) ? fame : row.GetInt32(3),
        place = place,
        old_place = row.IsDBNull(4) ? place : row.GetInt32(4),
        squad_id = row.IsDBNull(5) ? 0 : row.GetInt32(5),
    };
}
