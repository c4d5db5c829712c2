/*
 * Shares one handle among all who ask for the same key, and fetches its bundle through
 * BundleWebRequest. GetHandle finds or makes the handle; whoever runs Steps then drives the fetch,
 * which fills Asset, Error and State before it calls Callback.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>One bundle that is fetched by its address, for all who ask for it.</summary>
public sealed class ResourceDownloadHandle
{
    static readonly Dictionary<string, ResourceDownloadHandle> Known = [];

    public Uri? Uri { get; private init; }
    public int bundleVersion { get; private init; }
    public ResourceDownloadState State { get; private set; }
    public AssetBundle? Asset { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>It lay on this machine.</summary>
    public bool FromCache { get; set; }

    public Action<ResourceDownloadHandle>? Callback { get; internal set; }

    /// <summary>The one of that key, or a new one.</summary>
    /// <param name="uri">The key is the address.</param>
    public static ResourceDownloadHandle GetHandle(string key, bool uri, int version)
    {
        // Only the key is compared, so a later call with another version gets the handle as it was
        // first made.
        if (!Known.TryGetValue(key, out var handle))
            Known[key] = handle = uri ? new() { Uri = new(key), bundleVersion = version } : new();
        return handle;
    }

    internal IEnumerator<Wait?> Steps()
    {
        // FromCache only chooses what the statistics hear; the request looks in the cache by
        // itself.
        if (!FromCache)
            RulesContext.Client.Statistics.assetBeginDownload($"{Uri}");
        var request = new BundleWebRequest(Uri!.OriginalString, bundleVersion);
        yield return Wait.While(() => !request.IsDone);
        (Asset, Error) = (request.Bundle, request.Error ?? (request.Bundle == null ? "Failed to load asset bundle" : ""));
        State = Asset != null ? ResourceDownloadState.Success : ResourceDownloadState.Failure;
        if (Asset == null)
            RulesContext.Client.Statistics.assetDownloadFailed("", "");
        else if (FromCache)
            RulesContext.Client.Statistics.assetReceivedFromCache("");
        else
            RulesContext.Client.Statistics.assetReceivedFromWWW("");
        Callback?.Invoke(this);
    }
}

/// <summary>
/// InProgress comes first, so it is the default value and a new handle starts with it.
/// </summary>
public enum ResourceDownloadState { InProgress, Failure, Success }
