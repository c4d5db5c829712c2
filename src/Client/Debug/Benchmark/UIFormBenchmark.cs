/*
 * Measures frame rates while a battle runs and shows them. StartBenchmark keeps the crowd and
 * starts a job that rewrites the texts; OnFrame feeds each frame to Count once the crowd is ready.
 * The two meet only in the running totals, so measuring goes by frames and display by its own
 * interval. BenchmarkTool copies AVG_FPS and MIN_FPS into its PassesInfo, from which GetPassesInfo
 * makes the lines for the pass view and the final results.
 */
using System.Runtime.InteropServices;
using System.Text;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormBenchmarkConstants;

namespace Vantorel;

/// <summary>The figures of a benchmark: those of the running pass over the battle, and in the end those of all passes.</summary>
public sealed class UIFormBenchmark : UIForm
{
    /// <summary>The slowest frame of each so many counts.</summary>
    const int MIN_PERCENT_INTERVAL = 100;

    const float DisplayInterval = 0.5f;

    public readonly UIAction CloseEvent = new();

    public WzText FPS = null!, AvgFPS = null!, CurrentFPS = null!, MEM = null!;
    public WzText BuildNumber = null!, Shadows = null!, TargetFps = null!, ScaleText = null!, Device = null!, GraphicDevice = null!, Metallic = null!;
    public WzText CurrentPassText = null!, AdditionalInfo = null!, Results = null!;

    /// <summary>What is shown during a pass, and after the last one.</summary>
    public SceneObject Content = null!, ResultsDialog = null!;

    /// <summary>What doesn't change during a pass. It makes room for the battle once that is measured.</summary>
    public SceneObject Circumstances = null!;

    RatePeriod all, slowest;
    /// <summary>
    /// Starts at the maximum so that the first frame of each hundred replaces it.
    /// </summary>
    float slowestOfInterval = float.MaxValue;
    BenchmarkCrowd? crowd;
    Job? display;

    /// <summary>Frames a second.</summary>
    public float AVG_FPS { get; private set; }

    /// <summary>The same for the slowest frame in a hundred; 0 before the first hundred.</summary>
    public float MIN_FPS { get; private set; }

    /// <summary>One line for each pass.</summary>
    public static string GetPassesInfo()
    {
        // PassesInfo is sorted by its key, so the lines come in the order of the passes.
        var text = new StringBuilder();
        foreach (var (pass, (lowest, average)) in BenchmarkTool.PassesInfo)
            text.Append(L10N.Format(Words.Pass, [pass, Rate(lowest), Rate(average)])).Append('\n');
        return text.ToString();
    }

    /// <param name="fighters">Those for whom the first frame waits.</param>
    internal void StartBenchmark(BenchmarkCrowd fighters)
    {
        crowd = fighters;
        ShowSettings();
        // Two display jobs would write the same texts, so an earlier one ends first.
        JobHelper.kill_job(display);
        display = Job.make(ShowFigures());
    }

    /// <summary>
    /// Ends counting too, since OnFrame needs a crowd. The figures stay, so they can still be read
    /// afterwards.
    /// </summary>
    public void StopBenchmark()
    {
        JobHelper.kill_job(display);
        crowd = null;
    }

    public void UpdatePassesInfo() => AdditionalInfo.text = GetPassesInfo();

    public void ShowResults()
    {
        StopBenchmark();
        (Content.Active, ResultsDialog.Active) = (false, true);
        Results.text = GetPassesInfo();
    }

    /// <summary>
    /// Needs seconds above zero, which OnFrame checks: 0.02 seconds give a rate of 50.
    /// </summary>
    internal void Count(float seconds)
    {
        var rate = 1 / seconds;
        all.Add(rate, seconds);
        slowestOfInterval = Math.Min(slowestOfInterval, rate);
        // Only full hundreds count: after 250 frames, slowest holds two rates, and the last 50
        // frames have not touched MIN_FPS yet.
        if (all.Count % MIN_PERCENT_INTERVAL == 0)
        {
            slowest.Add(slowestOfInterval, seconds);
            slowestOfInterval = float.MaxValue;
        }
        (MIN_FPS, AVG_FPS) = (slowest.Mean, all.Mean);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (crowd is not { IsReady: true } || Clock.UnscaledDelta <= 0)
            return;
        Circumstances.Active = false;
        Count(Clock.UnscaledDelta);
        // The frame that finds the battle finished is still counted, and is the last.
        if (App.get.VorrakMapView is { BattleFinished: true })
            StopBenchmark();
    }

    protected override void OnDestroyed()
    {
        StopBenchmark();
        base.OnDestroyed();
    }

    void ShowSettings()
    {
        Circumstances.Active = true;
        BuildNumber.text = L10N.Format(Words.Build, [BuildSettings.VERSION]);
        Shadows.text = L10N.Format(Words.Shadows, [UIFormGraphicsSettings.NameOf(GraphicsSettingsTool.ShadowQuality())]);
        TargetFps.text = L10N.Format(Words.Target, [GraphicsSettingsTool.TargetFPS() is > 0 and var rate ? rate : "–"]);
        ScaleText.text = L10N.Format(Words.Scale, [GraphicsSettingsTool.Scale()]);
        Metallic.text = L10N.Format(Words.Metallic, [GraphicsSettingsTool.IsMetallicOn() ? Words.On : Words.Off]);
        Device.text = L10N.Format(Words.Machine, [RuntimeInformation.OSDescription]);
        GraphicDevice.text = L10N.Format(Words.Graphics, [Gpu.Name]);
        CurrentPassText.text = L10N.Format(Words.Current, [BenchmarkTool.CurrentPass, BenchmarkTool.MaxPassCount]);
        foreach (var figure in (ReadOnlySpan<WzText>)[FPS, AvgFPS, CurrentFPS])
            figure.text = "";
        // Must follow the loop, which has just emptied this text too.
        FPS.text = Words.Waiting;
        UpdatePassesInfo();
    }

    /// <summary>
    /// Has no end of its own; StopBenchmark kills it. Memory is shown even while the crowd is
    /// awaited, but the waiting text stays until a first frame is counted.
    /// </summary>
    IEnumerator<Wait?> ShowFigures()
    {
        while (true)
        {
            yield return Wait.Real(DisplayInterval);
            MEM.text = L10N.Format(Words.Memory, [MemoryManagmentUtils.get.MemInfo().UsedMegabytes]);
            if (all.Count == 0)
                continue;
            CurrentFPS.text = L10N.Format(Words.Now, [Rate(FpsCounter.FPS())]);
            AvgFPS.text = L10N.Format(Words.Average, [Rate(AVG_FPS)]);
            // A dash stands here until the first hundred frames are full, as MIN_FPS says nothing
            // before.
            FPS.text = L10N.Format(Words.Lowest, [slowest.Count > 0 ? Rate(MIN_FPS) : "–"]);
        }
    }

    /// <summary>
    /// Pads to two digits on both sides, so 7.5 is written with a leading and a trailing zero.
    /// </summary>
    static string Rate(float rate) => rate.ToString("00.00", L10N.Fractions);
}
