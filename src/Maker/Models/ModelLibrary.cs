/*
 * Sorts the elements of the model files into parts and models by name, and hands them out to
 * whoever builds. Read fills both dictionaries through Take, and Load does so from the content
 * folder. Standard keeps one library after its first use, while each call of Load gives a new one
 * with elements of its own. Recipe gathers the texts behind a model, following the same "use"
 * elements that ModelBuilder follows when it cuts the shapes.
 */
namespace Vantorel;

/// <summary>Everything that content/models says: the models, and the parts that they share.</summary>
sealed class ModelLibrary
{
    const string Folder = "models";

    readonly Dictionary<string, ContentElement> parts = [];
    readonly Dictionary<string, ContentElement> models = [];

    ModelLibrary() { }

    /// <summary>The one in the content folder.</summary>
    public static ModelLibrary Standard => field ??= Load();

    public IEnumerable<string> Models => models.Keys;

    public static ModelLibrary Read(params IEnumerable<ContentElement> files)
    {
        var library = new ModelLibrary();
        foreach (var file in files)
            foreach (var element in file.Children)
                library.Take(element, file);
        return library;
    }

    /// <summary>
    /// No element asks here, so the fault names only the folder; Part can blame the element that
    /// asked.
    /// </summary>
    public ContentElement Model(string name) => models.TryGetValue(name, out var model) ? model
        : throw new ContentException(Folder, 0, $"there is no model \"{name}\"{Spelling.Hint(name, models.Keys)}");

    public ContentElement Part(string name, ContentElement asker) => parts.TryGetValue(name, out var part) ? part
        : throw asker.Fault($"there is no part \"{name}\"{Spelling.Hint(name, parts.Keys)}");

    /// <summary>Scenery is never seen closely and needs no more than one.</summary>
    public IEnumerable<ModelDensity> Densities(string model) =>
        Model(model).Flag("scenery") ? [ModelDensity.Normal] : Enum.GetValues<ModelDensity>();

    /// <summary>Everything written that a model is made from.</summary>
    public string Recipe(string model)
    {
        var texts = new Dictionary<string, string>();
        Follow("", Model(model));
        // Sorting by name keeps the recipe the same when only the order in which parts are met
        // changes. The palette is in it because colours shape the result, too.
        return string.Join('\n', [ModelPalette.Standard.ToString(), .. texts.OrderBy(t => t.Key, StringComparer.Ordinal).Select(t => t.Value)]);

        void Follow(string name, ContentElement text)
        {
            // Adding before descending ends the walk at a part already met, even where parts use
            // each other in a circle.
            if (!texts.TryAdd(name, text.Xml.ToString()))
                return;
            // Descendants reaches into groups and every choice of a "pick". Unknown parts are
            // passed over here; they fail in Part when the model is built.
            foreach (var use in text.Xml.Descendants("use"))
                if (use.Attribute("part")?.Value is { } part && parts.TryGetValue(part, out var found))
                    Follow(part, found);
        }
    }

    public static ModelLibrary Load() => Read(ContentFolder.Files(Folder, ".xml").Select(ContentElement.Load));

    void Take(ContentElement element, ContentElement file)
    {
        var name = element.Needed("name");
        switch (element.Kind)
        {
            case "part":
                Add(parts);
                break;
            case "model":
                Add(models);
                break;
            default:
                throw file.Unexpected(element, "part and model");
        }

        void Add(Dictionary<string, ContentElement> to)
        {
            // A second element of the same kind and name is refused instead of replacing the
            // first; a part and a model may share a name.
            if (!to.TryAdd(name, element))
                throw element.Fault($"there is another {element.Kind} \"{name}\" in {to[name].File}");
        }
    }
}
