namespace Vantorel;

/// <summary>Fills a store with a harbour full of people, for tests and measurements: nobody may have to wait because so many have come.</summary>
public static class CrowdedHarbour
{
    /// <summary>The squad with the most people.</summary>
    public const int FullSquad = 1;

    /// <summary>The arena whose replays can be seen.</summary>
    public const int Channel = 5;

    const int Bunks = 50, MostShine = 4600;

    /// <summary>So many each of those aboard <see cref="FullSquad"/> has sailed, and shared with the others.</summary>
    const int Evenings = 25, Shared = 6;

    const string Badge = "AgED/81a";

    /// <summary>The secret that opens the account of that number; the first ones are aboard <see cref="FullSquad"/>.</summary>
    public static string IdentifierOf(int captain) => $"captain {captain}";

    /// <param name="folder">Of a server that doesn't run.</param>
    public static void Make(string folder, ContentParts content, int captains = 20_000, int squads = 3_000)
    {
        var config = content.ToConfig();
        using var store = new Store(folder);
        var world = StartingWorld.Make(config, seed: 1, "practised");
        world[GlobalConstants.WorldSections.Online] = new JsonMap { [LibModel.ONLINE_VERSION_KEY] = 1 };
        var (text, chance, now) = (Json.Write(world), new Random(1), (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        for (var i = 1; i <= captains; i++)
        {
            var (name, fame) = ($"Captain{i}", chance.Next(MostShine));
            store.Write("INSERT INTO accounts VALUES ($0, $1, $2, $3, $4, '', $5, $6, 5, 5)",
                i, Accounts.KeyOf(IdentifierOf(i)), name, Names.Fold(name), text, now, fame);
            var squad = i <= Bunks ? FullSquad : 2 + i % (squads - 1);
            var role = i == 1 || i > Bunks && i <= Bunks + squads ? SquadMemberRole.commander : SquadMemberRole.recruit;
            store.Write("INSERT INTO squad_members VALUES ($0, $1, $2, $3)", i, squad, (int)role, now);
            store.Write("INSERT INTO league_sailors VALUES ($0, $1, 0, 0)", i, squad);
            store.Write("INSERT INTO askings VALUES ($0, $1, 150001, 10, 2, $2)", i, squad, i);
        }
        var rows = new SquadRows(store, new(store, () => 0));
        for (var i = 1; i <= squads; i++)
        {
            var id = rows.Make($"Squad {i}", "", SquadType.open, minFame: 0, Badge);
            // Half of them sail, the others would like to.
            if (i % 2 == 0)
                store.Write("INSERT INTO league_squads VALUES ($0, 1, $1, $2, $3, 0, 0, 0, NULL)", id, 1 + i % 6, i / 48, i / 12 % 4);
            else
                store.Write("INSERT INTO league_applications VALUES ($0, $1)", id, now);
        }
        AddEvenings(store, config, rows, content.BattleDigest());
    }

    // All the same one: what counts is how long it takes to show them.
    static void AddEvenings(Store store, Config config, SquadRows squads, string digest)
    {
        var (accounts, rows, lines) = (new Accounts(store, config, new("")), new BattleRows(store, Evenings), new Lines(store));
        var options = new Crews(config, squads).Friendly(accounts.Find(1)!, accounts.Find(2)!, GameModeSettings.UsualMode);
        var referee = new Referee(new(config), options, bots: [ActorSide.b, ActorSide.r]);
        referee.Finish();
        var fought = new BattleRecord(0, SideRecord.OfBot, SideRecord.OfBot, Began: 0, digest, Json.Write(options))
            .End(referee.World, referee.Commands);
        for (var i = 1; i <= Bunks * Evenings; i++)
        {
            var (blue, red) = (1 + i % Bunks, 1 + (i + 1) % Bunks);
            var evening = fought with
            {
                Id = rows.TakeNumber(),
                Channel = Channel,
                Blue = fought.Blue with { Account = blue, Ident = $"blue {i}" },
                Red = fought.Red with { Account = red, Ident = $"red {i}" },
            };
            rows.Save(evening);
            if (i <= Bunks * Shared)
                lines.Add(FullSquad, blue, at: 0, new() { ["tp"] = (int)ChatMessageMode.ShareReplayMessage, ["msg"] = "" }, evening.Id);
        }
    }
}
