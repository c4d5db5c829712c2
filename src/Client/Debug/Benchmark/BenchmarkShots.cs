/*
 * Sets up two pictures of the benchmark form without a battle: the results with made-up figures
 * for each pass, and a pass that is still waiting.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The speed test has played all its battles</summary>
sealed class BenchmarkShot : ScreenShot
{
    public override string Name => "screen-benchmark";

    protected override void Show()
    {
        for (var pass = 1; pass <= BenchmarkTool.MaxPassCount; pass++)
            BenchmarkTool.PassesInfo[pass] = (41.5f + pass, 58.2f + pass / 4f);
        var tool = new BenchmarkTool();
        tool.SetupTool();
        tool.ShowResults();
    }
}

/// <summary>A pass begins, and waits for its crews</summary>
sealed class BenchmarkPassShot : FormShot
{
    public override string Name => "benchmark-pass";

    protected override void Show()
    {
        var tool = new BenchmarkTool();
        tool.SetupTool();
        // IsReady is set only in the crowd's OnFrame; on an inactive object it stays false, so the
        // form keeps its waiting text.
        var nobody = new SceneObject("Crowd") { Active = false };
        tool.GetUIForm<UIFormBenchmark>(form => form.StartBenchmark(nobody.Add<BenchmarkCrowd>()));
    }
}
