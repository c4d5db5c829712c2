using Vantorel.Engine;

namespace Vantorel;

/// <summary>Until the bundle of an arena, or of another asset, has been answered.</summary>
public class WaitForAssetDownload : Wait
{
    bool isOver;

    public WaitForAssetDownload(string code) =>
        AssetBundlesManager.get.RequestAssetBundleByChildAsset(code, success => (isOver, Success) = (true, success), updateWWWCounter: true);

    /// <summary>It is here; false also for what comes in no bundle.</summary>
    public bool Success { get; private set; }

    protected override bool IsOver => isOver;
}

/// <summary>The same for an arena, by its place in the table of arenas.</summary>
public sealed class WaitForArenaDownload(int arenaIndex) : WaitForAssetDownload(SceneRenderMgr.instance.GetArenaPrefabCode(arenaIndex));

/// <summary>Until a bundle has come, or has failed to.</summary>
public sealed class WaitForBundleDownload : Wait
{
    bool isOver;

    /// <param name="updateWWWCounter">A player waits for it.</param>
    public WaitForBundleDownload(string bundle, bool updateWWWCounter, bool withDependencies) =>
        AssetBundlesManager.get.AssetBundleBackgroundRequest(bundle, _ => isOver = true, updateWWWCounter, withDependencies);

    protected override bool IsOver => isOver;
}

/// <summary>Until the pool has an object of that template, or knows that there is none.</summary>
public sealed class WaitForGameObjectAsset : Wait
{
    bool isOver;

    public WaitForGameObjectAsset(string code) => ArenaObjectsPool.get.request_object_async(code, made => (isOver, Obj) = (true, made));

    public SceneObject? Obj { get; private set; }

    protected override bool IsOver => isOver;
}

/// <summary>Until the player has been in the lobby for some frames in which nothing else was fetched.</summary>
public sealed class WaitForBackgroundDownloadConditions : Wait
{
    const int MinDownloadFreeFrames = 10;

    int _downloadFreeFramesCount;

    protected override bool IsOver
    {
        get
        {
            var isIdle = AssetBundlesManager.get.DownloadsCount == 0 && RulesContext.Client.Application.AppState == AppState.VorrakBuilder;
            _downloadFreeFramesCount = isIdle ? _downloadFreeFramesCount + 1 : 0;
            return _downloadFreeFramesCount > MinDownloadFreeFrames;
        }
    }
}
