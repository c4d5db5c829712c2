namespace Vantorel.Engine;

/// <summary>An element of a template while the template is being put together from others.</summary>
sealed class Entry(string kind, ContentElement at, Scope scope)
{
    public string Kind => kind;
    public ContentElement At => at;
    public Scope Scope => scope;
    public Dictionary<string, Word> Attributes { get; } = [];
    public List<Entry> Children { get; } = [];

    /// <summary>Lower-case elements are objects, capitalised ones components of the object around them.</summary>
    public bool IsObject => char.IsLower(kind[0]);

    public string Name => Text("name") ?? kind;

    public static Entry Read(ContentElement element, Scope scope)
    {
        var entry = new Entry(element.Kind, element, scope);
        foreach (var attribute in element.Xml.Attributes())
            entry.Attributes[attribute.Name.LocalName] = new Word(attribute.Value, element, scope);
        foreach (var child in element.Children)
            entry.Children.Add(Read(child, scope));
        return entry;
    }

    public Entry Copy() => As(this);

    /// <summary>A copy of the kind of another one.</summary>
    public Entry As(Entry other)
    {
        var copy = new Entry(other.Kind, other.At, other.Scope);
        foreach (var (name, word) in Attributes)
            copy.Attributes[name] = word;
        foreach (var child in Children)
            copy.Children.Add(child.Copy());
        return copy;
    }

    public string? Text(string attribute) => Attributes.TryGetValue(attribute, out var word) ? word.Text : null;

    /// <summary>What an attribute says that is written out in the text.</summary>
    public T Value<T>(string attribute, T otherwise) =>
        Attributes.TryGetValue(attribute, out var word) ? (T)PlainValue.Read(typeof(T), word)! : otherwise;

    /// <summary>Reads an attribute that means something to the reader alone, and takes it away.</summary>
    public string? Take(string attribute) => Attributes.Remove(attribute, out var word) ? word.Text : null;

    public bool TakeFlag(string attribute) => Take(attribute) switch
    {
        null or "false" => false,
        "true" => true,
        var other => throw At.Fault($"{attribute}=\"{other}\" is neither true nor false"),
    };

    public ContentException Fault(string problem) => at.Fault(problem);
}
