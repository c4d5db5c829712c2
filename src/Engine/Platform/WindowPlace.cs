using System.Drawing;
using System.Globalization;

namespace Vantorel.Engine;

/// <summary>Where a window lies while it is neither maximised nor full screen, and which of these it is.</summary>
readonly record struct WindowPlace(Rectangle Area, bool Maximised = false, bool FullScreen = false)
{
    const string Key = "window_place";

    /// <summary>By so much of its upper edge a player can still take hold of it.</summary>
    const int Grip = 100;

    /// <summary>The one that the player has left; null at the first start, or when it can't be read.</summary>
    public static WindowPlace? Kept
    {
        get
        {
            var words = Prefs.GetString(Key).Split(' ');
            var numbers = new int[4];
            for (var i = 0; i < numbers.Length; i++)
                if (i >= words.Length || !int.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i]))
                    return null;
            return new(new(numbers[0], numbers[1], numbers[2], numbers[3]), words.Contains("maximised"), words.Contains("full"));
        }
    }

    public void Keep() => Prefs.Set(Key, string.Create(CultureInfo.InvariantCulture,
        $"{Area.X} {Area.Y} {Area.Width} {Area.Height}{(Maximised ? " maximised" : "")}{(FullScreen ? " full" : "")}"));

    /// <summary>The same where it can be seen whole and moved: displays may have gone, or become smaller.</summary>
    /// <param name="rooms">What the displays have for windows; the main one first.</param>
    /// <param name="bar">How high the bar above the window is.</param>
    public WindowPlace On(IReadOnlyList<Rectangle> rooms, int bar)
    {
        var area = Area;
        var room = rooms.MaxBy(one => Rectangle.Intersect(one, area) is var shared ? (long)shared.Width * shared.Height : 0);
        var (width, height) = (Math.Min(area.Width, room.Width), Math.Min(area.Height, room.Height - bar));
        var edge = new Rectangle(area.X, area.Y - bar, width, 2 * bar);
        if (!rooms.Any(one => Rectangle.Intersect(one, edge).Width >= Grip))
            area.Location = new(Math.Clamp(area.X, room.Left, room.Right - width), Math.Clamp(area.Y, room.Top + bar, room.Bottom - height));
        return this with { Area = new(area.X, area.Y, width, height) };
    }
}
