/*
 * Checks how TimeScaleChanger moves Clock.Scale, in frames of an eighth of a second.
 */
using Vantorel.Engine;
using static Vantorel.TimeScaleChanger;

namespace Vantorel.Tests;

public sealed class TimeScaleTests : EngineTest
{
    public TimeScaleTests()
    {
        JobManager.Create();
        Frames(1, 0.125);
    }

    [Theory]
    [InlineData(EasingType.Step, 1)]
    [InlineData(EasingType.Linear, 0.75)]
    [InlineData(EasingType.Sine, 0.617)]
    [InlineData(EasingType.Cubic, 0.422)]
    public void The_game_slows_down_along_a_curve_until_it_stands(EasingType easing, double afterAQuarter)
    {
        ChangeTimeScale(0, 1, easing, 0);
        // Two frames are a quarter of the change: linear leaves 1 - 0.25 = 0.75, cubic 0.75 * 0.75
        // * 0.75 = 0.422, and a step holds 1 until the end.
        Frames(2, 0.125);
        Assert.Equal(afterAQuarter, Clock.Scale, 0.001);
        Frames(7, 0.125);
        Assert.Equal(0, Clock.Scale);
    }

    [Fact]
    public void The_next_change_goes_on_from_where_the_last_was_cut()
    {
        ChangeTimeScale(0, 1, EasingType.Linear, 0);
        Frames(4, 0.125);
        // The scale is 0.5 here, so half of the way back to 1 gives 0.75, which has to hold after
        // Stop.
        ChangeTimeScale(1, 1, EasingType.Linear, 0);
        Frames(4, 0.125);
        Stop();
        Frames(9, 0.125);
        Assert.Equal(0.75f, Clock.Scale);
    }
}
