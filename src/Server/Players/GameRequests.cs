using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Answers the requests that travel through the connection: batches of commands, and the question for the world.</summary>
sealed class GameRequests(LocalServer server, Store store, BattleReports reports, Names names, SyncData.SystemResponse.Configs configs)
{
    const int MostCommands = 5_000;
    const int LargestRequest = 8 << 20; // unpacked

    /// <summary>Of the commands whose sender waits for what only a server knows, those that get it here.</summary>
    static readonly HashSet<string> answered = ["scan", "vorrak_rescan", "vorrak_leave_scan", "spectator_leave", "league_squads", "load_replays", "reload_inbox"];

    /// <summary>Every request gets an answer: its sender waits without a limit.</summary>
    public void Answer(Session session, int id, string path, byte[] data)
    {
        var reply = new JsonMap { ["id"] = id };
        try
        {
            var text = GZipHelper.DecompressImmediatelyToString(server.Cipher.Decrypt(data), LargestRequest) ?? throw new InvalidDataException("unreadable request");
            reply["data"] = Pack(path switch
            {
                GamePaths.BATCH => Run(session, Json.Parse<SyncData.SystemRequest>(text) ?? throw new InvalidDataException("empty request")),
                GamePaths.CHOOSE_NAME => names.Choose(session, Json.ParseMap(text).Get("name", "")),
                GamePaths.SUGGEST_NAME => new JsonMap { ["name"] = names.Suggest() },
                _ => throw new InvalidDataException("unknown path"),
            });
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            wzLog.Warn(this, $"{session.Account!.Name}: request {id} was refused: {e.Message}");
            reply["error"] = e is JsonException ? "unreadable request" : e.Message;
        }
        // What was answered must not get lost any more.
        store.WhenSaved(() => session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, reply)));
    }

    byte[] Pack(object answer) => server.Cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(Json.Write(answer, sparse: true))))!;

    SyncData Run(Session session, SyncData.SystemRequest request)
    {
        if (!session.IsOf(request.user_id))
            throw new InvalidDataException("somebody else's request");
        var account = session.Account!;
        var commands = request.actions ?? [];
        if (commands.Count > MostCommands)
            throw new InvalidDataException("too many commands");

        // One that is refused doesn't keep the others from running: the client forgets them all and asks for the world.
        List<SyncData.SystemResponse.Errors> errors = [];
        var hasRun = false;
        foreach (var command in commands)
        {
            try
            {
                if (account.HasRun(command))
                    continue;
                if (Run(session, command) is { } error)
                    errors.Add(new() { code = error });
                hasRun |= account.HasRun(command);
            }
            catch (Exception e)
            {
                // The client would send it for ever if it did not hear what is wrong.
                wzLog.Error(e);
                errors.Add(new() { code = "senseless command" });
            }
        }
        if (hasRun)
            store.Save(account.ToRecord());
        if (request.need_world == 1)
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
                errors = errors.Count == 0 ? null : [.. errors],
                can_change_name = true,
                name_suggestion = request.need_world == 1 ? names.Suggest() : null,
            },
            world = request.need_world == 1 ? account.Rules.Model.our_world : null,
            // There are none yet, but screens wait for the lists.
            league_squads = Asks("league_squads") ? [] : null,
            replays = Asks("load_replays") ? [] : null,
            perf_settings = request.need_world == 1 ? [] : null,
        };

        bool Asks(string name) => commands.Exists(command => command?.GetValueOrDefault("cmd") as string == name);
    }

    string? Run(Session session, JsonMap command)
    {
        var name = command.Get("cmd", "");
        if (name == BattleReports.Command)
            return reports.Settle(session.Account!, command);
        if (!answered.Contains(name) && session.Account!.Rules.Processor.GetActionType(name) == ActionType.server)
            return "not on this server yet";
        if (session.Account!.Run(command) is { } error)
            return error;
        switch (name)
        {
            case "scan" or "vorrak_rescan":
                return server.Battles.Scan(session, server.Now, isAlone: server.PlayerCount == 1);
            case "vorrak_leave_scan":
                server.Battles.StopScan(session);
                return null;
            default:
                return null;
        }
    }
}
