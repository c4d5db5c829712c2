namespace Vantorel;

/// <summary>Brings the player into the networks and out of them, and tells the game's server.</summary>
sealed class SocialLogins(SocialAPI social)
{
    static readonly string Tag = nameof(SocialAPI);

    /// <summary>The logins of earlier runs were looked for.</summary>
    public bool IsChecked { get; set; }

    SocialAPI.User User => social.SocialUser;

    public void Check()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        wzLog.Debug(Tag, $"Firing onStartCheck: {IsChecked}");
        if (!IsChecked)
            Job.make(social.SocialAPIImpl.onStartCheck(social.afterStartCheck));
        IsChecked = true;
    }

    /// <summary>Identifiers that are empty count here: the player was asked, and his login is gone.</summary>
    public void TakeChecked(SocialAPI.User? user)
    {
        if (user == null)
            return;
        if (user is { gc_id: null, fb_id: null, xbox_id: null } && !user.has_swa())
        {
            wzLog.Debug(Tag, "afterStart got nothing");
            if (PlatformHelper.IPhonePlayer && !social.hadAlreadyConnectedIDFA())
            {
                wzLog.Debug(Tag, "Force sending IDFA");
                social.setAlreadyConnectedIDFA();
                SendStatus();
            }
            return;
        }
        wzLog.Debug(Tag, $"afterStart got: {user}");
        social.SocialUser = user;
        SendStatus();
        if (user.gc_id != null)
        {
            social.repostAllLeaderboards();
            social.getFriendsGC();
            social._executeSetGCAction(user.gc_id);
        }
        if (user.fb_id != null)
        {
            social.getFriendsFB();
            social.ExecuteFBLogin(user.has_fb() ? 1 : 0);
        }
        if (user.xbox_id != null)
            social.ExecuteXboxLogin(user.has_xbox() ? 1 : 0);
        social.repostAllAchivements();
    }

    // The games service

    public void LogInToGames()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        wzLog.Debug(Tag, "initializeGC");
        Job.make(social.SocialAPIImpl.initializeGC(social.OnGcUserInfo, social._onGcFail));
        CrashReportHelper.LeaveBreadcrumb("Connecting to GC");
    }

    public void TakeGamesUser(SocialAPI.User user)
    {
        wzLog.Debug(Tag, $"_onGcUserInfo: {user}");
        User.mergeGC(user);
        social._executeSetGCAction(user.gc_id);
        SocialAPI.TellGamesLogin(User);
        SendStatus();
        social.getFriendsGC();
        social.repostAllAchivements();
        CrashReportHelper.LeaveBreadcrumb($"GC connection success: gc_id = {user.gc_id}");
    }

    /// <summary>The server still hears of the other logins.</summary>
    public void TakeGamesFailure(string message)
    {
        wzLog.Debug(Tag, $"_onGCFail: {message}");
        SocialAPI.TellGamesFailure(message);
        SendStatus();
        CrashReportHelper.LeaveBreadcrumb($"GC connection failed: error = {message}");
    }

    public void LeaveGames(Action? done) => Job.make(social.SocialAPIImpl.disconnectGC(() =>
    {
        wzLog.Debug(Tag, "Disconnected from gc");
        (User.gc_id, User.name) = ("", User.has_fb() ? User.fb_name : "");
        social._executeSetGCAction("");
        social.CleanUp(fb: false);
        done?.Invoke();
    }));

    // The friends' network

    public void LogInToFriends(bool publish)
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        Job.make(social.SocialAPIImpl.initializeFB(publish, social._onFbUserInfo, social._onFbFail));
        CrashReportHelper.LeaveBreadcrumb("Connecting to facebook");
    }

    public void TakeFriendsUser(SocialAPI.User user)
    {
        wzLog.Debug(Tag, $"_onFbUserInfo: {user}");
        User.mergeFB(user);
        social.ExecuteFBLogin(user.has_fb() ? 1 : 0);
        SocialAPI.TellFriendsLogin(user);
        SendStatus();
        social.getFriendsFB();
        social.repostAllAchivements();
        CrashReportHelper.LeaveBreadcrumb($"Facebook connection success: fb_id = {user.fb_id}");
    }

    public void TakeFriendsFailure(WzError error)
    {
        wzLog.Debug(Tag, $"_onFbFail: {error}");
        SocialAPI.TellFriendsFailure(error);
        CrashReportHelper.LeaveBreadcrumb($"Facebook connection failed: error = {error}");
    }

    public void LeaveFriends(Action? done) => Job.make(social.SocialAPIImpl.disconnectFB(() =>
    {
        wzLog.Debug(Tag, "Disconnected from fb");
        (User.fb_id, User.name) = ("", User.has_gc() ? User.gc_name : "");
        social.ExecuteFBLogin(0);
        social.CleanUp(fb: true);
        done?.Invoke();
    }));

    public void SignInWithMaker(Action? onLogin, Action<string>? onError) => Job.make(social.SocialAPIImpl.signInWithApple(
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
        var isLoggedIn = string.IsNullOrEmpty(id) ? 0 : 1;
        if (PlatformHelper.IsGpgsEnabledPlatform || PlatformHelper.IsAmazon)
            Tell(new SetGPSLogin(RulesContext.Client, isLoggedIn));
        else if (PlatformHelper.IPhonePlayer)
            Tell(new SetGCLogin(RulesContext.Client, isLoggedIn));
    }

    /// <summary>Whoever watches somebody's defence has no world of his own at hand.</summary>
    public static void Tell(ActionBase login)
    {
        if (!LibModel.Instance.Session.IsStreamingDefence)
            login.ExecuteImmediatelyIfChanges();
    }

    void SendStatus() => Job.make(social._sendSocialStatus());
}
