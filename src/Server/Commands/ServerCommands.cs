namespace Vantorel;

/// <summary>All commands for which the rules alone don't suffice.</summary>
static class ServerCommands
{
    const int ListedReplays = 25;

    public static Dictionary<string, ServerCommand> Make(LocalServer server, BattleReports reports, StorePurchases purchases, Profiles profiles)
    {
        // Deck and levels come from the server's own copy of the world: what the client says of them doesn't count.
        var scan = new ServerCommand
        {
            Do = call => BattleRooms.Check(call.Session, server.Now),
            Then = call => server.Battles.Scan(call.Session, server.Now),
        };
        return new()
        {
            ["scan"] = scan,
            ["vorrak_rescan"] = scan,
            ["vorrak_leave_scan"] = new() { Then = call => server.Battles.LeaveScan(call.Session, server.Now) },
            ["spectator_leave"] = new() { Then = call => server.Battles.LeaveScan(call.Session, server.Now) },

            [BattleReports.Command] = new() { Parameters = BattleReports.Parameters, Do = reports.Check },

            [StorePurchases.Command] = purchases.ToCommand(),

            ["get_profile"] = new() { Parameters = new() { ["user_name"] = "text", ["user_uid"] = "text" }, Tell = profiles.Tell },

            // Screens wait for these lists.
            ["load_replays"] = new() { Tell = call => call.Answer.replays = [.. reports.NewestOf(call.Account, ListedReplays)] },
            ["league_squads"] = new() { Tell = call => call.Answer.league_squads = [] },
            ["reload_inbox"] = new(),
        };
    }
}
