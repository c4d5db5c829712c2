namespace Vantorel;

/// <summary>Fetches a bundle by address and version, or takes the copy that an earlier run has kept.</summary>
sealed class BundleWebRequest
{
    readonly Task<AssetBundle> bundle;

    public BundleWebRequest(string url, int version) => bundle = Load(url, $"{version}");

    public bool IsDone => bundle.IsCompleted;
    public AssetBundle? Bundle => bundle.IsCompletedSuccessfully ? bundle.Result : null;

    /// <summary>Null when nothing went wrong.</summary>
    public string? Error => bundle.Exception?.GetBaseException().Message;

    static async Task<AssetBundle> Load(string url, string version)
    {
        if (await Task.Run(() => BundleCache.Read(url, version)) is { } kept)
            return await Task.Run(() => new AssetBundle(NameOf(url), kept));
        var archive = await BundleSource.Fetch(url);
        return await Task.Run(() =>
        {
            var opened = new AssetBundle(NameOf(url), archive);
            BundleCache.Write(url, version, archive);
            return opened;
        });
    }

    static string NameOf(string url) => Path.GetFileNameWithoutExtension(url);
}
