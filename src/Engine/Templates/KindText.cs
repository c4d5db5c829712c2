/*
 * Expands shorthand elements into plain object entries, which TemplateCompiler then plans. The
 * compiler calls PutInFamily on a template's text first and WriteOut after it. WriteOut goes down
 * the tree: it merges styles in, has OfKind replace a short element by its kind's text, and then
 * does the same for the children that this brought along. Both calls rely on Substitute, but
 * differ in the names it may touch and in where the values come from.
 */
namespace Vantorel.Engine;

/// <summary>
/// Writes out elements that are short for a kind of object, until there are only objects and components. In a kind's text $name
/// stands for the element's attribute, $name|otherwise has a default, if="$name" leaves an element out. A kind can be made from
/// another one, as a template can.
/// </summary>
sealed class KindText(TemplateLibrary library, IReadOnlyDictionary<string, string> familyValues)
{
    /// <summary>What every object can say, whatever its kind.</summary>
    static readonly string[] Common = ["name", "on", "at", "turn", "scale", "active", "tag", "layer", .. PlannedRect.Attributes];

    static readonly string[] FamilyNames = ["side", "level", "ghost"];

    /// <summary>
    /// Kinds that lead back to themselves would recurse without end; Whole and WriteOut both stop
    /// with a fault once their depth passes this.
    /// </summary>
    const int Deepest = 30;

    /// <summary>The text of a kind with all that it has from others.</summary>
    public static Entry Whole(string name, IReadOnlyDictionary<string, Entry> kinds, int depth = 0)
    {
        // A copy, because Take removes the attribute and the kind in the dictionary must keep it.
        var text = kinds[name].Copy();
        if (text.Take("from") is not { } from)
            return text;
        if (depth > Deepest)
            throw text.Fault($"the kind \"{name}\" is made from itself");
        return !kinds.ContainsKey(from) ? throw text.Fault($"there is no kind \"{from}\"{Spelling.Hint(from, kinds.Keys)}")
            : TemplateText.Amend(new Entry(text.Kind, text.At, text.Scope), Whole(from, kinds, depth + 1), text);
    }

    /// <summary>Writes out an object and everything below it.</summary>
    public Entry WriteOut(Entry text, int depth = 0)
    {
        if (depth > Deepest)
            throw text.Fault($"the kind \"{text.Kind}\" is made from itself");
        // Styles come before the kind, so that an attribute from a style can also fill a $name in
        // the kind's text.
        ApplyStyles(text);
        if (text.Kind is not ("object" or "template"))
            text = OfKind(text);
        if (text.Attributes.FirstOrDefault(a => !Common.Contains(a.Key)) is { Key: { } unknown } wrong)
            throw wrong.Value.At.Fault($"objects have no \"{unknown}\"{Spelling.Hint(unknown, Common)}");
        for (var i = 0; i < text.Children.Count; i++)
            if (text.Children[i].IsObject)
                text.Children[i] = WriteOut(text.Children[i], depth + 1);
        return text;
    }

    /// <summary>Puts the values of a template's family in where its own text asks for them: $side, $level and $ghost.</summary>
    public void PutInFamily(Entry text) => Substitute(text, name => FamilyValue(name, text), FamilyNames.Contains);

    void ApplyStyles(Entry text)
    {
        foreach (var name in (text.Take("style") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!library.Styles.TryGetValue(name, out var style))
                throw text.Fault($"there is no style \"{name}\"{Spelling.Hint(name, library.Styles.Keys)}");
            // TryAdd lets the element's own attributes win, and of two styles the first: with
            // style="big red", a scale from big stays even if red has one too.
            foreach (var (attribute, word) in style.Attributes)
                if (attribute != "name")
                    text.Attributes.TryAdd(attribute, word);
        }
    }

    Entry OfKind(Entry text)
    {
        if (!library.Kinds.TryGetValue(text.Kind, out var kind))
            throw text.Fault($"there is no kind of object called <{text.Kind}>{Spelling.Hint(text.Kind, library.Kinds.Keys.Append("object"))}");
        if (text.Attributes.FirstOrDefault(a => !kind.Names.Contains(a.Key) && !Common.Contains(a.Key)) is { Key: { } unknown } wrong)
            throw wrong.Value.At.Fault($"<{text.Kind}> has no \"{unknown}\"{Spelling.Hint(unknown, kind.Names.Concat(Common))}");
        var written = kind.Text;

        // The element's attribute goes before the family's value. Every variable is meant here, so
        // one with neither takes its default or vanishes.
        Substitute(written, name => text.Attributes.TryGetValue(name, out var word) ? word : FamilyValue(name, text), _ => true);
        written.Take("name");
        var made = new Entry("object", text.At, text.Scope);
        foreach (var (name, word) in written.Attributes)
            made.Attributes[name] = word;
        // These overwrite what the kind's text says. The element's other attributes have served
        // only as variables and are not carried over.
        foreach (var (name, word) in text.Attributes.Where(a => Common.Contains(a.Key)))
            made.Attributes[name] = word;
        made.Attributes.TryAdd("name", new Word(text.Kind, text.At, text.Scope));
        made.Children.AddRange(written.Children);
        TemplateText.ChangeComponents(made, text);
        var inner = text.Children.Where(child => child.IsObject).ToList();
        // Without a slot the element's own objects follow those of the kind. They are still short
        // here; WriteOut opens them afterwards.
        if (!FillSlot(made, inner))
            made.Children.AddRange(inner);
        return made;
    }

    /// <summary>
    /// Searches depth first and fills only the first slot. The slot goes away even when there is
    /// nothing to put in.
    /// </summary>
    static bool FillSlot(Entry text, List<Entry> inner)
    {
        for (var i = 0; i < text.Children.Count; i++)
        {
            if (text.Children[i].Kind == "slot")
            {
                text.Children.RemoveAt(i);
                text.Children.InsertRange(i, inner);
                return true;
            }
            if (text.Children[i].IsObject && FillSlot(text.Children[i], inner))
                return true;
        }
        return false;
    }

    /// <summary>
    /// The value gets the place of the element that asks, so that a fault in it points there.
    /// </summary>
    Word? FamilyValue(string name, Entry text) => familyValues.TryGetValue(name, out var value) ? new Word(value, text.At, text.Scope) : null;

    static void Substitute(Entry text, Func<string, Word?> find, Func<string, bool> isMeant)
    {
        // Runs over a snapshot, since attributes change on the way. For "$side|left" a found value
        // replaces the whole word, else "left" does; a plain "$side" without a value loses its
        // attribute.
        foreach (var (attribute, word) in text.Attributes.ToArray())
            if (word.Text.StartsWith('$'))
            {
                var (name, otherwise) = ObjectKind.Split(word.Text);
                if (!isMeant(name))
                    continue;
                if (find(name) is { } given)
                    text.Attributes[attribute] = given;
                else if (otherwise != null)
                    text.Attributes[attribute] = word with { Text = otherwise };
                else
                    text.Attributes.Remove(attribute);
            }
        // A condition on a name that is not meant stays in place for a later pass. One that is
        // meant is taken off, so a child that remains carries no "if" into the recursion.
        text.Children.RemoveAll(child => child.Text("if") is { } condition && isMeant(ObjectKind.Split(condition).Name) && !Holds(child.Take("if")!, find));
        foreach (var child in text.Children)
            Substitute(child, find, isMeant);
    }

    /// <summary>
    /// A missing value, "" and "false" count as no, and a leading "!" turns the answer round:
    /// "!$ghost" holds when ghost has no value. A default after "|" plays no part.
    /// </summary>
    static bool Holds(string condition, Func<string, Word?> find) =>
        find(ObjectKind.Split(condition).Name) is { Text: not ("" or "false") } != condition.StartsWith('!');
}
