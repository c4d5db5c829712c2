using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>Reads from the texts alone which other things a template names, such as the effect of a bullet's landing. Nothing is compiled for it.</summary>
sealed class Mentions(TemplateLibrary library)
{
    readonly Dictionary<XElement, List<string>> known = [];

    /// <summary>Every name in a text, in what it is made from, and in the settings and templates that it names. Numbers are no names.</summary>
    public List<string> In(ContentElement? text)
    {
        if (text == null)
            return [];
        if (known.TryGetValue(text.Xml, out var names))
            return names;
        known[text.Xml] = names = [];
        foreach (var attribute in text.Xml.DescendantsAndSelf().Attributes())
        {
            var word = attribute.Value;
            if (attribute.Name == "from")
                Add(In(library.TextOf(word)));
            else if (attribute.Name == "name" || word is not [var first, ..] || !char.IsLetter(first))
                continue;
            // A name that settings have means those, and not their namesake among the templates.
            else if (library.Scope.OwnNamed(word) is { Count: > 0 } settings)
                foreach (var asset in settings)
                    Add(In(asset.Text));
            else
                Add([word, .. In(library.TextOf(word))]);
        }
        return names;

        void Add(List<string> more)
        {
            foreach (var name in more)
                if (!names.Contains(name))
                    names.Add(name);
        }
    }
}
