/*
 * Carries the game's requests to the friends network, the games service, the maker's sign-in and
 * the phone's plug-in. Its longer calls are routines that wait for a reply and hand the outcome to
 * a callback. isConnected opens the way to scores, achievements, screens and the plug-in, while
 * the friends network is asked for its own session. OnCreated subscribes to the news of both
 * networks, and OnDestroyed ends that. PhoneShares and PhoneGifts hold this object and reach the
 * plug-in through its AskPhone.
 */
using System.Globalization;
using Vantorel.Engine;
using User = Vantorel.SocialAPI.User;

namespace Vantorel;

/// <summary>The networks of this edition, as phones know them: friends, a games service, short posts, and the phone's own plug-in.</summary>
public sealed class SocialAPI_Android : SocialAPI_Impl_Base, SocialAPI_Impl_Interface
{
    const string FriendsQuery = "/me/friends?fields=id,name,picture,installed";

    /// <summary>
    /// Gathers what OnCreated subscribes to, so that OnDestroyed can end it all with one Dispose.
    /// </summary>
    readonly Subscriptions news = new();
    readonly PhoneShares shares;
    readonly PhoneGifts gifts;
    /// <summary>
    /// Set by onStartCheck and initializeGC, cleared by disconnectGC and _onGcFail. It is this
    /// class's own record and doesn't follow Games.IsSignedIn by itself.
    /// </summary>
    bool isConnected;

    // The player may try again while an earlier login still asks him something. That one ends then, and tells nobody.
    Reply<string>? gamesLogin;
    Reply<WzError?>? friendsLogin;
    Reply<MakersAnswer>? makersLogin;

    /// <summary>
    /// Both helpers need this object, which a field initialiser can't name.
    /// </summary>
    public SocialAPI_Android() => (shares, gifts) = (new(this), new(this));

    /// <summary>
    /// Looked up at each use, so networks set by OutsideNetworks.Practise serve the next call.
    /// Subscriptions don't move along: they stay with the networks that were there when OnCreated
    /// ran.
    /// </summary>
    static IGamesService Games => OutsideNetworks.get.Games;

    public static string platform() => "android";

    /// <summary>The player has signed in to the games service.</summary>
    [Given] public bool GPSConnected() => isConnected;

    // Logins

    public IEnumerator<Wait?> onStartCheck(Action<User> cb)
    {
        wzLog.Debug(this, "onStartCheck");
        // Starts empty, is replaced by the games service's player if there is one, and is then
        // filled further by Fill. When both networks answer, the name from the friends network is
        // the one that stays.
        var user = new User();
        if (Games.IsSignedIn)
        {
            wzLog.Debug(this, "GPS already connected");
            isConnected = true;
            yield return Wait.For(FetchPlayer(player => user = player));
        }
        else if (UserInfo.Instance.had_successful_gc_login)
        {
            wzLog.Debug(this, "Authenticating GPS");
            // A failure is only logged here, and the check goes on with the empty user. _onGcFail
            // has then cleared had_successful_gc_login, so the next start doesn't try by itself.
            yield return Wait.For(initializeGC(player => user = player, message => wzLog.Debug(this, $"Failed to connect to GPS: {message}")));
        }
        // No login is begun here: without a session the caller gets what the games service gave,
        // perhaps an empty user.
        if (!Friends.IsSessionValid)
        {
            wzLog.Debug(this, "Facebook not initialized");
            cb(user);
            yield break;
        }
        executeSocialTokensAction(Friends.AccessToken);
        // An error, or an answer without data, closes the session, yet cb below still gets the
        // user as far as it is known.
        yield return Wait.For(fetchMe((error, me) =>
        {
            if (string.IsNullOrEmpty(error) && me != null)
            {
                Fill(user, me);
                return;
            }
            wzLog.Warn(this, $"Error fetching data from facebook: {error ?? "result is null ..."}");
            Friends.Logout();
        }));
        processFbAppRequests();
        cb(user);
    }

    /// <summary>The routine ends when all is known of the player, or the login has failed.</summary>
    public IEnumerator<Wait?> initializeGC(Action<User> cb, Action<string> onFail)
    {
        wzLog.Debug(this, "Initializing GPS");
        if (isConnected)
            wzLog.Debug(this, "GPS already authenticated");
        else
        {
            gamesLogin?.CallOff();
            // The local keeps this call's own reply, since a later call may have put another into
            // the field by the time the wait ends.
            var login = gamesLogin = Games.SignIn();
            yield return Wait.For(login.Steps());
            // Comes before the look at Answer, where null or empty counts as success: a login
            // called off must end as neither success nor failure.
            if (login.IsCalledOff)
                yield break;
            if (login.Answer is { Length: > 0 } reason)
            {
                // Clears the state first, so that onFail already finds the player signed out.
                _onGcFail(reason);
                onFail(reason);
                yield break;
            }
            isConnected = true;
            wzLog.Debug(this, $"GPS authentication succeded, {Games.Player.Name}");
        }
        // Lets onStartCheck sign in unasked at a later start. It is set also when the player was
        // connected already.
        UserInfo.Instance.had_successful_gc_login = true;
        yield return Wait.For(FetchPlayer(cb));
    }

    /// <summary>
    /// Forgets the successful login too; otherwise onStartCheck would sign the player in again.
    /// Calls done even if nobody was connected.
    /// </summary>
    public IEnumerator<Wait?> disconnectGC(Action done)
    {
        if (isConnected)
        {
            wzLog.Debug(this, "Disconnecting from GC");
            isConnected = false;
            Games.SignOut();
            UserInfo.Instance.had_successful_gc_login = false;
        }
        done();
        yield return null;
    }

    /// <summary>
    /// With a valid session the login is skipped, so requestPublishPermissions matters only when a
    /// new one is made. Either way the player's data is fetched before cb is called.
    /// </summary>
    public IEnumerator<Wait?> initializeFB(bool requestPublishPermissions, Action<User> cb, Action<WzError> onFail)
    {
        wzLog.Debug(this, "Initializing FB");
        ClearPermissionsCache();
        if (!Friends.IsSessionValid)
        {
            friendsLogin?.CallOff();
            var login = friendsLogin = authenticateFacebook(requestPublishPermissions);
            yield return Wait.For(login.Steps());
            if (login.IsCalledOff)
                yield break;
            // Here null means success, unlike the games login, which answers with a text.
            if (login.Answer is { } failure)
            {
                CrashReportHelper.LeaveBreadcrumb($"{failure}");
                wzLog.Debug(this, $"Facebook login failed: {failure}");
                LogOutAfter(failure, onFail);
                yield break;
            }
        }
        wzLog.Debug(this, "Facebook session opened");
        executeSocialTokensAction(Friends.AccessToken);
        yield return Wait.For(fetchMe((error, me) =>
        {
            // Missing data counts as failure even without an error; the message is then null or
            // empty. The session is open by now, so LogOutAfter closes it before onFail hears.
            if (!string.IsNullOrEmpty(error) || me == null)
            {
                LogOutAfter(new() { message = error }, onFail);
                return;
            }
            var user = new User();
            Fill(user, me);
            cb(user);
        }));
        processFbAppRequests();
    }

    public IEnumerator<Wait?> disconnectFB(Action done)
    {
        if (Friends.IsSessionValid)
            Friends.Logout();
        done();
        yield return null;
    }

    public IEnumerator<Wait?> signInWithApple(Action<User> cb, Action<string> onFail)
    {
        makersLogin?.CallOff();
        var login = makersLogin = OutsideNetworks.get.MakersSignIn.SignIn();
        yield return Wait.For(login.Steps());
        if (login.IsCalledOff)
            yield break;
        var (id, name, info, error) = login.Answer;
        // An empty error alone decides for success; the id isn't looked at.
        if (error == "")
            cb(new() { swa_id = id, name = name, swa_info = info });
        else
            onFail(error);
    }

    public void initializeTwitter() => twitterInit();

    public void showTwitteLoginDialog(Action<string>? cb) => showTwitterLoginDialog(cb);

    public bool fbHasPublishPermissions() => hasPublishPermissions();

    // Friends

    /// <summary>The games service doesn't tell them; the phone's plug-in may.</summary>
    public IEnumerator<Wait?> getFriendsGC(Action<List<SocialAPI.Friend>?> cb)
    {
        wzLog.Debug(this, "Getting friends GPS");
        cb(null);
        yield break;
    }

    /// <summary>
    /// Hands over null without a session or when the request fails. Otherwise __onGetFriendsFB gets
    /// the paginator's request and response together with cb.
    /// </summary>
    public IEnumerator<Wait?> getFriendsFB(Action<List<SocialAPI.Friend>?> cb)
    {
        if (!Friends.IsSessionValid)
        {
            cb(null);
            yield break;
        }
        wzLog.Debug(this, "Requesting friends from Facebook");
        var pages = new FbPaginator(FriendsQuery);
        yield return Wait.For(pages.request(null));
        if (pages.Success)
            yield return Wait.For(__onGetFriendsFB(pages.FBRequest, pages.response, cb));
        else
            cb(null);
    }

    // What the player has reached

    public IEnumerator<Wait?> postAchievement(string id, JsonMap quest_config)
    {
        if (Friends.IsSessionValid)
        {
            // Waited for, so that the fetch has ended before the achievement is posted.
            yield return Wait.For(fetchFbAchievements());
            postFbAchievement(id, quest_config);
        }
        if (!isConnected)
            yield break;
        // The quest's configuration names the achievement per platform, under a key such as
        // android_gc_id. Platforms with the games service share the android key.
        var key = $"{(PlatformHelper.IsGpgsEnabledPlatform ? Platforms.android : PlatformHelper.currentPlatform())}_gc_id";
        if (StringUtils.TextForm(quest_config.GetValueOrDefault(key)) is not { Length: > 0 } achievement)
        {
            wzLog.Debug(this, $"Achievement {id} does't have gc id at key {key}. Not posting");
            yield break;
        }
        wzLog.Debug(this, $"Posting android achievement {achievement}");
        Games.Unlock(achievement);
    }

    public IEnumerator<Wait?> postLeaderboardScore(SocialAPI.Leaderboards board, string leaderboard_id, long score)
    {
        if (isConnected)
        {
            wzLog.Debug(this, $"Reporting score {score} on leaderboard {leaderboard_id}");
            // Goes out before the board is checked, because the games service needs only
            // leaderboard_id. An undefined board therefore stops just the post to the friends
            // network.
            Games.Submit(leaderboard_id, score, "");
        }
        // The friends network gets the board by its enum name; an undefined value would turn into
        // bare digits there.
        if (!Enum.IsDefined(board))
        {
            wzLog.Error(this, $"Board name for enum {(int)board} not found!");
            yield break;
        }
        if (Friends.IsSessionValid)
            postFbLeaderboard($"{board}", score);
        yield return null;
    }

    public IEnumerator<Wait?> showAchievementsGUI() => ShowScreen("achievement", Games.ShowAchievements);

    public IEnumerator<Wait?> showLeaderboardsGUI() => ShowScreen("leaderboard", Games.ShowLeaderboards);

    /// <summary>Counts something that the games service makes quests of.</summary>
    public void incrementEvent(string gpgs_event_id, int? inc)
    {
        wzLog.Debug(this, $"Posting diff {inc} to event {gpgs_event_id}");
        if (string.IsNullOrEmpty(gpgs_event_id) || inc is not { } steps)
            wzLog.Debug(this, "Invalid event. Not posting");
        else if (Games.IsSignedIn)
            Games.Increment(gpgs_event_id, steps);
    }

    // Shares and invitations

    public IEnumerator<Wait?> gcShareReplay(string shareString, string replay_ident) => shares.ShareReplay(shareString, replay_ident);

    public IEnumerator<Wait?> gcShareInGame() => shares.ShareGame();

    public IEnumerator<Wait?> fbShareInGame() => shares.ShareGameWithFriends();

    public IEnumerator<Wait?> fbShareReplay(string shareString, string replay_ident)
    {
        wzLog.Warn(this, "fbSharing is deprecated on android. Use native sharing");
        yield break;
    }

    /// <summary>
    /// Shows nothing when the games service isn't connected, as AskPhone then drops the order.
    /// </summary>
    public void wzShowShareDialog(string prefillText, string urlToShare) => AskPhone(phone => phone.showShareDialog(prefillText, urlToShare));

    public void sendAndroidInvite(string title, string message, string deep_link_url, string image_url, string call_to_action_text) =>
        AskPhone(phone => phone.sendInvite(title, message, deep_link_url, image_url, call_to_action_text));

    public void checkAndroidInvites() => AskPhone(static phone => phone.checkAndroidInvites());

    public void gotAndroidInvitaionsResult(IReadOnlyList<string> ids)
    {
        wzLog.Info(this, $"Invited these ids: {string.Join(',', ids)}");
        CountInvited(ids.Count);
    }

    /// <summary>The link itself comes with the start of the game.</summary>
    public void gotIncomingInviteData(string id, string link) => wzLog.Info(this, $"Got invitaion data. Id: {id}");

    public bool canPresentMessageDialog() => canPresentMessageDlg();

    // Gifts and quests of the games service

    public void sendGPSGift(string type, string description) => gifts.Send(type, description);

    /// <summary>Gifts come by themselves, as requests.</summary>
    public void fetchGPSGifts()
    {
        wzLog.Debug(this, "fetchGPSGifts");
        CrashReportHelper.LeaveBreadcrumb("fetchGPSGifts");
    }

    /// <summary>
    /// The service tells only yes or no, so yes counts as 1 invitation and no as 0, which
    /// CountInvited merely logs.
    /// </summary>
    public void onInvitePlayersSuccess(bool success) => CountInvited(success ? 1 : 0);

    public void allQuestsLoaded(string json) => gifts.TakeQuests(json);

    // What phones don't have

    public IEnumerator<Wait?> fbInviteDialog() => Nothing();
    public IEnumerator<Wait?> fbRequestShareReplay(string replay_ident) => Nothing();
    public IEnumerator<Wait?> gcShareGameDialog() => Nothing();
    public IEnumerator<Wait?> fbShareGameDialog() => Nothing();
    public IEnumerator<Wait?> reportProgress(string achievementID, double progress) => Nothing();
    public void processFbAppRequests() { }
    public void issueAchievementChallenge(string id, string[] friends, string message) { }
    public void findMatch() { }

    /// <summary>In the games service.</summary>
    internal bool IsSignedIn => isConnected;

    /// <summary>Only somebody who has signed in can send something to others.</summary>
    internal void AskPhone(Action<IPhonePlugIn> order)
    {
        if (isConnected)
            order(wzSupport.instance.PlugIn);
        else
            wzLog.Debug(this, "GPS is not connected");
    }

    protected override void OnCreated()
    {
        news.Add(Games.AchievementRefused, one => wzLog.Debug(this, $"Failed to {Verb(one.Step)} achievement {one.Id}, error: {one.Error}"));
        // Verb gives "unlock", and the text adds "ed". Reveal leaves out whether the achievement
        // is new.
        news.Add(Games.AchievementTaken, one => wzLog.Debug(this,
            $"Successfuly {Verb(one.Step)}ed achievement {one.Id}{(one.Step == AchievementStep.Reveal ? "" : $", newly: {one.IsNew}")}"));
        news.Add(Games.ScoreRefused, score => wzLog.Debug(this, $"Failed to post score to {score.Board}, error: {score.Error}"));
        news.Add(Games.ScoreTaken,
            score => wzLog.Debug(this, $"Successfuly posted score to leaderboard: {score.Board}\nData: {Json.Write(score.Data)}"));
        news.Add(Games.SharingDone, shares.onSharingDone);
        news.Add(Games.PlayersInvited, onInvitePlayersSuccess);
        news.Add(Friends.RequestFailed, error => wzLog.Warn(this, $"onFbGraphRequestFailedEvent: {error}"));
        news.Add(Friends.ShareFailed, error => wzLog.Debug(this, $"onShareOrMessagesFailedEvent: {error}"));
        news.Add(Friends.ShareSucceeded, shares.onShareOrMessageSuccessEvent);
        // Comes last, so that news told during Init already finds its listeners.
        Friends.Init();
    }

    protected override void OnDestroyed() => news.Dispose();

    static string Verb(AchievementStep step) => step.ToString().ToLower(CultureInfo.InvariantCulture);

    /// <summary>
    /// Gives a routine that ends at its first step, so callers can wait for it like any other.
    /// </summary>
    static IEnumerator<Wait?> Nothing()
    {
        yield break;
    }

    /// <summary>
    /// Overwrites id and name, with null where they are missing or no text, but falls back on the
    /// present gender and birthday. The gc_ fields and the picture stay, so onStartCheck can join
    /// both networks in one user.
    /// </summary>
    static void Fill(User user, JsonMap me)
    {
        (user.fb_id, user.name) = (me.GetValueOrDefault("id") as string, me.GetValueOrDefault("name") as string);
        user.fb_name = user.name;
        user.gender = me.Get("gender", user.gender ?? "");
        user.birthday = me.Get("birthday", user.birthday ?? "");
    }

    /// <summary>
    /// Only a count other than 0 reaches the rules, as a SetGPSInvites that is executed at once.
    /// </summary>
    void CountInvited(int count)
    {
        if (count == 0)
            wzLog.Debug(this, "Invitaions done but no room has been created");
        else
            new SetGPSInvites(RulesContext.Client, count).ExecuteImmediatelyIfChanges();
    }

    /// <summary>
    /// The session can be valid after a failure, as when login succeeds but fetchMe doesn't. It is
    /// closed before onFail, so the caller finds no half-finished login.
    /// </summary>
    void LogOutAfter(WzError error, Action<WzError> onFail)
    {
        if (Friends.IsSessionValid)
        {
            wzLog.Warn(this, "Session is valid but login failed. Logout.");
            Friends.Logout();
        }
        onFail(error);
    }

    void _onGcFail(string reason)
    {
        UserInfo.Instance.had_successful_gc_login = isConnected = false;
        wzLog.Debug(this, $"GPS authentication failed, {reason}");
    }

    /// <summary>
    /// Waits for the picture before calling cb, so the player arrives complete; pic stays null if
    /// no texture came. Asking for events belongs here because both ways of signing in pass
    /// through.
    /// </summary>
    IEnumerator<Wait?> FetchPlayer(Action<User> cb)
    {
        var player = Games.Player;
        Texture? picture = null;
        yield return Wait.For(fetchPicFromUrl(player.AvatarUrl, texture => picture = texture));
        fetchGPSGifts();
        Games.LoadEvents();
        cb(new() { gc_id = player.Id, name = player.Name, gc_name = player.Name, pic = picture });
    }

    IEnumerator<Wait?> ShowScreen(string which, Action show)
    {
        if (isConnected)
        {
            wzLog.Debug(this, $"Showing Android native {which} gui");
            show();
        }
        else
            wzLog.Debug(this, $"Can't show {which} gui - GPS not connected");
        // Reached whether or not a screen was shown, so the caller isn't told which it was.
        yield return null;
    }
}
