/*
 * Sends requests as messages over a connection that is shared, and finds the answer to each by its
 * request number. sendRest and Download both go through Exchange, which listens for replies and
 * for a disconnect until one of them settles the request. sendRest deciphers and unpacks the reply
 * through Read, while Download hands on the bytes as they came.
 */
namespace Vantorel;

/// <summary>Carries requests through the real-time connection: compressed, then enciphered.</summary>
public sealed class HttpViaSmartfoxTransport(SmartFoxManager connection, ProtocolCipher cipher) : IHttpTransport
{
    /// <summary>The error of requests that the game itself has abandoned, to end or to begin anew.</summary>
    public const string Left = "sf_left";

    public void sendRest(HttpRequest request, Action<string?, string?> callback)
    {
        // A request without post_data travels with an empty body that is not enciphered, so null
        // here means only that packing failed.
        if ((request.post_data == null ? [] : cipher.Encrypt(GZipHelper.Compress(request.post_data))) is not { } body)
        {
            callback("encrypt_failed", null);
            return;
        }
        Exchange(request, body, reply =>
        {
            var (error, text) = Read(reply);
            callback(error, text);
        });
    }

    /// <summary>A file that the server has named, as it is served. Of the address only the path counts.</summary>
    public Task<byte[]> Download(string address)
    {
        var file = new TaskCompletionSource<byte[]>();
        Exchange(new HttpRequest(new Uri(address), null), [], reply =>
        {
            // A final refusal becomes FileNotFoundException, which is itself an IOException:
            // whoever wants to retry only the other failures must catch it first.
            if (string.IsNullOrEmpty(reply.error))
                file.SetResult(reply.data ?? []);
            else
                file.SetException(reply.final ? new FileNotFoundException(reply.error) : new IOException(reply.error));
        });
        return file.Task;
    }

    void Exchange(HttpRequest request, byte[] body, Action<GenericProxyReply> callback)
    {
        if (!connection.SfStateMachingInOkState)
        {
            callback(new() { error = "sf_is_not_connected" });
            return;
        }
        // Listening starts before the request leaves, so that no reply can slip by in between.
        var answers = new Subscriptions();
        answers.Add(connection.onGenericProxyReply, Answer);
        answers.Add(connection.onDisconnect, Lose);
        connection.ProxyToGameServer(request.request_number, body, request.uri.AbsolutePath);

        // Everybody who waits hears every answer.
        void Answer(GenericProxyReply reply)
        {
            if (reply.id != request.request_number)
                return;
            // Both subscriptions end before the callback runs, so a later disconnect cannot answer
            // the request a second time. IsRefused is set before it too, so that the callback can
            // already read it.
            answers.Dispose();
            request.IsRefused = reply.final;
            callback(reply);
        }

        void Lose()
        {
            var error = connection.IsLeaving ? Left : "sf_disconnected";
            Network.Complain(nameof(HttpViaSmartfoxTransport),
                $"The connection was lost during request {request.request_number} to {request.uri.AbsolutePath}: ", error);
            // The reply made here bears the request's own number, or Answer would ignore it.
            Answer(new() { id = request.request_number, error = error });
        }
    }

    (string?, string?) Read(in GenericProxyReply reply) =>
        !string.IsNullOrEmpty(reply.error) ? (reply.error, null)
        : cipher.Decrypt(reply.data) is not { } packed ? ("decrypt_failed", null)
        : GZipHelper.DecompressImmediatelyToString(packed) is { } text ? (null, text)
        : ("decompress_failed", null);
}
