using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// All that content files declare: templates, the kinds and styles from which they are written, and assets. Templates are compiled when
/// they are first asked for.
/// </summary>
sealed class TemplateLibrary
{
    const string Folder = "templates";
    const string RedSide = "_r";
    const string DeployPreview = ".ghost";

    static readonly Lazy<TemplateLibrary> game = new(() => new(ContentFolder.Files(Folder, ".xml").Select(ContentElement.Load)));

    readonly Dictionary<string, DeclaredTemplate> declared = [];
    readonly Dictionary<string, Template?> compiled = [];
    readonly HashSet<string> compiling = [];
    readonly Dictionary<string, ObjectKind> kinds = [];
    readonly Dictionary<string, Entry> styles = [];

    /// <param name="files">The root elements of the files.</param>
    public TemplateLibrary(IEnumerable<ContentElement> files)
    {
        Scope = new Scope(this);
        var kindTexts = new Dictionary<string, Entry>();
        foreach (var file in files)
            foreach (var element in file.Children)
                if (element.Kind == "kinds")
                    foreach (var inner in element.Children)
                        Declare(inner, kindTexts);
                else
                    Declare(element, kindTexts);
        foreach (var name in kindTexts.Keys)
            kinds[name] = new ObjectKind(KindText.Whole(name, kindTexts));
    }

    /// <summary>What lies in the game's content folder.</summary>
    public static TemplateLibrary Game => game.Value;

    /// <summary>What is declared outside of templates.</summary>
    public Scope Scope { get; }

    public Mentions Mentions => field ??= new(this);

    public IReadOnlyDictionary<string, ObjectKind> Kinds => kinds;
    public IReadOnlyDictionary<string, Entry> Styles => styles;

    /// <summary>Every code that a template answers to, those of its family included.</summary>
    public IEnumerable<string> Codes => declared.SelectMany(t => t.Value.Family(t.Key)).Distinct();

    /// <summary>The template of that code; null when there is none.</summary>
    public Template? Find(string code)
    {
        if (compiled.TryGetValue(code, out var template))
            return template;
        if (Member(code) is not var (name, values))
            return compiled[code] = null;
        if (!compiling.Add(code))
            throw declared[name].Text.Fault($"the template \"{code}\" holds a reference to itself");
        try
        {
            return compiled[code] = new TemplateCompiler(this, values).Compile(declared[name].Text, code);
        }
        finally
        {
            compiling.Remove(code);
        }
    }

    /// <summary>Compiles a template over several frames, and before it each one that it refers to.</summary>
    /// <param name="isAwaited">Somebody waits for it. Otherwise it takes the time that is left, and one step in a frame that has none.</param>
    /// <param name="askers">Templates that wait for it. One that refers to itself is refused when it is compiled.</param>
    public IEnumerator<Wait?> Prepare(string code, bool isAwaited, params string[] askers)
    {
        if (askers.Contains(code) || compiled.ContainsKey(code) || Member(code) is not var (name, values))
            yield break;
        var compiler = new TemplateCompiler(this, values);
        foreach (var next in compiler.Steps(declared[name].Text, code))
        {
            foreach (var other in next == null ? [] : FieldReader.Templates(next))
                yield return Wait.For(Prepare(other, isAwaited, [.. askers, code]));
            if (!isAwaited && !Clock.HasTimeToSpare)
                yield return null;
            while (isAwaited && !Clock.HasTimeForAwaited)
                yield return null;
            // Somebody could not wait.
            if (compiled.ContainsKey(code))
                yield break;
        }
        compiled[code] = compiler.Made;
    }

    /// <summary>Gives up its hold on what it has made; the answer takes back what somebody else holds.</summary>
    /// <param name="templates">Those that may go; all unless told.</param>
    public Action Loosen(IEnumerable<string>? templates = null)
    {
        Action[] takeBack = [Unloading.Loosen(compiled, templates), .. Scope.Own.Select(asset => asset.Loosen())];
        return () => Array.ForEach(takeBack, one => one());
    }

    public IEnumerable<string> Faults()
    {
        foreach (var make in Codes.Select(code => (Action)(() => Find(code))).Concat(Scope.Own.Select(asset => (Action)(() => _ = asset.Value))))
        {
            var fault = "";
            try
            {
                make();
            }
            catch (ContentException e)
            {
                fault = e.Message;
            }
            if (fault != "")
                yield return fault;
        }
    }

    /// <summary>The text of a template that another text names.</summary>
    public ContentElement Declared(string name, ContentElement asker) => declared.TryGetValue(name, out var template) ? template.Text
        : throw asker.Fault($"there is no template \"{name}\"{Spelling.Hint(name, declared.Keys)}");

    /// <summary>The text of the template that answers to a code; null when there is none.</summary>
    public ContentElement? TextOf(string code) => Member(code) is var (name, _) ? declared[name].Text : null;

    /// <summary>Things that no content file declares where the question was asked.</summary>
    public object? FindElsewhere(Type type, string name)
    {
        if (type == typeof(SceneObject))
            return Find(name)?.Original;
        if (type.IsAssignableTo(typeof(Component)))
            return Find(name)?.Original.ComponentList.Find(type.IsInstanceOfType);
        return AssetKinds.Find(type, name);
    }

    public IEnumerable<string> NamesElsewhere(Type type) =>
        type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) ? declared.Keys : AssetKinds.Names(type);

    void Declare(ContentElement element, Dictionary<string, Entry> kindTexts)
    {
        switch (element.Kind)
        {
            case "kind":
                Add(kindTexts, Entry.Read(element, Scope));
                break;
            case "style":
                Add(styles, Entry.Read(element, Scope));
                break;
            // A template whose own object is of a kind is written as one of that kind.
            case [>= 'a' and <= 'z', ..] when !AssetKinds.IsDeclared(element.Kind):
                Add(declared, new DeclaredTemplate(element));
                break;
            default:
                Scope.Declare(element);
                break;
        }

        void Add<T>(Dictionary<string, T> to, T what)
        {
            if (!to.TryAdd(element.Needed("name"), what))
                throw element.Fault($"there is another {element.Kind} \"{element.Text("name")}\"");
        }
    }

    // A family answers to name, level, side and preview in this order: "beacon7_r.ghost".
    (string Name, Dictionary<string, string> Values)? Member(string code)
    {
        var values = new Dictionary<string, string>();
        var name = code;
        if (declared.ContainsKey(name))
            return (name, values);
        if (name.EndsWith(DeployPreview, StringComparison.Ordinal))
        {
            values["ghost"] = "true";
            name = name[..^DeployPreview.Length];
        }
        if (!declared.ContainsKey(name) && name.EndsWith(RedSide, StringComparison.Ordinal))
        {
            values["side"] = "Red";
            name = name[..^RedSide.Length];
        }
        // A name may end with digits itself.
        for (var end = name.Length - 1; end > 0 && char.IsAsciiDigit(name[end]) && !declared.ContainsKey(name); end--)
            if (declared.ContainsKey(name[..end]))
                (name, values["level"]) = (name[..end], name[end..]);
        return declared.TryGetValue(name, out var template) && template.Takes(values) ? (name, values) : null;
    }

    /// <summary>A template's text and the family that it stands for.</summary>
    sealed class DeclaredTemplate(ContentElement text)
    {
        readonly bool team = text.Flag("team");
        readonly int levels = text.Whole("levels", 0);

        public ContentElement Text => text;

        public bool Takes(Dictionary<string, string> values) =>
            (team || !values.ContainsKey("ghost") && !values.ContainsKey("side"))
            && (!values.TryGetValue("level", out var level)
                || level[0] != '0' && int.TryParse(level, CultureInfo.InvariantCulture, out var number) && number <= levels);

        public IEnumerable<string> Family(string name)
        {
            var all = Enumerable.Range(1, levels).Select(level => name + level).Prepend(name);
            if (team)
                all = all.SelectMany(one => new[] { one, one + RedSide });
            return team ? all.SelectMany(one => new[] { one, one + DeployPreview }) : all;
        }
    }
}
