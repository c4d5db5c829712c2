using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks the server for links, and for what lies behind them. Both travel through the game's own connection.</summary>
public sealed class Shorter(string game, string platform, string query, string info)
{
    /// <summary>Seconds after which nobody waits any longer. Without a connection an answer may never come.</summary>
    const float Patience = 10;

    /// <summary>The error when the server can't be reached.</summary>
    public const string NoAnswer = "no answer";

    const string UnknownDomain = "unknown_domain", Unreadable = "desirialization_error";

    /// <summary>The link; empty while there is none.</summary>
    public string CurrentUrl { get; private set; } = "";

    public IEnumerator<Wait?> CreateLink()
    {
        string? error = null, text = null;
        var body = Json.Write(new JsonMap { ["query"] = query, ["game"] = game, ["platform"] = platform, ["info"] = info });
        yield return Wait.For(Ask(GamePaths.CREATE_LINK, body, (e, t) => (error, text) = (e, t)));
        if (error != null)
            wzLog.Warn("Error while getting short url", error);
        else if (Json.TryRead<CreateLinkResponse>(text) is not { } answer)
            wzLog.Error(this, "The answer to a request for a link is unreadable");
        else if (answer.short_url is { Length: > 0 } url)
            CurrentUrl = url;
        else
            wzLog.Warn(this, $"The server has made no link: {answer.error}");
    }

    /// <summary>Looks up a link that somebody has opened.</summary>
    /// <param name="callback">Called once: with an error, or with what lies behind the link.</param>
    public static IEnumerator<Wait?> RequestLinkData(string link, Action<string?, LinkDataResponse?> callback)
    {
        if (GameLink.CodeIn(link) is not { } code)
        {
            callback(UnknownDomain, null);
            yield break;
        }
        string? error = null, text = null;
        yield return Wait.For(Ask(GamePaths.LINK_DATA, Json.Write(new JsonMap { ["code"] = code }), (e, t) => (error, text) = (e, t)));
        var data = error == null ? Json.TryRead<LinkDataResponse>(text) : null;
        error ??= data == null ? Unreadable : data.error is { Length: > 0 } refused ? refused : null;
        callback(error, error == null ? data : null);
    }

    static IEnumerator<Wait?> Ask(string path, string body, Action<string?, string?> answer)
    {
        var (isOver, ends) = (false, Clock.RealNow + Patience);
        Network.Requests.requestRoute(path[..^1], body, (error, text) =>
        {
            if (isOver)
                return;
            isOver = true;
            if (!string.IsNullOrEmpty(error))
                wzLog.Info(nameof(Shorter), $"{path} has failed: {error}");
            answer(string.IsNullOrEmpty(error) ? null : NoAnswer, text);
        });
        yield return Wait.While(() => !isOver && Clock.RealNow < ends);
        if (isOver)
            yield break;
        isOver = true;
        answer(NoAnswer, null);
    }

    public sealed class CreateLinkResponse
    {
        public string? short_url, error;
    }

    [Given]
    public sealed class LinkDataResponse
    {
        /// <summary>Why there is none.</summary>
        public string? error;

        public string? created_at;

        /// <summary>A query for <see cref="LinkQuery"/>.</summary>
        public string? query;

        public string? track_id;

        /// <summary>Holds "af", the link's parameters.</summary>
        public JsonMap? info;
    }
}
