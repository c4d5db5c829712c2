/*
 * Keeps the player's choice of quality as a number in PlayerPrefsManager; AssetsDownloadManager
 * reads it when it picks bundles.
 */
namespace Vantorel;

/// <summary>How fine the player wants what is fetched while the game runs.</summary>
public static class AssetDownloaderSettings
{
    const string ASSET_DOWNLOADER_SETTINGS_QUALITY_PLAYER_PREF_NAME = "ASSET_DOWNLOADER_SETTINGS_QUALITY";

    public static EAssetDownloaderSettingsQuality GetQuality()
    {
        var stored = (EAssetDownloaderSettingsQuality)PlayerPrefsManager.GetInt(ASSET_DOWNLOADER_SETTINGS_QUALITY_PLAYER_PREF_NAME, 0);
        // A cast to an enum takes any number, so a stored one that names no member has to be
        // caught here; it is read as AUTO, but stays stored.
        if (Enum.IsDefined(stored))
            return stored;
        wzLog.Warn("AssetDownloaderSettings/GetQuality", $"Unknown enum varaible for quality: {(int)stored}. Returning auto.");
        return EAssetDownloaderSettingsQuality.AUTO;
    }

    public static void SetQuality(EAssetDownloaderSettingsQuality quality)
    {
        wzLog.Info("AssetDownloaderSettings/SetQuality", $"Setting quality to {quality}");
        PlayerPrefsManager.SetInt(ASSET_DOWNLOADER_SETTINGS_QUALITY_PLAYER_PREF_NAME, (int)quality);
    }
}
