namespace Vantorel.Engine;

/// <summary>
/// What names mean at a place of the content: first what the same template declares, then what those declare that it is made from,
/// then everything else.
/// </summary>
sealed class Scope(TemplateLibrary library, Scope? outer = null)
{
    // Things of different types may share a name.
    readonly Dictionary<string, List<DeclaredAsset>> own = [];

    /// <summary>What is declared at this very place.</summary>
    public IEnumerable<DeclaredAsset> Own => own.Values.SelectMany(assets => assets);

    public IReadOnlyList<DeclaredAsset> OwnNamed(string name) => own.GetValueOrDefault(name) ?? [];

    public void Declare(ContentElement text)
    {
        var asset = new DeclaredAsset(text, this);
        if (!own.TryGetValue(asset.Name, out var namesakes))
            own[asset.Name] = namesakes = [];
        if (namesakes.Any(other => other.Type == asset.Type))
            throw text.Fault($"there is another <{text.Kind}> with the name \"{asset.Name}\"");
        namesakes.Add(asset);
    }

    /// <summary>The thing of that type and name; null when there is none.</summary>
    public object? Find(Type type, string name)
    {
        if (own.TryGetValue(name, out var namesakes) && namesakes.Find(asset => type.IsAssignableFrom(asset.Type)) is { } found)
            return found.Value;
        return outer != null ? outer.Find(type, name) : library.FindElsewhere(type, name);
    }

    public T? Find<T>(string name) where T : class => (T?)Find(typeof(T), name);

    /// <summary>All names that <see cref="Find(Type, string)"/> knows, for messages.</summary>
    public IEnumerable<string> Names(Type type) =>
        Own.Where(asset => type.IsAssignableFrom(asset.Type)).Select(asset => asset.Name)
            .Concat(outer != null ? outer.Names(type) : library.NamesElsewhere(type));
}
