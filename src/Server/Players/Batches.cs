namespace Vantorel;

/// <summary>Runs the commands that a client has collected, and tells it what came of them.</summary>
sealed class Batches(LocalServer server, Store store, BattleReports reports, Names names, SyncData.SystemResponse.Configs configs)
{
    const int MostCommands = 5_000;

    /// <summary>Of the commands whose sender waits for what only a server knows, those that get it here.</summary>
    static readonly HashSet<string> answered = ["scan", "vorrak_rescan", "vorrak_leave_scan", "spectator_leave", "league_squads", "load_replays", "reload_inbox"];

    public SyncData Run(Session session, SyncData.SystemRequest request)
    {
        if (!session.IsOf(request.user_id))
            throw new InvalidDataException("somebody else's request");
        var (account, commands, needsWorld) = (session.Account!, request.actions ?? [], request.need_world == 1);
        if (commands.Count > MostCommands)
            throw new InvalidDataException("too many commands");
        var errors = RunAll(session, commands);
        if (needsWorld)
            reports.SettleForgotten(account);
        return new()
        {
            system = new()
            {
                name = account.Name,
                display_name = account.Name,
                download_time = server.Clock(),
                request_num = request.request_num,
                session_id = $"{account.Id}",
                configs = configs,
                errors = errors.Count == 0 ? null : [.. errors.Select(code => new SyncData.SystemResponse.Errors { code = code })],
                can_change_name = true,
                name_suggestion = needsWorld ? names.Suggest() : null,
            },
            world = needsWorld ? account.Rules.Model.our_world : null,
            // There are none yet, but screens wait for the lists.
            league_squads = Asks("league_squads") ? [] : null,
            replays = Asks("load_replays") ? [] : null,
            // The machine's own choices hold; the answer only ends its describing itself.
            perf_settings = needsWorld ? [] : null,
        };

        bool Asks(string name) => commands.Exists(command => command?.GetValueOrDefault("cmd") as string == name);
    }

    // One that is refused doesn't keep the others from running: the client forgets them all and asks for the world.
    List<string> RunAll(Session session, List<JsonMap> commands)
    {
        var account = session.Account!;
        var (errors, before, refused) = (new List<string>(), account.LastCommand, 0);
        foreach (var command in commands)
        {
            var number = command?.GetValueOrDefault(Account.CommandNumber) as int? ?? 0;
            // Answers get lost, so clients send commands again.
            var isNew = number > account.LastCommand;
            var error = number <= 0 ? "senseless command" : isNew ? TryRun(session, command!) : number == account.LastRefused ? "refused before" : null;
            if (error == null)
                continue;
            errors.Add(error);
            if (isNew)
                refused = number;
        }
        if (account.LastCommand == before)
            return errors;
        if (refused > 0 && refused <= account.LastCommand)
            account.LastRefused = refused;
        store.Save(account.ToRecord());
        return errors;
    }

    string? TryRun(Session session, JsonMap command)
    {
        try
        {
            return Run(session, command);
        }
        catch (Exception e)
        {
            // The client would send it for ever if it did not hear what is wrong.
            wzLog.Error(e);
            return "senseless command";
        }
    }

    string? Run(Session session, JsonMap command)
    {
        var (account, name) = (session.Account!, command.Get("cmd", ""));
        if (name == BattleReports.Command)
            return reports.Settle(account, command);
        if (!answered.Contains(name) && account.Rules.Processor.GetActionType(name) == ActionType.server)
            return "not on this server yet";
        if (account.Run(command) is { } error)
            return error;
        if (name == "vorrak_leave_scan")
            server.Battles.StopScan(session);
        return name is "scan" or "vorrak_rescan" ? server.Battles.Scan(session, server.Now, isAlone: server.PlayerCount == 1) : null;
    }
}
