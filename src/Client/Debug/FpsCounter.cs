using Vantorel.Engine;

namespace Vantorel;

/// <summary>Counts how well the game keeps up: pictures a second, the longest of them, what a battle costs, and how often the object pool had something ready.</summary>
public sealed class FpsCounter : MonoSingleton<FpsCounter>
{
    const float UPDATE_INTERVAL = 0.5f;

    static readonly int[] LagOfLevels = [1000, 600, 400, 200, 100];

    const string ShownPreference = "DebugInfo_FPSInfo";

    Statistics? overlay;
    float left = UPDATE_INTERVAL;
    float sumOfRates, longestFrame, longestTick, longestRender;
    int frames;

    // What the object pool reports

    /// <summary>Objects that lie ready.</summary>
    public int PoolSize { get; set; }

    /// <summary>Requests that found one ready.</summary>
    public int Hit { get; set; }

    /// <summary>Requests that did not.</summary>
    public int Miss { get; set; }

    /// <summary>Those among them for which not even the template was loaded.</summary>
    public int PrefabMiss { get; set; }

    /// <summary>Preparations that are still going on.</summary>
    public int ObjectsToPrewarm { get; set; }

    /// <summary>Whether the figures are shown on the screen; kept for the next start.</summary>
    public static bool FPSEnabled
    {
        get => PlayerPrefsManager.GetInt(ShownPreference) != 0;
        set => PlayerPrefsManager.SetInt(ShownPreference, value ? 1 : 0);
    }

    /// <summary>How fast the server answers, from 5 for at once down to 0 for a second and more. It is meant only while there is a connection.</summary>
    public static int GetPingLevel()
    {
        var lag = Network.Connection.Pinger.AverageLagMilliseconds;
        return LagOfLevels.Count(limit => lag < limit);
    }

    public void SetCheckTickMs(float ms) => longestTick = Math.Max(longestTick, ms);

    public void SetRenderMs(float ms) => longestRender = Math.Max(longestRender, ms);

    public void ClearPrewarmStatistics()
    {
        (Hit, Miss, PrefabMiss) = (0, 0, 0);
        PoolSize = ArenaObjectsPool.get.GetPoolSize();
    }

    // Nobody plays behind a loading screen, so nothing is measured there.
    protected override void OnFrame()
    {
        if (!App.IsBlurScreenOrPreloaderNotActive)
            return;
        var seconds = Clock.UnscaledDelta;
        left -= seconds;
        sumOfRates += 1 / seconds;
        frames++;
        longestFrame = Math.Max(longestFrame, seconds * 1000);
        if (left > 0)
            return;
        Show(sumOfRates / frames);
        (left, sumOfRates, frames, longestFrame, longestTick, longestRender) = (UPDATE_INTERVAL, 0, 0, 0, 0, 0);
    }

    void Show(float fps)
    {
        if (FPSEnabled && overlay == null && Resources.Load<SceneObject>(nameof(Statistics))?.Copy() is { } made)
        {
            made.SetParent(UIFormManager.Instance.GetTopCanvas().Object, keepWorld: false);
            made.Active = true;
            overlay = made.Get<Statistics>();
        }
        overlay?.Object.Active = FPSEnabled;
        overlay?.SetInfo($"{fps:0} fps, longest {longestFrame:0} ms, ticks {longestTick:0.0}, drawing {longestRender:0.0}, pool {PoolSize} ({Hit}/{Miss})");
    }
}
