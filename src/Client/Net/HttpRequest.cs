namespace Vantorel;

/// <summary>A request to the game server, whatever way it takes.</summary>
public sealed class HttpRequest(Uri uri, byte[]? post_data, RequestOptions? options = null)
{
    public const string MIME_JSON = "application/json", MIME_OCTET_STREAM = "application/octet-stream";

    static int numbersGiven;

    public Uri uri { get; } = uri;

    /// <summary>What is posted; without it the address is only read.</summary>
    public byte[]? post_data { get; } = post_data;

    public RequestOptions options { get; } = options ?? new();

    /// <summary>Tells it from all other requests of this run.</summary>
    public int request_number { get; } = Interlocked.Increment(ref numbersGiven);

    /// <summary>The server will never answer it otherwise than with the error that came: sending it again is of no use.</summary>
    public bool IsRefused { get; internal set; }

    public string ContentType { get; private set; } = MIME_JSON;

    [Given] public void setContentType(string mime) => ContentType = mime;
}

/// <summary>How a request over the web is waited for. The real-time connection heeds none of it.</summary>
/// <param name="doResponseCallback">Anybody wants to hear the answer.</param>
/// <param name="wrapped_downloader">The request fails when it takes longer than the seconds that follow.</param>
public sealed record RequestOptions(bool doResponseCallback = true, bool wrapped_downloader = false, float wrapped_downloader_wait_time = 10);

/// <summary>A way for requests. The callback is called once: with an error, or with the answer's text.</summary>
public interface IHttpTransport
{
    void sendRest(HttpRequest request, Action<string?, string?> callback);
}
