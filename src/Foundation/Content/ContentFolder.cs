using System.Collections.Concurrent;
using System.Text.Json;

namespace Vantorel;

/// <summary>The files that designers edit. They lie beside the program, whatever folder it is started from.</summary>
public static class ContentFolder
{
    public static string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    // What came in archives while the program runs, by name.
    static readonly ConcurrentDictionary<string, byte[]> Added = new();

    static readonly Lazy<Dictionary<string, byte[]>> Packed = new(static () =>
        Files(ContentArchive.Folder, ContentArchive.Ending).SelectMany(archive => ContentArchive.Unpack(Bytes(archive))).ToDictionary());

    /// <summary>
    /// The archives that lie in the folder count as unpacked, as tools and tests want it. The game that is played takes each when it needs it.
    /// </summary>
    public static bool ShowsArchives { get; set; } = true;

    public static bool Has(string name) => File.Exists(Full(name)) || InArchive(name) != null;

    /// <summary>The raw bytes of a file, named relative to the folder with forward slashes.</summary>
    public static byte[] Bytes(string name) => Read(name, File.ReadAllBytes, static bytes => bytes);

    /// <summary>The same for files that are too large to be held whole.</summary>
    public static Stream Open(string name) => Read(name, File.OpenRead, static Stream (bytes) => new MemoryStream(bytes));

    /// <summary>From now on these files are there too. They take the place of none that lies in the folder.</summary>
    public static void Add(IReadOnlyDictionary<string, byte[]> files)
    {
        foreach (var (name, bytes) in files)
            Added[name] = bytes;
    }

    public static void Remove(IEnumerable<string> names)
    {
        foreach (var name in names)
            Added.TryRemove(name, out _);
    }

    /// <summary>The JSON object in a file; anything else is refused with file and line.</summary>
    public static JsonMap Map(string name)
    {
        try
        {
            return Json.Parse(Bytes(name)) as JsonMap ?? throw new ContentException(name, 1, "a JSON object is expected here");
        }
        catch (JsonException e)
        {
            throw new ContentException(name, (int)(e.LineNumber ?? 0) + 1, e.Message, e);
        }
    }

    /// <summary>All files below a folder whose names end in the given way, in alphabetical order.</summary>
    public static IEnumerable<string> Files(string folder, string ending) =>
        Directory.Exists(Full(folder))
            ? Directory.EnumerateFiles(Full(folder), "*" + ending, SearchOption.AllDirectories)
                .Select(f => System.IO.Path.GetRelativePath(Path, f).Replace('\\', '/'))
                .Order(StringComparer.Ordinal)
            : [];

    // The build packs only what it has made.
    static byte[]? InArchive(string name) =>
        Added.GetValueOrDefault(name) ?? (ShowsArchives && name.StartsWith("made/", StringComparison.Ordinal) ? Packed.Value.GetValueOrDefault(name) : null);

    static T Read<T>(string name, Func<string, T> read, Func<byte[], T> unpacked)
    {
        if (!File.Exists(Full(name)) && InArchive(name) is { } bytes)
            return unpacked(bytes);
        try
        {
            return read(Full(name));
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            throw new ContentException(name, 0, "this file is missing", e);
        }
    }

    static string Full(string name) => System.IO.Path.Combine(Path, name);
}
