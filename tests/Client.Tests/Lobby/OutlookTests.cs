using System.Diagnostics;
using SkiaSharp;

namespace Vantorel.Tests;

/// <summary>What is seen through the windows of the Bridge.</summary>
public sealed class OutlookTests
{
    // The middle window of the picture, between awning and rail.
    const int Left = 130, Top = 145, Right = 510, Bottom = 320;

    /// <summary>Fog, lamps and a bright sky add up, and nobody who turns one of them sees what the others do.</summary>
    [Fact]
    public void The_island_lies_in_colours_and_not_in_white()
    {
        // In a process of its own: an open window would make all other tests draw.
        var file = Path.Combine(AppContext.BaseDirectory, "bridge.now.png");
        var program = Path.Combine(AppContext.BaseDirectory, "Vantorel.dll");
        using var shot = Process.Start("dotnet", [program, "shot", "screen-bridge", "--out", file]);
        shot.WaitForExit();
        Assert.Equal(0, shot.ExitCode);
        using var picture = SKBitmap.Decode(file);
        var (white, colour) = (0, 0);
        for (var y = Top; y < Bottom; y++)
            for (var x = Left; x < Right; x++)
            {
                var pixel = picture.GetPixel(x, y);
                var least = Math.Min(pixel.Red, Math.Min(pixel.Green, pixel.Blue));
                white += least > 230 ? 1 : 0;
                colour += Math.Max(pixel.Red, Math.Max(pixel.Green, pixel.Blue)) - least;
            }
        const double Pixels = (Right - Left) * (Bottom - Top);
        Assert.InRange(white / Pixels, 0, 0.04);
        Assert.InRange(colour / Pixels, 55, 255);
    }
}
