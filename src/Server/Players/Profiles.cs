using Vorrak;

namespace Vantorel;

/// <summary>What players may know of each other: a small part of the other's world, under the name or the number that was asked for.</summary>
sealed class Profiles(Accounts accounts, BattleRows battles)
{
    /// <summary>In so many of a player's last battles, a rival is looked for.</summary>
    const int RememberedRivals = 25;

    static readonly string[] Figures = ["wins", "3stars_wins", "max_fame", "fame", "level", "active_deck_id"];

    /// <summary>Answers with 0 where there is nobody, so that nobody waits.</summary>
    public void Tell(CommandCall call)
    {
        var (name, number) = (call.Parameters.Get("user_name", ""), call.Parameters.Get("user_uid", ""));
        var found = name != "" ? accounts.FindNamed(name) : int.TryParse(number, out var id) ? accounts.Find(id) : null;
        var known = found is { IsNamed: true } ? Of(found) : name != "" ? OfRival(call.Account, name) : null;
        (call.Answer.profiles ??= [])[name != "" ? name : number] = known ?? (object)0;
    }

    static JsonMap Of(Account account)
    {
        var world = account.Rules.Model.our_world!;
        var stats = world.Map("user")?.Map("stats") ?? [];
        var deck = $"{stats.Get("active_deck_id", 0)}";
        return new()
        {
            ["user"] = new JsonMap
            {
                ["display_name"] = account.Name,
                ["stats"] = new JsonMap(Figures.Select(figure => KeyValuePair.Create(figure, (object?)stats.Get(figure, 0))))
                {
                    ["last_activity"] = account.Session == null ? account.Seen : account.Rules.ServerTimeSec,
                },
            },
            [GlobalConstants.WorldSections.VorrakTechs] = new JsonMap(
                from card in world.Map(GlobalConstants.WorldSections.VorrakTechs) ?? []
                let record = card.Value as JsonMap ?? []
                select KeyValuePair.Create(card.Key, (object?)Card(record.Get("level", 0), record.Get("count", 0), record.Get("deployed", 0)))),
            [GlobalConstants.WorldSections.VorrakDecks] = new JsonMap { [deck] = world.Map(GlobalConstants.WorldSections.VorrakDecks)?.Map(deck) },
        };
    }

    // The server's own rivals live only in the battles that were fought with them.
    JsonMap? OfRival(Account player, string name)
    {
        foreach (var battle in battles.NewestOf(player.Id, RememberedRivals))
            if (battle.Red == BattleRecord.Bot && Json.Parse<BattleOptions>(battle.Options).red is var rival && rival.name == name)
                return Of(rival, battle.Began);
        return null;
    }

    static JsonMap Of(in PlayerBattleData rival, int met)
    {
        const string Deck = "1";
        var places = DeckStructure.DeckCards.Concat(DeckStructure.DeckHeroic).Zip([.. rival.GetDeck(), .. rival.GetHero()]).ToList();
        return new()
        {
            ["user"] = new JsonMap
            {
                ["display_name"] = rival.name,
                ["stats"] = new JsonMap { ["fame"] = rival.fame, ["level"] = rival.player_lvl, ["active_deck_id"] = 1, ["last_activity"] = met },
            },
            [GlobalConstants.WorldSections.VorrakTechs] =
                new JsonMap(places.Select(place => KeyValuePair.Create($"{place.Second.Code}", (object?)Card(place.Second.Level, 1, 0)))),
            [GlobalConstants.WorldSections.VorrakDecks] = new JsonMap
            {
                [Deck] = new JsonMap(places.Select(place => KeyValuePair.Create(place.First, (object?)place.Second.Code))),
            },
        };
    }

    static JsonMap Card(int level, int count, int deployed) => new() { ["level"] = level, ["count"] = count, ["deployed"] = deployed };
}
