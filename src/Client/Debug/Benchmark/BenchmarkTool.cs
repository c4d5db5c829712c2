namespace Vantorel;

/// <summary>Measures the frames of some battles in a row, one pass each. The count of the passes and their figures outlive it.</summary>
public sealed class BenchmarkTool : ToolBase
{
    public BenchmarkTool() : base(null) =>
        HasForm<UIFormBenchmark>(form => Subscribe(form.CloseEvent, () => Destroy()), canvasName: UIFormManager.TOP_CANVAS);

    public static int MaxPassCount { get; set; } = 5;

    /// <summary>From 1; 0 while there is no run.</summary>
    public static int CurrentPass { get; private set; }

    /// <summary>A pass is shown.</summary>
    public static bool BenchmarkEnabled { get; private set; }

    /// <summary>Frames a second by the number of the pass: in the slowest of each hundred frames, and in all.</summary>
    public static SortedDictionary<int, (float Lowest, float Average)> PassesInfo { get; } = [];

    /// <summary>A run goes on after the present battle.</summary>
    public static bool HasMorePasses => BenchmarkInProcess() && !LastPass();

    /// <summary>The figures of the whole run stand there until the player has read them.</summary>
    public bool ShowsResults { get; private set; }

    public static bool BenchmarkInProcess() => CurrentPass > 0;

    public static bool LastPass() => CurrentPass == MaxPassCount;

    /// <summary>False after the last one.</summary>
    public static bool NextPass()
    {
        if (CurrentPass >= MaxPassCount)
            return false;
        CurrentPass++;
        return true;
    }

    public static void Reset()
    {
        CurrentPass = 0;
        PassesInfo.Clear();
    }

    public void ShowBenchmark() => BenchmarkEnabled = true;

    [Given]
    public void HideBenchmark()
    {
        BenchmarkEnabled = false;
        RemoveAllForms();
    }

    /// <summary>The battle of this pass runs. It is measured once everybody is there who will fight.</summary>
    public void StartBenchmark()
    {
        if (App.get.VorrakMapView is { } battle)
            GetUIForm<UIFormBenchmark>(form => form.StartBenchmark(BenchmarkCrowd.Join(battle)));
    }

    [Given] public void StopBenchmark() => GetUIForm<UIFormBenchmark>(static form => form.StopBenchmark());

    /// <summary>Keeps the figures of this pass.</summary>
    public void Snapshot() => GetUIForm<UIFormBenchmark>(static form =>
    {
        PassesInfo[CurrentPass] = (form.MIN_FPS, form.AVG_FPS);
        form.UpdatePassesInfo();
    });

    public void ShowResults()
    {
        (ShowsResults, BenchmarkEnabled) = (true, false);
        GetUIForm<UIFormBenchmark>(static form => form.ShowResults());
    }

    [Given] public float GetAvgFps() => GetForm<UIFormBenchmark>()?.AVG_FPS ?? 0;

    [Given] public float GetMinFps() => GetForm<UIFormBenchmark>()?.MIN_FPS ?? 0;

    protected override void End() => BenchmarkEnabled = false;

    // The world decides about screens, not about measures.
    public override bool CheckFormsInModel() => false;
}
