using System.Collections;
using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Answers the requests that travel through the connection, each by its path.</summary>
sealed class GameRequests(ProtocolCipher cipher, Store store, Batches batches, Names names, StorePurchases purchases, Replays replays,
    Rankings rankings, PackedContent content, SupportPosts letters, Tallies tallies, SocialLogins logins, SharedLinks links,
    Acquaintances acquaintances, PracticeVoice? voice)
{
    const int LargestRequest = 4 << 20; // unpacked

    /// <summary>Maps and lists of a request: empty ones take a hundred times their text in memory.</summary>
    const int MostParts = 100_000;

    /// <summary>Commas: numbers, too, take many times their text.</summary>
    const int MostValues = 500_000;

    /// <summary>
    /// A request as it lies ready for the server's thread. Unpacking a large one takes longer than running it, so its own connection does that.
    /// </summary>
    /// <param name="Body">What was asked; for a request that can't be read, the reason.</param>
    public sealed record Prepared(int Id, string Path, object? Body);

    /// <summary>May run on any thread.</summary>
    public Prepared Prepare(JsonMap values)
    {
        var (id, path) = (values.Get("id", 0), values.Get("path", ""));
        try
        {
            var data = values.Get("data", Array.Empty<byte>());
            return new(id, path, path switch
            {
                GamePaths.BATCH => Json.Parse<SyncData.SystemRequest>(Unpack(data)) ?? throw new InvalidDataException("empty request"),
                GamePaths.CHOOSE_NAME => Json.ParseMap(Unpack(data)).Get<string?>("name", null) ?? "",
                GamePaths.PARTNER_GAME => Json.ParseMap(Unpack(data)).Get("game", ""),
                GamePaths.SUPPORT or GamePaths.STATS or GamePaths.DOWNLOAD_STATE or GamePaths.SOCIAL_STATUS or GamePaths.PRACTICE
                    or GamePaths.BIND_FRIENDS or GamePaths.CREATE_LINK or GamePaths.LINK_DATA or GamePaths.SPEECH => Json.ParseMap(Unpack(data)),
                GamePaths.TELEMETRY => Json.Parse(Unpack(data)) as List<object?>,
                GamePaths.REPLAY_CHANNEL => Json.ParseMap(Unpack(data)).Get("arena", 0),
                _ => FileBehind(path),
            });
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            // What the reader says may quote the request.
            return new(id, "", new InvalidDataException(e is InvalidDataException ? e.Message : "unreadable request"));
        }
    }

    /// <summary>Every request gets an answer: its sender waits without a limit. After each step others may have their turn.</summary>
    public IEnumerable Answer(Session session, Prepared request)
    {
        if (request.Path.StartsWith(GamePaths.MAINTENANCE, StringComparison.Ordinal))
        {
            Send(session, request.Id, "", LinkCommands.TRY_LATER);
            yield break;
        }
        if (request.Body is SyncData.SystemRequest batch)
        {
            // While nothing can be saved, commands are better not done than done and forgotten.
            if (batch.actions is { Count: > 0 } && store.Trouble != null)
                Send(session, request.Id, "", LinkCommands.TRY_LATER);
            else if (Batches.FaultOf(session, batch) is { } fault)
                Refuse(session, request.Id, fault);
            else
            {
                tallies.Keep(session.Account!, batch.stats ?? []);
                var answer = new SyncData();
                foreach (var step in batches.Run(session, batch, answer))
                    yield return step;
                Reply(session, request.Id, Json.Write(answer, sparse: true));
            }
            yield break;
        }
        try
        {
            if (request.Body is byte[] file)
                session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, new() { ["id"] = request.Id, ["data"] = file }));
            else
                Reply(session, request.Id, Json.Write((object)(request.Path switch
                {
                    GamePaths.CHOOSE_NAME => names.Choose(session, (string)request.Body!),
                    GamePaths.SUGGEST_NAME => new JsonMap { ["name"] = names.Suggest() },
                    GamePaths.BIND_FRIENDS => new JsonMap
                    {
                        ["records"] = logins.FriendsOf(session.Account!, (JsonMap)request.Body!),
                        ["favorite_squads"] = acquaintances.FavouriteSquadsOf(session.Account!),
                    },
                    GamePaths.SOCIAL_STATUS => logins.Tell(session, (JsonMap)request.Body!),
                    GamePaths.PRACTICE => logins.Ask(session, (JsonMap)request.Body!),
                    GamePaths.CREATE_LINK => links.Make(session.Account!, (JsonMap)request.Body!),
                    GamePaths.LINK_DATA => links.Find((JsonMap)request.Body!),
                    GamePaths.STORE_PRICES => purchases.Prices(),
                    GamePaths.PARTNER_GAME => PartnerGames.StatusOf((string)request.Body!),
                    GamePaths.TOP_PLAYERS => rankings.Players(session.Account!),
                    GamePaths.TOP_SQUADS => rankings.Squads(session.Account!),
                    GamePaths.SPEECH when voice != null => voice.Speak((JsonMap)request.Body!),
                    GamePaths.SUPPORT => letters.Keep(session.Account!, (JsonMap)request.Body!),
                    GamePaths.STATS => tallies.KeepUrgent(session.Account!, (JsonMap)request.Body!),
                    GamePaths.TELEMETRY when request.Body is List<object?> events => tallies.KeepTelemetry(session.Account!, events),
                    GamePaths.DOWNLOAD_STATE => tallies.KeepDownload(session.Account!, (JsonMap)request.Body!),
                    GamePaths.REPLAY_CHANNEL => replays.Channel((int)request.Body!),
                    _ => throw request.Body as Exception ?? new InvalidDataException("unknown path"),
                })));
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            Refuse(session, request.Id, e is InvalidDataException ? e.Message : "a value of the wrong kind");
        }
    }

    byte[]? FileBehind(string path) =>
        path.StartsWith(GamePaths.CONFIGS, StringComparison.Ordinal) ? content.Find(path)
        : path.StartsWith(GamePaths.BUNDLES, StringComparison.Ordinal) ? Archives.Find(path)
        : null;

    public void Refuse(Session session, int id, string error)
    {
        wzLog.Warn(this, $"{session.Account!.Name}: request {id} was refused: {error}");
        Reply(session, id, error: error);
    }

    // What was answered must not get lost any more, so it waits for the disk. Packing is not the server's thread's work either.
    void Reply(Session session, int id, string text = "", string? error = null) =>
        store.WhenSaved(isSaved => Send(session, id, text, error ?? (isSaved ? null : LinkCommands.TRY_LATER)));

    void Send(Session session, int id, string text, string? error)
    {
        var reply = new JsonMap { ["id"] = id };
        if (error == null)
            reply["data"] = cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)));
        else
            (reply["error"], reply["final"]) = (error, error != LinkCommands.TRY_LATER);
        session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, reply));
    }

    string Unpack(byte[] data) =>
        GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(data), LargestRequest) is { } text
            && text.AsSpan().Count('{') + text.AsSpan().Count('[') <= MostParts && text.AsSpan().Count(',') <= MostValues
            ? text
            : throw new InvalidDataException("unreadable request");
}
