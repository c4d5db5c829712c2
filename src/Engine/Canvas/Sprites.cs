using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>
/// All drawings of the content folder "sprites" by name. A file holds <c>&lt;sprite name="…" size="…" border="…"&gt;</c> with its
/// shapes. A sprite can be made <c>from</c> another one: it has the same shapes, and its own attributes stand wherever they say
/// $attribute.
/// </summary>
static class Sprites
{
    const string Folder = "sprites";

    static readonly Dictionary<string, Sprite?> Known = [];
    static Dictionary<string, ContentElement>? declared;

    public static IEnumerable<string> Names => Declared.Keys;

    public static Sprite? Find(ReadOnlySpan<char> name)
    {
        var known = Known.GetAlternateLookup<ReadOnlySpan<char>>();
        if (!known.TryGetValue(name, out var sprite))
            known[name] = sprite = Make(name.ToString());
        return sprite;
    }

    static Dictionary<string, ContentElement> Declared => declared ??= ReadAll();

    static Dictionary<string, ContentElement> ReadAll()
    {
        var all = new Dictionary<string, ContentElement>();
        foreach (var file in ContentFolder.Files(Folder, ".xml"))
        {
            var root = ContentElement.Load(file);
            foreach (var element in root.Children)
                if (element.Kind != "sprite")
                    throw root.Unexpected(element, "sprite");
                else if (!all.TryAdd(element.Needed("name"), element))
                    throw element.Fault($"there are two sprites \"{element.Text("name")}\"");
        }
        return all;
    }

    static Sprite? Make(string name)
    {
        if (Declared.TryGetValue(name, out var sprite))
            return new Sprite(name, new Drawing(WithValues(sprite)));
        // Any icon can be shown without being declared. It is white, for the image to colour.
        if (IconOutlines.Find(name) == null)
            return null;
        var icon = XElement.Parse($"""<sprite size="{IconOutlines.Side} {IconOutlines.Side}"><icon of="{name}" fill="#fff"/></sprite>""");
        return new Sprite(name, new Drawing(new ContentElement("icons.txt", icon)));
    }

    // The shapes of the one that it is made from, with its own values for them.
    static ContentElement WithValues(ContentElement sprite)
    {
        var values = new Dictionary<string, string>();
        while (true)
        {
            foreach (var attribute in sprite.Xml.Attributes())
                values.TryAdd(attribute.Name.LocalName, attribute.Value);
            if (sprite.Text("from") is not { } from)
                return new ContentElement(sprite.File, sprite.Xml, values);
            sprite = Declared.GetValueOrDefault(from) ?? throw sprite.Fault($"there is no sprite \"{from}\" to make this one from");
        }
    }
}
