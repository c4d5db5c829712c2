/*
 * Gives the editions one place to reach the friends' network and the short posts. Most calls go
 * straight on to four helpers, and those for requests, shares and progress hold this object as
 * their owner, to log with it and to ask it for permissions, picture addresses or the daily share.
 * The player's own data, the permission cache, login, pictures and the short link to the game are
 * handled here. Methods that return an iterator do nothing until it is run, and hand over what
 * they find through their callback.
 */
using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What all editions have in common: everything about the friends' network, and the short posts.</summary>
public abstract class SocialAPI_Impl_Base : Component
{
    readonly FriendsRequests requests;
    readonly FriendsShares shares;
    readonly FriendsProgress progress;
    readonly ShortPosting posting = new();

    /// <summary>
    /// Null until the permissions have been read in a valid session; then the answer stays until
    /// ClearPermissionsCache.
    /// </summary>
    bool? mayPublish;

    /// <summary>
    /// The helpers need this object, which a field initializer cannot name. They only store it
    /// while being built, so none of them uses a half-made owner.
    /// </summary>
    protected SocialAPI_Impl_Base() => (requests, shares, progress) = (new(this), new(this), new(this));

    /// <summary>What is being shared with the friends' network.</summary>
    public enum ShareType { Replay = 0, InGame = 1 }

    protected static IFriendsNetwork Friends => OutsideNetworks.get.Friends;

    // Who the player is there

    public virtual IEnumerator<Wait?> fetchMe(Action<string?, JsonMap?> cb)
    {
        // Without the network the callback hears the error at once, and no request is sent.
        if (!Friends.IsAvailable)
        {
            cb("Facebook.instance is null", null);
            yield break;
        }
        (string? Error, JsonMap? Me)? answer = null;
        // The answer may come during this call or later; the wait below covers both.
        Friends.Graph("GET", "/me", EmptyParameters, (error, me) => answer = (error, me as JsonMap));
        yield return Wait.While(() => answer == null);
        var (error, me) = answer!.Value;
        // An error goes out as it came. An answer with neither error nor map gets a text of its
        // own, so the callback never gets null for both. On success the error may be null or
        // empty, so callers have to test for both.
        cb(string.IsNullOrEmpty(error) && me == null ? "Facebook.instance.getMe -> result is null ..." : error, me);
    }

    /// <summary>
    /// One map shared by all requests without parameters, and therefore given out as read-only.
    /// </summary>
    internal static IReadOnlyDictionary<string, string> EmptyParameters { get; } = new Dictionary<string, string>();

    /// <summary>Whether the player lets the game write there.</summary>
    public virtual bool hasPublishPermissions()
    {
        // Only a valid session is asked, and only while nothing is stored. Before the first login
        // the answer is false but not kept, so a call after the login still reads the permissions;
        // once read, the answer also holds when the session has ended.
        if (Friends.IsSessionValid)
            mayPublish ??= Friends.Permissions?.Any(static allowed => allowed is "publish_stream" or "publish_actions") == true;
        return mayPublish ?? false;
    }

    /// <summary>
    /// Needed when the permissions may have changed, since a stored refusal would otherwise stand.
    /// </summary>
    public void ClearPermissionsCache() => mayPublish = null;

    [Given]
    public virtual void logFbEvent(string eventName, double? valueToSum, IReadOnlyDictionary<string, object?> parameters) =>
        Friends.LogEvent(eventName, valueToSum, parameters);

    /// <summary>Answers why the player is not in; null when he is.</summary>
    public Reply<WzError?> authenticateFacebook(bool requestPublishPermissions)
    {
        wzLog.Debug(this, $"Logging in with permissions: {requestPublishPermissions}");
        // The log line comes with any answer, also with an error; only the answer itself tells
        // whether the player is in.
        return Friends.Login(requestPublishPermissions).Then(_ => wzLog.Debug(this, "Done requesting read permissions"));
    }

    public void executeSocialTokensAction(string fb_token)
    {
        wzLog.Debug(this, "Executing SocialTokens");
        // Only the token of the friends' network is given; the other places stay null.
        new SocialTokens(RulesContext.Client, null, null, fb_token, null, null, null, null).ExecuteImmediatelyIfChanges();
    }

    // Pictures

    /// <summary>Null for somebody without a picture of his own.</summary>
    public string? fetchPicUrlFromUserData(JsonMap result) =>
        result.Map("picture")?.Map("data") is { } picture && !picture.Get("is_silhouette", false) ? picture.GetValueOrDefault("url") as string : null;

    /// <summary>
    /// The callback gets null both for an empty address and for a picture that failed to load; only
    /// the latter is logged.
    /// </summary>
    public IEnumerator<Wait?> fetchPicFromUrl(string? url, Action<Texture?> cb)
    {
        if (string.IsNullOrEmpty(url))
        {
            cb(null);
            yield break;
        }
        // The callback runs inside the loader's own, so it has been called before this iterator
        // goes on.
        yield return Wait.For(WebUtils.fetchImageAtUrl(url, texture =>
        {
            if (texture == null)
                wzLog.Debug(this, "Error while loading profile image for user");
            cb(texture);
        }));
    }

    [Given] public IEnumerator<Wait?> fetchPicFromUserData(JsonMap result, Action<Texture?> cb) => fetchPicFromUrl(fetchPicUrlFromUserData(result), cb);

    // Friends

    public IEnumerator<Wait?> __onGetFriendsFB(string name, IReadOnlyList<JsonMap?>? result, Action<List<SocialAPI.Friend>?> cb)
    {
        // A null result counts as no pages and gives an empty list, not null. Nothing is waited
        // for, but as this is an iterator the callback comes only when it is run.
        cb(FriendsPages.Read(this, result ?? []));
        yield break;
    }

    // Requests of friends

    public void FbSerializeRequestData(FBRequestData data, Action<string> cb) => requests.Seal(data, cb);

    /// <summary>What the dialog needs by which the player invites friends.</summary>
    public void fbWithInviteDialogFbParam(Action<Dictionary<string, string>> callback) => requests.MakeInvitation(callback);

    /// <summary>
    /// Changes the given map itself.
    /// </summary>
    [Given] public void AddExcludeIdsParameterForFriendsWithInstalledGame(Dictionary<string, string> parameters) => requests.LeaveOutPlayers(parameters);

    /// <summary>
    /// Starts the work as a job of its own, so the caller cannot wait for its end.
    /// </summary>
    public void processFbResponseOnAppRequests(string? error, object? result) => requests.Take(error, result);

    /// <summary>
    /// Unlike the method above, this only returns the iterator, and the caller has to run it.
    /// </summary>
    [Given] public IEnumerator<Wait?> processFbAppRequestsResult(object? result) => requests.Answer(result);

    [Given] public void StartReplay(string replay_ident) => requests.StartReplay(replay_ident);

    [Given] public void deleteRequests(IReadOnlyList<string>? requests_ids) => requests.Delete(requests_ids);

    // Shares

    [Given]
    public void fbWithShareReplayFbParam(string shareString, string replay_ident, Action<Dictionary<string, string>> callback) =>
        shares.DescribeReplay(shareString, replay_ident, callback);

    /// <summary>
    /// Also forgets the replay that was last described for sharing, so it should not be called
    /// between a replay's dialog and its result.
    /// </summary>
    public bool canPresentMessageDlg() => shares.CanWriteMessages();

    public void shareWithMessages(string link, string name, string caption, string desc, string pic_url) =>
        shares.WriteMessage(link, name, caption, desc, pic_url);

    /// <summary>A dialog of the friends' network has ended well.</summary>
    public void processFbDialogLink(ShareType currentShareType, string message) => shares.Take(currentShareType, message);

    /// <summary>
    /// Also called by the shares helper when a replay's dialog has ended with a post.
    /// </summary>
    public void DailyReplayShared() => new SetDailyReplayShared(RulesContext.Client).ExecuteImmediatelyIfChanges();

    public Dictionary<string, string> fbGenerateShareInGameDialogOpts() => FriendsShares.DescribeGame();

    /// <summary>
    /// Runs the routine as a job; whoever has to wait for the link runs the routine itself.
    /// </summary>
    [Given] public void FetchShareIngameShortLink(Action<string> cb) => Job.make(FetchShareInGameRoutine(cb));

    /// <summary>Makes a short link to the game, behind a spinner.</summary>
    public IEnumerator<Wait?> FetchShareInGameRoutine(Action<string> cb)
    {
        var link = new GameShorter(new GameShorterParams("gc_share_ingame"));
        // The using holds the spinner across the wait and lets it go when the request is over or
        // the iterator is disposed, and before the callback runs.
        using (SpinnerHold.Now())
            yield return Wait.For(link.Request());
        cb(link.CurrentUrl);
    }

    // Short posts

    public void twitterInit() => ShortPosting.Begin();

    /// <summary>
    /// A new login calls off the one before it, so two do not run side by side.
    /// </summary>
    public void showTwitterLoginDialog(Action<string>? cb) => posting.LogIn(cb);

    /// <summary>
    /// Without a key for the link nothing is posted, and the callback gets an error text.
    /// </summary>
    public virtual void twitterShareReplay(string shareString, string replay_ident, Action<string>? cb) => ShortPosting.Post(shareString, replay_ident, cb);

    [Given] public virtual bool twitterIsLoggedIn() => OutsideNetworks.get.Posts.IsLoggedIn;

    // What the player has reached

    public IEnumerator<Wait?> fetchFbAchievements() => progress.Fetch();

    /// <summary>
    /// A quest whose configuration has no score_fb, or 0 there, is not posted.
    /// </summary>
    public void postFbAchievement(string quest_id, JsonMap quest_config) => progress.Post(quest_id, quest_config);

    /// <summary>The page that stands for a quest there.</summary>
    [Given] public string fbAchievementUrl(string id) => FriendsProgress.AddressOf(id);

    /// <summary>
    /// Sent on only if this is the board that the configuration names and the player allows
    /// publishing.
    /// </summary>
    public void postFbLeaderboard(string leaderboard_id, long score) => progress.PostScore(leaderboard_id, score);

    /// <summary>
    /// The invariant culture keeps the player's language out of what the network reads: -1234567 is
    /// always written "-1234567".
    /// </summary>
    internal static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
