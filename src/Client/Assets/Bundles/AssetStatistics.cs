namespace Vantorel;

/// <summary>Counts what is fetched, and how that ends.</summary>
static class AssetStatistics
{
    public static void assetNeeded(string url) => Send("asset_needed", url);
    public static void assetBeginDownload(string url) => Send("asset_begin_download", url);
    public static void assetReceivedFromCache(string url) => Send("asset_received_from_cache", url);
    public static void assetReceivedFromWWW(string url) => Send("asset_received_from_www", url);
    public static void assetDownloadFailed(string url, string error) => Send("asset_download_failed", $"{url};{error}");
    public static void assetApplicationSuccess(string url) => Send("asset_application_success", url);
    public static void assetApplicationFailed(string url) => Send("asset_application_failed", url);
    public static void assetRetryStarted(int count, string url) => Send("asset_retry_started", url, count);
    public static void assetRetryFailed(int count, string url) => Send("asset_retry_failed", url, count);
    public static void assetRetrySuccess(int count, string url) => Send("asset_retry_success", url, count);

    static void Send(string name, string data, int value = 1) => RulesContext.Client.Statistics.sendOneByFlag(new()
    {
        section = "system",
        type = "app",
        subtype = "bundles",
        name = name,
        value = value,
        data = data,
        flags = [StatFlag.COLLECT],
    });
}
