using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>Hands drawings to the system, for the window's icon and the mouse.</summary>
static unsafe class SystemPicture
{
    /// <summary>Calls back with a surface that lives only meanwhile. Sprites without a drawing have none.</summary>
    public static void Make(Sprite sprite, int width, int height, Action<nint> use)
    {
        if (sprite.Drawing is not { } drawing)
            return;
        using var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(picture))
            drawing.Painting(drawing.Size, new Vector2(width, height) / drawing.Size)(canvas);
        var pixels = new byte[picture.ByteCount];
        fixed (byte* first = pixels)
        {
            // The system wants colours that are not darkened by their transparency.
            using var pixmap = picture.PeekPixels();
            pixmap.ReadPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)first, picture.RowBytes);
            var surface = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)first, picture.RowBytes);
            use((nint)surface);
            SDL_DestroySurface(surface);
        }
    }
}
