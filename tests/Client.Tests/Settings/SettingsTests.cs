/*
 * Opens the settings forms one at a time, works them with presses and keys, and checks that a
 * choice takes effect and is stored where it should be. Shown finds a form that is open, and
 * Settle lets its movement end before the next press. The graphics tests go through Picture, which
 * opens its form when needed, and compare the running settings with the values in
 * PlayerPrefsManager. The others follow the language list, letters to the support, coupons, the
 * rating stars and captions that must change with the language.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel.Tests;

/// <summary>What the player sets, and that it stays so.</summary>
public sealed class SettingsTests : FormTest
{
    /// <summary>
    /// Opens the form at the first use and finds it again later. Each read also lets frames pass,
    /// so a press is over before its result is looked at.
    /// </summary>
    static UIFormGraphicsSettings Picture
    {
        get
        {
            if (Shown<UIFormGraphicsSettings>() == null)
                new GraphicsSettingsTool(null).SetupTool();
            Settle();
            return Shown<UIFormGraphicsSettings>()!;
        }
    }

    [Fact]
    public void A_frame_rate_in_hand_begins_where_the_game_had_it()
    {
        Click(Picture.FPSSlider.TypeButton.Object);
        Assert.Equal((60f, "60", Words.ManualText), (Picture.FPSSlider.Line.Value, Picture.FPSSlider.CurrentValueText.text, Picture.FPSSlider.TypeButton.Text));
        // Changing to manual only shows the rate in force; nothing is stored until the player
        // moves the slider.
        Assert.False(PlayerPrefsManager.HasKey(GraphicsSettingsTool.MANUAL_FPS_CURRENT_VALUE_KEY));
        // The slider gives fractions, but the cap and the stored value are whole: 31.4 becomes 31.
        Picture.FPSSlider.Line.Value = 31.4f;
        Assert.Equal((31, 31), (Window.FrameCap, GraphicsSettingsTool.TargetFPS()));
        // As many as the display may have keep its pace, or the picture would tear.
        GraphicsSettingsTool.SetTargetFPS_Internal(60);
        // -1 means that the window has no cap of its own.
        Assert.Equal(-1, Window.FrameCap);
        Click(Picture.FPSSlider.TypeButton.Object);
        Assert.Equal((-1, Words.AutoText), (Window.FrameCap, Picture.FPSSlider.CurrentValueText.text));
        // In automatic mode the slider may move without being stored, so the 31 chosen by hand is
        // still there.
        Picture.FPSSlider.Line.Value = 40;
        Assert.Equal(31, PlayerPrefsManager.GetInt(GraphicsSettingsTool.MANUAL_FPS_CURRENT_VALUE_KEY));
    }

    [Fact]
    public void Shadows_and_switches_are_in_force_at_once_and_kept()
    {
        Click(Picture.ShadowSlider.TypeButton.Object);
        Picture.ShadowSlider.Line.Value = 1;
        Assert.Equal((SHADOW_QUALITY_ENUM.SIMPLE, Words.ShadowsSimpleText),
            (GraphicSettingsMgr.instance.ShadowQuality, Picture.ShadowSlider.CurrentValueText.text));
        Click(Picture.RarityToggle.Object);
        Click(Picture.MetallicToggle.Object);
        Assert.Equal((false, false), (GraphicsSettingsTool.IsLevelByRarityOn, GraphicSettingsMgr.instance.IsMetallicShaderOn()));
        // The fallback of -1 shows that each key was really written: a switch that is off is
        // stored as 0, which a fallback of 0 would hide.
        Assert.Equal([0, 0, 1], new[]
        {
            GraphicsSettingsTool.RARITY_VALUE_KEY, GraphicsSettingsTool.METALLIC_VALUE_KEY, GraphicsSettingsTool.MANUAL_SHADOW_CURRENT_VALUE_KEY,
        }.Select(key => PlayerPrefsManager.GetInt(key, -1)));
    }

    [Fact]
    public void The_language_of_the_device_stands_first_and_changes_nobody_elses_order()
    {
        // The list is shared with the configuration, so sorting it in place would change it for
        // everyone; the last check would see that. On an English device the rows are en, fr, ru.
        var offered = RulesContext.Client.Config.Constants.supported_languages = ["fr", "ru", "en"];
        var device = GlobalConstants.languageMap.GetValueOrDefault(SystemLanguageHelper.CurrentLanguage(), "fr");
        Assert.Equal([device, .. offered.Where(locale => locale != device)], LanguageSelectTool.CreateScrollItems().Select(row => row.LocaleName));
        Assert.Equal(["fr", "ru", "en"], offered);
    }

    [Fact]
    public void A_letter_to_us_opens_no_account()
    {
        // The incoming "to" is dropped, "part" is carried along, and the player's words follow the
        // given body on a new line. The letter names the device and the player, but must not hold
        // the device's secret, with which an account could be opened.
        var letter = CustomSupportTool.Letter(new Dictionary<string, string> { ["to"] = "x", ["body"] = "log", ["part"] = "7" }, "a@b.example", "It creaks.");
        Assert.Equal(["body", "device_uid", "email", "name", "part", "uid"], letter.Keys.Order());
        Assert.Equal("log\nIt creaks.", letter["body"]);
        Assert.DoesNotContain(Device.Secret, letter.Values);
    }

    [Fact]
    public void A_letter_that_did_not_leave_stays()
    {
        App.get.ShowCustomSupportDialog(new Dictionary<string, string>());
        Settle();
        var form = Shown<UIFormCustomSupport>()!;
        form.MailAddressInput.Message = "nobody";
        Assert.False(form.ApplyButton.interactable);
        (form.MailAddressInput.Message, form.DescriptionInput.Message) = ("a@b.example", "It creaks.");
        // This letter does not get away, so the form must stay open with its text and let the
        // player press again.
        Click(form.ApplyButton.Object);
        Settle();
        Assert.Equal(("It creaks.", true), (Shown<UIFormCustomSupport>()!.DescriptionInput.Message, form.ApplyButton.interactable));
    }

    [Fact]
    public void A_coupon_that_was_refused_stays_to_be_mended()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "new");
        new CouponTool(null).SetupTool();
        Settle();
        Feed(InputEvent.Type("fairwind"));
        Strike(Key.Enter);
        Settle();
        // After the refusal the field still holds the word, so typing a single "s" makes it
        // "fairwinds", which is accepted and closes the form.
        Assert.Equal("fairwind", Shown<UIFormMessageInputYesNo>()?.Input.Message);
        Feed(InputEvent.Type("s"));
        Strike(Key.Enter);
        Settle();
        Assert.Null(Shown<UIFormMessageInputYesNo>());
    }

    [Theory]
    [InlineData(3, false, true)]
    [InlineData(4, true, false)]
    public void Many_stars_lead_to_a_review_and_few_to_us(int stars, bool rates, bool tells)
    {
        App.get.ShowWzFeedbackWindow();
        Settle();
        var form = Shown<UIFormWZFeedback>()!;
        // All stars are lit first, so the second press must also put out those above the chosen
        // one. Three stars lead to the feedback button and four to the rating button, and never
        // both.
        Click(form.Stars[^1].Object);
        Click(form.Stars[stars - 1].Object);
        Assert.Equal((stars, rates, tells, false),
            (form.Stars.Count(star => star.StarOn.Active), form.RateMeButton.Active, form.FeedbackButton.Active, form.ButtonsLayout.Active));
        Click(rates ? form.RateMeButton : form.FeedbackButton);
        Assert.False(App.get.WzFeedbackWindowShowed);
    }

    [Fact]
    public void Captions_that_outlive_a_change_of_the_language_follow_it()
    {
        new SettingsTool(null).SetupTool();
        Settle();
        // The caption is taken before the language changes. The same object has to show the new
        // word, without the form being opened again.
        var button = Shown<UIFormSettings>()!.CouponButton.Object.GetBelow<WzText>()!;
        RulesContext.Client.Config.LoadLocaleFromJSON("""{"l10n": {"fsc_coupon_text": {"EN": "Gutschein"}}}""");
        App.LocalizeConstantMessages();
        Assert.Equal("Gutschein", button.text);
    }
}
