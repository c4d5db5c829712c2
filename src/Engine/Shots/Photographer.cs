using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>Draws a scene without a display. The same call gives the same picture on every run.</summary>
public static class Photographer
{
    const double FrameLength = 1 / 60.0;

    /// <param name="after">Seconds until the first picture.</param>
    /// <param name="moments">How many pictures stand side by side, so that motion can be judged.</param>
    /// <param name="every">Seconds from one to the next.</param>
    /// <param name="quality">See <see cref="Shaders.Quality"/>.</param>
    public static SKBitmap Take(ShotScene scene, int width, int height, double after, int moments = 1, double every = 0.1, int quality = Shaders.Highest)
    {
        Window.OpenHidden(width, height);
        MainLoop.Reset();
        Chance.Seed(1);
        Shaders.Chosen = quality;
        scene.Build();
        after = scene.Skip(after);
        var strip = new SKBitmap(new SKImageInfo(width * moments, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var frame = 0;
        for (var i = 0; i < moments; i++)
        {
            // What a scene brings begins in its first frame, so the second is the earliest that shows it.
            for (var last = Math.Max(2, (int)Math.Round((after + i * every) / FrameLength)); frame < last; frame++)
            {
                WindowPicture.IsWatched = frame == last - 1;
                MainLoop.Frame(FrameLength);
            }
            Copy(Window.ReadPixels(), strip, i * width, width);
        }
        return strip;
    }

    static void Copy(byte[] picture, SKBitmap into, int x, int width)
    {
        var pixels = into.GetPixelSpan();
        for (var y = 0; y < into.Height; y++)
            picture.AsSpan(y * width * 4, width * 4).CopyTo(pixels[(y * into.RowBytes + x * 4)..]);
    }
}
