/*
 * Takes the entries of ASSETS_DOWNLOAD_CONFIG through up to three passes, which share their
 * progress through the fields of each entry. StartDownload fetches,
 * AllowAssetsApplicationAndApplyDownloaded applies what has come, and once both have run to their
 * end the failed entries are retried. Begin starts each pass and stops the one before it, so
 * finishAction, called at the end of the fetch, is the place from which application can begin
 * without cutting it short.
 */
using Vantorel.Engine;
using static Vantorel.EAssetDownloaderSettingsQuality;

namespace Vantorel;

/// <summary>
/// Fetches its list of bundles one after the other, applies each once that is allowed, and tries those again that have failed. The game ships with
/// an empty list.
/// </summary>
public sealed class AssetsDownloadManager
{
    /// <summary>The version of the sounds, if they came in a bundle.</summary>
    public const int SOUNDS_VERSION = 1;

    /// <summary>
    /// The waits grow with the count: 2, 4, 6 and 8 seconds before retries 1 to 4; when the count
    /// reaches 5 the entry is given up without another fetch.
    /// </summary>
    const int MAX_RETRIES = 5, SecondsPerRetry = 2;
    const int SmallMemory = 512, MediumMemory = 1024;
    const string Ending = ".kestrix3d";

    // One pass at a time: the first fetch, the application, or the retries.
    Job? pass;
    /// <summary>
    /// None of these is ever set back, so a manager fetches and applies its list only once; doing
    /// it again takes a new manager.
    /// </summary>
    bool started, applying, download_completed, application_completed;

    public List<AssetDownloadMetadata> ASSETS_DOWNLOAD_CONFIG { get; } = [];

    /// <summary>It does nothing any more.</summary>
    public bool InShutdownMode { get; private set; }

    /// <summary>In megabytes.</summary>
    public static int MEMORY_SIZE_IN_MB_ON_DEVICE { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <param name="finishAction">Called when all have been tried once.</param>
    public void StartDownload(Action? finishAction)
    {
        if (started)
        {
            wzLog.Warn(this, "Trying to start download when it already started");
            return;
        }
        started = true;
        wzLog.Info(this, $"Initialized. Memory: {MEMORY_SIZE_IN_MB_ON_DEVICE}");
        Begin(DownloadSteps(finishAction));
    }

    /// <summary>Applies what is here, and from now on each that comes.</summary>
    public void AllowAssetsApplicationAndApplyDownloaded()
    {
        if (applying)
        {
            wzLog.Warn(this, "Trying to start assets application when it already started");
            return;
        }
        wzLog.Info(this, "Starting applying assets");
        applying = true;
        Begin(ApplySteps());
    }

    public void ShutDown()
    {
        InShutdownMode = true;
        JobHelper.kill_job(pass);
        AssetBundleManager.StopCurrentDownload();
    }

    /// <summary>Whether this machine wants it: by platform, and by how fine the player or the server has chosen, or by its memory.</summary>
    public static bool ShouldDownloadAsset(AssetDownloadMetadata metadata)
    {
        var platform = PlatformHelper.currentPlatform();
        // A null list of platforms gives null here, not false, so it shuts out none.
        if (platform == Platforms.steam && metadata.steam_download_type == AssetDownloadType.None || metadata.platforms?.Contains(platform) == false)
            return false;
        // With the player on AUTO, the server's choice counts only if it has come and is not AUTO
        // itself; otherwise its guard fails and the next arm goes by memory.
        return metadata.quality == AUTO || AssetDownloaderSettings.GetQuality() switch
        {
            MEDIUM => true,
            AUTO when DeviceFeatures.DeviceStatsReceived && DeviceFeatures.AssetsQuality != AUTO => metadata.quality == DeviceFeatures.AssetsQuality,
            AUTO => metadata.quality == QualityByMemory(),
            var chosen => metadata.quality == chosen,
        };
    }

    /// <summary>It lies beside the program.</summary>
    public static bool IsStreamingAssets(AssetDownloadMetadata metadata) => AssetDownloadType.StreamingAssets == PlatformHelper.currentPlatform() switch
    {
        Platforms.android => metadata.android_download_type,
        Platforms.win8 => metadata.wsa_download_type,
        Platforms.steam => metadata.steam_download_type,
        _ => AssetDownloadType.NET,
    };

    /// <summary>
    /// The name is put in lower case and given the ending, so "Floor" becomes "floor.kestrix3d".
    /// For the net it fills the third place of the address pattern, after the game's name and the
    /// program's version; the pattern comes from the configuration, or from BuildSettings if that
    /// has none.
    /// </summary>
    public static string GetAssetBundleUrl(AssetDownloadMetadata metadata)
    {
        var isNear = IsStreamingAssets(metadata);
        wzLog.Info(nameof(AssetsDownloadManager), $"Loading {metadata.bundle_name} from {(isNear ? "streaming assets" : "net")}");
        var file = metadata.bundle_name.ToLowerInvariant() + Ending;
        return isNear
            ? Path.Combine(ContentFolder.Path, "bundles", file)
            : string.Format(RulesContext.Client.Config.Value<string>("urls", "static", "ota_bundles_http") ?? BuildSettings.BUNDLES_URL,
                BuildSettings.OTA_GAME_NAME, BuildSettings.VERSION_NUMBER, file);
    }

    public static int GetAssetBundleVersion(int? version) => version ?? BuildSettings.VERSION_NUMBER;

    /// <summary>
    /// The limits are strict: 1025 MB gives HIGH, 1024 gives MEDIUM and 512 gives LOW. With
    /// IPhonePlayer 513 is enough for HIGH, and nothing falls below MEDIUM.
    /// </summary>
    static EAssetDownloaderSettingsQuality QualityByMemory() =>
        PlatformHelper.IPhonePlayer ? MEMORY_SIZE_IN_MB_ON_DEVICE > SmallMemory ? HIGH : MEDIUM
        : MEMORY_SIZE_IN_MB_ON_DEVICE > MediumMemory ? HIGH
        : MEMORY_SIZE_IN_MB_ON_DEVICE > SmallMemory ? MEDIUM
        : LOW;

    void Begin(IEnumerator<Wait?> steps)
    {
        // The old pass is stopped together with the download it may be waiting for, so that two
        // passes do not work on the same entries.
        JobHelper.kill_job(pass);
        AssetBundleManager.StopCurrentDownload();
        if (!InShutdownMode)
            pass = Job.make(steps);
    }

    IEnumerator<Wait?> DownloadSteps(Action? finishAction)
    {
        // Gives way once before the first entry, so that finishAction is not called in the very
        // step that starts the pass, even when the list is empty.
        yield return null;
        foreach (var entry in ASSETS_DOWNLOAD_CONFIG)
            if (!entry.downloaded && ShouldDownloadAsset(entry))
                yield return Wait.For(Fetch(entry));
        // Set before finishAction runs, because that may begin the application and so end this
        // pass; the retries need this flag later.
        download_completed = true;
        wzLog.Info(this, "Assets download done");
        if (finishAction != null)
            finishAction();
        else
            StartRetryIfAllDone();
    }

    IEnumerator<Wait?> ApplySteps()
    {
        // An entry whose application fails here is not taken up by the retries, which look only
        // for what was not downloaded.
        foreach (var entry in ASSETS_DOWNLOAD_CONFIG)
            if (entry is { downloaded: true, applied: false } && ShouldDownloadAsset(entry))
                yield return Wait.For(Apply(entry));
        application_completed = true;
        wzLog.Info(this, "Done application of assets");
        StartRetryIfAllDone();
    }

    void StartRetryIfAllDone()
    {
        if (!download_completed || !application_completed)
            return;
        if (ASSETS_DOWNLOAD_CONFIG.Exists(HasFailed))
            Begin(RetrySteps());
        else
            wzLog.Info(this, "Nothing to retry");
    }

    /// <summary>
    /// An entry that was passed over or not yet tried has an empty error, and so does not count as
    /// failed.
    /// </summary>
    static bool HasFailed(AssetDownloadMetadata entry) => !entry.downloaded && entry.last_error != "";

    IEnumerator<Wait?> RetrySteps()
    {
        var lost = new List<AssetDownloadMetadata>();
        // FindAll makes a new list each round, so the failed entries take turns. An entry drops
        // out by being downloaded or by going into lost; without lost, one that was given up would
        // be found again for ever.
        while (ASSETS_DOWNLOAD_CONFIG.FindAll(entry => HasFailed(entry) && !lost.Contains(entry)) is { Count: > 0 } failed)
            foreach (var entry in failed)
            {
                if (++entry.retry_count >= MAX_RETRIES)
                {
                    wzLog.Error(this, $"Bundle {entry.bundle_name} has reached maximum amount of retries - {MAX_RETRIES}. Last error: {entry.last_error}");
                    lost.Add(entry);
                    continue;
                }
                var delay = SecondsPerRetry * entry.retry_count;
                wzLog.Warn(this, $"Retrying bundle: {entry.bundle_name} in {delay}({entry.retry_count})");
                yield return Wait.Real(delay);
                RulesContext.Client.Statistics.assetRetryStarted(entry.retry_count, entry.bundle_url);
                yield return Wait.For(Fetch(entry));
            }
        wzLog.Info(this, "Done all retries");
        foreach (var entry in lost)
            wzLog.Error(this, $"Bundle failed to download: {entry.bundle_name} with error {entry.last_error}");
    }

    /// <summary>Fetches one, and applies it if that is allowed already.</summary>
    IEnumerator<Wait?> Fetch(AssetDownloadMetadata entry)
    {
        // The address is kept in the entry because Apply needs it to unload the bundle.
        var (url, version) = (entry.bundle_url = GetAssetBundleUrl(entry), GetAssetBundleVersion(entry.forced_version));
        var isCached = AssetBundleManager.IsWWWCached(url, version);
        wzLog.Info(this, $"Getting asset {entry.bundle_name}. Cache: {isCached}");
        if (!isCached)
            RulesContext.Client.Statistics.assetBeginDownload(url);
        yield return Wait.For(AssetBundleManager.downloadAssetBundle(url, version, localTransport: false));
        if (AssetBundleManager.getAssetBundle(url, version) is { } bundle)
        {
            (entry.bundle, entry.downloaded) = (bundle, true);
            if (isCached)
                RulesContext.Client.Statistics.assetReceivedFromCache(url);
            else
                RulesContext.Client.Statistics.assetReceivedFromWWW(url);
            if (entry.retry_count > 0)
                RulesContext.Client.Statistics.assetRetrySuccess(entry.retry_count, url);
        }
        else
        {
            entry.last_error = AssetBundleManager.GetLastError(url, version) ?? "";
            wzLog.Error(this, $"Error while loading asset {url}: {entry.last_error}");
            RulesContext.Client.Statistics.assetDownloadFailed(url, entry.last_error);
            if (entry.retry_count > 0)
                RulesContext.Client.Statistics.assetRetryFailed(entry.retry_count, url);
        }
        // ApplySteps goes through the list only once, so what arrives later has to be applied from
        // here. A failed fetch comes here too, with a null bundle.
        if (applying)
            yield return Wait.For(Apply(entry));
    }

    IEnumerator<Wait?> Apply(AssetDownloadMetadata entry)
    {
        yield return Wait.For(entry.processor.process_asset(entry, entry.bundle, isApplied => entry.applied = isApplied));
        if (entry.applied)
        {
            // Address and version must be the ones that Fetch used, as they are the key. A bundle
            // that could not be applied stays loaded.
            if (entry.unload_bundle_after_process_asset)
                AssetBundleManager.Unload(entry.bundle_url, GetAssetBundleVersion(entry.forced_version), allObjects: false);
            RulesContext.Client.Statistics.assetApplicationSuccess(entry.bundle_url);
            yield break;
        }
        wzLog.Error(this, $"Error processing asset for {entry.bundle_name}");
        RulesContext.Client.Statistics.assetApplicationFailed(entry.bundle_url);
    }
}
