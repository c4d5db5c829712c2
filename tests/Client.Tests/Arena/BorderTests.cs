/*
 * Drives the border through Show and Hide and judges it by whether BorderFull is active. The
 * constructor gives it a straight alpha curve, so the tests can count frames to land inside a fade
 * or behind its end.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class BorderTests : EngineTest
{
    readonly BorderViewController border;

    public BorderTests()
    {
        Services.Start();
        border = SceneRenderMgr.instance.GetBorderViewController()!;
        border.AlphaCurve = Curve.Parse("0:0 1:1");
        MainLoop.Frame(0.1);
    }

    bool IsShown => border.BorderFull.Active;

    [Fact]
    public void It_fades_away_and_is_gone()
    {
        border.Show(BorderState.full);
        Frames(12);
        border.Hide();
        Frames(5);
        Assert.True(IsShown);
        Frames(7);
        Assert.False(IsShown);
    }

    [Fact]
    public void Shown_again_while_it_fades_it_stays()
    {
        border.Show(BorderState.full);
        Frames(12);
        border.Hide();
        // Five frames leave the fade unfinished, as the test above proves, so this Show interrupts
        // it.
        Frames(5);
        border.Show(BorderState.full);
        Frames(20);
        Assert.True(IsShown);
    }
}
