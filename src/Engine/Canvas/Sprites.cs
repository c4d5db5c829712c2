using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>All drawings of the content files by name. Each is read when it is first shown.</summary>
static class Sprites
{
    static readonly Dictionary<string, Sprite?> Known = [];

    public static Sprite? Find(ReadOnlySpan<char> name)
    {
        var known = Known.GetAlternateLookup<ReadOnlySpan<char>>();
        if (!known.TryGetValue(name, out var sprite))
            known[name] = sprite = Icon(name.ToString());
        return sprite;
    }

    // Any icon can be named without being declared; it is white, for the image to colour.
    static Sprite? Icon(string name)
    {
        if (IconOutlines.Find(name) == null)
            return null;
        var icon = XElement.Parse($"""<sprite size="{IconOutlines.Side} {IconOutlines.Side}"><icon of="{name}" fill="#fff"/></sprite>""");
        return new Sprite(name, new DrawingReader(icon, icon).Read, default);
    }
}
