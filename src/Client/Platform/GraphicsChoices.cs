using Vantorel.Engine;

namespace Vantorel;

/// <summary>The player's own choices about the picture, and the one that this floor itself puts into force: the frame rate.</summary>
public static class GraphicsChoices
{
    public const int Automatic = 1;

    public const string ShadowMode = "graphics_shadow_type", Shadows = "manual_shadow_current_value";
    public const string FrameRateMode = "graphics_fsp_type", FrameRate = "manual_fps_current_value";
    public const string Metallic = "metallic_value_key", BreakParts = "breakParts_value_key";

    const int On = 1;

    /// <summary>With these two frame rates the display sets the pace.</summary>
    const int DisplaysRate = 60, NoLimit = -1;

    const int UnseenRate = 10;

    /// <summary>The player's own value of a setting; null while he leaves it to the game.</summary>
    public static int? ByHand(string modeKey, string valueKey) =>
        PlayerPrefsManager.GetInt(modeKey, Automatic) == Automatic ? null : PlayerPrefsManager.GetIntValue(valueKey);

    /// <summary>Switches are on until the player says otherwise.</summary>
    public static bool IsOn(string key) => PlayerPrefsManager.GetInt(key, On) == On;

    public static void Switch(string key, bool isOn) => PlayerPrefsManager.SetInt(key, isOn ? On : 0);

    /// <summary>Takes over the frame rate that the player or the server has chosen.</summary>
    public static void ApplyFrameRate() => LimitFrameRate(ByHand(FrameRateMode, FrameRate) ?? DeviceFeatures.AutoFps);

    public static void LimitFrameRate(int rate)
    {
        const string Tag = "GraphicsSettingsTool -> SetTargetFPS";
        Window.FrameCap = FramesHold.IsAny ? UnseenRate : rate == DisplaysRate ? NoLimit : rate;
        if (rate is DisplaysRate or NoLimit)
        {
            wzLog.Debug(Tag, "VSync");
            return;
        }
        // The first limit is where the player's own choice begins.
        if (!PlayerPrefsManager.HasKey(FrameRate))
            PlayerPrefsManager.SetInt(FrameRate, rate);
        wzLog.Debug(Tag, $"targetFrameRate={rate}");
    }
}
