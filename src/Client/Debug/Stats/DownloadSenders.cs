using Vantorel.Engine;

namespace Vantorel;

/// <summary>What is counted of downloads: see <see cref="StatUtils"/>.</summary>
[Given]
public static class DownloadSenders
{
    const string Route = "/obb_stat";
    const int NoVersion = -1;

    extension(StatUtils stats)
    {
        public void assetNeeded(string url) => stats.Asset("asset_needed", url);
        public void assetBeginDownload(string url) => stats.Asset("asset_begin_download", url);
        public void assetReceivedFromCache(string url) => stats.Asset("asset_received_from_cache", url);
        public void assetReceivedFromWWW(string url) => stats.Asset("asset_received_from_www", url);
        public void assetDownloadFailed(string url, string error) => stats.Asset("asset_download_failed", url, error: error);
        public void assetApplicationFailed(string url) => stats.Asset("asset_application_failed", url);
        public void assetApplicationSuccess(string url) => stats.Asset("asset_application_success", url);
        public void assetRetryStarted(int retry_cnt, string url) => stats.Asset("asset_retry_started", url, retry_cnt);
        public void assetRetryFailed(int retry_cnt, string url) => stats.Asset("asset_retry_failed", url, retry_cnt);
        public void assetRetrySuccess(int retry_cnt, string url) => stats.Asset("asset_retry_success", url, retry_cnt);

        // The package with the game's content that some shops hand out apart from the program

        public void obbDownloaderAwake() => stats.obbSendStat("awake");
        public void obbDownloaderStart() => stats.obbSendStat("start");
        public void obbDownloaderNotAnAndroid() => stats.obbSendStat("not_an_android");
        public void obbDownloaderNoExternalStorageFromCheck() => stats.obbSendStat("no_external_storage_from_check");
        public void obbDownloaderNoExternalStorageFromWait(int obb_version) => stats.obbSendStat("no_external_storage_from_wait", obb_version);
        public void obbDownloaderStartFetch(int obb_version) => stats.obbSendStat("start_fetch", obb_version);
        public void obbDownloaderStartWait(int obb_version) => stats.obbSendStat("start_wait", obb_version);
        public void obbDownloaderDone(int obb_version) => stats.obbSendStat("done", obb_version);

        /// <summary>How far that package has come.</summary>
        public void obbSendStat(string state, int obb_version = NoVersion)
        {
            if (StatUtils.DisableStats)
                return;
            var told = new JsonMap { ["state"] = state, ["uid"] = Device.Id, ["system_info"] = DeviceUtils.GetSystemInfo() };
            if (obb_version > NoVersion)
                told["obb_version"] = obb_version;
            TallyFiles.get.Send(Route, TallyFiles.Downloads, told, static error =>
            {
                if (!string.IsNullOrEmpty(error))
                    wzLog.Error(nameof(StatUtils), "Error publishing obb stat: " + error);
            });
        }

        void Asset(string name, string url, int value = 1, string? error = null)
        {
            stats.Send("system", "app", "bundles", name, value, error == null ? url : $"{url};{error}");
            wzLog.Debug(stats, $"{name}. url = {url}" + (error == null ? "" : $". error = {error}"));
        }
    }
}
