/*
 * Turns each step in the life of a fetched asset, from the need for it to its use or failure, into
 * one log line and one statistics record, both made by a shared helper that keeps no state between
 * calls.
 */
namespace Vantorel;

/// <summary>Counts what is fetched, and how that ends.</summary>
public static class AssetStatistics
{
    extension(IStatistics stats)
    {
        public void assetNeeded(string url) => stats.Asset("asset_needed", url);
        public void assetBeginDownload(string url) => stats.Asset("asset_begin_download", url);
        public void assetReceivedFromCache(string url) => stats.Asset("asset_received_from_cache", url);
        public void assetReceivedFromWWW(string url) => stats.Asset("asset_received_from_www", url);
        // The address and the error share one field with a semicolon between them, so address a
        // and error timeout give "a;timeout".
        public void assetDownloadFailed(string url, string error) => stats.Asset("asset_download_failed", $"{url};{error}");
        public void assetApplicationSuccess(string url) => stats.Asset("asset_application_success", url);
        public void assetApplicationFailed(string url) => stats.Asset("asset_application_failed", url);
        // The number of the retry travels as the value, not in the data: retry 3 sends value 3,
        // where events without a number send 1.
        public void assetRetryStarted(int retry_cnt, string url) => stats.Asset("asset_retry_started", url, retry_cnt);
        public void assetRetryFailed(int retry_cnt, string url) => stats.Asset("asset_retry_failed", url, retry_cnt);
        public void assetRetrySuccess(int retry_cnt, string url) => stats.Asset("asset_retry_success", url, retry_cnt);

        void Asset(string name, string data, int value = 1)
        {
            // The value is left out here, so a retry's number shows only in the record sent below.
            wzLog.Debug(nameof(AssetStatistics), $"{name}: {data}");
            stats.sendOneByFlag(new()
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
    }
}
