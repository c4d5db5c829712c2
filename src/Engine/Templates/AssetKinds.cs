namespace Vantorel.Engine;

/// <summary>How the things that templates name are read or found. Whoever owns a kind of asset has a line here.</summary>
static class AssetKinds
{
    /// <summary>Lower-case elements that declare something and are no objects.</summary>
    static readonly Dictionary<string, DeclaredKind> Elements = new()
    {
        ["clip"] = new(typeof(Clip), (text, _) => ClipReader.Read(text)),
        ["graph"] = new(typeof(AnimatorGraph), (text, scope) => GraphReader.Read(text, scope.Find<Clip>, behaviour => Behaviour(behaviour, scope))),
        ["material"] = new(typeof(Material), (text, _) => MaterialReader.Read(text)),
    };

    /// <summary>What lies in files of its own and is found by its name alone.</summary>
    static readonly Dictionary<Type, NamedKind> Files = new()
    {
        [typeof(AudioClip)] = new(SoundBook.Clip, () => SoundBook.Entries.SelectMany(e => e.Takes).Select(c => c.Name)),
        // Those of models, such as "captain.walk"
        [typeof(Clip)] = new(ClipSet.FindClip, () => ClipSet.All.SelectMany(set => set.Clips.Keys.Select(clip => $"{set.Name}.{clip}"))),
        [typeof(ClipSet)] = new(ClipSet.Find, () => ClipSet.All.Select(c => c.Name)),
        [typeof(Mesh)] = new(MeshText.Find, () => MeshText.Shapes),
        [typeof(MixerGroup)] = new(Mixer.Group, () => Mixer.GroupNames),
        [typeof(Shader)] = new(Shaders.Find, () => []),
        [typeof(Sprite)] = new(name => Sprite.Named(name), () => Sprites.Names),
        [typeof(Texture)] = new(Texture.Load, () => []),
    };

    public static bool IsDeclared(string element) => Elements.ContainsKey(element);

    public static DeclaredKind Declared(ContentElement text) => Elements.TryGetValue(text.Kind, out var kind) ? kind
        : throw text.Fault($"there is no kind of thing called <{text.Kind}>{Spelling.Hint(text.Kind, Elements.Keys)}");

    public static object? Find(Type type, string name) => Files.TryGetValue(type, out var kind) ? kind.Find(name) : null;

    /// <summary>The names of all of them.</summary>
    public static IEnumerable<string> AllNames => Files.Values.SelectMany(kind => kind.Names());

    public static IEnumerable<string> Names(Type type) => Files.TryGetValue(type, out var kind) ? kind.Names() : [];

    static StateBehaviour Behaviour(ContentElement text, Scope scope) =>
        (StateBehaviour)FieldReader.Record(ContentClasses.Find(text, typeof(StateBehaviour)), Entry.Read(text, scope)).Make(null)!;
}

/// <param name="Type">What is made from the element.</param>
readonly record struct DeclaredKind(Type Type, Func<ContentElement, Scope, object> Read);

/// <param name="Find">Answers null for an unknown name.</param>
/// <param name="Names">All of them, for messages about a misspelt one.</param>
readonly record struct NamedKind(Func<string, object?> Find, Func<IEnumerable<string>> Names);
