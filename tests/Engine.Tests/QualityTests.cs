/*
 * Checks how QualityChooser moves Shaders.Quality between 0 and Shaders.Highest from the times
 * given to Judge. Long series of made-up times stand for minutes of play; the first test also runs
 * real frames and measures a real drawing with GpuClock. The chooser, the window and the device
 * flags are shared, so the constructor sets them and Dispose puts them back.
 */
namespace Vantorel.Engine.Tests;

/// <summary>How finely a graphics card draws, by the time that it works on a frame.</summary>
[Collection("engine")]
public sealed class QualityTests : IDisposable
{
    /// <summary>
    /// In seconds: a sixtieth is 0.0167, so the first fits into it and the second does not, though
    /// 0.03 still fits into a thirtieth.
    /// </summary>
    const double InTime = 0.016, Late = 0.03;

    readonly bool wasProcessor, wasAwake;

    public QualityTests()
    {
        // The two assignments below read their right side before they write, so the old value is
        // kept and the flag cleared in one step.
        Window.OpenHidden(64, 64);
        (wasProcessor, Gpu.IsProcessor) = (Gpu.IsProcessor, false);
        (wasAwake, Device.StaysAwake) = (Device.StaysAwake, false);
        QualityChooser.Reset();
    }

    public void Dispose()
    {
        (Gpu.IsProcessor, Device.StaysAwake, Window.FrameCap) = (wasProcessor, wasAwake, -1);
        MainLoop.Reset();
    }

    [Fact]
    public void Nothing_gets_coarser_because_of_a_busy_processor_or_a_limit_of_30_frames()
    {
        Window.FrameCap = 30;
        for (var i = 0; i < 35; i++)
        {
            // The sleep makes frames long without giving the card any work, which must not count
            // against it.
            MainLoop.Frame();
            Thread.Sleep(55);
        }
        Assert.Equal(Shaders.Highest, Shaders.Quality);
        // Cards take their time where they have it.
        for (var i = 0; i < 400; i++)
            QualityChooser.Judge(Late);
        Assert.Equal(Shaders.Highest, Shaders.Quality);
        GpuClock.Begin();
        Camera.DrawAll();
        GpuClock.End();
        // Waits until the card is done, so that the measured time can be read right after.
        Gpu.Finish();
        Assert.True(GpuClock.Read() > 0);
    }

    [Fact]
    public void What_a_busy_time_has_made_coarser_becomes_fine_again_after_the_battle()
    {
        Device.StaysAwake = true;
        for (var i = 0; i < 3600; i++)
            QualityChooser.Judge(Late);
        // While StaysAwake is true, even 3600 quick frames must not raise the quality from 0.
        for (var i = 0; i < 3600; i++)
            QualityChooser.Judge(InTime);
        Assert.Equal(0, Shaders.Quality);
        Device.StaysAwake = false;
        // A frame that is late now and then says nothing.
        for (var i = 0; i < 2400; i++)
            QualityChooser.Judge(i % 100 == 0 ? Late : InTime);
        Assert.Equal(Shaders.Highest, Shaders.Quality);
    }

    [Fact]
    public void A_card_that_is_too_slow_for_the_best_step_tries_it_less_and_less_often()
    {
        var tries = 0;
        for (var i = 0; i < 36000; i++)
        {
            var before = Shaders.Quality;
            // The best step costs 0.018 and the one below 0.016, so a chooser with a fixed waiting
            // time would swing between them for ever. Three to six rises in 36000 frames mean that
            // the waits grow.
            QualityChooser.Judge(before == Shaders.Highest ? 0.018 : InTime);
            tries += Shaders.Quality > before ? 1 : 0;
        }
        Assert.Equal(Shaders.Highest - 1, Shaders.Quality);
        Assert.InRange(tries, 3, 6);
    }
}
