using System.Security.Cryptography;
using System.Text;
using Vantorel;

// Called by the build: maker FOLDER SRC. Makes into the folder what is missing there or was made from other texts or by other code.

IMaker[] makers =
[
    new GroundMaker(),
    new IconMaker(),
    new ModelMaker(),
    new PortraitMaker(),
    new SoundMaker(),
    new SurroundingMaker(),
];

var folder = Path.GetFullPath(args[0]);
var code = Path.GetFullPath(args[1]);
var list = Path.Combine(folder, "done");
var done = File.Exists(list) ? File.ReadLines(list).Select(l => l.Split('\t')).ToDictionary(l => l[0], l => l[1]) : [];
var wanted = new Dictionary<string, string>();
try
{
    var packer = new ArchivePacker(folder);
    MakeAll(makers.SelectMany(maker => Recipes(maker.Code, maker.Files().Select(packer.Place))));
    // What is packed has to be there first, and the list tells what came out.
    MakeAll(Recipes(ArchivePacker.Code, packer.Archives(wanted)));
    MakeAll(Recipes(ArchivePacker.Code, [packer.List(wanted)]));
}
catch (Exception e) when (Fault(e) is { } fault)
{
    // The form in which editors and the build list errors.
    Console.Error.WriteLine($"content/{fault.File}({fault.Line}): error: {fault.Message[(fault.Message.IndexOf(": ", StringComparison.Ordinal) + 2)..]}");
    return 1;
}
foreach (var old in done.Keys.Except(wanted.Keys))
    File.Delete(Path.Combine(folder, old));
Directory.CreateDirectory(folder);
Write(wanted);
return 0;

void MakeAll(IEnumerable<(MadeFile File, string Recipe)> files)
{
    var work = new List<MadeFile>();
    foreach (var (file, recipe) in files)
    {
        wanted[file.Name] = recipe;
        if (done.GetValueOrDefault(file.Name) != recipe || !File.Exists(Path.Combine(folder, file.Name)))
            work.Add(file);
    }
    if (work.Count > 0 && File.Exists(list))
        Doubt(work);
    Parallel.ForEach(work, Make);
}

// When this run ends at a mistake and its texts are then taken back, what it has made of them must not pass for the old files.
void Doubt(List<MadeFile> files)
{
    foreach (var file in files)
        done[file.Name] = "";
    // The build goes by the list's time, and would take the work for finished.
    var time = File.GetLastWriteTimeUtc(list);
    Write(done);
    File.SetLastWriteTimeUtc(list, time);
}

void Write(Dictionary<string, string> recipes) => File.WriteAllLines(list, recipes.Select(r => $"{r.Key}\t{r.Value}"));

IEnumerable<(MadeFile, string)> Recipes(IEnumerable<string> parts, IEnumerable<MadeFile> files)
{
    var ways = Digest(parts.SelectMany(Texts));
    return files.Select(file => (file, Digest([ways, file.Recipe])));
}

void Make(MadeFile file)
{
    var path = Path.Combine(folder, file.Name);
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    File.WriteAllBytes(path, file.Make());
}

IEnumerable<string> Texts(string part)
{
    var path = Path.Combine(code, part);
    return File.Exists(path) ? [File.ReadAllText(path)]
        : Directory.EnumerateFiles(path, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(File.ReadAllText);
}

static ContentException? Fault(Exception e) =>
    e as ContentException ?? (e as AggregateException)?.Flatten().InnerExceptions.OfType<ContentException>().FirstOrDefault();

static string Digest(IEnumerable<string> texts) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\0', texts))));
