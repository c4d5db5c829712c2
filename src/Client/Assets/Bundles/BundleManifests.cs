namespace Vantorel;

/// <summary>One of the two lists of bundles: the server's, or that of the program's own folder.</summary>
sealed class BundleManifests(BundleSource source, bool isStreamingAsset)
{
    Job? job;

    /// <summary>Null as long as none has come.</summary>
    public AssetBundleManifest? Manifest { get; set; }

    /// <summary>The last load has ended, with or without a list.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>Loads it, unless that is under way or done.</summary>
    public void Request()
    {
        if (JobHelper.is_running(job) || Manifest != null)
            return;
        IsDecided = false;
        job = Job.make(source.LoadManifest(isStreamingAsset, loaded =>
        {
            (Manifest, IsDecided) = (loaded, true);
            wzLog.Debug(nameof(AssetBundlesManager),
                $"Downloading manifest from {(isStreamingAsset ? "streaming asset" : "www")} is done: loaded={loaded != null}");
        }));
    }

    public void Release()
    {
        JobHelper.kill_job(job);
        (Manifest, IsDecided) = (null, false);
    }
}
