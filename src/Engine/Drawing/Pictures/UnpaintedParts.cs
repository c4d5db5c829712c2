using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// Parts of a texture that somebody has asked for and nobody has drawn with yet. A screen that opens asks for dozens at once, so all processors paint them.
/// </summary>
sealed class UnpaintedParts(Texture texture)
{
    readonly List<Part> parts = [];

    public bool Exist => parts.Count > 0;

    /// <param name="paint">Is called on any thread.</param>
    public void Add(int x, int y, int width, int height, Action<SKCanvas> paint) => parts.Add(new(x, y, width, height, paint));

    public void Forget() => parts.Clear();

    public void Paint()
    {
        var (all, pictures) = (parts.ToArray(), new SKBitmap[parts.Count]);
        parts.Clear();
        Hands.Share(all.Length, i => pictures[i] = all[i].Paint());
        for (var i = 0; i < all.Length; i++)
            using (pictures[i])
                texture.Write(all[i].X, all[i].Y, all[i].Width, all[i].Height, pictures[i].GetPixelSpan());
    }

    readonly record struct Part(int X, int Y, int Width, int Height, Action<SKCanvas> Draw)
    {
        public SKBitmap Paint()
        {
            var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(picture);
            canvas.Clear();
            Draw(canvas);
            return picture;
        }
    }
}
