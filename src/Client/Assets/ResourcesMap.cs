using Vantorel.Engine;

namespace Vantorel;

/// <summary>The catalogue of everything that ships with the game: under which name it is asked for, and where it lies.</summary>
public sealed class ResourcesMap
{
    public const string PATH_TO_RESOURCES_MAP = "ResourcesMap";

    /// <summary>Of two lines with one name the later one counts.</summary>
    public List<ResourcesMapPair> map = [];

    readonly Dictionary<string, ResourcesMapPair> byName = [];

    /// <summary>
    /// All that the content declares and that does not come in bundles, each under its own name, and after it the lines of the asset "ResourcesMap",
    /// which can say otherwise.
    /// </summary>
    public static ResourcesMap Load()
    {
        var names = Resources.Names.Where(static name => ContentFolder.ShowsArchives || !AssetBundlesMap.Instance.AssetRegistered(name));
        var all = new ResourcesMap { map = [.. names.Select(name => new ResourcesMapPair { name = name, path = name })] };
        if (Resources.Load<ResourcesMap>(PATH_TO_RESOURCES_MAP) is { } written)
            all.map.AddRange(written.map);
        all.UpdateMap();
        return all;
    }

    public void UpdateMap()
    {
        byName.Clear();
        foreach (var pair in map)
            byName[pair.name] = pair;
    }

    public bool AssetRegistered(string asset) => byName.ContainsKey(asset);

    /// <summary>Empty for an unknown name.</summary>
    [Given] public string GetPathForAssetName(string asset_name) => Find(asset_name)?.path ?? "";

    public ResourcesMapPair? Find(string name) => byName.GetValueOrDefault(name);
}

/// <summary>One line of the catalogue.</summary>
public sealed class ResourcesMapPair
{
    public string name = "";
    public string path = "";

    /// <summary>The pool does not count how often it had such an object ready.</summary>
    public bool do_not_show_in_pool_stats;
}
