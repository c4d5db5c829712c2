using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>
/// All sprites by name: the drawings of the content folder "sprites", then pictures that the build has made, then icons.
/// A file with drawings holds <c>&lt;sprite name="…" size="…" border="…"&gt;</c> with its shapes. A sprite can be made <c>from</c>
/// another one: it has the same shapes, and its own attributes stand wherever they say $attribute.
/// </summary>
static class Sprites
{
    const string Folder = "sprites";

    // Made for screens that show a unit of the layout with two pixels.
    const string Pictures = "made/pictures";
    const float PictureDensity = 2;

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
        var picture = $"{Pictures}/{name}.webp";
        if (ContentFolder.Has(picture))
        {
            var pixels = DrawingReader.Picture(picture);
            return Whole(name, pixels.Width / PictureDensity, pixels.Height / PictureDensity, new XElement("picture", new XAttribute("file", picture)));
        }
        // White, for the image to colour.
        return IconOutlines.Find(name) == null ? null
            : Whole(name, IconOutlines.Side, IconOutlines.Side, new XElement("icon", new XAttribute("of", name), new XAttribute("fill", "#fff")));
    }

    static Sprite Whole(string name, float width, float height, XElement shape) =>
        new(name, new Drawing(new ContentElement(name,
            new XElement("sprite", new XAttribute("size", FormattableString.Invariant($"{width} {height}")), shape))));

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
