/*
 * Checks how a remembered window place is fitted to the displays at hand and how it survives in
 * the preferences. Y counts downwards, and the title bar of 40 lies above the rectangle, so a
 * window at the top of a display starts at 40.
 */
using System.Drawing;

namespace Vantorel.Engine.Tests;

/// <summary>The window comes back where the player has left it, if there is still a display.</summary>
[Collection("engine")]
public sealed class WindowPlaceTests : IDisposable
{
    const int Bar = 40;

    static readonly Rectangle[] displays = [new(0, 0, 1920, 1040), new(1920, -200, 1280, 1000)];

    // Or the next test that saves would take away the window's place of whoever runs this.
    public void Dispose() => Prefs.Reset();

    /// <summary>
    /// A window with no part on a display is brought back: one 960 high goes up to 1040 - 960 = 80,
    /// and one that is too tall shrinks to 1040 - 40 = 1000.
    /// </summary>
    [Theory]
    [InlineData("where it was", 100, 80, 1600, 900, 100, 80, 1600, 900)]
    [InlineData("on the second display", 2000, -100, 800, 600, 2000, -100, 800, 600)]
    [InlineData("half outside, as the player likes it", -1000, 300, 1600, 700, -1000, 300, 1600, 700)]
    [InlineData("on a display that is gone", -2500, 300, 800, 600, 0, 300, 800, 600)]
    [InlineData("too far up to be taken hold of", 100, -900, 800, 600, 100, 40, 800, 600)]
    [InlineData("below all", 100, 5000, 640, 960, 100, 80, 640, 960)]
    [InlineData("larger than what is left", 0, 40, 3800, 2000, 0, 40, 1920, 1000)]
    public void It_opens_where_it_can_be_moved(string what, int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        var place = new WindowPlace(new(x, y, width, height), Maximised: true).On(displays, Bar);
        // The description is compared too, so a failure names its case.
        Assert.Equal((what, new WindowPlace(new(newX, newY, newWidth, newHeight), Maximised: true)), (what, place));
    }

    [Fact]
    public void It_is_kept_among_the_preferences()
    {
        var place = new WindowPlace(new(-20, 30, 1600, 900), Maximised: true, FullScreen: true);
        place.Keep();
        Assert.Equal(place, WindowPlace.Kept);
        // A value that cannot be read gives null, not an exception.
        Prefs.Set("window_place", "12 x");
        Assert.Null(WindowPlace.Kept);
    }
}
