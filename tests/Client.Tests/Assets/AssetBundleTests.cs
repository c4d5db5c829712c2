/*
 * Plays a bundle server in memory and checks how AssetBundlesManager fetches, verifies, keeps and
 * unloads bundles. The constructor packs two bundles, describes them in the map and in the
 * server's list, and replaces Source.Download with a function that answers from served and notes
 * each name in downloads. Tests then change served, ask for an asset and compare the notes, or
 * look for the bundle's text file in ContentFolder to see whether it is loaded. As the list
 * carries hashes of the bytes, the bundles must be packed before it is written.
 */
using System.Text;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A server with two bundles of which the second needs the first.</summary>
public sealed class AssetBundleTests : EngineTest
{
    // Templates that there are, as if they stood in the bundles.
    static readonly Dictionary<string, string> Shown = new() { ["stones"] = "fx_dust", ["yard"] = "fx_hit" };

    readonly Dictionary<string, byte[]> served = [];
    readonly List<string> downloads = [];
    readonly AssetBundlesManager bundles;

    public AssetBundleTests()
    {
        Services.Start();
        BundleCache.Clear();
        var map = new AssetBundlesMap();
        foreach (var name in (string[])["stones", "yard"])
        {
            // The one file in a bundle bears the bundle's name, so finding it under made/ proves
            // that the bundle is loaded.
            served[name] = ContentArchive.Pack([($"made/{name}.txt", Encoding.UTF8.GetBytes(name))]);
            map.bundles.Add(new() { name = name, assets = [new() { name = $"arena_{name}" }, new() { name = Shown[name] }] });
        }
        map.Init();
        AssetBundlesMap.Instance = map;
        served["bundles"] = Encoding.UTF8.GetBytes(Json.Write(new JsonMap
        {
            ["bundles"] = new List<object?> { Entry("stones"), Entry("yard", "stones") },
        }));
        bundles = AssetBundlesManager.get;
        (bundles.Source.IsOwnServer, bundles.Source.IsReachable) = (() => false, () => true);
        bundles.Source.Download = address =>
        {
            // The last part of the address is the name, whatever stands before it. A name that is
            // not served fails through the task and still counts as a download.
            var name = address[(address.LastIndexOf('/') + 1)..];
            downloads.Add(name);
            return served.TryGetValue(name, out var file) ? Task.FromResult(file) : Task.FromException<byte[]>(new IOException("not there"));
        };
    }

    /// <summary>
    /// The hash is taken from what is served at this moment. If a test swaps the bytes later
    /// without a new list, they no longer match.
    /// </summary>
    JsonMap Entry(string name, params object?[] dependencies) =>
        new() { ["name"] = name, ["hash"] = CryptoUtils.GetMd5FromBytes(served[name]), ["dependencies"] = dependencies.ToList() };

    /// <summary>
    /// The answer starts as null so that waiting can tell "not yet" from a refusal.
    /// </summary>
    bool Fetch(string asset)
    {
        bool? answer = null;
        bundles.RequestAssetBundleByChildAsset(asset, success => answer = success, updateWWWCounter: true);
        Await(() => answer != null);
        return answer!.Value;
    }

    [Fact]
    public void A_bundle_comes_once_after_what_it_needs_and_all_who_wait_hear_in_turn()
    {
        var heard = new List<int>();
        var counts = new List<(int, int)>();
        bundles.DownloadsCounted.Subscribe(counts.Add);
        bundles.LoadWWWManifest();
        Await(bundles.IsWWWManifestLoaded);
        for (var i = 0; i < 2; i++)
        {
            // A for loop has one variable for all rounds, so without this copy both callbacks
            // would report 2.
            var number = i;
            bundles.RequestAssetBundleByChildAsset("arena_yard", success => heard.Add(success ? number : -1), updateWWWCounter: true);
        }
        Await(() => heard.Count == 2 && bundles.WWWQueueCount == 0);
        Assert.Equal([0, 1], heard);
        // The list comes first, then stones because yard needs it, and each just once although
        // yard was asked for twice.
        Assert.Equal(["bundles", "stones", "yard"], downloads);
        Assert.Equal("yard", Encoding.UTF8.GetString(ContentFolder.Bytes("made/yard.txt")));
        Assert.Equal(counts[^1].Item1, counts[^1].Item2);

        bundles.UnloadAllAssetBundles(allObjects: true);
        Assert.False(ContentFolder.Has("made/yard.txt"));
        Assert.True(Fetch("arena_yard"));
        // Unloading removed the files but not the kept copy on disk, so loading again works
        // without a fourth download.
        Assert.Equal(3, downloads.Count);
    }

    [Fact]
    public void What_came_with_the_program_takes_nobodys_line()
    {
        const string name = "copperworks";
        // The server offers the very bytes that came with the program. The hashes agree, so
        // nothing but the list has to be downloaded.
        served[name] = ContentFolder.Bytes(ContentArchive.Folder + name + ContentArchive.Ending);
        served["bundles"] = Encoding.UTF8.GetBytes(Json.Write(new JsonMap { ["bundles"] = new List<object?> { Entry(name) } }));
        AssetBundlesMap.Instance.bundles.Add(new() { name = name, assets = [new() { name = "arena_copperworks" }] });
        // The map was set up in the constructor, before this bundle was in it, so it has to be set
        // up again.
        AssetBundlesMap.Instance.Init();
        Assert.True(Fetch("arena_copperworks"));
        Assert.True(bundles.IsBundleCached(name));
        Assert.Equal(["bundles"], downloads);
    }

    [Fact]
    public void What_was_damaged_on_disk_is_fetched_again_and_what_came_damaged_is_not_taken()
    {
        Assert.True(Fetch("arena_stones"));
        bundles.UnloadAllAssetBundles(allObjects: true);
        var kept = Directory.GetFiles(Path.Combine(Device.DataFolder, "bundles")).Single();
        // Cut to 40 bytes, the kept copy no longer matches its hash and must be fetched anew,
        // which is why stones appears twice in the notes.
        File.WriteAllBytes(kept, File.ReadAllBytes(kept)[..40]);
        Assert.True(Fetch("arena_stones"));
        Assert.Equal(["bundles", "stones", "stones"], downloads);

        // The list still has the hash of the real yard, so these bytes, though a valid bundle,
        // must be refused.
        served["yard"] = served["stones"];
        Assert.False(Fetch("arena_yard"));
        Assert.False(Fetch("arena_nowhere"));
    }

    [Fact]
    public void The_files_of_what_is_shown_stay_however_often_its_bundle_comes_and_goes()
    {
        SceneObject? shown = null;
        bundles.RequestAsset<SceneObject>(AssetBundlesMap.Instance.GetAssetDescriptor("fx_hit"), asset => shown = asset);
        Await(() => shown != null);
        // With allObjects false, the files behind an object that is still shown must stay, those
        // of the needed stones included. The second round shows that loading again does not upset
        // this. Only allObjects true takes them away.
        bundles.UnloadAllAssetBundles(allObjects: false);
        Assert.True(Fetch("arena_yard"));
        bundles.UnloadAllAssetBundles(allObjects: false);
        Assert.True(ContentFolder.Has("made/yard.txt"));
        Assert.True(ContentFolder.Has("made/stones.txt"));
        Assert.True(Fetch("arena_yard"));
        bundles.UnloadAllAssetBundles(allObjects: true);
        Assert.False(ContentFolder.Has("made/yard.txt"));
    }

    [Fact]
    public void Giving_up_answers_whoever_waits_but_a_bundle_still_gets_what_it_needs()
    {
        bool? answer = null;
        bundles.RequestAssetBundleByChildAsset("arena_yard", success => answer = success, updateWWWCounter: false);
        Frames(2);
        bundles.StopAllDownloads();
        // A null would fail here too, so this proves that the caller was answered during the call,
        // before any further frame.
        Assert.False(answer);
        Await(() => ContentFolder.Has("made/yard.txt"));
        Assert.True(Fetch("arena_yard"));
    }

    [Fact]
    public void Without_a_list_from_the_server_the_program_goes_on_with_its_own()
    {
        served.Remove("bundles");
        bundles.LoadWWWManifest();
        // Right after the call the matter is open. Only when the download has failed does it count
        // as decided, and then the list counts as loaded as well.
        Assert.False(bundles.IsWWWManifestDecided);
        Await(() => bundles.IsWWWManifestDecided);
        Assert.True(bundles.IsWWWManifestLoaded());
    }
}
