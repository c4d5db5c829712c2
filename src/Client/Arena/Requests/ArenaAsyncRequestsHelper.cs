using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Sees to it that what a battle needs lies on this machine before it begins. While the player is idle in the lobby it fetches everything else
/// that the server has.
/// </summary>
public sealed class ArenaAsyncRequestsHelper : MonoSingleton<ArenaAsyncRequestsHelper>
{
    /// <summary>An opponent can have cards from so many arenas above the player's own.</summary>
    const int LEVEL_ABOVE_CURRENT_ARENA = 2;

    const string Shaders = "shaders";

    readonly Queue<string> assetsQueue = [];
    readonly HashSet<string> registeredForDownloads = [];
    readonly Queue<Action> callbacks = [];
    readonly Queue<string> backgroundQueue = [];
    Job? job, backgroundJob, preloadTutorAssetsJob;

    static AssetBundlesManager Bundles => AssetBundlesManager.get;
    static ArenaResourcesManager Assets => ArenaResourcesManager.get;

    /// <summary>Fetches the server's list of bundles, and the shaders among them, before anything is asked of them.</summary>
    public static IEnumerator<Wait?> LearnWhatThereIs()
    {
        Bundles.LoadWWWManifest();
        yield return Wait.While(static () => !Bundles.IsWWWManifestDecided);
        var hasShaders = false;
        PreloadShaders(() => hasShaders = true);
        yield return Wait.While(() => !hasShaders);
    }

    /// <summary>True when it has to be fetched, which begins now.</summary>
    public bool RegisterAssetForDownload(string code)
    {
        if (!AssetBundlesMap.Instance.AssetRegistered(code) || Bundles.IsAssetCached(code) || registeredForDownloads.Contains(code))
            return false;
        wzLog.Warn(this, code);
        assetsQueue.Enqueue(code);
        if (!JobHelper.is_running(job))
            job = Job.make(DownloadSteps());
        return true;
    }

    /// <summary>Registers all that a card needs.</summary>
    /// <param name="side">"b" for the player's own, "r" for the opponent's.</param>
    /// <returns>Whether any of it has to be fetched.</returns>
    public bool RegisterCard(string code, string side)
    {
        if (Assets.GetActorPrefabDependencies(code, side) is not { } prefabs)
            return false;
        var isMissing = false;
        foreach (var asset in prefabs.Select(prefab => prefab.code).Concat(Assets.GetActorSoundsDependencies(code)))
            isMissing |= RegisterAssetForDownload(asset);
        return isMissing;
    }

    /// <summary>Calls back once the player's deck can be played, and if the server wants that, any card of an opponent.</summary>
    public void WaitForOurDeckAndRedCards(Action? complete)
    {
        var cards = PresetManager.Instance;
        var isMissing = RegisterCards(cards.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: false).Select(card => $"{card.Code}"), "b");
        if (Feature.ShouldDownloadAllRedCardsBeforeBattle)
        {
            var highest = LibModel.Instance.OurCurrentArena + LEVEL_ABOVE_CURRENT_ARENA;
            isMissing |= RegisterCards(cards.GetAllAvailableCards().Where(card => card.Arena <= highest).Select(card => $"{card.Code}"), "r");
        }
        Finish(isMissing, complete);
    }

    /// <summary>Calls back once a replay can be shown.</summary>
    public void WaitForReplayCardsAndArena(SyncData.Replay replay, int arenaIndex, Action complete)
    {
        var isMissing = SceneRenderMgr.instance.GetArenasSelector()?.ArenasMap.arenas.Find(row => row.Arena == arenaIndex) is { } arena
            && RegisterAssetForDownload(arena.Prefab);
        isMissing |= RegisterCards(CardsOf(replay.battle_options.blue), "b");
        isMissing |= RegisterCards(CardsOf(replay.battle_options.red), "r");
        Finish(isMissing, complete);
    }

    /// <param name="complete">Hears whether the arena has been fetched; false for one that ships with the program.</param>
    [Given]
    public void WaitForArena(int arenaIndex, Action<bool> complete) =>
        Bundles.RequestAssetBundleByChildAsset(SceneRenderMgr.instance.GetArenaPrefabCode(arenaIndex), complete, updateWWWCounter: true);

    /// <summary>Fetches all that is not here yet, one after the other, and only while the player does nothing in the lobby.</summary>
    public void AssetBundlesBackgroundDownload()
    {
        foreach (var bundle in AssetBundlesMap.Instance.bundles)
            if (!Bundles.IsBundleCached(bundle.name))
                backgroundQueue.Enqueue(bundle.name);
        if (!JobHelper.is_running(backgroundJob) && backgroundQueue.Count > 0)
            backgroundJob = Job.make(BackgroundSteps());
    }

    /// <summary>The game starts anew. Whoever waits is called now: what they wait for will not come.</summary>
    public void StopAssetBundlesBackgroundDownload()
    {
        JobHelper.kill_job(backgroundJob);
        JobHelper.kill_job(job);
        JobHelper.kill_job(preloadTutorAssetsJob);
        // Or nobody could ask for them again.
        assetsQueue.Clear();
        registeredForDownloads.Clear();
        backgroundQueue.Clear();
        CallBack();
    }

    /// <summary>Fetches the shaders that come in a bundle; once it is here they are found like all others. Whoever asks meanwhile waits for the same.</summary>
    public static void PreloadShaders(Action callback) => Bundles.RequestAssetBundle(Shaders, _ => callback());

    /// <summary>Makes one object of every template that the active deck needs, so that the first battle has them.</summary>
    [Given]
    public void PreloadTutorAssets(Action? complete)
    {
        JobHelper.kill_job(preloadTutorAssetsJob);
        preloadTutorAssetsJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            foreach (var card in PresetManager.Instance.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: false))
                foreach (var side in (string[])["b", "r"])
                    foreach (var prefab in Assets.GetActorPrefabDependencies($"{card.Code}", side) ?? [])
                    {
                        var wanted = new WaitForGameObjectAsset(prefab.code);
                        yield return wanted;
                        ArenaObjectsPool.get.return_object_to_pool(wanted.Obj);
                    }
            complete?.Invoke();
        }
    }

    bool RegisterCards(IEnumerable<string> codes, string side)
    {
        var isMissing = false;
        foreach (var code in codes)
            isMissing |= RegisterCard(code, side);
        return isMissing;
    }

    static IEnumerable<string> CardsOf(PlayerBattleData side) =>
        from code in (int[])[side.c1, side.c2, side.c3, side.c4, side.c5, side.c6, side.c7, side.c8] where code > 0 select $"{code}";

    void Finish(bool isMissing, Action? complete)
    {
        if (!isMissing)
            complete?.Invoke();
        else if (complete != null)
            callbacks.Enqueue(complete);
    }

    void CallBack()
    {
        while (callbacks.TryDequeue(out var complete))
            complete();
    }

    IEnumerator<Wait?> DownloadSteps()
    {
        while (assetsQueue.TryDequeue(out var code))
        {
            if (registeredForDownloads.Add(code))
                // Arrived or not: a battle goes on with what there is.
                Bundles.RequestAssetBundleByChildAsset(code, _ => registeredForDownloads.Remove(code), updateWWWCounter: true);
            yield return null;
        }
        yield return Wait.While(() => registeredForDownloads.Count > 0);
        CallBack();
    }

    IEnumerator<Wait?> BackgroundSteps()
    {
        while (backgroundQueue.Count > 0)
        {
            yield return new WaitForBackgroundDownloadConditions();
            var bundle = backgroundQueue.Dequeue();
            yield return new WaitForBundleDownload(bundle, updateWWWCounter: false, withDependencies: false);
            yield return new WaitForBackgroundDownloadConditions();
            Bundles.UnloadBundle(bundle, unloadAllObjects: false);
            yield return null;
        }
        yield return new WaitForBackgroundDownloadConditions();
        Bundles.UnloadAllAssetBundles(allObjects: false);
        wzLog.Debug(this, "Background downloads complete");
    }
}
