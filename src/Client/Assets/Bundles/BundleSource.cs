using System.Text.Json;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Where bundles come from: the cache of earlier runs, the program's own folder, or the server. Nothing is handed on whose digest is not the
/// announced one.
/// </summary>
public sealed class BundleSource
{
    /// <summary>What the list of all bundles is asked for by.</summary>
    const string ManifestName = "bundles";

    /// <summary>Whoever waits longer for the connection goes on without it.</summary>
    const float LongestWaitForServer = 10;

    public Func<string, Task<byte[]>> Download { get; set; } = Fetch;

    public Func<bool> IsReachable { get; set; } = static () => Network.Connection.SfStateMachingInOkState;

    /// <summary>The server runs in this program, and gives out what lies beside it.</summary>
    public Func<bool> IsOwnServer { get; set; } = static () => !ServerAddress.get.IsElsewhere;

    /// <summary>From the web, or through the connection to the game's own server.</summary>
    public static Task<byte[]> Fetch(string address) =>
        address.StartsWith("http", StringComparison.OrdinalIgnoreCase) ? WebUtils.Fetch(address) : Network.Files.Download(address);

    public static string GetBundlesUri(string bundleName, bool isStreamingAsset) => isStreamingAsset
        ? bundleName == ManifestName ? ContentArchive.List : ContentArchive.Folder + bundleName + ContentArchive.Ending
        : string.Format(RulesContext.Client.Config.Value<string>("urls", "", "ota_bundles_http") ?? BuildSettings.BUNDLES_URL,
            BuildSettings.OTA_GAME_NAME, BuildSettings.VERSION_NUMBER, bundleName);

    /// <summary>The server has no bundles to give; asking again is of no use.</summary>
    public bool IsServerWithout { get; private set; }

    /// <param name="done">Hears the list of all bundles, or null.</param>
    public IEnumerator<Wait?> LoadManifest(bool isStreamingAsset, Action<AssetBundleManifest?> done)
    {
        var isBesideProgram = isStreamingAsset || IsOwnServer();
        var uri = GetBundlesUri(ManifestName, isBesideProgram);
        wzLog.Debug(nameof(AssetBundlesManager), $"Try to load asset bundle manifest from {(isBesideProgram ? "streaming asset" : "www")}: {uri}");
        if (isBesideProgram)
        {
            done(ReadManifest(Resources.Bytes(uri)));
            yield break;
        }
        yield return WaitForServer();
        var download = Download(uri);
        yield return Wait.While(() => !download.IsCompleted);
        IsServerWithout = download.Exception?.GetBaseException() is FileNotFoundException;
        if (!download.IsCompletedSuccessfully)
            Network.Complain(nameof(AssetBundlesManager), "Downloading manifest error! ", Reason(download));
        done(download.IsCompletedSuccessfully ? ReadManifest(download.Result) : null);
    }

    /// <param name="done">Hears the bundle, or null.</param>
    public IEnumerator<Wait?> LoadBundle(string name, bool isStreamingAsset, string hash, Action<AssetBundle?> done)
    {
        // Most servers have what came with this program, and nobody needs to wait for a line then.
        var bundle = Task.Run(() => isStreamingAsset ? Open(Shipped()) : Open(BundleCache.Read(name, hash)) ?? Keep(Shipped()));
        yield return Wait.While(() => !bundle.IsCompleted);
        if (bundle.Result == null && !isStreamingAsset)
        {
            yield return WaitForServer();
            var download = Download(GetBundlesUri(name, isStreamingAsset: false));
            yield return Wait.While(() => !download.IsCompleted);
            if (!download.IsCompletedSuccessfully)
                Network.Complain(nameof(AssetBundlesManager), "Asset bundle downloading error! ", Reason(download));
            bundle = Task.Run(() => download.IsCompletedSuccessfully ? Keep(download.Result) : null);
            yield return Wait.While(() => !bundle.IsCompleted);
            if (download.IsCompletedSuccessfully && bundle.Result == null)
                wzLog.Error(nameof(AssetBundlesManager), $"Asset bundle downloading error! {name} is not what was announced");
        }
        done(bundle.Result);

        byte[]? Shipped() => Resources.Bytes(ContentArchive.Folder + name + ContentArchive.Ending);

        AssetBundle? Keep(byte[]? archive)
        {
            var opened = Open(archive);
            if (opened != null)
                BundleCache.Write(name, hash, archive!);
            return opened;
        }

        AssetBundle? Open(byte[]? archive)
        {
            try
            {
                return archive != null && CryptoUtils.GetMd5FromBytes(archive) == hash ? new(name, archive) : null;
            }
            // Whoever waits for it has to hear of it, whatever is wrong with it.
            catch (Exception e)
            {
                wzLog.Error(nameof(AssetBundlesManager), $"{name} cannot be opened: {e.Message}");
                return null;
            }
        }
    }

    Wait WaitForServer()
    {
        var until = Clock.RealNow + LongestWaitForServer;
        return Wait.While(() => !IsReachable() && Clock.RealNow < until);
    }

    static AssetBundleManifest? ReadManifest(byte[]? json)
    {
        try
        {
            if (json != null)
                return AssetBundleManifest.Read(json);
        }
        catch (JsonException e)
        {
            wzLog.Error("Downloading manifest error", e.Message);
        }
        wzLog.Error("Downloading manifest error", "Manifest is null");
        return null;
    }

    static string? Reason(Task download) => download.Exception?.GetBaseException().Message;
}
