using SkiaSharp;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A picture from the web, read and brought to its size by another thread.</summary>
sealed class WebPicture
{
    /// <summary>A small file can hold a picture that no memory has room for.</summary>
    const int Largest = 4096;

    readonly SKBitmap pixels;

    WebPicture(byte[] file, DownloadElement wanted)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(file)) ?? throw new InvalidDataException("this is no picture");
        if (codec.Info.Width > Largest || codec.Info.Height > Largest)
            throw new InvalidDataException($"{codec.Info.Width}x{codec.Info.Height} pixels are too many");
        var size = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        pixels = SKBitmap.Decode(codec, size) ?? throw new InvalidDataException("this picture is damaged");
        pixels = TextureScaler.Scale(pixels, wanted.newWidth, wanted.newHeight);
    }

    /// <summary>Only from the web itself: a player's picture must not lead to a file of somebody else's machine.</summary>
    public static async Task<WebPicture> Fetch(DownloadElement wanted)
    {
        var file = await WebUtils.Fetch(wanted.url);
        return await Task.Run(() => new WebPicture(file, wanted));
    }

    public Texture ToTexture(string name)
    {
        using (pixels)
        {
            var texture = new Texture(pixels.Width, pixels.Height) { Name = name };
            texture.Write(0, 0, pixels.Width, pixels.Height, pixels.GetPixelSpan());
            return texture;
        }
    }
}

/// <summary>Brings pictures to the size in which they are shown.</summary>
static class TextureScaler
{
    /// <summary>The same picture in that size; -1 keeps a side. The old one is gone then.</summary>
    public static SKBitmap Scale(SKBitmap picture, int newWidth, int newHeight)
    {
        var size = picture.Info.WithSize(newWidth < 0 ? picture.Width : newWidth, newHeight < 0 ? picture.Height : newHeight);
        if (size.Size == picture.Info.Size)
            return picture;
        using (picture)
            return picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear))
                ?? throw new InvalidDataException("no picture has that size");
    }
}
