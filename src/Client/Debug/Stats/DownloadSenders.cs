/*
 * Reports how far the content package has come, by extending StatUtils with a method for each
 * state. Each hands its fixed state text to obbSendStat, which builds a map with the device and
 * its system and sends it through TallyFiles to a route of its own, past the records and flags of
 * StatUtils.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What is counted of the package with the game's content that some shops hand out apart from the program.</summary>
[Given]
public static class DownloadSenders
{
    const string Route = "/obb_stat";
    const int NoVersion = -1;

    extension(StatUtils stats)
    {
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
            // The switch has to be asked here, since this way does not lead through
            // StatUtils.Send, which would ask it.
            if (StatUtils.DisableStats)
                return;
            var told = new JsonMap { ["state"] = state, ["uid"] = Device.Id, ["system_info"] = DeviceUtils.GetSystemInfo() };
            // Version 0 is told; -1, the default for states that pass no version, leaves the key
            // out.
            if (obb_version > NoVersion)
                told["obb_version"] = obb_version;
            TallyFiles.get.Send(Route, TallyFiles.Downloads, told, static error =>
            {
                if (!string.IsNullOrEmpty(error))
                    Network.Complain(nameof(StatUtils), "Error publishing obb stat: ", error);
            });
        }
    }
}
