/*
 * Keeps the player's choices about the picture in PlayerPrefsManager and answers, through static
 * methods, which value is in force. Shadows, frame rate and scale have two keys, one for the mode
 * and one for the value set by hand; ShadowQuality, TargetFPS and Scale combine them with what the
 * game would choose. An instance wires UIFormGraphicsSettings to those keys: a handler stores the
 * choice first, then applies it where something must change at once, then has the form redraw. The
 * form reads the same keys back through ChosenByHand, so storing must come first. End asks for the
 * preferences to be saved.
 */
using Vantorel.Engine;
using ArrowPosition = Vantorel.UIUniversalPopupWidget.ArrowPosition;

namespace Vantorel;

/// <summary>
/// What the player has chosen about the picture, and the screen on which he does. Shadows, frame rate and the size of the crews are chosen by hand or left
/// to the game.
/// </summary>
public sealed class GraphicsSettingsTool : ToolBase
{
    /// <summary>
    /// These numbers are stored under the mode keys and also passed to the form, which compares
    /// them with the manual one, so changing them alters the meaning of preferences already stored.
    /// </summary>
    public const int GRAPHICS_SETTINGS_MANUAL_STATE = 0, GRAPHICS_SETTINGS_AUTO_STATE = GraphicsChoices.Automatic;

    // The preferences
    public const string GRAPHICS_SHADOW_STATE_KEY = GraphicsChoices.ShadowMode, MANUAL_SHADOW_CURRENT_VALUE_KEY = GraphicsChoices.Shadows;
    public const string GRAPHICS_FPS_STATE_KEY = GraphicsChoices.FrameRateMode, MANUAL_FPS_CURRENT_VALUE_KEY = GraphicsChoices.FrameRate;
    public const string GRAPHICS_SCALE_STATE_KEY = "graphics_scale_type", MANUAL_SCALE_CURRENT_VALUE_KEY = "manual_scale_current_value";
    public const string ANTIALIASING_VALUE_KEY = "current_antialiasing_value";
    public const string METALLIC_VALUE_KEY = GraphicsChoices.Metallic;
    public const string BREAK_PARTS_VALUE_KEY = GraphicsChoices.BreakParts;
    public const string RARITY_VALUE_KEY = "rarity_value_key";

    /// <summary>
    /// Must be one of the levels the form's slider knows (0, 2, 4, 8); 4 puts it on the third
    /// place.
    /// </summary>
    const int ANTIALIASING_DEFAULT_LEVEL = 4;

    /// <summary>Where the arrow of the Outfits' bubble stands.</summary>
    const float OutfitsPivot = 0.7f;

    public GraphicsSettingsTool(MapView? view) : base(view) => HasForm<UIFormGraphicsSettings>(SetupFormGraphicsSettings, modal: true);

    // What the game would choose on this machine
    public static SHADOW_QUALITY_ENUM AUTO_SHADOWS_VALUE => DeviceFeatures.AutoShadows;
    public static int AUTO_FPS_VALUE => DeviceFeatures.AutoFps;

    /// <summary>Levels of rarer cards read higher.</summary>
    public static bool IsLevelByRarityOn { get => GraphicsChoices.IsOn(RARITY_VALUE_KEY); set => SetRarity(value); }

    // As long as a mode was never switched, its question is answered with no, though the game does choose.
    [Given] public static bool IsAutoShadows() => IsAuto(GRAPHICS_SHADOW_STATE_KEY);
    [Given] public static bool IsAutoFPS() => IsAuto(GRAPHICS_FPS_STATE_KEY);
    [Given] public static bool IsAutoScale() => IsAuto(GRAPHICS_SCALE_STATE_KEY);

    /// <summary>
    /// The stored number is cast straight to the enum, so renumbering SHADOW_QUALITY_ENUM changes
    /// what players have stored.
    /// </summary>
    public static SHADOW_QUALITY_ENUM ShadowQuality() =>
        (SHADOW_QUALITY_ENUM)InForce(GRAPHICS_SHADOW_STATE_KEY, MANUAL_SHADOW_CURRENT_VALUE_KEY, (int)AUTO_SHADOWS_VALUE);

    public static int TargetFPS() => InForce(GRAPHICS_FPS_STATE_KEY, MANUAL_FPS_CURRENT_VALUE_KEY, AUTO_FPS_VALUE);

    /// <summary>By how many percent the crews are drawn larger.</summary>
    public static int Scale() => InForce(GRAPHICS_SCALE_STATE_KEY, MANUAL_SCALE_CURRENT_VALUE_KEY, VorrakCamera.GetUnitAutoScalePercent());

    /// <summary>The player's own value of a setting; null while he leaves it to the game.</summary>
    public static int? ChosenByHand(string modeKey, string valueKey) => GraphicsChoices.ByHand(modeKey, valueKey);

    /// <summary>
    /// Unlike shadows and frame rate this has no mode: the stored level counts, or 4 if there is
    /// none.
    /// </summary>
    public static int GetCurrentAntialiazingLevel() => PlayerPrefsManager.GetInt(ANTIALIASING_VALUE_KEY, ANTIALIASING_DEFAULT_LEVEL);

    // Switches are on until the player says otherwise; "define" tells whether he has said anything.
    public static bool IsMetallicOn() => GraphicsChoices.IsOn(METALLIC_VALUE_KEY);
    [Given] public static bool IsMetallicPropertyDefine() => PlayerPrefsManager.HasKey(METALLIC_VALUE_KEY);
    [Given] public static bool IsBreakPartsOn() => GraphicsChoices.IsOn(BREAK_PARTS_VALUE_KEY);
    [Given] public static bool IsBreakPartsPropertyDefine() => PlayerPrefsManager.HasKey(BREAK_PARTS_VALUE_KEY);
    public static bool IsSkinEnabled(string key) => GraphicsChoices.IsOn(SkinKey(key));

    /// <summary>
    /// Only stores the choice; FillSkins calls RefreshSkins afterwards to make the model take
    /// notice.
    /// </summary>
    public static void SetSkinState(string key, bool enabled) => GraphicsChoices.Switch(SkinKey(key), enabled);

    public static void SetRarity(bool isOn) => GraphicsChoices.Switch(RARITY_VALUE_KEY, isOn);

    /// <summary>
    /// Works from the stored mode and value, so both must be up to date before the call;
    /// SetTargetFPS_Internal takes a rate directly and stores nothing.
    /// </summary>
    public static void SetTargetFrameRate() => GraphicsChoices.ApplyFrameRate();

    public static void SetTargetFPS_Internal(int val) => GraphicsChoices.LimitFrameRate(val);

    public static void UpdateShadow(SHADOW_QUALITY_ENUM val) => GraphicSettingsMgr.SetShadowQuality(val);

    /// <summary>
    /// The handlers only set values while the screen is open; the save is asked for once, here.
    /// </summary>
    protected override void End() => PlayerPrefsManager.Save();

    void SetupFormGraphicsSettings(UIFormGraphicsSettings form)
    {
        Subscribe(form.CloseEvent, () => Destroy());
        Subscribe(form.ShadowTypeChangeEvent, ShadowTypeChangeHandler);
        Subscribe(form.FPSTypeChangeEvent, FPSTypeChangeHandler);
        // Only the stored mode and the form change here; the scale itself is read by whoever calls
        // Scale().
        Subscribe(form.ScaleTypeChangeEvent, () => form.UpdateScaleType(Flip(GRAPHICS_SCALE_STATE_KEY)));
        // A value from the slider is stored under the manual key whatever the mode is, then
        // applied, then shown with its name.
        Subscribe(form.ShadowValueChanged, quality =>
        {
            PlayerPrefsManager.SetInt(MANUAL_SHADOW_CURRENT_VALUE_KEY, quality);
            UpdateShadow((SHADOW_QUALITY_ENUM)quality);
            form.UpdateManualShadowsValue(quality);
        });
        Subscribe(form.FPSValueChanged, rate =>
        {
            PlayerPrefsManager.SetInt(MANUAL_FPS_CURRENT_VALUE_KEY, rate);
            SetTargetFPS_Internal(rate);
            form.UpdateManualFPSValue(rate);
        });
        Subscribe(form.ScaleValueChanged, percent =>
        {
            PlayerPrefsManager.SetInt(MANUAL_SCALE_CURRENT_VALUE_KEY, percent);
            form.UpdateManualScaleValue(percent);
        });
        // Stored only: nothing is applied here, and the form is not told to redraw.
        Subscribe(form.AntialiasingValueChanged, level => PlayerPrefsManager.SetInt(ANTIALIASING_VALUE_KEY, level));
        // ToggleFullscreen takes no target, so a request for the state the window already has must
        // be dropped. With isOn true in a window that is already full screen, toggling would leave
        // full screen.
        Subscribe(form.FullScreenClickEvent, isOn =>
        {
            // The key switches as well, and the row follows.
            if (isOn != Window.FullScreen)
                FullScreenManager.get.ToggleFullscreen();
        });
        // ApplaySurfaceShaderQuality is not handed the new state, so the choice is stored before
        // it is called.
        Subscribe(form.MetallicClickEvent, isOn =>
        {
            GraphicsChoices.Switch(METALLIC_VALUE_KEY, isOn);
            GraphicSettingsMgr.instance.ApplaySurfaceShaderQuality();
        });
        Subscribe(form.BreakPartsClickEvent, isOn =>
        {
            GraphicsChoices.Switch(BREAK_PARTS_VALUE_KEY, isOn);
            GraphicSettingsMgr.ApplayBreakPartsAlow();
        });
        Subscribe(form.ShowRarityClickEvent, isOn => IsLevelByRarityOn = isOn);
        Subscribe(form.SkinsClickEvent, () =>
            ShowUniversalPopup<UIPopupMenuContentWidget>(FillSkins, ArrowPosition.bottom, form.SkinPopupPosition, OutfitsPivot));
        Subscribe(form.BenchmarkClickEvent, () =>
        {
            // The child tool of the active tool is removed before the benchmark is shown; with no
            // View or no active tool this step does nothing.
            View?.ActiveTool?.RemoveChildTool();
            App.get.ShowBenchmark();
        });
        // The first drawing goes through Mode, which takes a key never stored as automatic. IsAuto
        // would say no there, and the rows would open as if set by hand.
        form.UpdateShadowType(Mode(GRAPHICS_SHADOW_STATE_KEY));
        form.UpdateFPSType(Mode(GRAPHICS_FPS_STATE_KEY));
        form.UpdateScaleType(Mode(GRAPHICS_SCALE_STATE_KEY));

        void ShadowTypeChangeHandler()
        {
            // The flip has to come first, because ChosenByHand on the next line reads the mode
            // just stored. Going to automatic it gives null and AUTO_SHADOWS_VALUE is applied;
            // going to manual, the player's own value is used if there is one.
            var mode = Flip(GRAPHICS_SHADOW_STATE_KEY);
            UpdateShadow((SHADOW_QUALITY_ENUM)(ChosenByHand(GRAPHICS_SHADOW_STATE_KEY, MANUAL_SHADOW_CURRENT_VALUE_KEY) ?? (int)AUTO_SHADOWS_VALUE));
            form.UpdateShadowType(mode);
        }

        void FPSTypeChangeHandler()
        {
            var mode = Flip(GRAPHICS_FPS_STATE_KEY);
            // Runs after the flip, as it is given no rate and must find the new mode in the
            // preferences.
            SetTargetFrameRate();
            form.UpdateFPSType(mode);
        }
    }

    void FillSkins(UIPopupMenuContentWidget menu)
    {
        // Each entry keeps its own code, as the loop variable is new on every pass. A press reads
        // the stored state, stores its opposite, repaints the button from what is now stored, and
        // only then refreshes the model.
        foreach (var code in LibModel.Instance.GetAvailableSkinsFromConfig())
            menu.RegisterMenuItem(button => SettingsTool.Show(button, IsSkinEnabled(code)), button =>
            {
                SetSkinState(code, !IsSkinEnabled(code));
                SettingsTool.Show(button, IsSkinEnabled(code));
                LibModel.Instance.RefreshSkins();
            }, L10N.GetLocalizedL10NInfo("skin_name_" + code));
    }

    static int Mode(string modeKey) => PlayerPrefsManager.GetInt(modeKey, GRAPHICS_SETTINGS_AUTO_STATE);

    /// <summary>Goes from one mode to the other, and answers the new one.</summary>
    static int Flip(string modeKey)
    {
        // A mode never stored counts as automatic, so the first flip leads to manual and the next
        // one back to automatic.
        var mode = Mode(modeKey) == GRAPHICS_SETTINGS_AUTO_STATE ? GRAPHICS_SETTINGS_MANUAL_STATE : GRAPHICS_SETTINGS_AUTO_STATE;
        PlayerPrefsManager.SetInt(modeKey, mode);
        return mode;
    }

    /// <summary>
    /// No default is given here, unlike in Mode, so the two can differ while the key is missing.
    /// Use Mode for drawing and flipping.
    /// </summary>
    static bool IsAuto(string modeKey) => PlayerPrefsManager.GetInt(modeKey) == GRAPHICS_SETTINGS_AUTO_STATE;

    /// <summary>
    /// The automatic value appears twice on purpose: a mode never switched takes the second branch,
    /// and with no value stored that still gives the automatic one. If a value is stored while the
    /// mode is not, that value wins.
    /// </summary>
    static int InForce(string modeKey, string valueKey, int automatic) => IsAuto(modeKey) ? automatic : PlayerPrefsManager.GetInt(valueKey, automatic);

    /// <summary>
    /// The prefix keeps the switches of skins apart from the other preferences.
    /// </summary>
    static string SkinKey(string skin) => "skin_key_" + skin;
}
