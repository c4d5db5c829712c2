using System.Net;

namespace Vantorel;

/// <summary>Carries requests over the web as they are.</summary>
/// <param name="post">Brings the answer to the thread that asked.</param>
public class PlainHttpTransport(HttpMessageInvoker web, Action<Action> post) : IHttpTransport
{
    const string Maintenance = "503_error_from_www_headers", TooLate = "500_error_from_client_timeout";

    protected virtual string ContentType => "application/json";

    public void sendRest(HttpRequest request, Action<string?, string?> callback)
    {
        byte[]? body = null;
        if (request.post_data != null && (body = Pack(request.post_data)) == null)
        {
            callback("encrypt_failed", null);
            return;
        }
        _ = Send();

        async Task Send()
        {
            var (error, text) = await Exchange(request.uri, body);
            post(() => callback(error, text));
        }
    }

    protected virtual byte[]? Pack(byte[] body) => body;

    /// <summary>The text of an answer; null when it is damaged.</summary>
    protected virtual string? Unpack(byte[] answer) => System.Text.Encoding.UTF8.GetString(answer);

    async Task<(string?, string?)> Exchange(Uri uri, byte[]? body)
    {
        try
        {
            using var message = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, uri);
            if (body != null)
                message.Content = new ByteArrayContent(body) { Headers = { ContentType = new(ContentType) } };
            using var answer = await web.SendAsync(message, default);
            if (!answer.IsSuccessStatusCode)
                return (answer.StatusCode == HttpStatusCode.ServiceUnavailable ? Maintenance : $"{(int)answer.StatusCode} {answer.ReasonPhrase}", null);
            return Unpack(await answer.Content.ReadAsByteArrayAsync()) is { } text ? (null, text) : ("Response decription error!", null);
        }
        catch (OperationCanceledException)
        {
            return (TooLate, null);
        }
        catch (HttpRequestException e)
        {
            return (e.Message, null);
        }
    }
}

/// <summary>The same, compressed and then enciphered.</summary>
public sealed class ZSecureHttpTransport(HttpMessageInvoker web, Action<Action> post, ProtocolCipher cipher) : PlainHttpTransport(web, post)
{
    protected override string ContentType => "application/octet-stream";

    protected override byte[]? Pack(byte[] body) => cipher.Encrypt(GZipHelper.Compress(body));

    protected override string? Unpack(byte[] answer) => GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(answer));
}
