namespace Vantorel;

/// <summary>How far the start of the game has come.</summary>
public enum PreloaderState
{
    Initializing,
    InitializingGUI,
    WaitingForServerData,
    UpdatingConfig,
    DownloadingAssets,
    LoadingScene,
    Final,
}
