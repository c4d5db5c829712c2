using System.Globalization;

namespace Vantorel;

/// <summary>
/// The folk's own squads (config/rules/harbour.json), and what the folk do at doors. They give the same commands as people, under the same rules.
/// </summary>
sealed class FolkSquads(HarbourFolk folk, Accounts accounts, Config config, Store store, SquadRows rows, Squads squads, Func<long> clock)
{
    const int SecondsAtDoor = 5, SecondsOfPatience = 3 * DateTimeUtils.SecondsOfDay;

    bool areThere;
    double next;

    /// <summary>Founds their squads when somebody looks at squads for the first time. Never within a command, which may be taken back.</summary>
    public void Welcome()
    {
        if (areThere)
            return;
        foreach (var papers in (config.Value<List<object?>>("folk_squads") ?? []).Cast<JsonMap>())
        {
            var name = papers.Get("Name", "");
            if (rows.IsTaken(name))
                continue;
            var door = Enum.Parse<SquadType>(papers.Get("Door", ""));
            var squad = rows.Make(name, description: "", door, papers.Get("Shine", 0), papers.Get("Badge", ""));
            foreach (var (arena, hat) in papers.Map("Members")!)
                rows.Seat(folk.Of(int.Parse(arena, CultureInfo.InvariantCulture)).Id, squad, Enum.Parse<SquadMemberRole>((string)hat!), Now);
        }
        areThere = true;
    }

    /// <summary>The squad in which one of them sails; null for those who belong to none.</summary>
    public SyncData.SquadBasicInfo? Of(Account one)
    {
        Welcome();
        return rows.OfMember(one.Id);
    }

    /// <summary>Once a second the folk look who is at the door, and whether somebody needs company.</summary>
    public void Step(double uptime)
    {
        if (uptime < next)
            return;
        next = uptime + 1;
        foreach (var tired in rows.WaitingSince(Now - SecondsOfPatience))
            if (accounts.Find(tired.Account) is { } one)
                Run(one, [], squads.Leave);
            else
                rows.Unseat(tired.Account);
        foreach (var door in rows.WaitingSince(Now - SecondsAtDoor).GroupBy(seat => seat.Squad))
            if (rows.SeatsOf(door.Key).Find(seat => seat is { Role: SquadMemberRole.commander, IsPerson: false }) is { } seat
                && accounts.Find(seat.Account) is { } skipper)
                Run(skipper, new() { ["uids"] = door.Select(seat => accounts.NameOf(seat.Account)).ToList<object?>() }, squads.LetIn);
        KeepCompany();
    }

    int Now => (int)(clock() / 1000);

    // Those without a squad go together to the oldest one in which a person sits alone.
    void KeepCompany()
    {
        if (Enumerable.Range(0, folk.Count).All(HasSquad) || rows.OfOnePerson() is not { Count: > 0 } lonely)
            return;
        Welcome();
        for (var arena = 0; arena < folk.Count; arena++)
        {
            if (HasSquad(arena))
                continue;
            var one = folk.Of(arena);
            if (lonely.Find(squad => squad.Type != SquadType.closed && squad.MinFame <= one.Fame && !rows.IsTurnedAway(one.Id, squad.Id, Now)) is { } squad)
                Run(one, new() { ["squad_id"] = squad.Id }, squad.Type == SquadType.open ? squads.Join : squads.Knock);
        }

        bool HasSquad(int arena) => rows.SeatOf(HarbourFolk.NumberOf(arena)) != null;
    }

    void Run(Account one, JsonMap parameters, Func<CommandCall, Refusal?> command) => CommandCall.Run(store, one, parameters, command);
}
