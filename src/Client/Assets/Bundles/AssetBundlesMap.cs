namespace Vantorel;

/// <summary>The catalogue of what ships in bundles: which of them holds which asset.</summary>
public sealed class AssetBundlesMap
{
    static AssetBundlesMap? _instance;

    public List<AssetBundleDescriptor> bundles = [];

    readonly Dictionary<string, AssetBundleDescriptor> bundlesByName = [], bundlesByAsset = [];
    readonly Dictionary<string, AssetDescriptor> assets = [];

    /// <summary>The one that the build has written.</summary>
    public static AssetBundlesMap Instance
    {
        get => _instance ?? (Instance = Load());
        internal set
        {
            Singletons.Add(static () => _instance = null);
            _instance = value;
        }
    }

    /// <summary>Makes the entries known. Only assets that can be requested are found by their names.</summary>
    public void Init()
    {
        bundlesByName.Clear();
        bundlesByAsset.Clear();
        assets.Clear();
        foreach (var bundle in bundles)
        {
            bundlesByName[bundle.name] = bundle;
            foreach (var asset in bundle.assets)
            {
                (asset.bundle, asset.streamingAsset) = (bundle.name, bundle.streamingAssets);
                if (asset.canRequest)
                    (bundlesByAsset[asset.name], assets[asset.name]) = (bundle, asset);
            }
        }
    }

    public AssetBundleDescriptor? GetBundleDescriptorByName(string bundleName) => bundlesByName.GetValueOrDefault(bundleName);

    public AssetBundleDescriptor? GetBundleDescriptorByChildAsset(string asset) => bundlesByAsset.GetValueOrDefault(asset);

    public AssetDescriptor? GetAssetDescriptor(string asset) => assets.GetValueOrDefault(asset);

    public bool AssetRegistered(string asset) => assets.ContainsKey(asset);

    /// <summary>Empty for an unknown asset.</summary>
    [Given] public string GetAssetPath(string asset) => GetBundleDescriptorByChildAsset(asset)?.assets.Find(entry => entry.name == asset)?.path ?? "";

    static AssetBundlesMap Load()
    {
        var map = ContentFolder.Has(ContentArchive.List) ? Json.To<AssetBundlesMap>(ContentFolder.Map(ContentArchive.List))! : new();
        map.Init();
        return map;
    }
}

/// <summary>One bundle of the catalogue.</summary>
public sealed class AssetBundleDescriptor
{
    public string name = "";

    /// <summary>It lies beside the program, and is never downloaded.</summary>
    public bool streamingAssets;

    public List<AssetDescriptor> assets = [];
}

/// <summary>One asset in a bundle.</summary>
public sealed class AssetDescriptor
{
    /// <summary>What it is asked for by.</summary>
    public string name = "";

    public string path = "";
    public bool canRequest = true;

    // As its bundle has them
    public string bundle = "";
    public bool streamingAsset;
}
