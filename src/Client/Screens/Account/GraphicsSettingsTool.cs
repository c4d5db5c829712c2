using Vantorel.Engine;

namespace Vantorel;

/// <summary>What the player has chosen about the picture. Shadows, frame rate and the size of the crews are chosen by hand or left to the game.</summary>
public static class GraphicsSettingsTool
{
    public const int GRAPHICS_SETTINGS_MANUAL_STATE = 0, GRAPHICS_SETTINGS_AUTO_STATE = GraphicsChoices.Automatic;

    // The preferences
    public const string GRAPHICS_SHADOW_STATE_KEY = GraphicsChoices.ShadowMode, MANUAL_SHADOW_CURRENT_VALUE_KEY = GraphicsChoices.Shadows;
    public const string GRAPHICS_FPS_STATE_KEY = GraphicsChoices.FrameRateMode, MANUAL_FPS_CURRENT_VALUE_KEY = GraphicsChoices.FrameRate;
    public const string GRAPHICS_SCALE_STATE_KEY = "graphics_scale_type", MANUAL_SCALE_CURRENT_VALUE_KEY = "manual_scale_current_value";
    public const string ANTIALIASING_VALUE_KEY = "current_antialiasing_value";
    public const string METALLIC_VALUE_KEY = "metallic_value_key";
    public const string BREAK_PARTS_VALUE_KEY = "breakParts_value_key";
    public const string RARITY_VALUE_KEY = "rarity_value_key";

    const int ANTIALIASING_DEFAULT_LEVEL = 4;
    const int On = 1;

    // What the game would choose on this machine
    public static SHADOW_QUALITY_ENUM AUTO_SHADOWS_VALUE => DeviceFeatures.Shadows;
    public static int AUTO_FPS_VALUE => DeviceFeatures.AutoFps;

    /// <summary>Levels of rarer cards read higher. Every run begins so.</summary>
    public static bool IsLevelByRarityOn
    {
        get;
        set
        {
            field = value;
            SetRarity(value);
        }
    } = true;

    // Until the settings were opened once, none of the three says that it is left to the game.
    public static bool IsAutoShadows() => IsAuto(GRAPHICS_SHADOW_STATE_KEY);
    public static bool IsAutoFPS() => IsAuto(GRAPHICS_FPS_STATE_KEY);
    public static bool IsAutoScale() => IsAuto(GRAPHICS_SCALE_STATE_KEY);

    public static SHADOW_QUALITY_ENUM ShadowQuality() =>
        (SHADOW_QUALITY_ENUM)InForce(GRAPHICS_SHADOW_STATE_KEY, MANUAL_SHADOW_CURRENT_VALUE_KEY, (int)AUTO_SHADOWS_VALUE);

    public static int TargetFPS() => InForce(GRAPHICS_FPS_STATE_KEY, MANUAL_FPS_CURRENT_VALUE_KEY, AUTO_FPS_VALUE);

    /// <summary>By how many percent the crews are drawn larger.</summary>
    public static int Scale() => InForce(GRAPHICS_SCALE_STATE_KEY, MANUAL_SCALE_CURRENT_VALUE_KEY, VorrakCamera.GetUnitAutoScalePercent());

    /// <summary>The player's own value of a setting; null while he leaves it to the game.</summary>
    public static int? ChosenByHand(string modeKey, string valueKey) => GraphicsChoices.ByHand(modeKey, valueKey);

    public static int GetCurrentAntialiazingLevel() => PlayerPrefsManager.GetInt(ANTIALIASING_VALUE_KEY, ANTIALIASING_DEFAULT_LEVEL);

    // Switches are on until the player says otherwise; "define" tells whether he has said anything.
    public static bool IsMetallicOn() => IsOn(METALLIC_VALUE_KEY);
    public static bool IsMetallicPropertyDefine() => PlayerPrefsManager.HasKey(METALLIC_VALUE_KEY);
    public static bool IsBreakPartsOn() => IsOn(BREAK_PARTS_VALUE_KEY);
    public static bool IsBreakPartsPropertyDefine() => PlayerPrefsManager.HasKey(BREAK_PARTS_VALUE_KEY);
    public static bool IsSkinEnabled(string key) => IsOn(SkinKey(key));

    public static void SetSkinState(string key, bool enabled) => Switch(SkinKey(key), enabled);

    public static void SetRarity(bool isOn) => Switch(RARITY_VALUE_KEY, isOn);

    public static void SetTargetFrameRate() => GraphicsChoices.ApplyFrameRate();

    public static void SetTargetFPS_Internal(int val) => GraphicsChoices.LimitFrameRate(val);

    public static void UpdateShadow(SHADOW_QUALITY_ENUM val) => GraphicSettingsMgr.SetShadowQuality(val);

    static bool IsAuto(string modeKey) => PlayerPrefsManager.GetInt(modeKey) == GRAPHICS_SETTINGS_AUTO_STATE;

    static int InForce(string modeKey, string valueKey, int automatic) => IsAuto(modeKey) ? automatic : PlayerPrefsManager.GetInt(valueKey, automatic);

    static bool IsOn(string key) => PlayerPrefsManager.GetInt(key, On) == On;

    static void Switch(string key, bool isOn) => PlayerPrefsManager.SetInt(key, isOn ? On : 0);

    static string SkinKey(string skin) => "skin_key_" + skin;
}
