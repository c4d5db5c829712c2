/*
 * Checks AssetsDownloadManager in two ways: a whole download with retries, against a web server on
 * this machine, and the bare decision whether an entry suits the device. The constructor starts
 * the services and empties the bundle cache, so that nothing kept earlier can stand in for a
 * download.
 */
namespace Vantorel.Tests;

/// <summary>The game's own list is empty, so these bring one entry.</summary>
public sealed class AssetsDownloadTests : EngineTest
{
    readonly AssetsDownloadManager downloads = new();

    public AssetsDownloadTests()
    {
        Services.Start();
        BundleCache.Clear();
    }

    [Fact]
    public void A_bundle_that_failed_first_is_fetched_again_and_changes_the_material_of_its_name()
    {
        var failures = 2;
        var bundle = ContentArchive.Pack([("hires_FloorSaltmarket.png", PictureDownloadTests.Picture(2, 2))]);
        // The counter falls with each request: at 2 and 1 the answer is null, and the third
        // request gets the bundle. Hence two retries and three requests in the end.
        using var web = new LoopbackWeb((_, _) => failures-- > 0 ? null : bundle);
        RulesContext.Client.Config.LoadFromJSON(Json.Write(new JsonMap
        {
            ["configs"] = new JsonMap { ["urls"] = new JsonMap { ["static"] = new JsonMap { ["ota_bundles_http"] = web.Url + "/{0}/{1}/{2}" } } },
        }));
        var entry = new AssetDownloadMetadata { bundle_name = "Spring", processor = new AssetDownloaderMaterialManager(), RemoveMidresHiresPref = true };
        downloads.ASSETS_DOWNLOAD_CONFIG.Add(entry);
        downloads.StartDownload(downloads.AllowAssetsApplicationAndApplyDownloaded);
        Await(() => entry.applied);
        Assert.Equal((2, 3), (entry.retry_count, web.Asked.Length));
        // The entry is named Spring, but the address must carry the name in lower case.
        Assert.All(web.Asked, path => Assert.EndsWith("/spring.kestrix3d", path));
    }

    /// <summary>
    /// Memory matters only when the player chose AUTO: 768 is enough for MEDIUM but not for HIGH,
    /// which 4000 allows. A choice of LOW refuses MEDIUM despite 4000, while MEDIUM takes HIGH even
    /// with 100. What is offered as AUTO suits LOW too.
    /// </summary>
    [Theory]
    [InlineData("LOW", "MEDIUM", 4000, false)]
    [InlineData("LOW", "AUTO", 4000, true)]
    [InlineData("MEDIUM", "HIGH", 100, true)]
    [InlineData("AUTO", "MEDIUM", 768, true)]
    [InlineData("AUTO", "HIGH", 768, false)]
    [InlineData("AUTO", "HIGH", 4000, true)]
    public void A_machine_takes_what_is_as_fine_as_the_player_or_its_memory_allows(string chosen, string offered, int memory, bool taken)
    {
        AssetsDownloadManager.MEMORY_SIZE_IN_MB_ON_DEVICE = memory;
        AssetDownloaderSettings.SetQuality(Enum.Parse<EAssetDownloaderSettingsQuality>(chosen));
        var quality = Enum.Parse<EAssetDownloaderSettingsQuality>(offered);
        var entry = new AssetDownloadMetadata { processor = new AssetDownloaderMusicManagerDelegate(), quality = quality };
        Assert.Equal(taken, AssetsDownloadManager.ShouldDownloadAsset(entry));
        // An entry meant only for another platform is refused, even where quality and memory would
        // allow it.
        entry.platforms = [Platforms.iphone];
        Assert.False(AssetsDownloadManager.ShouldDownloadAsset(entry));
    }
}
