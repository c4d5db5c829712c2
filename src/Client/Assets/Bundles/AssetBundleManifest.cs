using System.Text.Json;

namespace Vantorel;

/// <summary>What a server, or the program itself, has to offer: its bundles, the digest of each, and what each needs besides itself.</summary>
public sealed class AssetBundleManifest
{
    readonly Dictionary<string, Entry> entries = [];

    public AssetBundleManifest(params IEnumerable<Entry> bundles)
    {
        foreach (var bundle in bundles)
            entries[bundle.name] = bundle;
    }

    /// <summary>Anything but a list of bundles is refused.</summary>
    public static AssetBundleManifest Read(byte[] json) =>
        Json.To<Content>(Json.Parse(json))?.bundles is { } bundles && bundles.All(static one => one?.name != null) ? new(bundles) : throw new JsonException("This is no list of bundles.");

    public bool Contains(string bundle) => entries.ContainsKey(bundle);

    /// <summary>Empty for a bundle that it lacks.</summary>
    public string GetAssetBundleHash(string bundle) => entries.GetValueOrDefault(bundle)?.hash ?? "";

    public IReadOnlyList<string> GetDirectDependencies(string bundle) => entries.GetValueOrDefault(bundle)?.dependencies ?? [];

    /// <summary>Those of its dependencies too, each once.</summary>
    public IReadOnlyCollection<string> GetAllDependencies(string bundle)
    {
        var all = new HashSet<string>();
        Follow(bundle);
        return all;

        void Follow(string one)
        {
            foreach (var needed in GetDirectDependencies(one))
                if (all.Add(needed))
                    Follow(needed);
        }
    }

    public sealed class Entry
    {
        public string name = "";

        /// <summary>The MD5 digest of the whole file, in hexadecimal digits.</summary>
        public string hash = "";

        public List<string> dependencies = [];
    }

    sealed class Content
    {
        public List<Entry>? bundles = null;
    }
}
