/*
 * Shows the picture settings and reports what the player does with them, without storing anything
 * itself. Rows with a mode are UIModeSliders whose events are passed on under the form's own
 * names, and GraphicsSettingsTool answers them by storing and calling an Update method here. Those
 * methods read the value in force back from the tool, so the preferences must be written before
 * they are called. Toggles and the antialiasing row are filled in again whenever the form is
 * enabled.
 */
using Vantorel.Engine;
using Tool = Vantorel.GraphicsSettingsTool;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>The settings of the picture: each shows what is in force, whoever has chosen it.</summary>
public sealed class UIFormGraphicsSettings : UIForm
{
    /// <summary>What the places of the slider for edges mean.</summary>
    static readonly int[] antialiasingLevel = [0, 2, 4, 8];

    /// <summary>
    /// Holds what is subscribed in OnEnabled and is emptied in OnDisabled, so a form shown
    /// repeatedly doesn't listen twice.
    /// </summary>
    readonly Subscriptions news = new();

    public readonly UIAction CloseEvent = new();
    public readonly UIAction<int> AntialiasingValueChanged = new();
    public readonly UIAction<bool> FullScreenClickEvent = new();
    public readonly UIAction<bool> MetallicClickEvent = new();
    public readonly UIAction<bool> BreakPartsClickEvent = new();
    public readonly UIAction<bool> ShowRarityClickEvent = new();
    public readonly UIAction SkinsClickEvent = new();
    public readonly UIAction BenchmarkClickEvent = new();

    public UIModeSlider ShadowSlider = null!;
    public UIModeSlider FPSSlider = null!;
    public UIModeSlider ScaleSlider = null!;

    /// <summary>No edition shows it: nothing would change.</summary>
    public SceneObject AntialiasingLayout = null!;
    public Slider AntialiasingSlider = null!;
    public WzText CurrentAntialiasingText = null!;

    /// <summary>Phones have no windows.</summary>
    public SceneObject FullScreenLayout = null!;
    public Toggle FullScreenToggle = null!;
    public Toggle MetallicToggle = null!;
    public Toggle BreakPartsToggle = null!;
    public Toggle RarityToggle = null!;
    public UISelectableItem SkinButton = null!;
    public UIRect SkinPopupPosition = null!;

    /// <summary>
    /// The sliders must be assigned before anyone asks for these events, as they are read from the
    /// slider itself.
    /// </summary>
    public UIAction ShadowTypeChangeEvent => ShadowSlider.TypeChangeEvent;
    public UIAction FPSTypeChangeEvent => FPSSlider.TypeChangeEvent;
    public UIAction ScaleTypeChangeEvent => ScaleSlider.TypeChangeEvent;
    public UIAction<int> ShadowValueChanged => ShadowSlider.ValueChanged;
    public UIAction<int> FPSValueChanged => FPSSlider.ValueChanged;
    public UIAction<int> ScaleValueChanged => ScaleSlider.ValueChanged;

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    // The mode's number is the stored one: 0 is by hand.

    public void UpdateShadowType(int shadow_type)
    {
        // The argument only decides how the row looks; the value comes from the stored mode.
        // Passing a mode that isn't stored yet would show the two out of step.
        ShadowSlider.ShowMode(manual: shadow_type == Tool.GRAPHICS_SETTINGS_MANUAL_STATE);
        UpdateManualShadowsValue(Tool.ChosenByHand(Tool.GRAPHICS_SHADOW_STATE_KEY, Tool.MANUAL_SHADOW_CURRENT_VALUE_KEY) ?? (int)Tool.AUTO_SHADOWS_VALUE);
    }

    public void UpdateFPSType(int fps_type)
    {
        var isManual = fps_type == Tool.GRAPHICS_SETTINGS_MANUAL_STATE;
        FPSSlider.ShowMode(isManual);
        var rate = Tool.ChosenByHand(Tool.GRAPHICS_FPS_STATE_KEY, Tool.MANUAL_FPS_CURRENT_VALUE_KEY) ?? Tool.AUTO_FPS_VALUE;
        // A rate of 0 or less has no place on the slider, so the handle goes to the top instead:
        // with an automatic rate of 0 and max_fps 60 it stands at 60.
        UpdateManualFPSValue(rate > 0 ? rate : Constants.max_fps);
        // Must follow UpdateManualFPSValue, which writes the number into the same text.
        if (!isManual)
            FPSSlider.CurrentValueText.text = Words.AutoText;
    }

    public void UpdateScaleType(int scale_type)
    {
        ScaleSlider.ShowMode(manual: scale_type == Tool.GRAPHICS_SETTINGS_MANUAL_STATE);
        // In automatic mode the row still shows a figure, the percentage the camera works out,
        // unlike the frame rate, which shows a word.
        UpdateManualScaleValue(Tool.ChosenByHand(Tool.GRAPHICS_SCALE_STATE_KEY, Tool.MANUAL_SCALE_CURRENT_VALUE_KEY) ?? VorrakCamera.GetUnitAutoScalePercent());
    }

    public void UpdateManualShadowsValue(int val) => ShadowSlider.ShowValue(val, NameOf((SHADOW_QUALITY_ENUM)val));

    /// <summary>
    /// Any value other than the three named ones reads as excellent, including a stored number the
    /// enum doesn't know.
    /// </summary>
    internal static string NameOf(SHADOW_QUALITY_ENUM shadows) => shadows switch
    {
        SHADOW_QUALITY_ENUM.NONE => Words.ShadowsOffText,
        SHADOW_QUALITY_ENUM.SIMPLE => Words.ShadowsSimpleText,
        SHADOW_QUALITY_ENUM.GOOD => Words.ShadowsGoodText,
        _ => Words.ShadowsExcellentText,
    };

    public void UpdateManualFPSValue(int val) => FPSSlider.ShowValue(val, StringUtils.TextForm(val));

    /// <summary>
    /// The value is what is added to the normal size, so 20 reads "+20%" and 0 reads "+0%".
    /// </summary>
    public void UpdateManualScaleValue(int val) => ScaleSlider.ShowValue(val, $"+{val}%");

    public void UpdateAntialiasing(int value)
    {
        // The slider holds places, not levels: 4 is found at place 2 and reads "4x". A level that
        // isn't in the table gives -1, which is raised to 0 to stay on the slider.
        AntialiasingSlider.Value = Math.Max(0, Array.IndexOf(antialiasingLevel, value));
        CurrentAntialiasingText.text = value == 0 ? Words.ShadowsOffText : $"{value}x";
    }

    // Called by the slider
    public void AntialiasingSliderValueChanged(float value) => InvokeUIAction(AntialiasingValueChanged, antialiasingLevel[(int)value]);

    protected override void OnCreated()
    {
        base.OnCreated();
        // The limits come from the config; a missing one of these would leave a slider on its own
        // range.
        FPSSlider.SetRange(Constants.min_fps, Constants.max_fps);
        ScaleSlider.SetRange(0, Constants.unit_max_scale);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateAntialiasing(Tool.GetCurrentAntialiazingLevel());
        AntialiasingLayout.Active = false;
        FullScreenLayout.Active = !PlatformHelper.IsMobilePlatform;
        // Read once here and then kept up to date by the event, because full screen can change
        // while the form is open.
        FullScreenToggle.IsOn = Window.FullScreen;
        news.Add(UICamera.get.OnFullscreenChanged, ShowFullScreen);
        MetallicToggle.IsOn = Tool.IsMetallicOn();
        // Asks the manager for the state in effect, whereas the metallic and rarity toggles show
        // the stored choice.
        BreakPartsToggle.IsOn = GraphicSettingsMgr.GetActualBreakPartsAlow();
        RarityToggle.IsOn = Tool.IsLevelByRarityOn;
        // With no Outfits available the menu would be empty, so its button can't be pressed.
        SkinButton.interactable = LibModel.Instance.GetAvailableSkinsFromConfig().Count > 0;
    }

    protected override void OnDisabled()
    {
        news.Dispose();
        base.OnDisabled();
    }

    /// <summary>
    /// Should setting the toggle raise its click event, the tool finds the window already in that
    /// state and does nothing, so no loop arises.
    /// </summary>
    void ShowFullScreen(bool isOn) => FullScreenToggle.IsOn = isOn;
}
