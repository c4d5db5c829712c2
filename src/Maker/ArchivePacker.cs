using System.Security.Cryptography;
using System.Text;

namespace Vantorel;

/// <summary>
/// Packs what only one later arena shows, its floor and its scenery, into an archive of its own, which the server hands out. Everybody begins
/// in the first arena, so that one and all that it shares with the others ships unpacked.
/// </summary>
/// <param name="folder">Where the made files lie.</param>
sealed class ArchivePacker(string folder)
{
    /// <summary>Made files that wait here to be packed do not ship by themselves.</summary>
    const string Apart = "apart/";

    const string FirstArena = "0";

    readonly List<Arena> arenas = [.. LaterArenas()];

    public static IEnumerable<string> Code => ["Maker/ArchivePacker.cs", "Foundation/Content"];

    /// <summary>The file under the name where it belongs: among those that ship, or apart.</summary>
    public MadeFile Place(MadeFile file) => arenas.Exists(arena => arena.Files.Contains(file.Name)) ? file with { Name = Apart + file.Name } : file;

    /// <param name="made">The recipes of all made files by their names.</param>
    public IEnumerable<MadeFile> Archives(IReadOnlyDictionary<string, string> made) =>
        from arena in arenas
        let files = arena.Files.Order(StringComparer.Ordinal).ToList()
        select new MadeFile(arena.Archive, string.Join('\n', files.Select(file => $"{file} {made[Apart + file]}")),
            () => ContentArchive.Pack(files.Select(file => (file, Read(Apart + file)))));

    /// <summary>All archives with their digests, and the templates that can be asked of each.</summary>
    public MadeFile List(IReadOnlyDictionary<string, string> made) =>
        new(ContentArchive.List, string.Join('\n', arenas.Select(arena => $"{arena} {made[arena.Archive]}")), WriteList);

    byte[] WriteList() => Encoding.UTF8.GetBytes(Json.Write(new JsonMap
    {
        ["bundles"] = arenas.Select(arena => new JsonMap
        {
            ["name"] = arena.Place,
            ["hash"] = Convert.ToHexStringLower(MD5.HashData(Read(arena.Archive))),
            ["dependencies"] = new List<object?>(),
            ["assets"] = new List<object?> { new JsonMap { ["name"] = arena.Template, ["path"] = arena.Template, ["canRequest"] = true } },
        }).ToList<object?>(),
    }));

    byte[] Read(string name) => File.ReadAllBytes(Path.Combine(folder, name));

    static IEnumerable<Arena> LaterArenas()
    {
        var texts = ContentFolder.Files("templates/arenas", ".xml").Select(ContentElement.Load).ToList();
        var rows = texts.SelectMany(text => text.Xml.Descendants("arenas"));
        var first = rows.First(row => row.Attribute("Arena")?.Value == FirstArena).Attribute("Prefab")!.Value;
        foreach (var template in texts.SelectMany(text => text.Children).Where(element => element.Kind == "template"))
            if (template.Xml.Element("arena")?.Attribute("place")?.Value is { } place && template.Needed("name") is var name && name != first)
                yield return new Arena(place, name, [.. FilesOf(place)]);
    }

    // An arena's own models stand in a text of its name.
    static IEnumerable<string> FilesOf(string place) =>
        ContentElement.Load($"models/arenas/{place}.xml").Children.Where(element => element.Kind == "model").Select(model => model.Needed("name"))
            .SelectMany(model => ModelLibrary.Standard.Densities(model).Select(density => ModelFile.Of(model, density)))
            .Concat([GroundMaker.PictureOf(place), Surrounding.FileOf(place, isTurned: false), Surrounding.FileOf(place, isTurned: true)]);

    sealed record Arena(string Place, string Template, HashSet<string> Files)
    {
        public string Archive => ContentArchive.Folder + Place + ContentArchive.Ending;

        public override string ToString() => $"{Place} {Template}";
    }
}
