namespace Vantorel.Engine;

/// <summary>What an element is short for. In the text $name stands for an attribute of the element, $name|otherwise has a default.</summary>
sealed class ObjectKind(Entry text)
{
    /// <summary>The attributes that the text asks for.</summary>
    public IReadOnlySet<string> Names { get; } = Variables(text).ToHashSet();

    /// <summary>The text, to be changed at will.</summary>
    public Entry Text => text.Copy();

    /// <summary>The name in "$name|otherwise", and what stands behind it.</summary>
    public static (string Name, string? Otherwise) Split(string variable)
    {
        var words = variable.TrimStart('!', '$').Split('|', 2);
        return (words[0], words.Length > 1 ? words[1] : null);
    }

    static IEnumerable<string> Variables(Entry text) =>
        text.Attributes.Where(a => a.Value.Text.StartsWith('$') || a.Key == "if")
            .Select(a => Split(a.Value.Text).Name).Concat(text.Children.SelectMany(Variables));
}
