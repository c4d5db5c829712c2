using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The one way in which the client loads an asset by its code. Whoever waits for the same one shares a single load.
/// What the catalogue does not hold comes in a bundle from the server, or exists nowhere.
/// </summary>
public sealed class ArenaResourcesManager : MonoSingleton<ArenaResourcesManager>
{
    const int MAX_LOAD_COUNT = 5;
    const string DEPENDENCIES_ASSET_NAME = "ActorsDependenciesMap";
    const string PATH_MAPPING_SECTION = "prefab_paths_mapping";

    // Before the configuration is there, everything has its plain name.
    static readonly Dictionary<string, string> HeroParts = new()
    {
        ["HeroBaseTorso"] = "Torso_Base",
        ["HeroBaseLeftArm"] = "LHand_Crius",
        ["HeroBaseRightArm"] = "RHand_Shield",
    };

    readonly ResourcesMap catalogue = ResourcesMap.Load();
    readonly Dictionary<(string Code, Type Type), PendingLoad> loads = [];
    int begun, ended;
    int lastReadFrame;

    /// <summary>How many bytes a clean-up has given back to the system.</summary>
    public News<int> MemoryFreed { get; } = new();

    /// <summary>Whoever keeps things only to be quicker lets them go now.</summary>
    public News CleanupBegun { get; } = new();

    /// <summary>Loads that have not begun yet wait. The start of a battle needs every frame for itself.</summary>
    public bool Paused => LoadingHold.IsAny;

    /// <summary>The code under which an asset is kept.</summary>
    public static string MapCode(string code)
    {
        var config = RulesContext.Client.Config;
        if (!config.ConfigLoaded)
            return code;
        return HeroParts.GetValueOrDefault(code) ?? config.Value<JsonMap>(PATH_MAPPING_SECTION, code)?.Get("alternate_path", code) ?? code;
    }

    /// <summary>Null when it is missing or of another type.</summary>
    public T? Load<T>(string code) where T : class =>
        Find(code) is { } asset ? Read<T>(asset) : Bundled(code) is { } bundled ? AssetBundlesManager.get.RequestAsset<T>(bundled) : null;

    /// <summary>The asset named after its type.</summary>
    public T? Load<T>() where T : class => Load<T>(typeof(T).Name);

    /// <summary>Calls back with the asset or null: in a later frame, or at once when there is nothing to load.</summary>
    /// <param name="isPreparation">It goes on during a pause, in the time that frames can spare: the start of a battle is when its things get ready.</param>
    public void LoadAsync<T>(string code, Action<T?> callback, bool isPreparation = false) where T : class
    {
        if (Find(code) is not { } asset)
        {
            if (Bundled(code) is { } bundled)
                AssetBundlesManager.get.RequestAsset(bundled, callback);
            else
                callback(null);
            return;
        }
        var key = (asset.name, typeof(T));
        if (!loads.TryGetValue(key, out var load))
        {
            loads[key] = load = new PendingLoad();
            load.Routine = Routines.Start(typeof(T) == typeof(AudioClip) ? SoundSteps(asset) : LoadSteps<T>(asset, isPreparation), this);
        }
        load.Callbacks.Add(loaded => callback((T?)loaded));
    }

    /// <summary>The templates of a card, or of the towers of a player level, on the side "b" or "r"; null when nothing is known of it.</summary>
    public List<PrefabCountPair>? GetActorPrefabDependencies(string code, string side) => Dependencies.With(code, side).GetActorPrefabDependencies(code, side);

    public List<string> GetActorSoundsDependencies(string code) => Dependencies.With(code).GetActorSoundsDependencies(code);

    /// <summary>For makers: until the program ends, battles get ready by what <see cref="PrewarmDataHelper"/> has written.</summary>
    /// <returns>How many actors that knows; 0 changes nothing.</returns>
    public int ImportDependencies()
    {
        var map = new ActorsDependenciesMap();
        var count = PrewarmDataHelper.Import(map);
        if (count == 0)
            return 0;
        // What is written by hand, no recording could see.
        var written = Load<ActorsDependenciesMap>(DEPENDENCIES_ASSET_NAME) ?? new();
        map.PrefabsDependencieses.AddRange(written.PrefabsDependencieses);
        map.SoundsDependencieses.AddRange(written.SoundsDependencieses);
        Dependencies = new(map);
        return count;
    }

    public bool AssetRegistered(string code) => catalogue.AssetRegistered(code);

    [Given] public bool IsAssetFromAssetBundle(string assetName) => AssetBundlesMap.Instance.AssetRegistered(assetName);

    /// <summary>Whether a load of that code is under way.</summary>
    public bool Loading(string code)
    {
        foreach (var key in loads.Keys)
            if (key.Code == code)
                return true;
        return false;
    }

    public bool DoNotShowInPoolStats(string code) => catalogue.Find(code) is not { do_not_show_in_pool_stats: false };

    /// <summary>Gives up all loads. Whoever waits gets nothing.</summary>
    public void StopAllDownloads()
    {
        foreach (var load in loads.Values)
            load.Routine!.Stop();
        ended = begun;
        foreach (var key in loads.Keys.ToArray())
            Deliver(key, null);
        AssetBundlesManager.get.StopAllDownloads();
    }

    /// <summary>Fetches a bundle by its address.</summary>
    public void Download(string url, Action<ResourceDownloadHandle> callback, int version)
    {
        RulesContext.Client.Statistics.assetNeeded(url);
        var handle = ResourceDownloadHandle.GetHandle(url, uri: true, version);
        handle.Callback = callback;
        handle.FromCache = AssetBundleManager.IsWWWCached(url, version);
        Download(url, handle);
    }

    /// <param name="url">The handle knows its own.</param>
    public void Download(string url, ResourceDownloadHandle handle) => Job.make(handle.Steps());

    /// <summary>Lets go of everything that can be loaded again, over some frames.</summary>
    public void CleanupMemory(Action? callback = null)
    {
        var before = Environment.WorkingSet;
        CleanupBegun.Tell();
        ArenaObjectsPool.get.Clear();
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.ReleaseSounds();
        PoolCounters.get.Clear(poolSize: 0);
        Routines.Start(CleanupSteps(before, callback), this);
    }

    ActorDependencies Dependencies
    {
        get => field ??= new(Load<ActorsDependenciesMap>(DEPENDENCIES_ASSET_NAME));
        set;
    }

    ResourcesMapPair? Find(string code) => catalogue.Find(code) ?? catalogue.Find(MapCode(code));

    static AssetDescriptor? Bundled(string code) =>
        AssetBundlesMap.Instance.GetAssetDescriptor(code) ?? AssetBundlesMap.Instance.GetAssetDescriptor(MapCode(code));

    T? Read<T>(ResourcesMapPair asset) where T : class
    {
        try
        {
            return Resources.Load<T>(asset.path);
        }
        // A damaged file can fail in any way, and whoever waits for it has to hear of it.
        catch (Exception e)
        {
            wzLog.Error(this, e is ContentException ? e.Message : $"{asset.path} cannot be read: {e}");
            return null;
        }
    }

    IEnumerator<Wait?> CleanupSteps(long before, Action? callback)
    {
        // What was destroyed just now is gone only in the next frame.
        yield return null;
        Resources.UnloadUnused();
        MemoryFreed.Tell((int)(before - Environment.WorkingSet));
        callback?.Invoke();
    }

    IEnumerator<Wait?> LoadSteps<T>(ResourcesMapPair asset, bool isPreparation) where T : class
    {
        while (Paused && !isPreparation)
            yield return null;
        // First come, first served. One more than the limit says may run at once.
        for (var turn = begun++; turn - ended > MAX_LOAD_COUNT;)
            yield return null;
        do
            yield return null;
        while (!Clock.HasTimeToSpare && lastReadFrame == Clock.Frame);
        lastReadFrame = Clock.Frame;
        var loaded = Read<T>(asset);
        while (Texture.AreUnderWay)
            yield return null;
        ended++;
        Deliver((asset.name, typeof(T)), loaded);
    }

    // Sounds are read by other threads and cost a frame nothing, so they wait for nobody.
    IEnumerator<Wait?> SoundSteps(ResourcesMapPair asset)
    {
        var sound = Read<AudioClip>(asset);
        sound?.Load();
        yield return Wait.While(() => sound is { IsLoaded: false });
        Deliver((asset.name, typeof(AudioClip)), sound);
    }

    // A callback may ask for the same asset again: that is a new load, with a list of its own.
    void Deliver((string Code, Type) key, object? asset)
    {
        loads.Remove(key, out var load);
        for (var i = load!.Callbacks.Count - 1; i >= 0; i--)
            try
            {
                load.Callbacks[i](asset);
            }
            // The others wait too.
            catch (Exception e)
            {
                wzLog.Error(this, $"Whoever asked for {key.Code} has failed: {e}");
            }
    }

    /// <summary>A load under way, and who waits for it.</summary>
    sealed class PendingLoad
    {
        public readonly List<Action<object?>> Callbacks = [];
        public Routine? Routine;
    }
}
