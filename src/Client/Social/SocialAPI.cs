namespace Vantorel;

/// <summary>
/// The social networks that the player's friends and achievements live in. None can be reached yet: whoever asks for a login hears that it has failed.
/// </summary>
public static class SocialAPI
{
    const string Unreachable = "No network can be reached";

    public static event Action<User>? fbInitializedEvent, gcInitializedEvent;

    /// <summary>With the reason.</summary>
    public static event Action<string>? fbFailEvent, gcFailEvent;

    /// <summary>The login belongs to more than one account.</summary>
    public static event Action<IReadOnlyList<LinkedAccount>>? accountListReceivedEvent;

    /// <summary>Whether the player has said on this machine which of them he wants.</summary>
    public static bool IsAccountChosen => PlayerPrefsManager.GetString(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT) != "";

    /// <summary>Who the player is there.</summary>
    public static User SocialUser { get; set; } = new();

    public static bool SignInWithAppleAvailable => false;

    /// <param name="publish">Asks to be allowed to write there, too.</param>
    public static void initializeFacebook(bool publish) => Fail(fbFailEvent);

    public static void initializeGC() => Fail(gcFailEvent);

    public static void SignInWithApple(Action? onLogin, Action<string>? onError) => Fail(onError);

    // What the networks answer

    public static void _onFbUserInfo(User user)
    {
        SocialUser.fb_id = user.fb_id;
        fbInitializedEvent?.Invoke(user);
    }

    public static void OnGcUserInfo(User user)
    {
        SocialUser.gc_id = user.gc_id;
        gcInitializedEvent?.Invoke(SocialUser);
    }

    public static void DisconnectFB(Action? done)
    {
        SocialUser.fb_id = "";
        done?.Invoke();
    }

    public static void DisconnectGC(Action? done)
    {
        SocialUser.gc_id = "";
        done?.Invoke();
    }

    public static void SetAccountIsChosen() => PlayerPrefsManager.SetString(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT, "1");

    /// <summary>The server has answered a login with the accounts that belong to it.</summary>
    public static void OnAccountList(IReadOnlyList<LinkedAccount> accounts) => accountListReceivedEvent?.Invoke(accounts);

    /// <summary>Finds out who of the player's friends plays, too. Without a network there is nobody to ask for.</summary>
    public static void bindFriends(Action? done)
    {
        NotYet.Say("Nobody's friends are looked for");
        done?.Invoke();
    }

    /// <summary>Tells the platform how far each Medal is.</summary>
    public static void ReportProgress() => NotYet.Say("No platform hears of the player's Medals");

    static void Fail(Action<string>? hear)
    {
        NotYet.Say(Unreachable);
        hear?.Invoke(Unreachable);
    }

    /// <summary>A person's names in the networks; empty where he is not logged in.</summary>
    public sealed class User
    {
        public string fb_id = "", gc_id = "", swa_id = "";
        public string fb_name = "", gc_name = "";

        /// <summary>What the person is called in the first network that knows it.</summary>
        public string Name => has_fb && fb_name != "" ? fb_name : has_gc ? gc_name : "";

        public bool has_fb => fb_id != "";
        public bool has_gc => gc_id != "";
        public bool has_swa => swa_id != "";
    }
}
