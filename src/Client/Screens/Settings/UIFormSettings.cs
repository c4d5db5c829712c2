/*
 * Connects the controls of the settings screen with events and shows on them how things stand.
 * Each time the form is enabled, OnEnabled reads the locale, the platform, the social accounts and
 * the feature switches, and sets the rows to match. The click and change methods are called by the
 * controls and do no more than raise an event, so the setting itself is changed by whoever
 * listens. The status methods are public and can be called again when an account changes while the
 * form stays open.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>The list of all that can be set. Its template says which rows the editions for other platforms have beside ours.</summary>
public sealed class UIFormSettings : UIForm
{
    public readonly UIAction SoundsEvent = new();
    public readonly UIAction GraphicsEvent = new();
    public readonly UIAction LanguageClickEvent = new();
    public readonly UIAction CouponClickEvent = new();
    public readonly UIAction HelpAndSupportClickEvent = new();
    public readonly UIAction TermsOfServiceClickEvent = new();
    public readonly UIAction PrivacyClickEvent = new();
    public readonly UIAction ParentsGuideClickEvent = new();
    public readonly UIAction CloseEvent = new();

    // No edition shows these two.
    public readonly UIAction ChangeNameCkickEvent = new();
    public readonly UIAction CreditsClickEvent = new();

    // Where there are social networks
    public readonly UIAction FacebookClickEvent = new();
    public readonly UIAction GCClickEvent = new();
    public readonly UIAction XboxLiveClickEvent = new();
    public readonly UIAction SignInWithAppleClickEvent = new();

    // Where battles can be laid on a table
    public readonly UIAction AROnEvent = new();
    public readonly UIAction ArOffEvent = new();
    public readonly UIAction ArManualEvent = new();

    public WzText currentLanguageText = null!;
    public Image languageFlag = null!;
    public UISelectableItem CouponButton = null!;

    /// <summary>What the bubbles of sound and language point at.</summary>
    public UIRect soundsPopupPositions = null!;
    public UIRect popupStartPosition = null!;

    public SceneObject FacebookGroup = null!;
    public UISelectableItem facebookOnButton = null!;
    public UISelectableItem facebookOffButton = null!;
    public UISelectableItem gcOnButton = null!;
    public UISelectableItem gcOffButton = null!;
    public UISelectableItem SignInWithAppleButton = null!;
    public WzText ARDescriptionText = null!;

    public void UpdateFbStatus() => ShowConnected(SocialAPI.get.SocialUser.has_fb(), facebookOnButton, facebookOffButton);

    public void UpdateGCStatus() => ShowConnected(SocialAPI.get.SocialUser.has_gc(), gcOnButton, gcOffButton);

    public void UpdateSignInWithAppleStatus()
    {
        // Where signing in is not available the button is hidden. After signing in it stays in
        // sight but cannot be pressed, and its text says why.
        var isSignedIn = SocialAPI.get.SocialUser.has_swa();
        SignInWithAppleButton.SetActive(SocialAPI.SignInWithAppleAvailable);
        SignInWithAppleButton.interactable = !isSignedIn;
        SignInWithAppleButton.Text = isSignedIn ? Words.AlreadySignedInText : Words.SignInWithAppleText;
    }

    // Called by the controls

    public void OnSocialNetClick() => InvokeUIAction(PlatformHelper.IsRunningOnXBox ? XboxLiveClickEvent : GCClickEvent);

    public void AROnChanged(bool isOn) => TellAR(isOn, Words.AROnDescription, AROnEvent);

    public void AROffChanged(bool isOn) => TellAR(isOn, Words.AROffDescription, ArOffEvent);

    public void ARManualChanged(bool isOn) => TellAR(isOn, Words.ARManualDescription, ArManualEvent);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var config = RulesContext.Client.Config;
        var language = config.CurrentLocale ?? "";
        currentLanguageText.text = LanguageSelectItem.NameOf(language);
        // The result decides whether the flag is seen, so a language without a picture does not
        // keep the flag that was there before.
        languageFlag.Object.Active = FormUtility.SetImageFromAtlas(languageFlag, language);
        // The order matters: first every group goes dark, then the one named after the platform
        // lights up. The other way round, its rows would be hidden as well.
        DisableAllLogicalGroups();
        EnableLogicalGroup($"{PlatformHelper.CurrentPlatformForGUI()}");
        UpdateFbStatus();
        UpdateGCStatus();
        UpdateSignInWithAppleStatus();
        CouponButton.SetActive(Feature.CouponEnabled);
        // An entry in the config lets the feature switch decide. Without an entry the platform
        // does: the group is hidden on canvas and brevanta_korea, and shown elsewhere.
        FacebookGroup.Active = config.GetFeatureByName("facebook_enabled") != null
            ? Feature.FacebookEnabled
            : PlatformHelper.currentPlatform() is not (Platforms.canvas or Platforms.brevanta_korea);
    }

    /// <summary>
    /// Just one of the two is visible. If connected is true, "on" hides and "off" shows, so the
    /// button offers the next step, not the present state.
    /// </summary>
    static void ShowConnected(bool connected, UISelectableItem on, UISelectableItem off)
    {
        on.SetActive(!connected);
        off.SetActive(connected);
    }

    void TellAR(bool isOn, string description, UIAction chosen)
    {
        // A control also reports that it was switched off. Going from on to manual may bring
        // AROnChanged(false) and ARManualChanged(true); only the second writes its text and raises
        // its event, whichever comes first.
        if (!isOn)
            return;
        ARDescriptionText.text = description;
        InvokeUIAction(chosen);
    }
}
