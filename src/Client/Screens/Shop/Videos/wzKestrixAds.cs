namespace Vantorel;

/// <summary>The network "u" with two conditions of the game's own: the player has not asked for peace, and a film would be rewarded.</summary>
public static class wzKestrixAds
{
    /// <summary>The preference that holds until when the player wants no films, in seconds of the server.</summary>
    public const string DONT_SHOW_VIDEO_PREFS_KEY = "dont_show_video";

    /// <summary>Null without one. Players have none: only testers see practice films.</summary>
    public static IVideoNetwork? Client { get; set; } = LaunchOptions.get.IsTester ? new PracticeFilms() : null;

    public static bool DontShowVideo() =>
        PlayerPrefsManager.GetIntValue(DONT_SHOW_VIDEO_PREFS_KEY) is { } until && Network.Requests.serverTimeSec < until;

    public static void Initialize()
    {
        if (DontShowVideo())
        {
            wzLog.Debug(nameof(wzKestrixAds), "KestrixAds skipped by user");
            return;
        }
        if (Client is not { IsSupported: true } client)
        {
            wzLog.Debug(nameof(wzKestrixAds), "KestrixAds not supported");
            return;
        }
        client.Finished.Subscribe(static () => wzLog.Info(nameof(wzKestrixAds), "KestrixAd finished"));
        client.Skipped.Subscribe(static () => wzLog.Info(nameof(wzKestrixAds), "KestrixAd skipped"));
        client.Failed.Subscribe(static () => wzLog.Info(nameof(wzKestrixAds), "KestrixAd failed"));
    }

    public static bool IsReady(string? zoneId = null)
    {
        if (DontShowVideo())
            return false;
        var isReady = Client?.IsReady(zoneId) ?? false;
        wzLog.Info(nameof(wzKestrixAds), $"IsReady({(string.IsNullOrEmpty(zoneId) ? "null" : zoneId)}): {isReady}");
        var reward = new GetVideoReward(RulesContext.Client);
        if (reward.TryOut() is { Length: > 0 } error)
        {
            wzLog.Info(nameof(wzKestrixAds), "IsReady -> videoRewardAction -> err: " + error);
            return false;
        }
        return isReady;
    }

    public static void ShowAd(string? zoneId = null)
    {
        wzLog.Info(nameof(wzKestrixAds), "Showing ad for zoneId: " + zoneId);
        Client?.Show(zoneId);
    }
}
