using Vantorel.Engine;
using static System.FormattableString;

namespace Vantorel;

/// <summary>
/// Counts how well the game keeps up: pictures a second, the longest of them, memory, what a battle costs, and how often the object
/// pool had something ready. It tells the overlay, the performance monitor and the statistics, each at a pace of its own.
/// </summary>
public sealed class FpsCounter : MonoSingleton<FpsCounter>
{
    // In seconds
    const float UPDATE_INTERVAL = 0.5f, AVERAGE_FPS_INTERVAL = 2, LOG_INTERVAL_SEC = 1, MemoryInterval = 3;
    const float SendTimeForKnownDevice = 120, SendTimeForUnknownDevice = 30;

    const string ShownPreference = GlobalConstants.PlayerKeys.FPS_COUNTER_KEY;

    static readonly int[] LagOfLevels = [1000, 600, 400, 200, 100];

    /// <summary>With both, the overlay's first line also goes into the log.</summary>
    public static bool ENABLE_LOG = true, STATISTICS_IN_LOG;

    Statistics? overlay;
    RatePeriod frames, reports;
    float sinceMemory, sinceLog, sinceSent;
    float longestFrame, longestTick, longestRender;
    float rate;
    MemoryManagmentUtils.Stat memory;
    float? initTime;
    bool isInitialized;

    /// <summary>Whether the player wants the figures on the screen; kept for the next start.</summary>
    public static bool FPSEnabled => PlayerPrefsManager.GetInt(ShownPreference) != 0;

    public static MemoryManagmentUtils.Stat MemoryStat => get.memory;

    public bool IsShown => overlay is { Object.Active: true };

    /// <summary>Seconds from the start of the program until the lobby first stood.</summary>
    public float InitTime { get => initTime ?? 0; set => initTime ??= value; }

    // What the object pool reports

    public int PoolSize { get => Pool.PoolSize; set => Pool.PoolSize = value; }
    public int Hit { get => Pool.Hit; set => Pool.Hit = value; }
    public int Miss { get => Pool.Miss; set => Pool.Miss = value; }
    public int PrefabMiss { get => Pool.PrefabMiss; set => Pool.PrefabMiss = value; }
    public int ObjectsToPrewarm { get => Pool.ObjectsToPrewarm; set => Pool.ObjectsToPrewarm = value; }
    public bool Warm => Pool.Warm;
    public float PrewarmTime => Pool.PrewarmTime;

    /// <summary>The mean of the rates of single frames in the last half second; 0 before the first.</summary>
    public static float FPS() => get.rate;

    /// <summary>How fast the server answers, from 5 for at once down to 0 for a second and more. It is meant only while there is a connection.</summary>
    public static int GetPingLevel() => PingLevelOf(Network.Connection.Pinger.AverageLagMilliseconds);

    /// <summary>Nothing is measured before.</summary>
    public void Init()
    {
        DebugTool.OnFpsInfoClicked.Subscribe(FPSCheckBoxClicked);
        Show(FPSEnabled);
        isInitialized = true;
    }

    public void FPSCheckBoxClicked(bool show)
    {
        PlayerPrefsManager.SetInt(ShownPreference, show ? 1 : 0);
        Show(show);
    }

    public void SetCheckTickMs(float ms) => longestTick = Math.Max(longestTick, ms);

    public void SetRenderMs(float ms) => longestRender = Math.Max(longestRender, ms);

    public void PrewarmStarted() => Pool.PrewarmStarted();

    public void PrewarmEnded() => Pool.PrewarmEnded();

    [Given] public void ClearPrewarmStatistics() => Pool.Clear(ArenaObjectsPool.get.GetPoolSize());

    internal static int PingLevelOf(float lag)
    {
        var level = 0;
        while (level < LagOfLevels.Length && lag < LagOfLevels[level])
            level++;
        return level;
    }

    protected override void OnFrame()
    {
        var seconds = Clock.UnscaledDelta;
        // Nobody plays behind a loading screen, so nothing is measured there.
        if (!isInitialized || !App.IsBlurScreenOrPreloaderNotActive)
            (reports, longestTick, longestRender) = (default, 0, 0);
        else if (seconds > 0)
            Measure(seconds);
    }

    void Measure(float seconds)
    {
        frames.Add(1 / seconds, seconds);
        longestFrame = Math.Max(longestFrame, seconds * 1000);
        if (frames.Seconds < UPDATE_INTERVAL)
            return;
        rate = frames.Mean;
        Report(frames.Seconds);
        (frames, longestFrame, longestTick, longestRender) = (default, 0, 0, 0);
    }

    void Report(float seconds)
    {
        if (IsDue(ref sinceMemory, seconds, MemoryInterval) || IsShown && memory.usedSysMemory == 0)
            memory = MemoryManagmentUtils.get.MemInfo();
        if (IsShown)
            Fill(overlay!);
        if (IsDue(ref sinceLog, seconds, LOG_INTERVAL_SEC) && ENABLE_LOG && STATISTICS_IN_LOG)
            wzLog.Debug(this, InfoLine());
        reports.Add(rate, seconds);
        if (reports.Seconds >= AVERAGE_FPS_INTERVAL)
        {
            // A speed test is heavier than any evening.
            if (!BenchmarkTool.BenchmarkInProcess())
                PerformanceMonitor.get.UpdateStatus(reports.Mean);
            reports = default;
        }
        if (!IsDue(ref sinceSent, seconds, DeviceFeatures.type == DeviceFeatures.DeviceType.known ? SendTimeForKnownDevice : SendTimeForUnknownDevice)
            || StatUtils.DisableStats)
            return;
        StatUtils.get.sendMEM(memory.UsedMegabytes);
        StatUtils.get.sendFPS(PerformanceMonitor.get.CurrentStatus, (int)(rate * 1000));
    }

    static PoolCounters Pool => PoolCounters.get;

    static bool IsDue(ref float passed, float more, float interval)
    {
        passed = passed + more < interval ? passed + more : 0;
        return passed == 0;
    }

    /// <summary>For this run only.</summary>
    internal void Show(bool show)
    {
        if (show && overlay == null)
        {
            var made = Resources.Load<SceneObject>(nameof(Statistics))!.Copy();
            made.SetParent(UIFormManager.Instance.GetTopCanvas().Object, keepWorld: false);
            overlay = made.Get<Statistics>();
        }
        overlay?.Object.Active = show;
    }

    void Fill(Statistics shown)
    {
        shown.SetInfo(InfoLine());
        shown.SetFps(rate);
        shown.SetMinFps(longestFrame);
        shown.SetMEM(memory.UsedMegabytes);
        shown.SetCheckTickMs(longestTick);
        shown.SetRenderMs(longestRender);
        var hits = Hit + Miss == 0 ? "N/A" : $"{Hit * 100L / (Hit + Miss)}";
        shown.SetPoolInfoText(Invariant($"#YInit##: {InitTime:0.0}s. #YPool:## [size: {PoolSize}, warm{(Warm ? "!" : "")}: {PrewarmTime:0.0}s, ")
            + $"hit/miss: {hits}%, mp: {PrefabMiss}]");
        shown.ShowBotOf(App.get.VorrakMapView);
    }

    string InfoLine()
    {
        var line = Invariant($"FPS: {rate:F2} | MEM: {memory.UsedMegabytes}mb | LAG: {Network.Connection.Pinger.AverageLagMilliseconds:0.#}ms");
        return App.get.VorrakMapView?.BattleProcessorInst is not { } battle ? line
            : line + Invariant($" | Tick: {battle.DynamicTickLength():0.###} | TickDiff: {battle.TickDiff():0.0} Our AI: {BuildSettings.AI_VERSION} ")
                + $"BtlAI: {battle.Context.RuleVersion}";
    }
}
