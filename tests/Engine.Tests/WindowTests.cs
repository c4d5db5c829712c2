/*
 * Checks that a resize stays invisible until the next MainLoop.Frame, and puts the hidden window
 * back to 640 by 960 afterwards.
 */
namespace Vantorel.Engine.Tests;

/// <summary>The window's size, and what can be read of it.</summary>
[Collection("engine")]
public sealed class WindowTests : IDisposable
{
    public void Dispose()
    {
        MainLoop.Reset();
        Window.OpenHidden(640, 960);
    }

    [Fact]
    public void A_new_size_is_seen_from_the_next_frame_on()
    {
        Window.OpenHidden(360, 640);
        Assert.Equal((360, 640), (Window.Width, Window.Height));
        Window.Resize(3440, 1440);
        Assert.Equal((360, 640), (Window.Width, Window.Height));
        MainLoop.Frame(0.02);
        Assert.Equal((3440, 1440, 1440f), (Window.Width, Window.Height, Window.SafeArea.W));
        // Four bytes per pixel: the pixel buffer must have followed the new size too.
        Assert.Equal(3440 * 1440 * 4, Window.ReadPixels().Length);
        Assert.True(Window.Dpi > 0);
    }
}
