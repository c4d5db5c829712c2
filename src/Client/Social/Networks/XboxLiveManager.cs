using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>What a game console says of its user: who he is, what he may do, and whom he doesn't want to hear. Here there is no console.</summary>
[Given]
public sealed class XboxLiveManager : MonoSingleton<XboxLiveManager>
{
    const string ProfileViewing = "profile_viewing", ShareContent = "share_content";

    Action<SocialAPI.User>? onSignInSuccess;
    Action<WzError>? onSignInFail;
    string? privileges;

    /// <summary>The numbers under which the console knows what its user may do.</summary>
    public static readonly IReadOnlyDictionary<string, string> PrivilegeCodes = new Dictionary<string, string>
    {
        ["cross_network_play"] = "185",
        ["broadcast"] = "190",
        ["view_friends_list"] = "197",
        ["game_dvr"] = "198",
        ["share_kinect_content"] = "199",
        ["multiplayer_parties"] = "203",
        ["communication_voice_ingame"] = "205",
        ["communication_voice_skype"] = "206",
        ["cloud_gaming_manage_session"] = "207",
        ["cloud_gaming_join_session"] = "208",
        ["cloud_saved_games"] = "209",
        [ShareContent] = "211",
        ["premium_content"] = "214",
        ["subscription_content"] = "219",
        ["social_network_sharing"] = "220",
        ["premium_video"] = "224",
        ["purchase_content"] = "235",
        ["user_created_content"] = "247",
        [ProfileViewing] = "249",
        ["communications"] = "252",
        ["multiplayer_sessions"] = "254",
        ["add_friend"] = "255",
    };

    // Who is signed in. Nobody makes a console by asking.

    public static string? XboxTagName => isInstantinated ? get.User?.xbox_name : null;
    public static string? XboxId => isInstantinated ? get.User?.xbox_id : null;
    public static bool IsSignedIn => !string.IsNullOrEmpty(XboxTagName);

    public SocialAPI.User? User { get; private set; }
    public bool SignInIsInProcess { get; private set; }

    // What he may do

    public bool CommunicationsIsAvailable { get; set; } = true;
    public bool MultiplayerSessionsIsAvailable { get; set; } = true;
    public bool CanPurchaseContent { get; set; } = true;
    public bool CanViewOtherUsersProfile { get => field && Allows(ProfileViewing); set; } = true;
    public bool CanShareContentWithOthers { get => field && Allows(ShareContent); set; } = true;

    // Whom he doesn't want to hear, by their numbers there

    public List<string>? MutedUsers { get; private set; }
    public List<string>? AvoidUsers { get; private set; }

    /// <summary>The same as the search for a battle wants it; null when there is nobody.</summary>
    public IVorrakBattleOptionsForColorFromCmdSkipOpponent[]? BattleAvoidUsers { get; private set; }

    /// <summary>With whom in the squad he may not exchange words; null when he may with all.</summary>
    public string[]? UsersNotAllowedToCommunicateWith { get; private set; }

    public List<string> UnlockedAchievementsIds { get; } = [];

    static IConsole Console => OutsideNetworks.get.Console;

    public bool UserMuted(string xboxId) => MutedUsers?.Contains(xboxId) == true;

    public bool UserBlocked(string xboxId) => AvoidUsers?.Contains(xboxId) == true;

    public bool UserMutedOrBlocked(string xboxId) => UserMuted(xboxId) || UserBlocked(xboxId);

    public bool CanCommunicateUsingTextWith(string xid) => UsersNotAllowedToCommunicateWith?.Contains(xid) != true;

    public void SignInToXboxLive(Action<SocialAPI.User>? onSuccess, Action<WzError>? onFail)
    {
        GiveUpSignIn();
        (onSignInSuccess, onSignInFail) = (onSuccess, onFail);
        SignInIsInProcess = Console.SignIn();
    }

    /// <returns>Whether the console says anything about it.</returns>
    public static bool CheckPrivileges(out string? privileges) => (privileges = Console.Privileges) != null;

    public void UpdatePrivilegies(string? value) => privileges = value;

    public bool AchievementIsUnlocked(string xboxLiveAchievementId) => UnlockedAchievementsIds.Contains(xboxLiveAchievementId);

    public void PostAchievement(string xboxLiveAchievementId)
    {
        if (!AchievementIsUnlocked(xboxLiveAchievementId))
            UnlockedAchievementsIds.Add(xboxLiveAchievementId);
    }

    public void InitializeBattleAvoidUsers()
    {
        var avoided = (AvoidUsers ?? []).Where(static id => id != "").Select(static id => new IVorrakBattleOptionsForColorFromCmdSkipOpponent(1, id)).ToArray();
        BattleAvoidUsers = avoided.Length > 0 ? avoided : null;
    }

    /// <param name="isSignIn">Somebody else has signed in, not only the user out.</param>
    public bool ShowExitGamePopup(bool isSignIn, string? title, string? message)
    {
        ShowExitTool(UIFormMessageBox.ButtonsSetup.Yes, string.IsNullOrEmpty(title) ? Words.XblRestartTitle : title,
            !string.IsNullOrEmpty(message) ? message : isSignIn ? Words.XblUserChanged : Words.XblUserSignedOut);
        return true;
    }

    public void ShowExitTool(UIFormMessageBox.ButtonsSetup buttonSetup, string title, string message) => App.get.ShowExitWindow(buttonSetup, title, message);

    public void RequestCheckPermissionsCommunicateUsingText(string[] xboxids)
    {
        wzLog.Debug(this, $"RequestCheckPermissionsCommunicateUsingText -> xboxids: {Json.Write(xboxids)}");
        Console.AskMayWrite(xboxids);
    }

    /// <summary>Everything but the switches is as before the first sign-in.</summary>
    public void ResetXBoxLiveUserInfo()
    {
        GiveUpSignIn();
        (User, privileges) = (null, null);
        (MutedUsers, AvoidUsers, BattleAvoidUsers, UsersNotAllowedToCommunicateWith) = (null, null, null, null);
        UnlockedAchievementsIds.Clear();
    }

    // What the console tells

    public void OnXboxLiveSignInEventHandler(string gamerTag, string xBoxId, string privilegies)
    {
        SignInIsInProcess = false;
        User = new() { xbox_id = xBoxId, xbox_name = gamerTag };
        UpdatePrivilegies(privilegies);
        wzLog.Debug(this, $"OnXboxLiveSignInEventHandler -> User: {User}    _privileges: {privilegies}");
        var hear = onSignInSuccess;
        onSignInSuccess = null;
        hear?.Invoke(User);
    }

    /// <summary>The sign-in was given up, or refused.</summary>
    public void OnXboxLiveSignInFailedEventHandler(WzError error)
    {
        SignInIsInProcess = false;
        var hear = onSignInFail;
        (onSignInSuccess, onSignInFail) = (null, null);
        hear?.Invoke(error);
    }

    public void OnXboxLiveGotMutedUsersEventHandler(string[]? mutedUsers)
    {
        MutedUsers = mutedUsers?.ToList();
        wzLog.Debug(this, mutedUsers == null ? "No muted users" : $"OnXboxLiveGotMutedUsersEventHandler -> MutedUsers: {Json.Write(mutedUsers)}");
    }

    public void OnXboxLiveGotAvoidUsersEventHandler(string[]? avoidUsers)
    {
        AvoidUsers = avoidUsers?.ToList();
        wzLog.Debug(this, avoidUsers == null ? "No avoid users" : $"OnXboxLiveGotAvoidUsersEventHandler -> AvoidUsers: {Json.Write(avoidUsers)}");
        InitializeBattleAvoidUsers();
    }

    public void OnXboxLiveUserSigndOutOrGamerTagChangedEventHandler(bool signedOut, bool gamerTagChanged, string? gamerTag) =>
        ShowExitGamePopup(isSignIn: !signedOut, null, null);

    public void OnSquadInfoChangedEventHandler()
    {
        var members = LibModel.Instance.Squad.OurSquadInfo?.members ?? [];
        string[] ids = [.. members.Select(static member => member.xbox_id).OfType<string>().Where(static id => id != "")];
        if (ids.Length > 0)
            RequestCheckPermissionsCommunicateUsingText(ids);
        else
            UsersNotAllowedToCommunicateWith = null;
    }

    public void OnCheckedPermissionsCommunicateUsingTextEventHandler(string[]? xboxids, bool[]? isAllowed)
    {
        UsersNotAllowedToCommunicateWith = null;
        if (xboxids == null || isAllowed?.Length != xboxids.Length)
            return;
        string[] refused = [.. xboxids.Where((_, i) => !isAllowed[i])];
        if (refused.Length == 0)
            return;
        UsersNotAllowedToCommunicateWith = refused;
        wzLog.Debug(this, "OnCheckedPermissionsCommunicateUsingTextEventHandler -> UsersNotAllowedToCommunicateWith : " + Json.Write(refused));
    }

    /// <param name="unlockedOnlyAchievements">A list that also holds others says nothing about which are unlocked.</param>
    public void OnGotXboxLiveAchievementsEventHandler(string[]? achievementsIds, bool unlockedOnlyAchievements)
    {
        wzLog.Debug(this, $"OnGotXboxLiveAchievementsEventHandler invoked -> unlockedOnlyAchievements: {unlockedOnlyAchievements}");
        UnlockedAchievementsIds.Clear();
        if (achievementsIds != null && unlockedOnlyAchievements)
            UnlockedAchievementsIds.AddRange(achievementsIds);
    }

    // Whoever waits for an earlier one hears that it comes to nothing.
    void GiveUpSignIn() => OnXboxLiveSignInFailedEventHandler(new() { message = "The sign-in was given up" });

    // Where nobody limits anybody, everything is allowed.
    bool Allows(string privilege) => (privileges ?? Console.Privileges)?.Contains(PrivilegeCodes[privilege]) ?? true;
}

/// <summary>An opponent whom the search for a battle leaves out.</summary>
/// <param name="t">Why: 1 for a player whom the console's user avoids.</param>
public readonly record struct IVorrakBattleOptionsForColorFromCmdSkipOpponent(int t, string id);
