/*
 * Keeps one User that the networks' logins are merged into, and passes each change on. Check looks
 * once for earlier logins and TakeChecked replaces User with the result, while later logins go
 * through a LogIn method and end in a Take method for success or failure. A success changes User
 * first, then tells the server and the listeners, loads friends and posts finished quests. Leaving
 * a network empties its identifier and removes its friends.
 */
using User = Vantorel.SocialAPI.User;

namespace Vantorel;

/// <summary>Knows who the player is in the networks: brings him into them and out, tells the game's server, and lets all else follow.</summary>
sealed class SocialLogins(SocialAPI_Impl_Interface networks, SocialStatus status, SocialFriends friends, SocialProgress progress)
{
    static readonly string Tag = nameof(SocialAPI);

    /// <summary>The logins of earlier runs were looked for.</summary>
    public bool IsChecked { get; set; }

    /// <summary>
    /// TakeChecked puts a new object here, while logins and departures change the present one, so a
    /// reference kept from before the check goes stale.
    /// </summary>
    public User User { get; private set; } = new();

    /// <summary>Tells what the login has brought, not all that is known of the player.</summary>
    public News<User> IsInFriends { get; } = new();

    public News<WzError> FriendsFailed { get; } = new();

    /// <summary>Tells all that is known of the player.</summary>
    public News<User> IsInGames { get; } = new();

    public News<string> GamesFailed { get; } = new();

    public void Check()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        wzLog.Debug(Tag, $"Firing onStartCheck: {IsChecked}");
        // Later calls do nothing unless somebody outside sets IsChecked back to false.
        if (IsChecked)
            return;
        // The check can end at once, and posts scores then.
        IsChecked = true;
        Job.make(networks.onStartCheck(TakeChecked));
    }

    /// <summary>Identifiers that are empty count here: the player was asked, and his login is gone.</summary>
    public void TakeChecked(User? user)
    {
        if (user == null)
            return;
        // Null means that a network had nothing to say, and an empty string that the login is
        // gone. With gc_id "" and the rest null the method goes on, and TellOfGames reports 0 to
        // the server.
        if (user is { gc_id: null, fb_id: null, xbox_id: null } && !user.has_swa())
        {
            wzLog.Debug(Tag, "afterStart got nothing");
            // On an iPhone without any login the status is still sent, but just once: the key is
            // stored before sending and stops the next run.
            if (PlatformHelper.IPhonePlayer && !PlayerPrefsManager.HasKey(SocialAPI.ALREADY_CONNECTED_IDFA_PREFS_KEY))
            {
                wzLog.Debug(Tag, "Force sending IDFA");
                PlayerPrefsManager.SetInt(SocialAPI.ALREADY_CONNECTED_IDFA_PREFS_KEY, 1);
                SendStatus();
            }
            return;
        }
        wzLog.Debug(Tag, $"afterStart got: {user}");
        // Must come before SendStatus, which sends whatever User holds at that moment.
        User = user;
        SendStatus();
        // Each network is handled apart, and a null identifier leaves what the server knows of
        // that login untouched.
        if (user.gc_id != null)
        {
            progress.PostScores();
            friends.LoadFromGames();
            TellOfGames(user.gc_id);
        }
        if (user.fb_id != null)
        {
            friends.LoadFromFriends();
            TellOfFriends(user.has_fb());
        }
        if (user.xbox_id != null)
            Tell(new SetXboxLogin(RulesContext.Client, user.has_xbox() ? 1 : 0));
        Job.make(progress.PostQuests());
    }

    // The games service

    public void LogInToGames()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        wzLog.Debug(Tag, "initializeGC");
        Job.make(networks.initializeGC(TakeGamesUser, TakeGamesFailure));
        CrashReportHelper.LeaveBreadcrumb("Connecting to GC");
    }

    public void TakeGamesUser(User user)
    {
        wzLog.Debug(Tag, $"_onGcUserInfo: {user}");
        // The merge comes first because the listeners and the status below are given the merged
        // User, not the one that has just arrived.
        User.mergeGC(user);
        TellOfGames(user.gc_id);
        IsInGames.Tell(User);
        SendStatus();
        friends.LoadFromGames();
        Job.make(progress.PostQuests());
        CrashReportHelper.LeaveBreadcrumb($"GC connection success: gc_id = {user.gc_id}");
    }

    /// <summary>The server still hears of the other logins.</summary>
    public void TakeGamesFailure(string message)
    {
        wzLog.Debug(Tag, $"_onGCFail: {message}");
        GamesFailed.Tell(message);
        SendStatus();
        CrashReportHelper.LeaveBreadcrumb($"GC connection failed: error = {message}");
    }

    /// <summary>
    /// Nothing changes until the network reports that it has let go. The name then falls back to
    /// fb_name if the player is still in the friends' network, or else to an empty one. done comes
    /// last, when User, the server and the friends list already agree.
    /// </summary>
    public void LeaveGames(Action? done) => Job.make(networks.disconnectGC(() =>
    {
        wzLog.Debug(Tag, "Disconnected from gc");
        (User.gc_id, User.name) = ("", User.has_fb() ? User.fb_name : "");
        TellOfGames("");
        friends.Forget(fb: false);
        done?.Invoke();
    }));

    // The friends' network

    public void LogInToFriends(bool publish)
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        Job.make(networks.initializeFB(publish, TakeFriendsUser, TakeFriendsFailure));
        CrashReportHelper.LeaveBreadcrumb("Connecting to facebook");
    }

    public void TakeFriendsUser(User user)
    {
        wzLog.Debug(Tag, $"_onFbUserInfo: {user}");
        User.mergeFB(user);
        TellOfFriends(user.has_fb());
        IsInFriends.Tell(user);
        SendStatus();
        friends.LoadFromFriends();
        Job.make(progress.PostQuests());
        CrashReportHelper.LeaveBreadcrumb($"Facebook connection success: fb_id = {user.fb_id}");
    }

    /// <summary>
    /// User stays as it was, and unlike after a games failure no status is sent.
    /// </summary>
    public void TakeFriendsFailure(WzError error)
    {
        wzLog.Debug(Tag, $"_onFbFail: {error}");
        FriendsFailed.Tell(error);
        CrashReportHelper.LeaveBreadcrumb($"Facebook connection failed: error = {error}");
    }

    /// <summary>
    /// The mirror of LeaveGames: the name falls back to gc_name while the games login lasts.
    /// </summary>
    public void LeaveFriends(Action? done) => Job.make(networks.disconnectFB(() =>
    {
        wzLog.Debug(Tag, "Disconnected from fb");
        (User.fb_id, User.name) = ("", User.has_gc() ? User.gc_name : "");
        TellOfFriends(false);
        friends.Forget(fb: true);
        done?.Invoke();
    }));

    /// <summary>
    /// This login only joins User and the status. It brings no friends and posts no quests, and its
    /// outcome goes to the caller's callbacks instead of a News.
    /// </summary>
    public void SignInWithMaker(Action? onLogin, Action<string>? onError) => Job.make(networks.signInWithApple(
        user =>
        {
            User.mergeSwa(user);
            SendStatus();
            onLogin?.Invoke();
        },
        error =>
        {
            wzLog.Warn("SignInWithApple", error);
            onError?.Invoke(error);
        }));

    // The game's server

    public static void TellOfGames(string? id)
    {
        // Null and empty both count as logged out.
        var isLoggedIn = string.IsNullOrEmpty(id) ? 0 : 1;
        // Amazon shares the action of the Play platforms and the iPhone has its own. Elsewhere the
        // server is told nothing.
        if (PlatformHelper.IsGpgsEnabledPlatform || PlatformHelper.IsAmazon)
            Tell(new SetGPSLogin(RulesContext.Client, isLoggedIn));
        else if (PlatformHelper.IPhonePlayer)
            Tell(new SetGCLogin(RulesContext.Client, isLoggedIn));
    }

    static void TellOfFriends(bool isIn) => Tell(new SetFBLogin(RulesContext.Client, isIn ? 1 : 0));

    /// <summary>Whoever watches somebody's defence has no world of his own at hand.</summary>
    public static void Tell(ActionBase login)
    {
        if (!LibModel.Instance.Session.IsStreamingDefence)
            login.ExecuteImmediatelyIfChanges();
    }

    /// <summary>
    /// Call it after User has changed, never before, or the server gets the old logins.
    /// </summary>
    void SendStatus() => Job.make(status.Send(User));
}
