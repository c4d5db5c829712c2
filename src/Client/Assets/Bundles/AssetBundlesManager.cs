using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The one way to assets that do not ship with the program but come in bundles from the server. Each bundle is fetched once, after those that it
/// depends on, and stays until it is unloaded. Every request ends in one callback.
/// </summary>
public sealed class AssetBundlesManager : MonoSingleton<AssetBundlesManager>
{
    const int MaxDownloadsCount = 10, MaxAttemptsBeforePromptToRestart = 5, MaxTimeBetweenAttempts = 20;

    /// <summary>Seconds between two bundles of one kind, in which frames run smoothly.</summary>
    const float Breath = 0.1f;

    readonly Dictionary<string, AssetBundle> loadedBundles = [];
    readonly Dictionary<string, AssetBundleRequest> requests = [];
    readonly BundleManifests www, streaming;
    readonly DownloadCounters counters;
    Job? loadManifest;

    public AssetBundlesManager()
    {
        (www, streaming) = (new(Source, isStreamingAsset: false), new(Source, isStreamingAsset: true));
        counters = new(IsBundleCached, () => BeginWWWDownloads.Tell(), (done, queue) => DownloadsCounted.Tell((done, queue)));
    }

    /// <summary>A player begins to wait for a bundle.</summary>
    [Given] public News BeginWWWDownloads { get; } = new();

    /// <summary>How many bundles have come, of how many that a player waits for. With the last one both are equal.</summary>
    public News<(int Done, int All)> DownloadsCounted { get; } = new();

    public BundleSource Source { get; } = new();

    /// <summary>Loads in flight.</summary>
    public int DownloadsCount { get; private set; }

    [Given] public int WWWDownloadsCount => counters.Done;
    public int WWWQueueCount => counters.Queue;

    static AssetBundlesMap Map => AssetBundlesMap.Instance;

    // The server's list of bundles

    /// <summary>Fetches it, several times if need be, and at last takes the one in the program's own folder.</summary>
    public void LoadWWWManifest()
    {
        if (!JobHelper.is_running(loadManifest))
            loadManifest = Job.make(ManifestSteps());
    }

    public bool IsWWWManifestLoaded() => www.Manifest != null;

    /// <summary>Nobody needs to wait for the server's list any more, whether it is there or not.</summary>
    public bool IsWWWManifestDecided => IsWWWManifestLoaded() || !JobHelper.is_running(loadManifest);

    [Given]
    public void ReleaseManifest()
    {
        wzLog.Debug(this, "Release manifest");
        www.Release();
        streaming.Release();
    }

    // What lies on this machine

    public bool IsAssetCached(string assetName)
    {
        if (Map.GetAssetDescriptor(assetName) is { } asset)
            return asset.streamingAsset || IsBundleCached(asset.bundle);
        wzLog.Error(this, $"Descriptor for asset {assetName} is null");
        return false;
    }

    public bool IsBundleCached(string bundle)
    {
        if (Map.GetBundleDescriptorByName(bundle) is not { } known)
            return false;
        if (known.streamingAssets)
            return true;
        if (www.Manifest?.Contains(bundle) == true)
            return BundleCache.Has(bundle, www.Manifest.GetAssetBundleHash(bundle));
        wzLog.Error(this, www.Manifest == null ? "WWW Manifest is null" : $"WWW Manifest not contains {bundle}");
        return false;
    }

    // Requests

    public void RequestAsset<T>(AssetDescriptor? asset, Action<T?> callback) where T : class
    {
        if (asset == null)
        {
            callback(null);
            return;
        }
        Manifest(asset.streamingAsset).Request();
        GetAssetBundle(asset.bundle, asset.streamingAsset, bundle =>
        {
            if (bundle == null)
                wzLog.Error(this, $"Asset downloaded error: {asset.bundle} is null");
            Job.make(Steps(bundle));
        }, updateWWWCounter: true, withDependencies: true);

        // What shows it at once would have to wait for its pictures.
        IEnumerator<Wait?> Steps(AssetBundle? bundle)
        {
            var loaded = bundle == null ? null : LoadFrom<T>(bundle, asset);
            while (Texture.AreUnderWay)
                yield return null;
            callback(loaded);
        }
    }

    /// <summary>The asset if its bundle is here. Otherwise null, and the bundle is fetched for a later request.</summary>
    public T? RequestAsset<T>(AssetDescriptor? asset) where T : class
    {
        if (asset == null)
            return null;
        if (loadedBundles.TryGetValue(asset.bundle, out var bundle))
            return LoadFrom<T>(bundle, asset);
        if (!requests.ContainsKey(asset.bundle))
        {
            Manifest(asset.streamingAsset).Request();
            Request(asset.bundle, asset.streamingAsset, null, updateWWWCounter: true, withDependencies: true);
        }
        return null;
    }

    /// <summary>Fetches the bundle that holds the asset.</summary>
    /// <param name="complete">Hears whether it is here.</param>
    /// <param name="updateWWWCounter">A player waits for it.</param>
    public void RequestAssetBundleByChildAsset(string assetName, Action<bool>? complete, bool updateWWWCounter) =>
        AssetBundleBackgroundRequest(Map.GetBundleDescriptorByChildAsset(assetName)?.name ?? "", complete, updateWWWCounter, withDependencies: true);

    /// <param name="complete">Hears whether it is here.</param>
    public void AssetBundleBackgroundRequest(string bundleName, Action<bool>? complete, bool updateWWWCounter, bool withDependencies)
    {
        if (Map.GetBundleDescriptorByName(bundleName) is not { } known || loadedBundles.ContainsKey(bundleName))
        {
            complete?.Invoke(loadedBundles.ContainsKey(bundleName));
            return;
        }
        Manifest(known.streamingAssets).Request();
        Request(bundleName, known.streamingAssets, bundle => complete?.Invoke(bundle != null), updateWWWCounter, withDependencies);
    }

    public void RequestAssetBundle(string bundleName, Action<AssetBundle?> callback)
    {
        if (Map.GetBundleDescriptorByName(bundleName) is not { } known)
        {
            callback(null);
            return;
        }
        Manifest(known.streamingAssets).Request();
        GetAssetBundle(bundleName, known.streamingAssets, callback, updateWWWCounter: false, withDependencies: true);
    }

    // The end of bundles

    /// <summary>Ignored while the bundle, or another that needs it, is on its way.</summary>
    public void UnloadBundle(string bundleName, bool unloadAllObjects)
    {
        if (!IsBundleRequested(bundleName) && loadedBundles.Remove(bundleName, out var bundle))
            bundle.Unload(unloadAllObjects);
    }

    public void UnloadAllAssetBundles(bool allObjects)
    {
        foreach (var name in loadedBundles.Keys.ToArray())
            UnloadBundle(name, allObjects);
    }

    /// <summary>Whoever waits gets nothing. What is on its way still comes, and is there for the next request.</summary>
    public void StopAllDownloads()
    {
        wzLog.Debug(this, "Stop downloading.");
        foreach (var request in requests.Values.ToArray())
            request.GiveUp();
    }

    BundleManifests Manifest(bool isStreamingAsset) => isStreamingAsset ? streaming : www;

    bool IsBundleRequested(string bundleName) =>
        requests.ContainsKey(bundleName) || www.Manifest != null && requests.Keys.Any(name => www.Manifest.GetAllDependencies(name).Contains(bundleName));

    T? LoadFrom<T>(AssetBundle bundle, AssetDescriptor asset) where T : class
    {
        try
        {
            if (bundle.LoadAsset<T>(asset.name) is { } loaded)
            {
                foreach (var needed in Manifest(asset.streamingAsset).Manifest?.GetAllDependencies(asset.bundle) ?? [])
                    AssetBundle.KeepFilesOf(needed);
                return loaded;
            }
            wzLog.Error(this, $"Asset loading error: {asset.name}/{bundle.Name}");
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"Asset loading error: {asset.name}/{bundle.Name}: {e}");
        }
        return null;
    }

    void GetAssetBundle(string name, bool isStreamingAsset, Action<AssetBundle?> callback, bool updateWWWCounter, bool withDependencies,
        bool isDependency = false)
    {
        if (loadedBundles.TryGetValue(name, out var bundle))
            callback(bundle);
        else
            Request(name, isStreamingAsset, callback, updateWWWCounter, withDependencies, isDependency);
    }

    // Who asks for a bundle that is on its way joins those who wait.
    void Request(string name, bool isStreamingAsset, Action<AssetBundle?>? callback, bool updateWWWCounter, bool withDependencies, bool isDependency = false)
    {
        if (requests.TryGetValue(name, out var request))
        {
            request.RegisterCallback(callback, isDependency);
            return;
        }
        requests[name] = request = new();
        request.RegisterCallback(callback, isDependency);
        Job.make(DownloadRoutine(name, isStreamingAsset, updateWWWCounter, withDependencies));
    }

    void OnResponse(string name, AssetBundle? bundle)
    {
        if (bundle != null)
        {
            bundle.Mount();
            loadedBundles[name] = bundle;
        }
        if (requests.Remove(name, out var request))
            request.ProcessCallbacks(bundle);
        else
            wzLog.Error(this, "Processing download result error! Request is null");
    }

    IEnumerator<Wait?> DownloadRoutine(string name, bool isStreamingAsset, bool updateWWWCounter, bool withDependencies)
    {
        var source = Manifest(isStreamingAsset);
        yield return Wait.While(() => !source.IsDecided);
        if (source.Manifest is not { } manifest || !manifest.Contains(name))
        {
            wzLog.Error(this, source.Manifest == null
                ? "Download asset bundle. Manifest is null"
                : $"Asset bundle downloading error! Manifest not contains {name}");
            OnResponse(name, null);
            yield break;
        }
        foreach (var needed in withDependencies ? manifest.GetDirectDependencies(name) : [])
        {
            var (isThere, dependency) = (false, (AssetBundle?)null);
            if (Map.GetBundleDescriptorByName(needed) is { } known)
            {
                Manifest(known.streamingAssets).Request();
                GetAssetBundle(needed, known.streamingAssets, bundle => (isThere, dependency) = (true, bundle), updateWWWCounter, withDependencies,
                    isDependency: true);
                yield return Wait.While(() => !isThere);
            }
            if (dependency != null)
                continue;
            wzLog.Error(this, isThere ? $"Downloading dependency error! {needed}" : $"dependencyDesc == null ({needed})");
            OnResponse(name, null);
            yield break;
        }
        if (updateWWWCounter)
            counters.Expect(name);
        yield return Wait.While(() => DownloadsCount >= MaxDownloadsCount);
        DownloadsCount++;
        yield return Wait.For(Source.LoadBundle(name, isStreamingAsset, manifest.GetAssetBundleHash(name), bundle =>
        {
            DownloadsCount--;
            OnResponse(name, bundle);
        }));
        yield return Wait.Real(Breath);
        counters.Finish(name);
    }

    IEnumerator<Wait?> ManifestSteps()
    {
        for (var failed = 0; ;)
        {
            www.Request();
            yield return Wait.While(() => !www.IsDecided);
            if (IsWWWManifestLoaded())
                yield break;
            wzLog.Error(this, $"Manifest is null. Failed attempts: {++failed}");
            if (failed >= MaxAttemptsBeforePromptToRestart || Source.IsServerWithout)
                break;
            yield return Wait.Real(Math.Min(SyncQueue.Fibonacci(failed), MaxTimeBetweenAttempts));
        }
        streaming.Request();
        yield return Wait.While(() => !streaming.IsDecided);
        www.Manifest = streaming.Manifest;
    }
}
