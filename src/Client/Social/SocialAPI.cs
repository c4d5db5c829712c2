using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The one way from the game to social networks: who the player is there ("fb" the friends' network, "gc" the games service, "swa" the maker's
/// sign-in), who the friends are, and what they get to see. Players have no networks: logins fail, and nothing else happens.
/// </summary>
public sealed partial class SocialAPI : MonoSingleton<SocialAPI>
{
    public const string ALREADY_CONNECTED_IDFA_PREFS_KEY = "_already_connected_idfa";

    readonly Subscriptions news = new();

    // Who knows what of the player. A login lets the others follow; none of them leads back here.
    SocialLogins logins = null!;
    SocialStatus status = null!;
    SocialFriends known = null!;
    SocialProgress progress = null!;
    SocialShares shares = null!;

    /// <summary>Tells what the login has brought, not all that is known of the player.</summary>
    public News<User> fbInitializedEvent => logins.IsInFriends;

    public News<WzError> fbFailEvent => logins.FriendsFailed;

    /// <summary>Tells all that is known of the player.</summary>
    public News<User> gcInitializedEvent => logins.IsInGames;

    /// <summary>With the reason.</summary>
    public News<string> gcFailEvent => logins.GamesFailed;

    public News fbFriendsGotEvent => known.CameFromFriends;

    [Given] public News gcFriendsGotEvent => known.CameFromGames;

    /// <summary>The player's logins belong to other accounts, too.</summary>
    public News<SendSocialStatusResponse.UserData[]> accountListReceivedEvent => status.AccountsCame;

    /// <summary>Who the player is there.</summary>
    public User SocialUser => logins.User;

    public List<Friend> friends => known.Known;

    public SocialAPI_Impl_Interface SocialAPIImpl { get; private set; } = null!;

    /// <summary>The accounts of the last list.</summary>
    [Given] public SendSocialStatusResponse.UserData[]? other_accounts => status.Accounts;

    // Logins

    /// <summary>Finds the logins that are still good, once in a run.</summary>
    public void onStartCheck() => logins.Check();

    [Given] public void afterStartCheck(User? user) => logins.TakeChecked(user);

    public void initializeGC() => logins.LogInToGames();

    /// <param name="requestPublishPermissions">Asks to be allowed to write there, too.</param>
    public void initializeFacebook(bool requestPublishPermissions) => logins.LogInToFriends(requestPublishPermissions);

    public static bool SignInWithAppleAvailable => OutsideNetworks.get.MakersSignIn.IsAvailable;

    public void SignInWithApple(Action? onLogin, Action<string>? onError) => logins.SignInWithMaker(onLogin, onError);

    [Given] public void OnGcUserInfo(User user) => logins.TakeGamesUser(user);

    [Given] public void _onGcFail(string message) => logins.TakeGamesFailure(message);

    [Given] public void _onFbUserInfo(User user) => logins.TakeFriendsUser(user);

    [Given] public void _onFbFail(WzError error) => logins.TakeFriendsFailure(error);

    public void DisconnectGC(Action? cb) => logins.LeaveGames(cb);

    public void DisconnectFB(Action? cb) => logins.LeaveFriends(cb);

    /// <summary>Tells the game's server whether the player is logged in there: 1 or 0.</summary>
    [Given] public void ExecuteFBLogin(int fb_id) => SocialLogins.Tell(new SetFBLogin(RulesContext.Client, fb_id));

    [Given] public void ExecuteXboxLogin(int xbox_id) => SocialLogins.Tell(new SetXboxLogin(RulesContext.Client, xbox_id));

    [Given] public void _executeSetGCAction(string? gc_id_str) => SocialLogins.TellOfGames(gc_id_str);

    public void InitializeTwitter()
    {
        if (!Feature.TwitterEnabled)
            return;
        wzLog.Debug(this, "Initialize twitter");
        SocialAPIImpl.initializeTwitter();
    }

    public void showTwitterLoginDialog(Action<string>? cb) => SocialAPIImpl.showTwitteLoginDialog(cb);

    public bool has_twitter() => SocialAPIImpl.twitterIsLoggedIn();

    public bool fbHasPublishPermissions() => SocialAPIImpl.fbHasPublishPermissions();

    /// <summary>Whether the player has said on this machine which of several accounts he wants.</summary>
    public bool IsAccountChosen() => PlayerPrefsManager.GetString(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT) != "";

    public void SetAccountIsChosen() => PlayerPrefsManager.SetString(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT, "1");

    public void DropChosenAccountFlag() => PlayerPrefsManager.DeleteKey(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT);

    [Given] public bool hadAlreadyConnectedIDFA() => PlayerPrefsManager.HasKey(ALREADY_CONNECTED_IDFA_PREFS_KEY);

    [Given] public void setAlreadyConnectedIDFA() => PlayerPrefsManager.SetInt(ALREADY_CONNECTED_IDFA_PREFS_KEY, 1);

    // Accounts and friends

    /// <summary>Tells the game's server who the player is there, and hears which accounts belong to that.</summary>
    public IEnumerator<Wait?> _sendSocialStatus() => status.Send(logins.User);

    [Given] public void _actionOnSendSocialResponse(SendSocialStatusResponse response) => status.Take(response, logins.User);

    /// <summary>For testers: a list of accounts that don't exist.</summary>
    public void debug_FireAccountListReceivedEvent() => status.PretendAccounts();

    [Given] public void getFriendsFB() => known.LoadFromFriends();

    [Given] public void getFriendsGC() => known.LoadFromGames();

    /// <summary>Finds out which friends play here, and what has become of the squads that the player keeps an eye on.</summary>
    public void bindFriends(Action? cb) => Job.make(known.Bind(cb));

    /// <summary>In two columns, without the player.</summary>
    [Given] public List<PairOfFriends> GetFriends() => known.InPairs();

    [Given] public int GetUniqUIDsFriendsCount() => known.PlayersCount;

    public int binded_friends_cnt() => friends.Count(static friend => friend.IsBinded && !string.IsNullOrEmpty(friend.name));

    [Given]
    public void AddFriend(Friend friend)
    {
        if (!friends.Exists(other => other.name == friend.name))
            friends.Add(friend);
    }

    [Given]
    public void RemoveFriendByName(string name)
    {
        if (friends.FindLastIndex(friend => friend.name == name) is >= 0 and var last)
            friends.RemoveAt(last);
    }

    [Given] public bool IsItNewFriend(Friend f) => !friends.Exists(friend => friend.fb_id == f.fb_id || friend.gc_id == f.gc_id || friend.name == f.name);

    public void getFriendPic(Friend friend, int width, int height, Action<Texture?> cb)
    {
        if (friend.pic_texture != null || string.IsNullOrEmpty(friend.pic_url))
            cb(friend.pic_texture);
        else
            TextureDownloadManager.get.Load(new DownloadElement(friend.pic_url, width, height), cb);
    }

    /// <summary>Forgets the friends of one network.</summary>
    [Given] public void CleanUp(bool fb) => known.Forget(fb);

    [Given] public void AddFavouriteSquad(GetFriendsPacketResponse.SquadInfo squad) => SocialFriends.AddFavourite(squad);

    // What the player has reached

    public void repostAllLeaderboards() => progress.PostScores();

    [Given] public void postLeaderboardScore(Leaderboards board, long score) => progress.PostScore(board, score);

    public void post_achievement(string quest_id) => progress.PostQuest(quest_id);

    public void repostAllAchivements() => Job.make(progress.PostQuests());

    /// <summary>Tells the platform how far each Medal is.</summary>
    public void ReportProgress() => progress.Report();

    public void showAchievementGUI()
    {
        wzLog.Debug(this, "Showing achievements gui");
        Job.make(SocialAPIImpl.showAchievementsGUI());
    }

    public void showLeaderboardGUI()
    {
        wzLog.Debug(this, "Showing leaderboards gui");
        Job.make(SocialAPIImpl.showLeaderboardsGUI());
    }

    [Given] public void IssueAchievementChallenge(string id, string[] friends, string message) => SocialAPIImpl.issueAchievementChallenge(id, friends, message);

    public void logFbEvent(string eventName, double? valueToSum, IReadOnlyDictionary<string, object?> parameters) =>
        SocialAPIImpl.logFbEvent(eventName, valueToSum, parameters);

    public void FindMatch() => SocialAPIImpl.findMatch();

    // Invitations and shares

    public void sendAndroidInviteFromCurrentUser(string title, string message, string call_to_action_text) =>
        shares.Invite(title, message, call_to_action_text);

    [Given]
    public void sendAndroidInvite(string title, string message, string deep_link_url, string image_url, string call_to_action_text) =>
        shares.OnGamesPlatform(phone => phone.sendAndroidInvite(title, message, deep_link_url, image_url, call_to_action_text));

    public void checkAndroidInvites() => shares.OnGamesPlatform(static phone => phone.checkAndroidInvites());

    public void fbInviteDialog() => shares.InviteFriends();

    [Given] public void processFbAppRequests() => SocialAPIImpl.processFbAppRequests();

    [Given] public void fbRequestShareReplay(string replay_ident) => Job.make(SocialAPIImpl.fbRequestShareReplay(replay_ident));

    [Given] public void fbShareReplay(string attacker, string defender, string replay_ident) => shares.ShareReplayWithFriends(attacker, defender, replay_ident);

    public void GCShareReplay(string attacker, string defender, string replay_ident) => shares.ShareReplayWithPlayers(attacker, defender, replay_ident);

    public void TwitterShareReplay(string attacker, string defender, string replay_ident, Action<string>? cb) =>
        shares.PostReplay(attacker, defender, replay_ident, cb);

    public void FbShareInGame() => shares.ShareGameWithFriends();

    public void GCShareInGame()
    {
        wzLog.Debug(this, "GCShareInGame");
        Job.make(SocialAPIImpl.gcShareInGame());
    }

    public void fbShareGameDialog() => Job.make(SocialAPIImpl.fbShareGameDialog());

    public void gcShareGameDialog() => Job.make(SocialAPIImpl.gcShareGameDialog());

    /// <summary>Whether a messenger would take a message. The first answer holds for the whole run.</summary>
    public bool CanPresentMessageDialog() => shares.CanWrite;

    public void InstallFBMessenger() => OutsideNetworks.get.Pages.Open(PlatformHelper.IsAmazonOrAndroid
        ? GlobalConstants.ShareStrings.FBMessenger_Android_URL
        : GlobalConstants.ShareStrings.FBMessenger_Ios_URL);

    /// <summary>Replays that this run has shared with the friends' network.</summary>
    public List<string> SharedInFbReplaysIdents { get; } = [];

    [Given] public News<string> ReplaySharedInFb { get; } = new();

    public void RememberReplayAsShared(string ident)
    {
        if (!SharedInFbReplaysIdents.Contains(ident))
            SharedInFbReplaysIdents.Add(ident);
        ReplaySharedInFb.Tell(ident);
    }

    // What a phone's plug-in tells, each by the name under which the plug-in knows it

    public void android_gotAndroidInvitesResult(string message) => shares.TakeInvited(message);

    public void android_gotIncomingInviteData(string message) => shares.TakeInvitation(message);

    /// <summary>Nobody was invited, so there is nothing to count.</summary>
    public void android_gotAndroidInvitesFailed(string message) { }

    public void android_GotGiftSent(string message) => Phone?.onInvitePlayersSuccess(true);

    public void android_GotRequests(string gifts_json) => shares.TakeRequests(gifts_json);

    public void android_GotGcFriends(string message) => known.TakeFromPhone(message);

    public void android_allQuestsLoaded(string json) => Phone?.allQuestsLoaded(json);

    internal SocialAPI_Android? Phone => SocialAPIImpl as SocialAPI_Android;

    protected override void OnCreated()
    {
        SocialAPIImpl = Object.Add<SocialAPI_Android>();
        (known, status) = (new(SocialAPIImpl), new(accountLeft: () => logins!.IsChecked = false));
        progress = new(SocialAPIImpl, mayPost: () => logins!.IsChecked);
        logins = new(SocialAPIImpl, status, known, progress);
        shares = new(SocialAPIImpl, logins);
        news.Add(wzSupport.instance.PlugIn.Answered, HearPhone);
        news.Add(MapView.ViewInitializedEvent, CheckLogins);
        news.Add(App.onUserWorldBecameAvailable, TellOfWorld);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    void HearPhone((string Operation, string Text) answer)
    {
        Action<string>? take = answer.Operation switch
        {
            nameof(android_gotAndroidInvitesResult) => android_gotAndroidInvitesResult,
            nameof(android_gotIncomingInviteData) => android_gotIncomingInviteData,
            nameof(android_gotAndroidInvitesFailed) => android_gotAndroidInvitesFailed,
            nameof(android_GotGiftSent) => android_GotGiftSent,
            nameof(android_GotRequests) => android_GotRequests,
            nameof(android_GotGcFriends) => android_GotGcFriends,
            nameof(android_allQuestsLoaded) => android_allQuestsLoaded,
            _ => null,
        };
        take?.Invoke(answer.Text);
    }

    // Whoever is new has other things to do. A browser's page knows him already.
    void CheckLogins(MapView view)
    {
        if (view is Vorrak.VorrakBuilderMapView && (LibModel.Instance.TutorialCompleted() || PlatformHelper.currentPlatform() == Platforms.canvas))
            onStartCheck();
    }

    void TellOfWorld()
    {
        InitializeTwitter();
        repostAllLeaderboards();
    }
}
