/*
 * Checks the download, sharing and pooling of pictures against a LoopbackWeb that counts what is
 * really asked for. Load answers through a callback, so the tests wait for it with Await and then
 * look at the picture, the pool or the list of requests.
 */
using SkiaSharp;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class PictureDownloadTests : EngineTest
{
    /// <summary>
    /// Any path without "missing" gets the same 6 by 4 PNG, whatever its ending.
    /// </summary>
    readonly LoopbackWeb web = new((path, _) => path.Contains("missing") ? null : Picture(6, 4));
    readonly TextureDownloadManager pictures;

    public PictureDownloadTests()
    {
        Services.Start();
        pictures = TextureDownloadManager.get;
    }

    public override void Dispose()
    {
        // The server goes first, before the engine under the test is taken down.
        web.Dispose();
        base.Dispose();
    }

    internal static byte[] Picture(int width, int height)
    {
        using var picture = new SKBitmap(width, height);
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    [Fact]
    public void Who_asks_for_the_same_picture_shares_it_and_later_has_it_at_once()
    {
        var seen = new List<Texture?>();
        for (var i = 0; i < 2; i++)
            pictures.Load(web.Url + "/face.png", -1, 8, addToPool: true, (picture, _) => seen.Add(picture));
        Await(() => seen.Count == 2);
        // No wait follows, so the third callback must come within the call. The -1 keeps the width
        // of 6, while the height of 4 becomes 8.
        pictures.Load(web.Url + "/face.png", -1, 8, addToPool: true, (picture, _) => seen.Add(picture));
        Assert.Equal((3, 6, 8), (seen.Count, seen[0]!.Width, seen[0]!.Height));
        Assert.All(seen, picture => Assert.Same(seen[0], picture));
        Assert.Single(web.Asked);
    }

    /// <summary>
    /// A missing file costs one request, but a .gif is turned down before anything is sent.
    /// </summary>
    [Theory]
    [InlineData("/missing.png", 1)]
    [InlineData("/face.gif", 0)]
    public void A_picture_that_cannot_be_had_is_answered_with_nothing(string path, int requests)
    {
        // Null means not answered yet, which keeps a late answer apart from one without a picture.
        bool? isThere = null;
        pictures.Load(web.Url + path, -1, -1, addToPool: true, (picture, _) => isThere = picture != null);
        Await(() => isThere != null);
        Assert.False(isThere);
        Assert.Equal(requests, web.Asked.Length);
    }

    [Fact]
    public void The_hundred_and_first_picture_pushes_out_the_first()
    {
        var count = 0;
        // Numbers 0 to 100 make 101 pictures, one more than the pool holds.
        for (var i = 0; i <= 100; i++)
            pictures.Load($"{web.Url}/{i}.png", -1, -1, addToPool: true, (_, _) => count++);
        Await(() => count == 101);
        Assert.Null(pictures.GetFromPool(web.Url + "/0.png"));
        Assert.NotNull(pictures.GetFromPool(web.Url + "/100.png"));
    }
}
