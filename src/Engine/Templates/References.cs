namespace Vantorel.Engine;

/// <summary>Finds what a template's references mean.</summary>
static class References
{
    /// <summary>
    /// "." is the object itself, "#Gun" the nearest object of that name: in its own subtree, then in that of each object above.
    /// "#Body/Gun" is a path.
    /// </summary>
    public static PlannedObject? Find(PlannedObject from, string reference)
    {
        if (reference == ".")
            return from;
        var names = reference[1..].Split('/');
        for (var top = from; top != null; top = top.Parent)
            foreach (var one in top.WithAllBelow())
                if (one.Name == names[0] && Follow(one, names) is { } found)
                    return found;
        return null;
    }

    public static IEnumerable<string> Names(PlannedObject from) => Top(from).WithAllBelow().Select(one => "#" + one.Name);

    /// <summary>The component here, or the nearest one above, that has a public method or an event of that name.</summary>
    public static (PlannedComponent Component, PublicMethod Method)? Receiver(PlannedObject? from, string method, bool upwards)
    {
        for (var one = from; one != null; one = upwards ? one.Parent : null)
            foreach (var component in one.Components)
                if (ComponentClass.Of(component.Type).Method(method) is { } found)
                    return (component, found);
        return null;
    }

    public static IEnumerable<string> Methods(PlannedObject? from, bool upwards)
    {
        for (var one = from; one != null; one = upwards ? one.Parent : null)
            foreach (var component in one.Components)
                foreach (var name in PublicMethod.Names(component.Type))
                    yield return name;
    }

    static PlannedObject? Follow(PlannedObject one, string[] names)
    {
        for (var i = 1; i < names.Length; i++)
            if (one.Children.Find(child => child.Name == names[i]) is { } next)
                one = next;
            else
                return null;
        return one;
    }

    static PlannedObject Top(PlannedObject one) => one.Parent == null ? one : Top(one.Parent);
}
