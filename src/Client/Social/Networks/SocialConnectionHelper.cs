using FormType = Vantorel.SocialConnectTool.FormType;

namespace Vantorel;

/// <summary>Asks the player to log in when something that he has begun needs a network, and remembers what he allows.</summary>
public sealed class SocialConnectionHelper : MonoSingleton<SocialConnectionHelper>
{
    public const string FB_PERMISSIONS = "fb_permissions", KEY_FB_SHOWED = "FBShowed", KEY_GP_SHOWED = "GPShowed";

    /// <summary>With this error the friends' network says that the system has been told to keep the game out.</summary>
    const int TurnedOffInSystem = 2;

    // A login to the games service was begun here, so its failure is told here.
    bool openGC;
    bool connectionNeeded;
    SocialType type;

    static SocialAPI Social => SocialAPI.get;

    /// <summary>The network that the last command has needed is not there.</summary>
    public bool ConnectionNeeded => !PlatformHelper.IsTamsolBuild && connectionNeeded;

    public void Initialize()
    {
        Social.fbFailEvent.Subscribe(FacebookFailedHandler);
        Social.gcFailEvent.Subscribe(GCFailedHandler);
        Social.gcInitializedEvent.Subscribe(GCInitializedHandler);
    }

    /// <summary>Whether the player is in that network. Until the next command this remembers if not.</summary>
    public bool CheckConnection(SocialType type)
    {
        this.type = type;
        connectionNeeded = type switch
        {
            SocialType.fb or SocialType.fb_invite => !Social.SocialUser.has_fb(),
            SocialType.gc or SocialType.gc_invite => !Social.SocialUser.has_gc(),
            SocialType.twitter => !Social.has_twitter(),
            _ => false,
        };
        return !connectionNeeded;
    }

    public void ResetConnectionFlag() => connectionNeeded = false;

    /// <summary>The world is fetched anew.</summary>
    public void Reset() => openGC = false;

    /// <summary>For screens that have just run a command which may have needed a network.</summary>
    public void ShowConnectionDialogIfNeeded()
    {
        if (!ConnectionNeeded)
            return;
        connectionNeeded = false;
        // Nobody is asked to join what this edition doesn't have.
        if (!IsThere(type))
            return;
        switch (type)
        {
            case SocialType.fb: ShowFBLoginForm(); break;
            case SocialType.fb_invite: ShowFBInviteForm(); break;
            case SocialType.gc when PlatformHelper.IPhonePlayer: ShowGameCenterForm(); break;
            case SocialType.gc when PlatformHelper.IsAmazon: ShowGameCircleForm(); break;
            case SocialType.gc: ShowGPLoginForm(); break;
            case SocialType.gc_invite: ShowGPInviteForm(); break;
        }
    }

    // Logins that somebody has asked for

    public void ConnectToFacebookWithoutDialog()
    {
        wzLog.Debug(this, "ConnectToFacebookWithoutDialog");
        Social.DropChosenAccountFlag();
        if (!Social.SocialUser.has_fb())
            InitializeFacebook();
    }

    public void ConnectToGCWithoutDialog()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        Social.DropChosenAccountFlag();
        if (!Social.SocialUser.has_gc())
            InitializeGC();
    }

    public void ConnectToTwitterWithoutDialog(Action<string>? cb)
    {
        wzLog.Debug(this, "ConnectToTwitterWithoutDialog");
        if (!Social.has_twitter())
            Social.showTwitterLoginDialog(cb);
    }

    public static void InitializeFacebook()
    {
        if (!PlatformHelper.IsTamsolBuild)
            Social.initializeFacebook(requestPublishPermissions: false);
    }

    public static void InitializeGC()
    {
        if (PlatformHelper.IsTamsolBuild)
            return;
        get.openGC = true;
        Social.initializeGC();
    }

    // What the player allows

    public static void GiveFBPermissions()
    {
        PlayerPrefsManager.SetInt(FB_PERMISSIONS, 1);
        Social.DisconnectFB(static () => Social.initializeFacebook(requestPublishPermissions: true));
    }

    public static void DenyFBPermissions() => PlayerPrefsManager.SetInt(FB_PERMISSIONS, 0);

    public static void ClearFBPermissions() => PlayerPrefsManager.DeleteKey(FB_PERMISSIONS);

    /// <summary>Something was to be shared, and may not yet.</summary>
    public void AskAgainFbPermissions()
    {
        ClearFBPermissions();
        if (Social.SocialUser.has_fb())
            CreateSocialConnectionTool(FormType.FBPermissions);
    }

    public static bool ShouldRequestPermissions() => !PlayerPrefsManager.HasKey(FB_PERMISSIONS);

    [Given]
    public static bool FbConnectedButPermissionsNotSet() =>
        LibModel.Instance.TutorialCompleted() && Social.SocialUser.has_fb() && ShouldRequestPermissions() && !Social.fbHasPublishPermissions();

    // The dialogs

    public void ShowFBLoginForm() => CreateSocialConnectionTool(FormType.FBLogin);

    public void ShowFBInviteForm()
    {
        PlayerPrefsManager.SetInt(KEY_FB_SHOWED, 1);
        CreateSocialConnectionTool(FormType.FBInvite);
    }

    public void ShowGPLoginForm() => CreateSocialConnectionTool(FormType.GPLogin);
    public void ShowGPInviteForm() => CreateSocialConnectionTool(FormType.GPInvite);
    public void ShowGameCircleForm() => CreateSocialConnectionTool(FormType.GameCircle);
    public void ShowGameCenterForm() => CreateSocialConnectionTool(FormType.GameCenter);
    [Given] public void ShowFBFailedForm() => CreateSocialConnectionTool(FormType.FBFailed);
    public void ShowGCFailedForm() => CreateSocialConnectionTool(FormType.GCFailed);
    public void ShowGPFailedForm() => CreateSocialConnectionTool(FormType.GPFailed);
    public void ShowIosFBErrorForm() => CreateSocialConnectionTool(FormType.IosFBErrorCode2);

    /// <summary>On top of the screen that is open at the end of this frame.</summary>
    public void CreateSocialConnectionTool(FormType type) => wzTimer.WaitEndOfFrame(() =>
    {
        if (App.get.GetCurrentMapView() is { ActiveTool: { } active } view)
            active.GetLatestChildOrOurself().Open(new SocialConnectTool(view, type));
    });

    static bool IsThere(SocialType type) => type switch
    {
        SocialType.fb or SocialType.fb_invite => OutsideNetworks.get.Friends.IsAvailable,
        SocialType.gc or SocialType.gc_invite => OutsideNetworks.get.Games.IsAvailable,
        _ => true,
    };

    void FacebookFailedHandler(WzError? error)
    {
        wzLog.Debug(this, $"FacebookFailedHandler. Code: {(error == null ? "Unknown" : $"{error.code}")}");
        if (PlatformHelper.IPhonePlayer && error?.code == TurnedOffInSystem)
            ShowIosFBErrorForm();
    }

    void GCFailedHandler(string error)
    {
        if (!openGC)
            return;
        openGC = false;
        if (PlatformHelper.CurrentPlatformForGUI() == Platforms.android)
        {
            wzLog.Warn(this, "ShowGPFailedForm");
            ShowGPFailedForm();
        }
        else
        {
            wzLog.Warn(this, "ShowGCFailedForm");
            ShowGCFailedForm();
        }
    }

    void GCInitializedHandler(SocialAPI.User user)
    {
        openGC = false;
        if (type == SocialType.gc_invite)
            PlayerPrefsManager.SetInt(KEY_GP_SHOWED, 1);
    }
}
