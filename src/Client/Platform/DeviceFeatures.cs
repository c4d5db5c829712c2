using System.Text.Json;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// What the game server has decided for this device: how fine it draws, what it may send. Until it has answered, each request
/// describes the device. Whoever a switch concerns reads it here, and again at <see cref="Changed"/>.
/// </summary>
public static class DeviceFeatures
{
    public enum DeviceType { unknown, known }

    // Networks that rewarded videos come from
    public const string AD_TYPE_VUNGLE = "v", AD_TYPE_KESTRIXADS = "u";

    /// <summary>The preference that a device once ran out of memory.</summary>
    internal const string LowMemoryPreference = "low_memory";

    const int SmoothestFps = -1;

    static SHADOW_QUALITY_ENUM? autoShadows;

    /// <summary>New settings have come.</summary>
    public static News Changed { get; } = new();

    public static bool DeviceStatsReceived { get; private set; }
    [Given] public static bool SendFullBattleLog { get; private set; }
    public static DeviceType type { get; private set; }
    public static bool IsLowMemoryDevice { get; private set; }
    [Given] public static string SFEnv { get; private set; } = "";

    /// <summary>The connection logs all that it does.</summary>
    public static bool SFDebug { get; private set; }

    [Given] public static bool KestrixKeyboard { get; private set; }
    [Given] public static string SaleType { get; private set; } = "";

    /// <summary>Once it was said that no statistics are wanted, it stays so.</summary>
    public static bool ShouldNotSendCollectStats { get; private set; }

    public static EAssetDownloaderSettingsQuality AssetsQuality { get; private set; }
    [Given] public static int GUITargetFPS { get; private set; }
    [Given] public static bool RecordScreen { get; private set; }
    [Given] public static bool ForceShadowsInAutoMode { get; private set; }
    public static bool TranslateMessages { get; private set; }

    /// <summary>The networks that rewarded videos come from, the preferred one first.</summary>
    public static List<string> AdTypesPriority { get; private set; } = [AD_TYPE_KESTRIXADS];

    [Given] public static bool FakeMaterialUvFix { get; private set; }
    [Given] public static bool GenerateVideoObstacle { get; private set; }
    [Given] public static bool UseOnlineScan { get; private set; }

    /// <summary>Whether pictures behind forms may be blurred.</summary>
    public static bool AllowBlur { get; private set; } = true;

    /// <summary>The pixels after which a press is a drag; 0 leaves it to the screen's density.</summary>
    public static int MinDragPixels { get; private set; }

    /// <summary>The frame rate of the automatic mode; -1 leaves it to the screen.</summary>
    public static int AutoFps { get; private set; } = SmoothestFps;

    /// <summary>The shadows of the automatic mode.</summary>
    public static SHADOW_QUALITY_ENUM AutoShadows { get => autoShadows ?? DefaultShadows; private set => autoShadows = value; }

    /// <summary>Those that the player has chosen, or those of the automatic mode.</summary>
    public static SHADOW_QUALITY_ENUM Shadows => ChosenShadows() ?? AutoShadows;

    public static bool IsLowMemoryInSavedState => PlayerPrefsManager.HasKey(LowMemoryPreference);

    /// <summary>The device's description for the next request; null once the server has answered with settings.</summary>
    public static Dictionary<string, string>? GetSystemInfo() => DeviceStatsReceived ? null : GetSystemInfoWithAdditinalData();

    public static Dictionary<string, string> GetSystemInfoWithAdditinalData()
    {
        var info = DeviceUtils.GetSystemInfo();
        if (IsLowMemoryInSavedState)
            info["low_memory"] = "true";
        info["dpi"] = StringUtils.TextForm(Window.Dpi);
        return info;
    }

    /// <summary>The server has to choose anew.</summary>
    public static void resetDeviceStatReceived() => DeviceStatsReceived = false;

    /// <summary>Takes the settings of an answer. A missing one returns to its default.</summary>
    public static void SetFeatures(JsonMap? perf_settings)
    {
        if (perf_settings is not { } map)
            return;
        DeviceStatsReceived = true;
        try
        {
            SendFullBattleLog = map.Get("full_battle_log", false);
            type = Quality(map, "type", DeviceType.unknown);
            IsLowMemoryDevice = map.Get("low_memory", false);
            SFEnv = map.Get("sf_env", "");
            SFDebug = map.Get("sf_debug", false);
            AutoShadows = Quality(map, "shadows", DefaultShadows);
            AllowBlur = map.Get("screenshoot_blur_avalible", true);
            ShouldNotSendCollectStats |= map.Get("should_not_send_stat", false);
            KestrixKeyboard = map.Get("kestrix_keyboard", false);
            SaleType = map.Get("sale_type", "");
            MinDragPixels = map.Get("min_drag_point_event_system", 0);
            AssetsQuality = Quality(map, "assets_quality", EAssetDownloaderSettingsQuality.AUTO);
            GenerateVideoObstacle = map.Get("generate_video_obstacle", false);
            GUITargetFPS = map.Get("gui_target_fps", 60);
            RecordScreen = map.Get("record_screen", true);
            FakeMaterialUvFix = map.Get("FakeMaterialUvFixEnable", false);
            UseOnlineScan = map.Get("use_online_scan", false);
            ForceShadowsInAutoMode = map.Get("forced_shadows_in_auto_mode", false);
            AdTypesPriority = Json.Texts(map.GetValueOrDefault("ad_types_priority")) ?? AdTypesPriority;
            TranslateMessages = map.Get("trans_msg", false);
            AutoFps = map.Get("targetFPS", SmoothestFps);
        }
        catch (JsonException e)
        {
            // What stood before the wrong value holds.
            wzLog.Error(e);
        }
        wzLog.Debug(nameof(DeviceFeatures), "The server's settings: " + Json.Write(map));
        GraphicsChoices.ApplyFrameRate();
        Changed.Tell();
    }

    // A processor that has to draw everything by itself has no time for more.
    static SHADOW_QUALITY_ENUM DefaultShadows =>
        LaunchOptions.get.ShadowsInPictures ?? (Gpu.IsProcessor ? SHADOW_QUALITY_ENUM.SIMPLE : SHADOW_QUALITY_ENUM.EXCELLENT);

    static SHADOW_QUALITY_ENUM? ChosenShadows() =>
        (SHADOW_QUALITY_ENUM?)GraphicsChoices.ByHand(GraphicsChoices.ShadowMode, GraphicsChoices.Shadows);

    // The server writes a step as its number or its name.
    static T Quality<T>(JsonMap map, string key, T otherwise) where T : struct, Enum =>
        map.GetValueOrDefault(key) is (int or string) and var value && EnumUtils.TryParse(value, out T quality) ? quality : otherwise;
}
