/*
 * Wraps an XML element together with its file and the values for its variables, and reads
 * attributes as text, numbers, flags or curves. The typed readers go through Read, which goes
 * through Text, where the name is noted as known and variables are replaced. End compares the
 * attributes present with the names noted, so it belongs after the last read. Children pass on
 * file and values, but each child notes names of its own.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Vantorel.Engine;

/// <summary>
/// One element of a content file with attributes of given names. Whoever reads it asks for what it knows and then calls
/// <see cref="End"/>, which refuses everything else. Where a value says $name or $name|otherwise, a value given by that name is put in.
/// </summary>
sealed partial class ContentElement(string file, XElement xml, IReadOnlyDictionary<string, string>? values = null)
{
    /// <summary>
    /// The text after | runs to the next blank or slash and may be empty: with no value for w,
    /// "$w|4 $h" puts in 4 and goes on to h.
    /// </summary>
    [GeneratedRegex(@"\$([\w-]+)(?:\|([^ /]*))?")]
    private static partial Regex Variable { get; }

    readonly HashSet<string> known = [];

    public string File => file;
    public string Kind => xml.Name.LocalName;
    public XElement Xml => xml;

    public IEnumerable<ContentElement> Children => xml.Elements().Select(e => new ContentElement(file, e, values));

    /// <summary>The root element of a file in the content folder.</summary>
    public static ContentElement Load(string file)
    {
        try
        {
            using var stream = new MemoryStream(ContentFolder.Bytes(file));
            // Fault reports the line of an element, which is known only because SetLineInfo keeps
            // it.
            return new ContentElement(file, XDocument.Load(stream, LoadOptions.SetLineInfo).Root!);
        }
        catch (XmlException e)
        {
            throw new ContentException(file, e.LineNumber, e.Message, e);
        }
    }

    public string? Text(string name)
    {
        // Noted even when the attribute is missing, so that End can suggest the name for a
        // misspelt one.
        known.Add(name);
        var text = xml.Attribute(name)?.Value;
        // Without values, a dollar sign stays as it is written.
        return values == null || text == null || !text.Contains('$') ? text : Variable.Replace(text, Given);
    }

    public string Needed(string name) => Text(name) ?? throw Fault($"<{Kind}> needs the attribute \"{name}\"");

    /// <summary>
    /// NumberStyles.Float allows no thousands separators, so "1,5" is refused and not read as 15.
    /// </summary>
    public float Number(string name, float otherwise) => Read(name, t => float.Parse(t, NumberStyles.Float, CultureInfo.InvariantCulture), otherwise);

    public int Whole(string name, int otherwise) => Read(name, t => int.Parse(t, CultureInfo.InvariantCulture), otherwise);

    public bool Flag(string name, bool otherwise = false) =>
        Read(name, t => t is "1" or "true" || (t is "0" or "false" ? false : throw new FormatException($"\"{t}\" is neither true nor false")), otherwise);

    public Curve? Curve(string name) => Read<Curve?>(name, Engine.Curve.Parse, null);

    /// <summary>Numbers separated by blanks.</summary>
    public float[] Numbers(string name, params float[] otherwise) =>
        Read(name, t => t.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(n => float.Parse(n, NumberStyles.Float, CultureInfo.InvariantCulture)).ToArray(), otherwise);

    public T Read<T>(string name, Func<string, T> parse, T otherwise)
    {
        // The default stands in only for a missing attribute; an empty one still goes to the
        // parser.
        if (Text(name) is not { } text)
            return otherwise;
        try
        {
            return parse(text);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw Fault($"{name}=\"{text}\": {e.Message}");
        }
    }

    /// <summary>
    /// A given value beats the one after |, and goes in as it is, without a search for further
    /// variables in it.
    /// </summary>
    string Given(Match variable) =>
        values!.TryGetValue(variable.Groups[1].Value, out var value) ? value
        : variable.Groups[2].Success ? variable.Groups[2].Value
        : throw Fault($"nobody says what ${variable.Groups[1].Value} is");

    /// <summary>Attributes that nobody has asked for yet.</summary>
    public IEnumerable<(string Name, string Value)> Rest() =>
        xml.Attributes().Where(a => !known.Contains(a.Name.LocalName)).Select(a => (a.Name.LocalName, a.Value));

    public void End()
    {
        foreach (var (name, _) in Rest())
            throw Fault($"<{Kind}> has no attribute \"{name}\"{Spelling.Hint(name, known)}");
    }

    public ContentException Fault(string problem) => new(file, ((IXmlLineInfo)xml).LineNumber, problem);

    public ContentException Unexpected(ContentElement child, string allowed) => child.Fault($"<{child.Kind}> means nothing in <{Kind}>; it takes {allowed}");
}
