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
            if (attribute.Name != "from" && !Words.Contains(word))
                Words.Add(word);
            Read(library.TextOf(word));
            foreach (var asset in library.Scope.OwnNamed(word))
                Read(asset.Text);
        }
    }
}
