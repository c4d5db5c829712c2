using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>Reads from the texts alone which other things a template names, such as the effect of a bullet's landing. Nothing is compiled for it.</summary>
sealed class Mentions(TemplateLibrary library)
{
    readonly HashSet<XElement> read = [];

    /// <summary>Every value that was met, in the template, in what it is made from, and in the settings and templates that it names.</summary>
    public List<string> Words { get; } = [];

    public void Read(ContentElement? text)
    {
        if (text == null || !read.Add(text.Xml))
            return;
        foreach (var attribute in text.Xml.DescendantsAndSelf().Attributes())
        {
            if (attribute.Name == "name")
                continue;
            var word = attribute.Value;
            // A name that settings have means those, and not their namesake among the templates.
            var settings = library.Scope.OwnNamed(word).ToList();
            settings.ForEach(asset => Read(asset.Text));
            if (attribute.Name != "from" && settings.Count == 0 && !Words.Contains(word))
                Words.Add(word);
            if (attribute.Name == "from" || settings.Count == 0)
                Read(library.TextOf(word));
        }
    }
}
