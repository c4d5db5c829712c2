using System.IO.Compression;

namespace Vantorel;

/// <summary>
/// Files of the content folder that travel together, as one packed file. Those of the later arenas are packed by the build, so that a player
/// gets each of them when it is needed.
/// </summary>
public static class ContentArchive
{
    /// <summary>Where the build puts them, and the list of all of them.</summary>
    public const string Folder = "made/archives/", Ending = ".zip", List = Folder + "list.json";

    // An archive is named by its digest, so equal files must give equal bytes.
    static readonly DateTimeOffset NoTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static byte[] Pack(IEnumerable<(string Name, byte[] Bytes)> files)
    {
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, bytes) in files)
            {
                var entry = archive.CreateEntry(name);
                entry.LastWriteTime = NoTime;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        return packed.ToArray();
    }

    /// <summary>The files by their names. Anything but a whole archive is an <see cref="InvalidDataException"/>.</summary>
    public static Dictionary<string, byte[]> Unpack(byte[] packed)
    {
        using var archive = new ZipArchive(new MemoryStream(packed));
        var files = new Dictionary<string, byte[]>();
        // Hardly any file is larger than the whole archive, so it need not grow.
        using var unpacked = new MemoryStream(packed.Length);
        foreach (var entry in archive.Entries)
        {
            unpacked.SetLength(0);
            using (var stream = entry.Open())
                stream.CopyTo(unpacked);
            files[entry.FullName] = unpacked.ToArray();
        }
        return files;
    }
}
