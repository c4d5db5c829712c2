namespace Vantorel;

/// <summary>A request to the game server, whatever way it takes.</summary>
public sealed class HttpRequest(Uri uri, byte[]? post_data)
{
    static int numbersGiven;

    public Uri uri { get; } = uri;

    /// <summary>What is posted; without it the address is only read.</summary>
    public byte[]? post_data { get; } = post_data;

    /// <summary>Tells it from all other requests of this run.</summary>
    public int request_number { get; } = Interlocked.Increment(ref numbersGiven);
}

/// <summary>A way for requests. The callback is called once: with an error, or with the answer's text.</summary>
public interface IHttpTransport
{
    void sendRest(HttpRequest request, Action<string?, string?> callback);
}
