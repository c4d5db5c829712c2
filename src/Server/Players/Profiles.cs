namespace Vantorel;

/// <summary>What players may know of each other: a small part of the other's world, under the name or the number that was asked for.</summary>
sealed class Profiles(Accounts accounts, SquadRows squads)
{
    /// <summary>One answer with thousands would take long to write, while all others wait.</summary>
    const int MostAtOnce = 100;

    static readonly Refusal TooMany = new("too many at once", InGoodFaith: true);

    static readonly string[] Figures = ["wins", "3stars_wins", "max_fame", "fame", "level", "active_deck_id"];

    /// <summary>Answers with 0 where there is nobody, so that nobody waits.</summary>
    public void Tell(CommandCall call)
    {
        if (call.Answer.profiles?.Count >= MostAtOnce)
        {
            call.Complaint = TooMany;
            return;
        }
        var (name, number) = (call.Parameters.Get("user_name", ""), call.Parameters.Get("user_uid", ""));
        var found = name != "" ? accounts.FindNamed(name) : int.TryParse(number, out var id) ? accounts.Find(id) : null;
        (call.Answer.profiles ??= [])[name != "" ? name : number] = found is { IsNamed: true } ? Of(found) : 0;
    }

    JsonMap Of(Account account)
    {
        var world = account.Rules.Model.our_world!;
        var stats = world.Map("user")?.Map("stats") ?? [];
        // The harbour's own folk are always on deck.
        var isHere = account.Session != null || account.Id < 0;
        var deck = $"{stats.Get("active_deck_id", 0)}";
        return new()
        {
            ["user"] = new JsonMap
            {
                ["display_name"] = account.Name,
                ["stats"] = new JsonMap(Figures.Select(figure => KeyValuePair.Create(figure, (object?)stats.Get(figure, 0))))
                {
                    ["last_activity"] = isHere ? account.Rules.ServerTimeSec : account.Seen,
                },
            },
            [GlobalConstants.WorldSections.VorrakTechs] = new JsonMap(
                from card in world.Map(GlobalConstants.WorldSections.VorrakTechs) ?? []
                let record = card.Value as JsonMap ?? []
                select KeyValuePair.Create(card.Key, (object?)Card(record.Get("level", 0), record.Get("count", 0), record.Get("deployed", 0)))),
            ["squad"] = squads.OfMember(account.Id) is { } squad ? Json.Parse(Json.Write(squad, sparse: true)) : null,
            [GlobalConstants.WorldSections.VorrakDecks] = new JsonMap { [deck] = world.Map(GlobalConstants.WorldSections.VorrakDecks)?.Map(deck) },
        };
    }

    static JsonMap Card(int level, int count, int deployed) => new() { ["level"] = level, ["count"] = count, ["deployed"] = deployed };
}
