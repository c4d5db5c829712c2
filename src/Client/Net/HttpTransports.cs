/*
 * Sends a request over HTTP and turns what comes back into a pair, an error or a text, so that the
 * usual web failures reach the caller as words and not as exceptions. sendRest packs the body,
 * Exchange makes the trip and judges the answer, and post brings the result to the asking thread.
 * ZSecureHttpTransport replaces only the content type, the packing and the unpacking, so time
 * limits and error texts are the same for both classes.
 */
using System.Net;

namespace Vantorel;

/// <summary>Carries requests over the web as they are.</summary>
/// <param name="post">Brings the answer to the thread that asked.</param>
public class PlainHttpTransport(HttpMessageInvoker web, Action<Action> post) : IHttpTransport
{
    public const string TooLate = GlobalConstants.Error500FromWrapperTimeout;

    const string Maintenance = GlobalConstants.Error503FromWWWHeaders;

    public void sendRest(HttpRequest request, Action<string?, string?> callback)
    {
        byte[]? body = null;
        // Null post_data leaves body null, from which Exchange makes a GET. Only a null from Pack
        // ends here, and the callback then runs before sendRest returns, whatever
        // doResponseCallback says.
        if (request.post_data != null && (body = Pack(request.post_data)) == null)
        {
            callback("encrypt_failed", null);
            return;
        }
        _ = Send();

        async Task Send()
        {
            var (error, text) = await Exchange(request, body);
            if (request.options.doResponseCallback)
                post(() => callback(error, text));
        }
    }

    protected virtual string ContentTypeOf(HttpRequest request) => request.ContentType;

    protected virtual byte[]? Pack(byte[] body) => body;

    /// <summary>The text of an answer; null when it is damaged.</summary>
    protected virtual string? Unpack(byte[] answer) => System.Text.Encoding.UTF8.GetString(answer);

    async Task<(string?, string?)> Exchange(HttpRequest request, byte[]? body)
    {
        var options = request.options;
        // One limit covers both sending and reading: with wrapped_downloader and the default 10,
        // an answer still arriving after ten seconds ends as TooLate.
        using var patience = new CancellationTokenSource(
            options.wrapped_downloader ? TimeSpan.FromSeconds(options.wrapped_downloader_wait_time) : Timeout.InfiniteTimeSpan);
        try
        {
            using var message = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, request.uri);
            if (body != null)
                message.Content = new ByteArrayContent(body) { Headers = { ContentType = new(ContentTypeOf(request)) } };
            using var answer = await web.SendAsync(message, patience.Token);
            if (!answer.IsSuccessStatusCode)
                return (answer.StatusCode == HttpStatusCode.ServiceUnavailable ? Maintenance : $"{(int)answer.StatusCode} {answer.ReasonPhrase}", null);
            return Unpack(await answer.Content.ReadAsByteArrayAsync(patience.Token)) is { } text
                ? (null, text) : (GlobalConstants.ResponseDecriptionError, null);
        }
        catch (OperationCanceledException)
        {
            return (TooLate, null);
        }
        catch (Exception e) when (e is HttpRequestException or IOException or NotSupportedException or FormatException)
        {
            return (e.Message, null);
        }
    }
}

/// <summary>The same, compressed and then enciphered.</summary>
[Given]
public sealed class ZSecureHttpTransport(HttpMessageInvoker web, Action<Action> post, ProtocolCipher cipher) : PlainHttpTransport(web, post)
{
    protected override string ContentTypeOf(HttpRequest request) => HttpRequest.MIME_OCTET_STREAM;

    /// <summary>
    /// Unpack must undo these steps in reverse. Compression comes first because enciphered bytes
    /// hardly shrink.
    /// </summary>
    protected override byte[]? Pack(byte[] body) => cipher.Encrypt(GZipHelper.Compress(body));

    protected override string? Unpack(byte[] answer) => GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(answer));
}
