namespace Vantorel;

/// <summary>How fine the pictures and models are that the game fetches.</summary>
public enum EAssetDownloaderSettingsQuality
{
    AUTO,
    LOW,
    MEDIUM,
    HIGH,
}
