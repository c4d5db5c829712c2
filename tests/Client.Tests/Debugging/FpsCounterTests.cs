/*
 * Checks the frame rate, the connection level, and the pool line and graphs of the statistics
 * overlay.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class FpsCounterTests : FormTest
{
    [Fact]
    public void The_rate_is_the_mean_of_the_rates_of_single_frames()
    {
        Until(() => FpsCounter.FPS() > 0);
        Frames(40, 0.01);
        Frames(1, 0.101);
        // Forty frames at 100 and one at 1 / 0.101 = 9.9 give (4000 + 9.9) / 41 = 97.8. Dividing
        // 41 frames by their 0.501 s would give 81.8.
        Assert.Equal(97.8, FpsCounter.FPS(), 0.05);
    }

    [Fact]
    public void Nothing_is_measured_behind_the_loading_screen()
    {
        App.get.ShowFormPreloader();
        Frames(60, 0.02);
        Assert.Equal(0, FpsCounter.FPS());
    }

    /// <summary>
    /// A limit belongs to the lower level: 99.9 is still 5, and 100 is already 4. A lag that is not
    /// a number counts as no connection.
    /// </summary>
    [Theory]
    [InlineData(99.9f, 5)]
    [InlineData(100, 4)]
    [InlineData(999, 1)]
    [InlineData(1000, 0)]
    [InlineData(float.NaN, 0)]
    public void The_lag_gives_the_level_of_the_connection(float lag, int level) => Assert.Equal(level, FpsCounter.PingLevelOf(lag));

    [Fact]
    public void The_pool_line_tells_hits_and_the_time_of_preparing()
    {
        var counter = FpsCounter.get;
        counter.Show(true);
        counter.PrewarmStarted();
        (counter.Hit, counter.Miss, counter.PrefabMiss, counter.ObjectsToPrewarm, counter.InitTime, counter.InitTime) = (3, 1, 0, 1, 2, 9);
        Frames(15);
        counter.ObjectsToPrewarm = 0;
        Frames(15);
        // Reaching zero again must not move the time: "warm" stays at the 15 frames of 0.1 s
        // before the first zero. Likewise the first InitTime, 2, outlasts the 9, and 3 hits of 4
        // make 75%.
        counter.ObjectsToPrewarm = 0;
        Frames(15);
        Assert.Equal("#YInit##: 2.0s. #YPool:## [size: 0, warm: 1.5s, hit/miss: 75%, mp: 0]", Scene.First<Statistics>()!.poolInfo.UnformattedText);
    }

    [Fact]
    public void A_graph_keeps_its_last_values_and_lies_flat_when_all_are_nothing()
    {
        FpsCounter.get.Show(true);
        var overlay = Scene.First<Statistics>()!;
        var graph = overlay.memGraph;
        overlay.ShowGraphs(true);
        overlay.SetMEM(7);
        Frames(1, 0.01);
        // Adds one point fewer than the graph holds, so the 7 is still its oldest value. The next
        // zero pushes it out, and a maximum of 0 must still give a usable height.
        for (var i = 1; i < graph.maxPoints; i++)
            graph.AddPoint(0);
        Assert.Equal(("Max: 7.0", new Vector2(0, graph.Rect.Size.Y)), (graph.maxPointText.text, graph.PointAt(0)));
        graph.AddPoint(0);
        Assert.Equal(("Max: 0.0", Vector2.Zero), (graph.maxPointText.text, graph.PointAt(0)));
    }
}
