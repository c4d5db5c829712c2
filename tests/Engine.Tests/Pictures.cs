using SkiaSharp;

namespace Vantorel.Engine.Tests;

/// <summary>
/// Compares what is drawn with the pictures in the test project's folder Pictures. Processors round apart, so a mean difference of 2 in 255 is
/// none. A picture that differs is written beside the test program: look at it, and copy it over the old one when it is right.
/// </summary>
static class Pictures
{
    const double Tolerance = 2;

    public static void AssertAsBefore(string name, SKBitmap drawn)
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "Pictures");
        using var before = SKBitmap.Decode(Path.Combine(folder, name + ".png"));
        var difference = before == null ? double.NaN : Difference(before, drawn);
        if (difference <= Tolerance)
            return;
        var file = Path.Combine(folder, name + ".now.png");
        Directory.CreateDirectory(folder);
        using var png = drawn.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
        Assert.Fail($"\"{name}\" differs by {difference:0.0} in 255 from the picture kept. This one lies in {file}");
    }

    /// <summary>The mean over all pixels and colours, from 0 to 255.</summary>
    public static double Difference(SKBitmap a, SKBitmap b)
    {
        if ((a.Width, a.Height) != (b.Width, b.Height))
            return 255;
        long sum = 0;
        for (var y = 0; y < a.Height; y++)
            for (var x = 0; x < a.Width; x++)
            {
                var (p, q) = (a.GetPixel(x, y), b.GetPixel(x, y));
                sum += Math.Abs(p.Red - q.Red) + Math.Abs(p.Green - q.Green) + Math.Abs(p.Blue - q.Blue);
            }
        return sum / 3.0 / (a.Width * a.Height);
    }
}
