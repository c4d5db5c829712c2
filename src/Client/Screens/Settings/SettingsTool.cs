/*
 * Connects the buttons of the settings form to what they open or switch: further tools, bubbles,
 * web pages, augmented reality and social accounts. Sound, music and taptic entries are filled in
 * when their bubble opens, and repaint themselves after a press from the state then in force.
 * Legal pages come from the server's address if there is one, otherwise from the game's own text.
 * Changes of social login arrive as events subscribed in Initialize, and as callbacks, and both
 * end in UpdateSocialState. End closes any open bubble and saves the preferences.
 */
using Vantorel.Engine;
using ArrowPosition = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>The settings: sound, picture, language, coupons, help, and the pages that every game owes its players. All of it is kept at once.</summary>
public sealed class SettingsTool : ToolBase
{
    const float MusicFade = 0.5f;
    /// <summary>
    /// The number of levels a press cycles through; it must match TapticLevel, whose values have to
    /// run from 0 without gaps.
    /// </summary>
    const int TapticLevels = 3;

    /// <summary>Where the arrow of the sounds' bubble stands: near its top, so that it leaves the window's title free.</summary>
    const float SoundsPivot = 0.8f;

    public SettingsTool(MapView? view) : base(view) => HasForm<UIFormSettings>(SetupFormSettings, modal: true);

    public override void Initialize()
    {
        // Success and failure lead to the same redraw, since the rows read the present state and
        // not the event's content.
        Subscribe(SocialAPI.get.fbInitializedEvent, UpdateSocialState);
        Subscribe(SocialAPI.get.fbFailEvent, UpdateSocialState);
        Subscribe(SocialAPI.get.gcInitializedEvent, UpdateSocialState);
        Subscribe(SocialAPI.get.gcFailEvent, UpdateSocialState);
    }

    protected override void End()
    {
        // The bubble belongs to App and not to this tool's form, so it is closed explicitly.
        App.get.HideUniversalPopup();
        PlayerPrefsManager.Save();
    }

    void SetupFormSettings(UIFormSettings form)
    {
        Subscribe(form.CloseEvent, () => Destroy());
        Subscribe(form.SoundsEvent, () => ShowUniversalPopup<UIPopupMenuContentWidget>(FillSounds, ArrowPosition.left, form.soundsPopupPositions, SoundsPivot));
        Subscribe(form.GraphicsEvent, () => Open(new GraphicsSettingsTool(View)));
        // The choice can only be subscribed to once the bubble's content exists, hence inside the
        // filling callback. A chosen language restarts the game without a further question.
        Subscribe(form.LanguageClickEvent, () => ShowUniversalPopup<UILanguageSelectContentWidget>(
            languages => Subscribe(languages.languageSelectEvent, App.get.ForceReloadLocaleAndRestart), ArrowPosition.left, form.popupStartPosition));
        Subscribe(form.CouponClickEvent, () => Open(new CouponTool(View)));
        Subscribe(form.HelpAndSupportClickEvent, () => EmailManager.get.composeSupportMessage(null, null));
        Subscribe(form.TermsOfServiceClickEvent, () => OpenPage("tos", Words.TosButtonText, GlobalConstants.PageStrings.Terms));
        // The game's own privacy text has a place for the data folder, which is filled in before
        // OpenPage decides whether that text is needed. AsTyped wraps the path before it goes into
        // the text.
        Subscribe(form.PrivacyClickEvent, () => OpenPage("privacy", Words.PrivacyButtonText,
            L10N.Format(GlobalConstants.PageStrings.Privacy, [WzText.AsTyped(Device.DataFolder)])));
        Subscribe(form.ParentsGuideClickEvent, () => OpenPage("forparents", Words.ParentsButtonText, GlobalConstants.PageStrings.Parents));
        Subscribe(form.AROnEvent, () => ARManager.Availability = ARManager.ARAvailability.on);
        Subscribe(form.ArOffEvent, () => ARManager.Availability = ARManager.ARAvailability.off);
        Subscribe(form.ArManualEvent, () => ARManager.Availability = ARManager.ARAvailability.manual);
        Subscribe(form.FacebookClickEvent, FBClickHandler);
        Subscribe(form.GCClickEvent, GCClickHandler);
        // Shares the handler of the GC button, so both connect and disconnect the same account.
        Subscribe(form.XboxLiveClickEvent, GCClickHandler);
        // The answer may come after the window has closed, so the form is looked up again and may
        // be null. An error is not reported here.
        Subscribe(form.SignInWithAppleClickEvent, () =>
            SocialAPI.get.SignInWithApple(() => GetForm<UIFormSettings>()?.UpdateSignInWithAppleStatus(), onError: null));
    }

    void FillSounds(UIPopupMenuContentWidget menu)
    {
        var audio = WzAudioManager.get;
        menu.RegisterMenuItem(button => Show(button, audio.IsMusicOn()), button =>
        {
            // The state is asked for again after the switch, not assumed. The playlist starts only
            // if music is now on, fading in; switching off takes just the first call.
            audio.SetMusicOnOff(!audio.IsMusicOn());
            if (audio.IsMusicOn())
                audio.StartPlaylist(AudioConstants.builder, fadeIn: true, MusicFade);
            Show(button, audio.IsMusicOn());
        }, Words.MusicLabel);
        menu.RegisterMenuItem(button => Show(button, audio.IsSoundOn()), button =>
        {
            audio.SetSoundsOnOff(!audio.IsSoundOn());
            Show(button, audio.IsSoundOn());
        }, Words.SfxLabel);
        // Without support there is no entry at all, rather than a disabled one.
        if (TapticManager.IsSupport())
            menu.RegisterMenuItem(ShowTapticLevel, button =>
            {
                // Steps to the next level and wraps round: 0 to 1, 1 to 2, and 2 to (2 + 1) % 3 =
                // 0. The level is stored before ApplyPlayerSettings, which is given no value.
                PlayerPrefsManager.SetInt(TapticManager.LevelKey, ((int)TapticManager.ChosenLevel + 1) % TapticLevels);
                TapticManager.ApplyPlayerSettings();
                ShowTapticLevel(button);
            }, Words.TapticLabel);
    }

    /// <summary>Green while it is on, red while it is off.</summary>
    internal static void Show(UIPopupMenuButton button, bool isOn)
    {
        // Also used by the bubble of Outfits in GraphicsSettingsTool, so a change here alters
        // both.
        button.Button.Text = isOn ? Words.On : Words.Off;
        if (isOn)
            button.SetGreen();
        else
            button.SetRed();
    }

    static void ShowTapticLevel(UIPopupMenuButton button)
    {
        var level = TapticManager.ChosenLevel;
        // The name is looked up by the level's number, so each value of TapticLevel needs its own
        // text.
        button.Button.Text = L10N.GetLocalizedL10NInfo($"taptic_level_name_{(int)level}");
        switch (level)
        {
            case TapticLevel.Full: button.SetGreen(); break;
            case TapticLevel.Minimal: button.SetOrange(); break;
            default: button.SetRed(); break;
        }
    }

    /// <summary>Shows a page of the game's own, unless the server names another one.</summary>
    void OpenPage(string name, string title, string text)
    {
        // A missing group of addresses and a missing name both end as an empty address, which
        // selects the built-in page. A server address gets the current locale filled in.
        var address = RulesContext.Client.Config.GetConfigUrlsByName("settings")?.Get(name, "") ?? "";
        if (address == "")
            Open(new PageTool(View, title, text));
        else
            Etcetera.showWebView(L10N.Format(address, [RulesContext.Client.Config.CurrentLocale]));
    }

    // The social networks

    void FBClickHandler()
    {
        if (SocialAPI.get.SocialUser.has_fb())
        {
            wzLog.Debug(this, "Disconnect from Facebook");
            // The rows are redrawn only when the disconnection reports back, while the permissions
            // are cleared straight away. The argument only satisfies the signature;
            // UpdateSocialState doesn't use it.
            SocialAPI.get.DisconnectFB(() => UpdateSocialState(this));
            SocialConnectionHelper.ClearFBPermissions();
        }
        else
            RulesContext.Client.Social.ConnectToFacebookWithoutDialog();
    }

    void GCClickHandler()
    {
        // The same button connects and disconnects, depending on whether an account is linked now.
        if (SocialAPI.get.SocialUser.has_gc())
        {
            wzLog.Debug(this, "Disconnect from GC");
            SocialAPI.get.DisconnectGC(() => UpdateSocialState(this));
        }
        else
            RulesContext.Client.Social.ConnectToGCWithoutDialog();
    }

    /// <param name="heard">Who has logged in, or why that has failed: the rows say the same.</param>
    void UpdateSocialState(object heard)
    {
        // Social events can arrive while no form is open; then there is nothing to redraw.
        GetForm<UIFormSettings>()?.UpdateFbStatus();
        GetForm<UIFormSettings>()?.UpdateGCStatus();
    }
}
