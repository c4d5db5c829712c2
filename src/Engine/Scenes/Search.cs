/*
 * Searches a scene tree by recursion, testing each object before its children, so the first match
 * in that order wins. An object that fails the activity test hides its whole subtree from Below,
 * AllBelow and Active. Child differs: it follows names down a path and ignores activity, skipping
 * only what is gone.
 */
namespace Vantorel.Engine;

/// <summary>Walks through the tree, depth first in the order of children.</summary>
static class Search
{
    public static T? Below<T>(SceneObject top, bool inactiveToo) where T : class
    {
        if (!Counts(top, inactiveToo))
            return null;
        if (top.Get<T>() is { } here)
            return here;
        foreach (var child in top.ChildList)
            if (Below<T>(child, inactiveToo) is { } found)
                return found;
        return null;
    }

    public static void AllBelow<T>(SceneObject top, List<T> into, bool inactiveToo) where T : class
    {
        if (!Counts(top, inactiveToo))
            return;
        top.GetAll(into);
        foreach (var child in top.ChildList)
            AllBelow(child, into, inactiveToo);
    }

    /// <summary>The first active object that fits, here or below.</summary>
    public static SceneObject? Active(SceneObject top, Func<SceneObject, string, bool> fits, string text)
    {
        if (!top.ActiveInTree)
            return null;
        if (fits(top, text))
            return top;
        foreach (var child in top.ChildList)
            if (Active(child, fits, text) is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// For "a/b" the name is "a" and the rest, "b", is sought below that child. The first child of
    /// that name decides: if the rest is missing there, a later namesake is not tried.
    /// </summary>
    public static SceneObject? Child(SceneObject top, ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in top.ChildList)
            if (!child.Gone && name.SequenceEqual(child.Name))
                return slash < 0 ? child : Child(child, path[(slash + 1)..]);
        return null;
    }

    static bool Counts(SceneObject one, bool inactiveToo) => inactiveToo ? !one.Gone : one.ActiveInTree;
}
