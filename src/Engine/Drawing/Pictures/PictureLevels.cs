using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>A picture as the graphics card takes it, bottom row first, with ever smaller copies of it. Any thread can make it.</summary>
sealed class PictureLevels : IDisposable
{
    readonly List<SKBitmap> levels;

    /// <param name="picture">Premultiplied, four bytes a pixel. It is taken over.</param>
    public PictureLevels(SKBitmap picture)
    {
        TurnOver(picture.GetPixelSpan(), picture.RowBytes);
        levels = [picture];
        while (levels[^1] is { Width: > 1 } or { Height: > 1 })
        {
            var last = levels[^1];
            levels.Add(last.Resize(last.Info.WithSize(Math.Max(1, last.Width / 2), Math.Max(1, last.Height / 2)), new SKSamplingOptions(SKFilterMode.Linear)));
        }
    }

    /// <summary>The whole picture first, each next one half as wide and high.</summary>
    public IReadOnlyList<SKBitmap> All => levels;

    public static void TurnOver(Span<byte> pixels, int rowBytes)
    {
        var row = new byte[rowBytes];
        for (int top = 0, bottom = pixels.Length - rowBytes; top < bottom; top += rowBytes, bottom -= rowBytes)
        {
            pixels.Slice(top, rowBytes).CopyTo(row);
            pixels.Slice(bottom, rowBytes).CopyTo(pixels[top..]);
            row.CopyTo(pixels[bottom..]);
        }
    }

    public void Dispose() => levels.ForEach(level => level.Dispose());
}
