namespace Vantorel.Engine;

/// <summary>The clips of one model, by the names under which graphs ask for them: "walk", "attack". They stand in content/clips.</summary>
public sealed class ClipSet : Thing
{
    static Dictionary<string, ClipSet>? known;

    ClipSet(string name, IReadOnlyDictionary<string, Clip> clips) => (Name, Clips) = (name, clips);

    public IReadOnlyDictionary<string, Clip> Clips { get; }

    public static IReadOnlyCollection<ClipSet> All => Known.Values;

    /// <summary>The clips of a model; null when it has none.</summary>
    public static ClipSet? Find(string model) => Known.GetValueOrDefault(model);

    /// <summary>One clip of a model, written model.clip.</summary>
    public static Clip? FindClip(string name) => name.Split('.') is [var model, var clip] ? Find(model)?.Clips.GetValueOrDefault(clip) : null;

    static Dictionary<string, ClipSet> Known => known ??= Read(ContentFolder.Files("clips", ".xml"));

    static Dictionary<string, ClipSet> Read(IEnumerable<string> files)
    {
        var own = new Dictionary<string, Dictionary<string, Clip>>();
        var like = new Dictionary<string, ContentElement>();
        foreach (var file in files)
        {
            var root = ContentElement.Load(file);
            foreach (var element in root.Children)
            {
                if (element.Kind != "clips")
                    throw root.Unexpected(element, "<clips>");
                foreach (var model in element.Needed("model").Split(' ', StringSplitOptions.RemoveEmptyEntries))
                {
                    own.TryAdd(model, []);
                    if (element.Text("as") != null)
                        like[model] = element;
                    foreach (var clip in element.Children.Select(ModelClipReader.Read))
                        if (!own[model].TryAdd(clip.Name, clip))
                            throw element.Fault($"{model} has another clip \"{clip.Name}\"");
                }
                element.End();
            }
        }
        return own.Keys.ToDictionary(m => m, m => new ClipSet(m, With(m, [])));

        // Who moves like somebody else has all of that one's clips, and his own on top.
        Dictionary<string, Clip> With(string model, HashSet<string> asked)
        {
            if (!like.TryGetValue(model, out var element))
                return own[model];
            if (!own.ContainsKey(element.Needed("as")) || !asked.Add(model))
                throw element.Fault($"there are no clips of \"{element.Needed("as")}\" to move by");
            var clips = new Dictionary<string, Clip>(With(element.Needed("as"), asked));
            foreach (var (name, clip) in own[model])
                clips[name] = clip;
            return clips;
        }
    }
}
