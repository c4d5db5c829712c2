using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Loads single bundles by address and version, and keeps each until it is unloaded. One download at a time can be given up: it is not broken off,
/// but what it brings is thrown away.
/// </summary>
public static class AssetBundleManager
{
    static readonly Dictionary<string, AssetBundle> Loaded = [];
    static readonly Dictionary<string, string> LastErrors = [];
    static BundleWebRequest? www;
    static Job? discard;

    /// <summary>The bundle when it is loaded.</summary>
    public static AssetBundle? getAssetBundle(string url, int version) => Loaded.GetValueOrDefault(KeyName(url, version));

    /// <summary>It lies on this machine.</summary>
    public static bool IsWWWCached(string url, int version) => BundleCache.Has(url, $"{version}");

    /// <summary>What went wrong the last time, until it goes right.</summary>
    public static string? GetLastError(string url, int version) => LastErrors.GetValueOrDefault(KeyName(url, version));

    /// <summary>Loads a bundle from an address or a file. Ask for it, or for the error, afterwards.</summary>
    /// <param name="localTransport">It can't be given up, and gets in nobody's way.</param>
    public static IEnumerator<Wait?> downloadAssetBundle(string url, int version, bool localTransport)
    {
        wzLog.Debug(nameof(AssetBundleManager), $"downloadAssetBundle -> url: {url}, local transport: {localTransport}, busy: {www != null}");
        if (!localTransport)
            StopCurrentDownload();
        yield return Wait.While(() => JobHelper.is_running(discard));
        var key = KeyName(url, version);
        if (Loaded.ContainsKey(key))
            yield break;
        if (!url.Contains("://"))
        {
            var file = Task.Run(() => new AssetBundle(Path.GetFileNameWithoutExtension(url), File.ReadAllBytes(url)));
            yield return Wait.While(() => !file.IsCompleted);
            Take(key, file.IsCompletedSuccessfully ? file.Result : null, file.Exception?.GetBaseException().Message);
            yield break;
        }
        var request = new BundleWebRequest(url, version);
        if (!localTransport)
            www = request;
        yield return Wait.While(() => !request.IsDone);
        Take(key, request.Bundle, request.Error);
        if (www == request)
            www = null;
    }

    public static void Unload(string url, int version, bool allObjects)
    {
        if (Loaded.Remove(KeyName(url, version), out var bundle))
            bundle.Unload(allObjects);
    }

    /// <summary>Whoever began the download has gone. The next one waits until this one is out of the way.</summary>
    public static void StopCurrentDownload()
    {
        if (www != null && !JobHelper.is_running(discard))
            discard = Job.make(Discard(www));
    }

    static IEnumerator<Wait?> Discard(BundleWebRequest request)
    {
        yield return Wait.While(() => !request.IsDone);
        request.Bundle?.Unload(unloadAllLoadedObjects: true);
        www = null;
    }

    static void Take(string key, AssetBundle? bundle, string? error)
    {
        if (bundle == null)
            LastErrors[key] = error ?? "www.assetBundle is null";
        else if (Loaded.TryAdd(key, bundle))
            LastErrors.Remove(key);
        else
            wzLog.Warn(nameof(downloadAssetBundle), $"Trying to load assetbundle twice: {key}");
    }

    // The break keeps version 11 of one address apart from version 1 of another.
    static string KeyName(string url, int version) => $"{url}\n{version}";
}
