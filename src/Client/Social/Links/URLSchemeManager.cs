namespace Vantorel;

/// <summary>Brings the links that are opened with the game, each of them once.</summary>
public sealed class URLSchemeManager : MonoSingleton<URLSchemeManager>
{
    readonly Subscriptions news = new();
    string _previousUrl = "", _cachedUrl = "";

    public static News<string> onUrlData { get; } = new();

    /// <summary>Passes on the link that has started the game, if there was one.</summary>
    public void checkSavedInNativeUrl()
    {
        if (GetUrl() is { Length: > 0 } url)
            update_url(url);
    }

    public string GetUrl() => _cachedUrl != "" ? _cachedUrl : _cachedUrl = wzActivity.getLastUriAndClean();

    public void update_url(string url)
    {
        _cachedUrl = "";
        if (url == "" || url == _previousUrl)
            return;
        _previousUrl = url;
        onUrlData.Tell(url);
    }

    /// <summary>Makes what a link says of a replay.</summary>
    /// <param name="cb">Gets it.</param>
    public static void GeneratyReplayQuery(string replayIdent, Action<string> cb) => cb(ReplayQuery.Write(replayIdent, SharedServices.Cipher));

    protected override void OnCreated() => news.Add(LinkSource.get.Opened, TakeAnother);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    // Whoever opens the same link again wants to go there again.
    void TakeAnother()
    {
        _previousUrl = "";
        ShareHelper.GameParamsSyncronizerRestart();
        checkSavedInNativeUrl();
    }
}
