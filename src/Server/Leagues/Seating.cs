namespace Vantorel;

/// <summary>A squad at the end of a season.</summary>
/// <param name="IsFolk">The harbour folk's own, which never rest.</param>
/// <param name="HasPeople">Somebody aboard is a person.</param>
sealed record SeatedSquad(int Id, int Level, int Table, int Place, int Points, bool IsFolk, bool HasPeople);

/// <summary>Who sails where: it judges a season, and deals the squads of the next one to their tables.</summary>
static class Seating
{
    /// <summary>The league in which a squad sails next; 0 for a season off.</summary>
    /// <param name="atTable">How many squads its table had.</param>
    public static int LevelAfter(SeatedSquad squad, int atTable, LeagueRules rules) =>
        squad is { Points: 0, IsFolk: false } ? 0
        : squad.Place <= rules.Up ? Math.Max(1, squad.Level - 1)
        : atTable >= rules.Size && squad.Place > rules.Size - rules.Up ? Math.Min(rules.Levels, squad.Level + 1)
        : squad.Level;

    /// <summary>Those with the most Shine share a table. Squads of bots alone then fill the highest tables at which there are people and room.</summary>
    /// <param name="sailing">Squads with people, by their league and Shine.</param>
    /// <returns>The squads of each table, by its league and number.</returns>
    public static SortedDictionary<(int Level, int Table), List<int>> Deal(
        IEnumerable<(int Id, int Level, int Shine)> sailing, IEnumerable<int> bots, LeagueRules rules)
    {
        var tables = new SortedDictionary<(int Level, int Table), List<int>>();
        foreach (var league in sailing.GroupBy(squad => squad.Level))
            foreach (var (i, table) in league.OrderByDescending(squad => squad.Shine).ThenBy(squad => squad.Id).Chunk(rules.Size).Index())
                tables[(league.Key, i + 1)] = [.. table.Select(squad => squad.Id)];
        foreach (var squad in bots)
        {
            // Where no people are left to meet, they sit in the last league among themselves.
            var seat = tables.FirstOrDefault(table => table.Value.Count < rules.Size).Value;
            if (seat == null)
                tables[(rules.Levels, 1 + tables.Keys.Count(table => table.Level == rules.Levels))] = seat = [];
            seat.Add(squad);
        }
        return tables;
    }

    /// <summary>Who may join of those who have asked, and the Shine that it takes.</summary>
    /// <param name="applicants">The earliest first.</param>
    public static (List<int> Joining, int Needed) Admit(IReadOnlyList<(int Id, int Shine)> applicants, LeagueRules rules)
    {
        var best = applicants.OrderByDescending(squad => squad.Shine).Take(rules.Newcomers).ToList();
        return ([.. best.Select(squad => squad.Id)], best.Count < rules.Newcomers ? 0 : best[^1].Shine);
    }
}
