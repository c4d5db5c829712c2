using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Assets that were fetched together. Those of the content folder are found there like all others once the bundle is mounted; pictures and sounds
/// can also be taken out of it by the names of their files.
/// </summary>
public sealed class AssetBundle
{
    /// <summary>Names of bundles whose assets may still be shown somewhere, also when the bundle itself was unloaded and has come anew.</summary>
    static readonly HashSet<string> Shown = [];

    readonly Dictionary<string, byte[]> files;
    readonly Dictionary<string, string> paths;
    readonly Dictionary<string, object> loaded = [];
    bool isMounted;

    /// <summary>Unpacks it, which takes a moment; a damaged one is refused with an <see cref="InvalidDataException"/>.</summary>
    public AssetBundle(string name, byte[] archive)
    {
        (Name, files) = (name, ContentArchive.Unpack(archive));
        paths = files.Keys.GroupBy(path => Path.GetFileNameWithoutExtension(path)).ToDictionary(group => group.Key, group => group.First());
    }

    public string Name { get; }

    /// <summary>Its files count as lying in the content folder.</summary>
    public void Mount()
    {
        ContentFolder.Add(files);
        isMounted = true;
    }

    /// <summary>Something that is shown needs the bundle of that name too.</summary>
    internal static void KeepFilesOf(string name) => Shown.Add(name);

    public bool Contains(string asset) => paths.ContainsKey(asset);

    /// <summary>The asset of that name; null when there is none, or one of another type.</summary>
    public T? LoadAsset<T>(string asset) where T : class
    {
        if (isMounted && Resources.Load<T>(asset) is { } content)
        {
            Shown.Add(Name);
            return content;
        }
        if (!loaded.TryGetValue(asset, out var made) && paths.TryGetValue(asset, out var path) && Make(typeof(T), asset, files[path]) is { } fresh)
            loaded[asset] = made = fresh;
        return made as T;
    }

    /// <summary>All pictures in it, in the order of their files.</summary>
    public IEnumerable<Texture> LoadAllTextures() =>
        files.Keys.Where(WebUtils.check_supported_external_image).Select(path => LoadAsset<Texture>(Path.GetFileNameWithoutExtension(path))).OfType<Texture>();

    /// <summary>
    /// Lets its files go. When something was loaded from them and may stay, so do they: an arena reads its models when it is next copied.
    /// </summary>
    /// <param name="unloadAllLoadedObjects">What was loaded goes too, whoever still shows it.</param>
    public void Unload(bool unloadAllLoadedObjects)
    {
        if (unloadAllLoadedObjects)
            Shown.Remove(Name);
        if (isMounted && !Shown.Contains(Name))
            ContentFolder.Remove(files.Keys);
        if (unloadAllLoadedObjects)
            foreach (var one in loaded.Values.OfType<IDisposable>())
                one.Dispose();
        loaded.Clear();
    }

    object? Make(Type type, string name, byte[] file)
    {
        if (type != typeof(Texture) && type != typeof(AudioClip))
            return null;
        try
        {
            return type == typeof(AudioClip) ? MpegAudio.Read(file).ToClip(name) : ReadPicture(name, file);
        }
        catch (InvalidDataException e)
        {
            wzLog.Error(this, $"Asset loading error: {name}/{Name}: {e.Message}");
            return null;
        }
    }

    static Texture ReadPicture(string name, byte[] file)
    {
        var picture = Texture.Read(file);
        picture.Name = name;
        return picture;
    }
}
