using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Where every link ends up that reaches the game, and from where the game hands out its own.</summary>
public static class ShareHelper
{
    /// <summary>From where a link has come. The higher one counts.</summary>
    public enum EGameParamsSyncronizerReasonPriority
    {
        None = 0,
        Conversion = 1,
        AfOpen = 2,
        Url = 3,
    }

    /// <summary>
    /// Whether links can be made. They lead to the server that has made them, so nobody else could open one of the server inside this program.
    /// Screens offer no button for it then.
    /// </summary>
    public static bool IsAvailable => ServerAddress.get.IsElsewhere;

    static readonly Subscriptions news = new();

    public static void Initialize()
    {
        news.Add(AppsFlyerTrackerCallbacks.onConvertionData, HearConversion);
        news.Add(AppsFlyerTrackerCallbacks.onOpenData, HearOpening);
        news.Add(URLSchemeManager.onUrlData, HearUrl);
        news.Add(App.onUserWorldBecameAvailable, HearWorld);
    }

    public static void Release() => news.Dispose();

    /// <summary>The next link counts again, whatever was opened before.</summary>
    public static void GameParamsSyncronizerRestart() => IncomingLinks.get.Restart();

    /// <param name="url">Empty when there is none; then the player hears so, and nothing leaves the game.</param>
    /// <returns>Whether there was something to share.</returns>
    public static bool ActualShare(string shareText, string url, bool sendStat)
    {
        if (url == "")
        {
            App.get.ShowMessage(Words.NoLink, MessageDetailsType.Critical);
            return false;
        }
        NativeShare.get.Share(shareText, url);
        if (sendStat)
            StatUtils.get.shareGeneric();
        return true;
    }

    /// <param name="customMessage">The player's own words; without any, the usual ones.</param>
    public static bool ShareReplay(SyncData.Replay replay, string url, string? customMessage)
    {
        var words = string.IsNullOrEmpty(customMessage) ? Words.FBShareActionName : customMessage;
        if (!ActualShare($"{ShareUtils.generateReplayShareString(replay.GetDisplayRedName(), replay.GetDisplayBlueName())} {words}", url, sendStat: false))
            return false;
        StatUtils.get.sharingReplay();
        return true;
    }

    /// <summary>Invites somebody to the game.</summary>
    public static void ShareIngame(string url)
    {
        if (ActualShare(Words.FBShareDescription, url, sendStat: false))
            StatUtils.get.sharingInviteInGame();
    }

    public static void InviteToSquad(string url, string message)
    {
        if (ActualShare(message, url, sendStat: false))
            StatUtils.get.sharingInviteToSquad();
    }

    static void HearConversion(Dictionary<string, string> data) => IncomingLinks.get.Hold(data, EGameParamsSyncronizerReasonPriority.Conversion);

    static void HearOpening(Dictionary<string, string> data) => IncomingLinks.get.Hold(data, EGameParamsSyncronizerReasonPriority.AfOpen);

    static void HearUrl(string url) =>
        IncomingLinks.get.Hold(new() { ["link"] = LinkQuery.TargetOf(url) }, EGameParamsSyncronizerReasonPriority.Url);

    static void HearWorld() => IncomingLinks.get.WorldHasCome();
}
