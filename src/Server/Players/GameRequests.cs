using System.Collections;
using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Answers the requests that travel through the connection, each by its path.</summary>
sealed class GameRequests(ProtocolCipher cipher, Store store, Batches batches, Names names, StorePurchases purchases, Replays replays,
    Rankings rankings, SupportPosts letters, Tallies tallies, SocialLogins logins, SharedLinks links, Acquaintances acquaintances,
    PracticeVoice? voice, Backroom quickWork)
{
    /// <summary>In characters. The list of somebody's battles has no more.</summary>
    const int LargeAnswer = 256 << 10;

    /// <summary>
    /// Every request gets an answer: its sender waits without a limit. After each step others may have their turn. One that gives a task goes on when that
    /// is done.
    /// </summary>
    public IEnumerable Answer(Session session, ReadRequest request)
    {
        if (request.Path.StartsWith(GamePaths.MAINTENANCE, StringComparison.Ordinal))
            Send(session, request.Id, "", LinkCommands.TRY_LATER);
        else if (request.Body is CommandBatch batch)
            foreach (var step in Run(session, request.Id, batch))
                yield return step;
        else if (request.Body is byte[] file)
            session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, new() { ["id"] = request.Id, ["data"] = file }));
        else
        {
            var answer = Find(session, request);
            yield return answer;
            if (answer.Exception?.InnerException is (InvalidDataException or JsonException) and var fault)
                Refuse(session, request.Id, fault is InvalidDataException ? fault.Message : "a value of the wrong kind");
            else
                Reply(session, request.Id, answer.GetAwaiter().GetResult());
        }
    }

    IEnumerable Run(Session session, int id, CommandBatch batch)
    {
        // While nothing can be saved, commands are better not done than done and forgotten.
        if (batch.Count > 0 && store.Trouble != null)
            Send(session, id, "", LinkCommands.TRY_LATER);
        else if (Batches.FaultOf(session, batch) is { } fault)
            Refuse(session, id, fault);
        else
        {
            tallies.KeepStats(session.Account!, batch.Stats);
            var answer = new SyncData();
            foreach (var step in batches.Run(session, batch, answer))
                yield return step;
            Reply(session, id, Json.Write(answer, sparse: true));
        }
    }

    // All but what is awaited happens at once, on the server's thread.
    async Task<string> Find(Session session, ReadRequest request)
    {
        var account = session.Account!;
        return request.Path switch
        {
            GamePaths.SUPPORT when request.Body is string letter => Json.Write(await Task.Run(() => letters.Keep(account.Id, letter))),
            GamePaths.REPLAY_CHANNEL when request.Body is int channel => await replays.Channel(account, channel),
            _ => Json.Write((object)(request.Path switch
            {
                GamePaths.CHOOSE_NAME when request.Body is string name => names.Choose(session, name),
                GamePaths.SUGGEST_NAME => new JsonMap { ["name"] = names.Suggest() },
                GamePaths.BIND_FRIENDS when request.Body is JsonMap friends => new JsonMap
                {
                    ["records"] = logins.FriendsOf(account, friends),
                    ["favorite_squads"] = acquaintances.FavouriteSquadsOf(account),
                },
                GamePaths.SOCIAL_STATUS when request.Body is JsonMap status => logins.Tell(session, status),
                GamePaths.PRACTICE when request.Body is JsonMap question => logins.Ask(session, question),
                GamePaths.CREATE_LINK when request.Body is JsonMap link => links.Make(account, link),
                GamePaths.LINK_DATA when request.Body is JsonMap link => links.Find(link),
                GamePaths.STORE_PRICES => purchases.Prices(),
                GamePaths.PARTNER_GAME when request.Body is string game => PartnerGames.StatusOf(game),
                GamePaths.TOP_PLAYERS => rankings.Players(account),
                GamePaths.TOP_SQUADS => rankings.Squads(account),
                GamePaths.SPEECH when voice != null && request.Body is JsonMap line => voice.Speak(line),
                GamePaths.STATS when request.Body is List<string> stats => tallies.KeepStats(account, stats),
                GamePaths.TELEMETRY when request.Body is List<string> events => tallies.KeepTelemetry(account, events),
                GamePaths.DOWNLOAD_STATE when request.Body is List<string> state => tallies.KeepDownload(account, state),
                _ => throw request.Body as Exception ?? new InvalidDataException("unknown path"),
            })),
        };
    }

    public void Refuse(Session session, int id, string error)
    {
        wzLog.Warn(this, $"{session.Account!.Name}: request {id} was refused: {error}");
        Reply(session, id, error: error);
    }

    /// <summary>A fault of the server is an answer too: without one, the client would ask for ever.</summary>
    public void Fail(Session session, int id, Exception fault)
    {
        if (fault.TellsOfStore())
        {
            // Which has told the log.
            Send(session, id, "", LinkCommands.TRY_LATER);
            return;
        }
        wzLog.Error(fault);
        Refuse(session, id, "the server failed");
    }

    // What was answered must not get lost any more, so it waits for the disk. Packing is not the server's thread's work either, and while a large answer is
    // packed, the small ones go ahead.
    void Reply(Session session, int id, string text = "", string? error = null) => store.WhenSaved(isSaved =>
    {
        if (text.Length <= LargeAnswer)
            SendAnswer();
        else
            _ = quickWork.Do(session.Account!, SendAnswer);

        void SendAnswer() => Send(session, id, text, error ?? (isSaved ? null : LinkCommands.TRY_LATER));
    });

    void Send(Session session, int id, string text, string? error)
    {
        var reply = new JsonMap { ["id"] = id };
        if (error == null)
            reply["data"] = cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)));
        else
            (reply["error"], reply["final"]) = (error, error != LinkCommands.TRY_LATER);
        session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, reply));
    }
}
