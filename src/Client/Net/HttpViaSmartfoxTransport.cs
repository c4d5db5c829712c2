namespace Vantorel;

/// <summary>Carries requests through the real-time connection: compressed, then enciphered.</summary>
public sealed class HttpViaSmartfoxTransport(SmartFoxManager connection, ProtocolCipher cipher) : IHttpTransport
{
    public void sendRest(HttpRequest request, Action<string?, string?> callback)
    {
        if (!connection.SfStateMachingInOkState)
        {
            callback("sf_is_not_connected", null);
            return;
        }
        if (cipher.Encrypt(GZipHelper.Compress(request.post_data)) is not { } body)
        {
            callback("encrypt_failed", null);
            return;
        }
        connection.onGenericProxyReply += Answer;
        connection.onDisconnect += Lose;
        connection.ProxyToGameServer(request.request_number, body, request.uri.AbsolutePath);

        // Everybody who waits hears every answer.
        void Answer(GenericProxyReply reply)
        {
            if (reply.id != request.request_number)
                return;
            Forget();
            var (error, text) = Read(reply);
            callback(error, text);
        }

        void Lose()
        {
            wzLog.Error(this, $"The connection was lost during request {request.request_number} to {request.uri.AbsolutePath}");
            Forget();
            callback("sf_disconnected", null);
        }

        void Forget()
        {
            connection.onGenericProxyReply -= Answer;
            connection.onDisconnect -= Lose;
        }
    }

    (string?, string?) Read(in GenericProxyReply reply) =>
        !string.IsNullOrEmpty(reply.error) ? (reply.error, null)
        : cipher.Decrypt(reply.data) is not { } packed ? ("decrypt_failed", null)
        : GZipHelper.DecompressImmediatelyToString(packed) is { } text ? (null, text)
        : ("decompress_failed", null);
}
