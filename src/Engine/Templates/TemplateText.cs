/*
 * Turns the declared text of a template into one tree of entries, changed in place. Read follows
 * "from" first, so that the base is complete before Amend lays the template's own text over it.
 * Only then does InsertUsed put in the text of a template that a "use" names, got through Read
 * again and amended by what the "use" holds. Change matches components by class and objects by
 * path, and ChangeObject leads back to it for the object found.
 */
namespace Vantorel.Engine;

/// <summary>Puts the text of a template together: what it takes from another one, what it inserts, and what it changes in either.</summary>
sealed class TemplateText(TemplateLibrary library)
{
    /// <summary>
    /// The elements whose Read has not ended yet. Reading one of them again, by "from" or by "use",
    /// would go round without end.
    /// </summary>
    readonly List<ContentElement> open = [];

    public Entry Read(ContentElement element)
    {
        if (open.Contains(element))
            throw element.Fault($"the template \"{element.Text("name")}\" is made from itself");
        open.Add(element);

        var below = element.Text("from") is { } from ? Read(library.Declared(from, element)) : null;
        var scope = new Scope(library, below?.Scope ?? library.Scope);
        foreach (var asset in element.Children.Where(IsAsset))
            scope.Declare(asset);
        var text = Entry.Read(element, scope);
        text.Children.RemoveAll(child => IsAsset(child.At));
        // These describe the template and not its object; left in, Amend would copy them into the
        // result as attributes of the object.
        foreach (var own in new[] { "name", "from", "team", "levels" })
            text.Take(own);
        if (below != null)
            text = Amend(new Entry(element.Kind == "template" ? below.Kind : element.Kind, element, scope), below, text);
        // It follows Amend, since the template's own text may add a "use" to an object of the
        // base. It comes before the element leaves the open ones, so that a template using itself
        // is refused, while two uses of another one side by side are not.
        InsertUsed(text);

        open.Remove(element);
        return text;
    }

    // A capitalised element is a component of the template's own object, unless its class is none.
    static bool IsAsset(ContentElement element) =>
        AssetKinds.IsDeclared(element.Kind) || char.IsUpper(element.Kind[0]) && !ContentClasses.Find(element, typeof(object)).IsAssignableTo(typeof(Component));

    void InsertUsed(Entry text)
    {
        for (var i = 0; i < text.Children.Count; i++)
        {
            var child = text.Children[i];
            if (child.Kind == "use")
            {
                var template = child.Take("template") ?? throw child.Fault("<use> needs template=\"…\"");
                child.Attributes.TryAdd("name", new Word(template, child.At, child.Scope));
                text.Children[i] = Amend(new Entry("object", child.At, child.Scope), Read(library.Declared(template, child.At)), child);
            }
            else if (child.IsObject)
            {
                InsertUsed(child);
            }
        }
    }

    /// <summary>Lays the changes over the text, and the result into a new element.</summary>
    public static Entry Amend(Entry into, Entry text, Entry changes)
    {
        foreach (var (name, word) in text.Attributes)
            into.Attributes[name] = word;
        // The children are handed over and not copied, so Change alters the very entries that the
        // text holds.
        into.Children.AddRange(text.Children);
        Change(into, changes);
        return into;
    }

    static void Change(Entry text, Entry changes)
    {
        foreach (var (name, word) in changes.Attributes)
            text.Attributes[name] = word;
        ChangeComponents(text, changes);
        foreach (var child in changes.Children.Where(child => child.IsObject))
            ChangeObject(text, child);
    }

    /// <summary>
    /// The first component of a class changes the first one of that class, the second the second. One of a derived class takes the place and
    /// the fields of the other. All else is added.
    /// </summary>
    public static void ChangeComponents(Entry text, Entry changes)
    {
        // Listed before anything is added, so that no added component is matched by a later one.
        // Each match uses up its entry, a removal too: with two of a class in the text, one to
        // remove and a plain one drop the first and change the second.
        var known = text.Children.Where(child => !child.IsObject).ToList();
        foreach (var component in changes.Children.Where(child => !child.IsObject))
        {
            var remove = component.TakeFlag("remove");
            // The same class goes first; a derived one takes the place of its base only when none
            // of its own class is left.
            var old = known.Find(other => other.Kind == component.Kind) ?? known.Find(other => ContentClasses.Derives(component.Kind, other.Kind));
            if (old == null)
            {
                if (remove)
                    throw component.Fault($"there is no {component.Kind} to remove");
                text.Children.Add(component);
                continue;
            }
            known.Remove(old);
            if (remove)
            {
                text.Children.Remove(old);
                continue;
            }
            if (old.Kind != component.Kind)
            {
                var own = old.As(component);
                text.Children[text.Children.IndexOf(old)] = own;
                old = own;
            }
            foreach (var (name, word) in component.Attributes)
                old.Attributes[name] = word;
            // Fields with fields of their own are replaced as a whole: there is no telling which of a list was meant.
            old.Children.RemoveAll(field => component.Children.Any(other => other.Kind == field.Kind));
            old.Children.AddRange(component.Children);
        }
    }

    static void ChangeObject(Entry text, Entry change)
    {
        var isNew = change.TakeFlag("new");
        var remove = change.TakeFlag("remove");
        if (isNew || change.Kind == "use" || change.Text("name") is not { } path)
        {
            text.Children.Add(change);
            return;
        }
        // Below goes to every depth, so a bare name finds an object anywhere. It runs anew for
        // each change and also finds what an earlier one has added.
        var found = Below(text).Where(place => IsAt(place, path)).ToList();
        if (found.Count != 1)
            throw change.Fault(found.Count == 0
                ? $"there is no object \"{path}\" to change{Spelling.Hint(path, Below(text).Select(p => p.Child.Name))}; a new one says new=\"true\""
                : $"there are {found.Count} objects \"{path}\"; a path such as \"Body/{path}\" tells which one is meant");
        var (above, old) = (found[0].Parent, found[0].Child);
        if (remove)
        {
            above.Children.Remove(old);
            return;
        }
        if (change.Kind != "object" && change.Kind != old.Kind)
            throw change.Fault($"\"{path}\" is <{old.Kind}> and not <{change.Kind}>");
        // The name is the path here; left in, Change would rename the object to something like
        // "Body/Arm".
        change.Take("name");
        Change(old, change);
    }

    static IEnumerable<Place> Below(Entry text, Place? above = null)
    {
        foreach (var child in text.Children.Where(child => child.IsObject))
        {
            var place = new Place(above, text, child);
            yield return place;
            foreach (var further in Below(child, place))
                yield return further;
        }
    }

    /// <summary>
    /// Compared from the last name upwards, so a path need not begin at the top: "Body/Arm" fits an
    /// Arm directly under a Body at any depth. A path with more names than there are places fails
    /// once Above is null.
    /// </summary>
    static bool IsAt(Place place, string path)
    {
        var names = path.Split('/');
        var at = place;
        for (var i = names.Length - 1; i >= 0; i--, at = at.Above)
            if (at == null || at.Child.Name != names[i])
                return false;
        return true;
    }

    sealed record Place(Place? Above, Entry Parent, Entry Child);
}
