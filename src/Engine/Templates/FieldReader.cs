/*
 * Plans what goes into the fields of a component or settings object; the FieldValues it returns
 * make the actual values later, for each copy of a template. Read takes the attributes through
 * Value and the inner elements through Records, which comes back to Read by way of Record, so
 * records can nest. It then fills wired members from objects below and refuses the text if a
 * needed one is still missing. The object around the component is handed down through all of this,
 * because references are looked up from there.
 */
using System.Collections;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>Turns the attributes and inner elements of a component into values for its fields.</summary>
static class FieldReader
{
    /// <param name="at">The object whose component it is; null for settings, which belong to none.</param>
    public static List<(Member, FieldValue)> Read(Type type, Entry text, PlannedObject? at)
    {
        var members = ClassMembers.Of(type);
        var fields = new List<(Member Member, FieldValue Value)>();
        foreach (var (name, word) in text.Attributes)
        {
            var member = Find(name, word.At);
            fields.Add((member, Value(member.Type, word, at)));
        }
        // Elements of one kind are taken together, since several of them make up one list.
        foreach (var inner in text.Children.GroupBy(child => child.Kind))
        {
            var member = Find(inner.Key, inner.First().At);
            fields.Add((member, Records(member.Type, [.. inner], at)));
        }
        // Comes after what the text gives, so that a written value wins, and before the check of
        // needed members, so that one found by its name counts as given.
        foreach (var member in members.Wired)
            if (!IsGiven(member) && at != null && Namesake(member, at) is { } value)
                fields.Add((member, value));
        foreach (var needed in members.Needed)
            if (!IsGiven(needed))
                throw text.Fault($"{type.Name} needs {needed.Name}=\"…\", or an object of that name below it");
        return fields;

        bool IsGiven(Member member) => fields.Exists(f => f.Member == member);

        Member Find(string name, ContentElement where) => members.Find(name)
            ?? throw where.Fault($"{type.Name} has no field \"{name}\"{Spelling.Hint(name, members.Names)}");
    }

    /// <summary>Names among which are all templates that the component's own attributes refer to.</summary>
    public static IEnumerable<string> Templates(PlannedComponent component) =>
        from attribute in component.Text.Attributes
        let type = ClassMembers.Of(component.Type).Find(attribute.Key)?.Type
        let item = type == null ? null : ItemType(type) ?? type
        where item == typeof(SceneObject) || item?.IsAssignableTo(typeof(Component)) == true
        from word in attribute.Value.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        where word is not ['#' or '.', ..]
        select word;

    public static RecordValue Record(Type type, Entry text, PlannedObject? at = null) =>
        type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
            ? new RecordValue(type, Read(type, text, at))
            : throw text.Fault($"{type.Name} needs a constructor without parameters to be written in a template");

    /// <summary>The object below that has the member's own name, or what the member wants of it. A list takes the children of that object.</summary>
    static FieldValue? Namesake(Member member, PlannedObject at)
    {
        // The indexes between an object's own and its End are those of the objects below it: with
        // Index 4 and End 9, only 5 to 8 are considered.
        var named = at.All?[member.Name].Where(one => one.Index > at.Index && one.Index < at.End) ?? [];
        if (ItemType(member.Type) is not { } item)
            return named.Select(one => Reference(member.Type, one)).FirstOrDefault(value => value != null);
        // Children that do not fit the item type are passed over, and the first object of that
        // name with at least one fitting child supplies the whole list.
        return named.Select(one => one.Children.Select(child => Reference(item, child)).OfType<FieldValue>().ToList())
            .FirstOrDefault(items => items.Count > 0) is { } found
            ? new ListValue(member.Type, item, found)
            : null;
    }

    static FieldValue Records(Type type, List<Entry> texts, PlannedObject? at)
    {
        if (ItemType(type) is { } item)
            return new ListValue(type, item, [.. texts.Select(text => Record(item, text, at))]);
        // A nullable struct is read as the struct inside it, because that is the type with the
        // fields that the text names.
        return texts.Count == 1 ? Record(Nullable.GetUnderlyingType(type) ?? type, texts[0], at)
            : throw texts[1].Fault($"{texts[1].Kind} is no list and stands here twice");
    }

    static FieldValue Value(Type type, Word word, PlannedObject? at)
    {
        // The order of these cases matters. A type that PlainValue knows is parsed whole, even if
        // it is a list, and lists are split before the empty text is looked at, so an empty
        // attribute gives an empty list there.
        if (PlainValue.Has(type))
            return new SharedValue(PlainValue.Read(type, word));
        if (type.IsAssignableTo(typeof(BoundEvent)))
            return new CallsValue([.. word.Text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                .Select(call => Call(call, word, at))]);
        // Each word goes through Value again, so "#Left #Right" becomes two references and asset
        // names can stand among them.
        if (ItemType(type) is { } item)
            return new ListValue(type, item, [.. word.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(one => Value(item, word with { Text = one }, at))]);
        // An empty attribute still counts as given: it sets null, keeps a wired member from being
        // filled from below and satisfies a needed one.
        if (word.Text == "")
            return new SharedValue(null);
        if (word.Text == "." || word.Text.StartsWith('#'))
            return Reference(type, word, at);
        return new SharedValue(word.Scope.Find(type, word.Text)
            ?? throw word.At.Fault($"there is no {type.Name} \"{word.Text}\"{Spelling.Hint(word.Text, word.Scope.Names(type))}"));
    }

    static FieldValue Reference(Type type, Word word, PlannedObject? at)
    {
        var target = Target(word.Text, word, at);
        return Reference(type, target)
            ?? throw word.At.Fault($"\"{target.Name}\" has no {type.Name}, only "
                + $"{string.Join(", ", target.Components.Select(c => c.Type.Name).DefaultIfEmpty("no components at all"))}");
    }

    /// <summary>
    /// Answers null when the object has nothing that fits, so that Namesake can try the next one;
    /// the overload for written references turns the same null into a fault. Of several fitting
    /// components the first is taken.
    /// </summary>
    static FieldValue? Reference(Type type, PlannedObject target)
    {
        if (type == typeof(SceneObject))
            return new ObjectValue(target);
        if (type == typeof(UIRect))
            return target.Rect != null ? new RectValue(target) : null;
        return target.Components.Find(c => c.Type.IsAssignableTo(type)) is { } component ? new ComponentValue(component) : null;
    }

    static PlannedObject Target(string reference, Word word, PlannedObject? at)
    {
        if (at == null)
            throw word.At.Fault($"settings belong to no object, so \"{reference}\" leads nowhere");
        return References.Find(at, reference) ?? throw word.At.Fault($"there is no object \"{reference}\"{Spelling.Hint(reference, References.Names(at))}");
    }

    /// <summary>Method, #Object.Method or #Object.Method(argument).</summary>
    static (PlannedComponent, PublicMethod, object?) Call(string call, Word word, PlannedObject? at)
    {
        // "#Door.Open(2)" is cut at the bracket into the argument "2" and the path "#Door.Open",
        // then at the last dot into the object "#Door" and the method "Open".
        var bracket = call.IndexOf('(');
        var argument = bracket < 0 ? null : call[(bracket + 1)..].TrimEnd(')');
        var path = bracket < 0 ? call : call[..bracket];
        var dot = path.StartsWith('#') ? path.LastIndexOf('.') : -1;
        if (path.StartsWith('#') && dot < 0)
            throw word.At.Fault($"\"{call}\" names an object but no method of it");
        // A method without an object is looked for on the object at hand and upwards; one with an
        // object must be on that very object.
        var (from, method) = dot < 0 ? (at, path) : (Target(path[..dot], word, at), path[(dot + 1)..]);
        if (References.Receiver(from, method, upwards: dot < 0) is not var (component, found))
            throw word.At.Fault($"nothing {(dot < 0 ? "here or above" : $"on {path[..dot]}")} has a method or an event "
                + $"\"{method}\"{Spelling.Hint(method, References.Methods(from, upwards: dot < 0))}");
        if (argument != null && !found.Takes(argument))
            throw word.At.Fault($"{component.Type.Name}.{method} does not take \"{argument}\"");
        return (component, found, argument);
    }

    /// <summary>
    /// Accepts arrays and those generic types with one argument that a List of it can be assigned
    /// to, since ListValue makes nothing else: IReadOnlyList&lt;Sprite&gt; gives Sprite, while
    /// HashSet&lt;Sprite&gt; gives null and is treated as a single value.
    /// </summary>
    public static Type? ItemType(Type type) => type.IsArray ? type.GetElementType()
        : type != typeof(string) && type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)) && type.GetGenericArguments() is [var item]
            && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;
}
