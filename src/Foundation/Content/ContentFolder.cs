using System.Text.Json;

namespace Vantorel;

/// <summary>The files that designers edit. They lie beside the program, whatever folder it is started from.</summary>
public static class ContentFolder
{
    public static string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    public static bool Has(string name) => File.Exists(Full(name));

    /// <summary>The raw bytes of a file, named relative to the folder with forward slashes.</summary>
    public static byte[] Bytes(string name) => Read(name, File.ReadAllBytes);

    /// <summary>The same for files that are too large to be held whole.</summary>
    public static Stream Open(string name) => Read(name, File.OpenRead);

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

    static T Read<T>(string name, Func<string, T> read)
    {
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
