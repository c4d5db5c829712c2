/*
 * Steps a single health bar by hand, without a scene, and checks its trail, its fading and the
 * scale for a picture's height; Advance answers whether the bar is still to be seen.
 */
using Vorrak;

namespace Vantorel.Tests;

public class HealthBarTests
{
    static readonly ProgressBblArenaPropHolder look = new() { BlinkSpeed = 2, FedeoutSpeed = 2 };

    readonly ProgressBblArenaMgr.ProgressBarBubble bar = new() { CurrentValue = 1, InertionValue = 1 };

    [Fact]
    public void What_was_lost_trails_behind_by_a_fifth_less_each_frame()
    {
        bar.CurrentValue = 0.6f;
        float[] trails = [Next(), Next(), Next()];
        Assert.Equal([0.32f, 0.256f, 0.2048f], trails.Select(one => MathF.Round(one, 4)));
        // The loss of 0.4 shrinks to 0.8 of itself per step. The trail then stands at 0.8048,
        // below the new 0.9, so healing pulls it up at once and no gap is left.
        bar.CurrentValue = 0.9f;
        Assert.Equal(0, Next(), 0.0001);

        float Next()
        {
            Assert.True(bar.Advance(0.1f, look));
            return bar.InertionValue - bar.CurrentValue;
        }
    }

    [Fact]
    public void An_empty_bar_fades_and_one_that_was_never_full_is_never_seen()
    {
        bar.Advance(0.1f, look);
        bar.CurrentValue = 0;
        Assert.True(bar.Advance(0.4f, look));
        // At a speed of 2 the fade takes half a second: 0.4 is within it, 0.6 is past it.
        Assert.False(bar.Advance(0.2f, look));
        Assert.False(new ProgressBblArenaMgr.ProgressBarBubble().Advance(0.1f, look));
    }

    [Theory]
    [InlineData(1199, 1)]
    [InlineData(1200, 1.5)]
    [InlineData(1679, 1.5)]
    [InlineData(1680, 2)]
    public void Higher_pictures_show_larger_bars(float height, float density) => Assert.Equal(density, ProgressBblArenaPropHolder.DensityFor(height));
}
