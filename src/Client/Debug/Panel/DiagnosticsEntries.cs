/*
 * Makes the rows for graphics, the connection, sound and remote configuration. Most of them pass
 * straight on to a static switch or a manager and keep nothing here. The exception is the half
 * resolution, whose state is wholeSize: HalveWindow fills and clears it, and its row reads it to
 * tell whether it is on. The two rows that list configuration values share Show, which writes to
 * the log and to the screen.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vantorel.Testing;
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>What drawing, sound and the connection do, and cost.</summary>
static class DiagnosticsEntries
{
    /// <summary>
    /// The title is what the tester reads, and the number beside it is the same delay in seconds:
    /// 100 mc stands for 0.1.
    /// </summary>
    static readonly (string Title, float Seconds)[] SoundDelays = [("1 mc", 0.001f), ("10 mc", 0.01f), ("100 mc", 0.1f), ("1000 mc", 1)];

    /// <summary>The window's own size, while it has half of it.</summary>
    static Vector2? wholeSize;

    /// <summary>
    /// The FPS row reads its state from the counter but switches it through an event, while the
    /// other rows set their value directly or through HalveWindow.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Graphics() =>
    [
        Switch("Show/Hide FPS", () => FpsCounter.get.IsShown, DebugTool.OnFpsInfoClicked.Tell),
        Switch("Show/Hide CollisionRadius", () => ArenaViewControllerBase.DebugCollisionRadiusIsWork,
            on => ArenaViewControllerBase.DebugCollisionRadiusIsWork = on),
        Switch("Show/Hide Graphics HUD", () => LodHUD.ShowLodHUD, on => LodHUD.ShowLodHUD = on),
        Switch("Toggle half resolution", () => wholeSize != null, HalveWindow),
        Switch("RESET POOL EVERY BATTLE", () => DebugTool.ResetPoolEveryTime, on => DebugTool.ResetPoolEveryTime = on),
        Switch("On/Off Memory Stat", () => MemoryManagmentUtils.ENABLE_ANDROID_MEMORY_STAT, on => MemoryManagmentUtils.ENABLE_ANDROID_MEMORY_STAT = on),
    ];

    /// <summary>
    /// The rows that close do so before their action runs, because DebugPanelTool shuts the panel
    /// first. Only the UDP switch leaves it open.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Connection() =>
    [
        Switch("Pinger ignore UDP", () => SmartFoxManager.DEBUG_IGNORE_UDP, on => SmartFoxManager.DEBUG_IGNORE_UDP = on),
        Button("Fetch the world anew", static () => App.get.Resync(), closes: true),
        Button("Take the last world again", static () => App.get.ReReceiveLastResponse(lastNeedWorld: true, lastOpponent: false), closes: true),
        Button("Take the last opponent again", static () => App.get.ReReceiveLastResponse(lastNeedWorld: false, lastOpponent: true), closes: true),
        Button("Take the last answer again", static () => App.get.ReReceiveLastResponse(lastNeedWorld: false, lastOpponent: false), closes: true),
        Button("Take a copied answer", static () => App.get.ApplyResponse(Device.Clipboard), closes: true),
    ];

    /// <summary>
    /// The delays form a choice of one. A row ignores which way it is switched and writes its own
    /// seconds, so pressing the chosen one leaves it chosen. The comparison with == holds because
    /// the value assigned comes from the same table.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Sound() =>
    [
        Folder("[Sound delay]", () => SoundDelays.Select(static delay =>
            Switch(delay.Title, () => DebugTool.sound_delay == delay.Seconds, _ => DebugTool.sound_delay = delay.Seconds))),
        Switch("Random sound", () => DebugTool.RandomSound, on => DebugTool.RandomSound = on),
        Switch("3D sound", () => DebugTool.sound_3d, on => DebugTool.sound_3d = on),
        Button("Start perfomance", static () => WzAudioManager.get.StartSoundPerfomance(), closes: true),
        Button("Stop sound perfomance", static () => WzAudioManager.get.StopSoundPerfomance()),
        Button("Listen to cards", static () => Open(static view => new SoundAuditionTool(view)), closes: true),
    ];

    /// <summary>Its values come from a file in the data folder, and from the server.</summary>
    public static IEnumerable<UIDebugPanelItem> RemoteConfiguration() =>
    [
        Button("Check firebase available", static () =>
            App.get.ShowMessage($"Firebase is {(FirebaseWrapper.isPlatformSupported ? "available" : "NOT available")}")),
        Button("Force fetch remote config", static () =>
        {
            // Nothing here waits for the fetch; the number told is that of the keys known right
            // after this call.
            FirebaseWrapper.RemoteConfigFetchDataAsync();
            App.get.ShowMessage($"{FirebaseWrapper.RemoteConfigGetKeys().Count()} values");
        }),
        Button("Show merged remote config values", static () => Show(FirebaseWrapper.MergedRemoteConfig(Rules.Model.Session.RemoteConfig))),
        Button("Show only server remote config", static () => Show(Rules.Model.Session.RemoteConfigOfServer)),
        Button("Send stat from merged remote config", static () =>
        {
            FirebaseWrapper.SendStatForConfig();
            App.get.ShowMessage("Told as events, where a value asks for it");
        }),
    ];

    static void Show(IReadOnlyDictionary<string, string>? values)
    {
        // An empty dictionary takes the place of null, so the loop is passed over.
        foreach (var (key, value) in values ?? new Dictionary<string, string>())
        {
            wzLog.Info(nameof(DebugTool), $"{key} = {value}");
            App.get.ShowMessage($"{key} = {value}");
        }
        // True for null as well as for a count of 0, so either way the tester gets an answer.
        if (values is not { Count: > 0 })
            App.get.ShowMessage("There are no values");
    }

    static void HalveWindow(bool halve)
    {
        // The size is stored only when none is kept yet, so halving twice would still start from
        // the whole. From 1280x720 the window goes to 640x360, with 1280x720 kept; switching back
        // takes that size and then clears the field. Without a kept size, switching off uses the
        // present one.
        var size = wholeSize ??= new(Window.Width, Window.Height);
        if (halve)
            size /= 2;
        else
            wholeSize = null;
        wzLog.Info(nameof(DebugTool), $"Setting {(halve ? "half" : "full")} resolution:{(int)size.X}x{(int)size.Y}");
        // Full screen ends before the new size is set, and the window stays a window when its
        // whole size returns. The casts drop fractions, so a width of 1281 is halved to 640.
        Window.FullScreen = false;
        Window.Resize((int)size.X, (int)size.Y);
    }
}
