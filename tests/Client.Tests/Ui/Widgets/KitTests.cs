using System.Diagnostics;
using SkiaSharp;
using Vantorel.Engine.Tests;

namespace Vantorel.Tests;

public sealed class KitTests
{
    /// <summary>The sheet is tests/Client.Tests/Pictures/kit.png.</summary>
    [Fact]
    public void All_widgets_look_as_they_did()
    {
        // In a process of its own: an open window would make all other tests draw.
        var file = Path.Combine(AppContext.BaseDirectory, "kit.now.png");
        var program = Path.Combine(AppContext.BaseDirectory, "Vantorel.dll");
        using var shot = Process.Start("dotnet", [program, "shot", "Kit", "--size", "640x960", "--after", "0.5", "--out", file]);
        shot.WaitForExit();
        Assert.Equal(0, shot.ExitCode);
        using var sheet = SKBitmap.Decode(file);
        Pictures.AssertAsBefore("kit", sheet);
    }
}
