namespace Vantorel;

/// <summary>
/// Owns the download of what is applied while the game runs. At the start it fetches; once there is a scene to apply it to, a new manager
/// takes everything from the cache and applies it.
/// </summary>
public sealed class AssetsDownloadManagerSysManager : SubsystemMgrBase<AssetsDownloadManagerSysManager>
{
    static AssetsDownloadManager? _manager_instance;

    public AssetsDownloadManager GetManager()
    {
        if (_manager_instance != null)
            return _manager_instance;
        wzLog.Debug(this, "Creating new AssetsDownloadManager");
        Singletons.Add(static () => _manager_instance = null);
        return _manager_instance = new();
    }

    public void StartDownload(Action? finishAction) => GetManager().StartDownload(finishAction);

    public static void ShutDown()
    {
        _manager_instance?.ShutDown();
        _manager_instance = null;
    }

    public void ReloadAndStartApplyingAssets()
    {
        wzLog.Debug(this, "Started ReloadAndStartApplyingAssets ...");
        ShutDown();
        StartDownload(() => GetManager().AllowAssetsApplicationAndApplyDownloaded());
    }
}
