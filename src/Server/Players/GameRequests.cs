using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Answers the requests that travel through the connection: batches of commands, and the question for the world.</summary>
sealed class GameRequests(LocalServer server, Store store, BattleReports reports, SyncData.SystemResponse.Configs configs)
{
    const int MostCommands = 5_000;
    const int LargestRequest = 8 << 20; // unpacked

    /// <summary>Every request gets an answer: its sender waits without a limit.</summary>
    public void Answer(Session session, int id, string path, byte[] data)
    {
        var reply = new JsonMap { ["id"] = id };
        try
        {
            if (path != GamePaths.BATCH)
                throw new InvalidDataException("unknown path");
            var text = GZipHelper.DecompressImmediatelyToString(server.Cipher.Decrypt(data), LargestRequest) ?? throw new InvalidDataException("unreadable request");
            var request = Json.Parse<SyncData.SystemRequest>(text) ?? throw new InvalidDataException("empty request");
            reply["data"] = Pack(Run(session, request));
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            wzLog.Warn(this, $"{session.Account!.Name}: request {id} was refused: {e.Message}");
            reply["error"] = e is JsonException ? "unreadable request" : e.Message;
        }
        // What was answered must not get lost any more.
        store.WhenSaved(() => session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, reply)));
    }

    byte[] Pack(SyncData answer) => server.Cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(Json.Write(answer, sparse: true))))!;

    SyncData Run(Session session, SyncData.SystemRequest request)
    {
        if (!session.IsOf(request.user_id))
            throw new InvalidDataException("somebody else's request");
        var account = session.Account!;
        var commands = request.actions ?? [];
        if (commands.Count > MostCommands)
            throw new InvalidDataException("too many commands");

        var (error, hasRun) = ("", false);
        foreach (var command in commands)
        {
            try
            {
                if (account.HasRun(command))
                    continue;
                error = Run(session, command) ?? "";
                hasRun |= account.HasRun(command);
            }
            catch (Exception e)
            {
                // The client would send the batch for ever if it did not hear that the command is to blame.
                wzLog.Error(e);
                error = "senseless command";
            }
            // The client ran the rest on a world that the server doesn't have.
            if (error != "")
                break;
        }
        if (hasRun)
            store.Save(account.ToRecord());
        if (request.need_world == 1 && error == "")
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
                errors = error == "" ? null : [new() { code = error }],
            },
            world = request.need_world == 1 ? account.Rules.Model.our_world : null,
            perf_settings = request.need_world == 1 ? [] : null,
        };
    }

    string? Run(Session session, JsonMap command)
    {
        var name = command.Get("cmd", "");
        if (name == BattleReports.Command)
            return reports.Settle(session.Account!, command);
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
