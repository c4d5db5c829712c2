/*
 * Prepares the settings screens and their neighbours for pictures, one ScreenShot class per screen
 * with its name and a Show that puts it up. Most go through SettingsShot.Open, which sets up the
 * resources bar and the Outfits before the tool. Shots that need a special state write it into the
 * config, the preferences or the platform before the tool is built, since the screens read it
 * while they are set up. Shots of a bubble open the settings first and press the button after a
 * pause.
 */
namespace Vantorel;

sealed class SettingsShot : ScreenShot
{
    public override string Name => "screen-settings";

    /// <summary>
    /// The tool gets no map view, so whatever it opens from here must cope with null.
    /// </summary>
    protected override void Show() => Open(new SettingsTool(null));

    /// <summary>Opens a screen for somebody who has all Outfits.</summary>
    internal static T Open<T>(T screen) where T : ToolBase
    {
        ResourcesBarShot.OpenBar("practised");
        // The skins are marked before SetupTool, because the graphics form enables its skin button
        // only if the model counts some as available. A config without "skins" fails here.
        foreach (var code in RulesContext.Client.Config.Value<JsonMap>("skins")!.Keys)
            LibModel.Instance.Set("skins", code, "available", 1);
        screen.SetupTool();
        // Handed back so that a caller can reach the form later, as the bubble shots do.
        return screen;
    }
}

/// <summary>The same on a phone, where there are social networks</summary>
sealed class PhoneSettingsShot : ScreenShot
{
    public override string Name => "screen-settings-phone";

    protected override void Show()
    {
        // Platform, features and social user are changed before the tool exists, so its form is
        // drawn with them from the start.
        PlatformHelper.debugPlatform = Platforms.iphone;
        RulesContext.Client.Config.Value<JsonMap>("features")!.Remove("facebook_enabled");
        SocialAPI.get.SocialUser.gc_id = "Marlow";
        SettingsShot.Open(new SettingsTool(null));
    }
}

/// <summary>The bubble of music and sounds</summary>
sealed class SoundSettingsShot : ScreenShot
{
    const float Pause = 0.6f;

    public override string Name => "screen-settings-sound";

    protected override void Show()
    {
        var settings = SettingsShot.Open(new SettingsTool(null));
        // The press is sent through the form's own event, so the bubble opens by the same handler
        // as for a player. The form is looked up after the wait, and must still be open then.
        wzTimer.Wait(Pause, () => settings.GetForm<UIFormSettings>()!.InvokeUIAction(settings.GetForm<UIFormSettings>()!.SoundsEvent));
    }
}

sealed class LanguageSettingsShot : ScreenShot
{
    const float Pause = 0.6f;

    public override string Name => "screen-settings-language";

    protected override void Show()
    {
        // Replaces the configured languages by two, so the content of the bubble doesn't depend on
        // the config.
        RulesContext.Client.Config.Constants.supported_languages = ["en", "ru"];
        var settings = SettingsShot.Open(new SettingsTool(null));
        wzTimer.Wait(Pause, () => settings.GetForm<UIFormSettings>()!.InvokeUIAction(settings.GetForm<UIFormSettings>()!.LanguageClickEvent));
    }
}

sealed class PictureSettingsShot : ScreenShot
{
    public override string Name => "screen-settings-picture";

    protected override void Show()
    {
        // Both keys are needed: the value counts as chosen by hand only in manual mode. The shadow
        // row then shows GOOD whatever the machine would get automatically.
        PlayerPrefsManager.SetInt(GraphicsSettingsTool.GRAPHICS_SHADOW_STATE_KEY, GraphicsSettingsTool.GRAPHICS_SETTINGS_MANUAL_STATE);
        PlayerPrefsManager.SetInt(GraphicsSettingsTool.MANUAL_SHADOW_CURRENT_VALUE_KEY, (int)SHADOW_QUALITY_ENUM.GOOD);
        SettingsShot.Open(new GraphicsSettingsTool(null));
    }
}

/// <summary>A page of the game's own words</summary>
sealed class PageShot : ScreenShot
{
    public override string Name => "screen-page";

    protected override void Show() =>
        SettingsShot.Open(new PageTool(null, GlobalConstants.FormSettingsConstants.ParentsButtonText, GlobalConstants.PageStrings.Parents));
}

/// <summary>Help has written its report</summary>
sealed class HelpShot : ScreenShot
{
    public override string Name => "screen-help";

    /// <summary>
    /// Set up directly, without Open, so neither the resources bar nor the Outfits are prepared.
    /// </summary>
    protected override void Show() => new ReportTool("/home/marlow/.local/share/Vantorel/Vantorel/support/2027-01-01-201500").SetupTool();
}

sealed class CouponShot : ScreenShot
{
    public override string Name => "screen-coupon";

    protected override void Show() => SettingsShot.Open(new CouponTool(null));
}

/// <summary>The list of all languages</summary>
sealed class LanguagesShot : ScreenShot
{
    public override string Name => "screen-languages";

    protected override void Show()
    {
        // Two languages, of which the device's own comes first if it is among them.
        RulesContext.Client.Config.Constants.supported_languages = ["en", "ru"];
        SettingsShot.Open(new LanguageSelectTool(null));
    }
}

sealed class CustomSupportShot : ScreenShot
{
    public override string Name => "screen-support";

    /// <summary>
    /// Goes through App like a real request, with one made-up entry as data.
    /// </summary>
    protected override void Show() => App.get.ShowCustomSupportDialog(new Dictionary<string, string> { ["test"] = "test data" });
}

sealed class FeedbackShot : ScreenShot
{
    public override string Name => "screen-feedback";

    protected override void Show() => App.get.ShowWzFeedbackWindow();
}

/// <summary>An invitation to a social network</summary>
sealed class SocialConnectShot : ScreenShot
{
    public override string Name => "screen-social-connect";

    protected override void Show() => SettingsShot.Open(new SocialConnectTool(null, SocialConnectTool.FormType.GPInvite));
}
