using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Answers the requests that travel through the connection, each by its path.</summary>
sealed class GameRequests(ProtocolCipher cipher, Store store, Batches batches, Names names, PackedContent content)
{
    const int LargestRequest = 8 << 20; // unpacked

    /// <summary>Every request gets an answer: its sender waits without a limit.</summary>
    public void Answer(Session session, int id, string path, byte[] data)
    {
        var reply = new JsonMap { ["id"] = id };
        try
        {
            reply["data"] = path switch
            {
                GamePaths.BATCH => Pack(batches.Run(session, Json.Parse<SyncData.SystemRequest>(Unpack(data)) ?? throw new InvalidDataException("empty request"))),
                GamePaths.CHOOSE_NAME => Pack(names.Choose(session, Json.ParseMap(Unpack(data)).Get("name", ""))),
                GamePaths.SUGGEST_NAME => Pack(new JsonMap { ["name"] = names.Suggest() }),
                _ when path.StartsWith(GamePaths.CONFIGS, StringComparison.Ordinal) && content.Find(path) is { } file => file,
                _ => throw new InvalidDataException("unknown path"),
            };
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            // What the reader says may quote the request.
            reply["error"] = e is JsonException ? "unreadable request" : e.Message;
            wzLog.Warn(this, $"{session.Account!.Name}: request {id} was refused: {reply["error"]}");
        }
        // What was answered must not get lost any more.
        store.WhenSaved(() => session.Send(LinkMessage.Command(LinkCommands.PROXY_REPLY, reply)));
    }

    string Unpack(byte[] data) => GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(data), LargestRequest) ?? throw new InvalidDataException("unreadable request");

    byte[] Pack(object answer) => cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(Json.Write(answer, sparse: true))))!;
}
