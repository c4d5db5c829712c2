namespace Vantorel;

/// <summary>What content/grounds says: grounds, layers that they share, and the ways that are paved.</summary>
sealed class GroundTexts
{
    const string Folder = "grounds";

    readonly Dictionary<string, ContentElement> grounds = [];
    readonly Dictionary<string, ContentElement> layers = [];

    GroundTexts(IEnumerable<ContentElement> files)
    {
        foreach (var file in files)
            foreach (var element in file.Children)
                switch (element.Kind)
                {
                    case "ground":
                        grounds.Add(element.Needed("name"), element);
                        break;
                    case "layer":
                        layers.Add(element.Needed("name"), element);
                        element.End();
                        break;
                    case "ways":
                        Ways = new GroundWays(element);
                        break;
                    default:
                        throw file.Unexpected(element, "ground, layer and ways");
                }
    }

    public IEnumerable<string> Grounds => grounds.Keys;
    public GroundWays Ways { get; } = GroundWays.None;

    public static GroundTexts Load() => new(ContentFolder.Files(Folder, ".xml").Select(ContentElement.Load));

    public ContentElement Ground(string name) => grounds[name];

    public ContentElement Layer(string name, ContentElement asker) => layers.TryGetValue(name, out var layer) ? layer
        : throw asker.Fault($"there is no layer \"{name}\"{Spelling.Hint(name, layers.Keys)}");

    /// <summary>What throws its shadow there: all arenas share the kerbs, and the rest has the ground's own name.</summary>
    public static IEnumerable<string> ModelsOn(string ground) => ["terrace", ground];

    /// <summary>Everything written that a ground is painted from.</summary>
    public string Recipe(string ground) => string.Join('\n',
        [grounds[ground].Xml.ToString(), Ways.Text, .. layers.Values.Select(l => l.Xml.ToString()), .. ModelsOn(ground).Select(ModelLibrary.Standard.Recipe)]);
}
