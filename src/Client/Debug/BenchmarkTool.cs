namespace Vantorel;

/// <summary>
/// Measures the frames of some battles in a row, one pass each. The count of the passes and their figures outlive it.
/// It has no form yet that would measure, so its passes bring no figures.
/// </summary>
public sealed class BenchmarkTool() : ToolBase(null)
{
    /// <summary>Whether the player is offered a run.</summary>
    public static bool CanMeasure => false;

    public static int MaxPassCount { get; set; } = 5;

    /// <summary>From 1; 0 while there is no run.</summary>
    public static int CurrentPass { get; private set; }

    /// <summary>Its form is shown.</summary>
    public static bool BenchmarkEnabled { get; private set; }

    /// <summary>Frames a second by the number of the pass: in the slowest of each hundred frames, and in all.</summary>
    public static SortedDictionary<int, (float Lowest, float Average)> PassesInfo { get; } = [];

    /// <summary>A run goes on after the present battle.</summary>
    public static bool HasMorePasses => BenchmarkInProcess() && !LastPass();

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

    public void HideBenchmark() => BenchmarkEnabled = false;

    /// <summary>The battle of this pass is ready to be measured.</summary>
    public void StartBenchmark() => SayThatNothingIsMeasured();

    /// <summary>Keeps the figures of this pass.</summary>
    public void Snapshot() => SayThatNothingIsMeasured();

    public void ShowResults() => SayThatNothingIsMeasured();

    public override void Destroy(bool stopAllJobs = false)
    {
        HideBenchmark();
        base.Destroy(stopAllJobs);
    }

    static void SayThatNothingIsMeasured() => wzLog.InfoOnce(nameof(BenchmarkTool), "There is no form yet that measures the frames of a pass.");
}
