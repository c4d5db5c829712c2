/*
 * Checks the figures of the benchmark form, and that slow frames during a benchmark pass leave the
 * performance status alone.
 */
namespace Vantorel.Tests;

public sealed class BenchmarkTests : FormTest
{
    [Fact]
    public void The_slowest_frame_of_each_hundred_counts_apart()
    {
        var tool = new BenchmarkTool();
        tool.SetupTool();
        Frames(2);
        var form = Shown<UIFormBenchmark>()!;
        for (var i = 0; i < 250; i++)
            form.Count(i switch { 50 => 0.1f, 150 => 0.05f, 240 => 1, _ => 0.02f });
        tool.Destroy();
        // The slowest frames of the two full hundreds, 0.1 s and 0.05 s, give 10 and 20, and their
        // mean is 15. The frame of 1 s falls in the unfinished third hundred and counts only for
        // the average.
        Assert.Equal(15, form.MIN_FPS, 0.01);
        Assert.Equal((247 * 50 + 10 + 20 + 1) / 250f, form.AVG_FPS, 0.01);
    }

    [Fact]
    public void A_speed_test_does_not_make_the_machine_a_slow_one()
    {
        var monitor = PerformanceMonitor.get;
        monitor.SceneLoadedTime = 0;
        BenchmarkTool.NextPass();
        Frames(20, 0.2);
        Assert.Equal(0, monitor.CurrentStatus);

        // The same frames now change the status, which proves that they were slow enough to matter
        // above.
        BenchmarkTool.Reset();
        Frames(20, 0.2);
        Assert.NotEqual(0, monitor.CurrentStatus);
    }
}
