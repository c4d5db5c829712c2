namespace Vantorel.Engine;

/// <summary>The one tree of objects. Searches by name and tag find active objects only.</summary>
public static class Scene
{
    // Cameras and lights choose layers by these numbers, so new names go to the end.
    static readonly string[] Layers = ["Default", "Top", "MainBubbles", "SplashScreenLayer", "RTT", "MeshCollider", "ArenasSelector", "Cockpit", "Pilot",
        "Environment"];

    public static IReadOnlyList<SceneObject> Roots => RootList;

    public static SceneObject? Find(string name) => First((one, wanted) => one.Name == wanted, name);

    public static SceneObject? Tagged(string tag) => First((one, wanted) => one.Tag == wanted, tag);

    /// <summary>The first component of that class on an active object.</summary>
    public static T? First<T>() where T : class
    {
        foreach (var root in RootList)
            if (root.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The number of a named layer, -1 when there is none of that name.</summary>
    public static int Layer(string name) => Array.IndexOf(Layers, name);

    /// <summary>The mask that picks the named layers.</summary>
    public static int LayerMask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (Layer(name) is >= 0 and var layer)
                mask |= 1 << layer;
        return mask;
    }

    internal static IReadOnlyList<string> LayerNames => Layers;
    internal static List<SceneObject> RootList { get; } = [];

    static SceneObject? First(Func<SceneObject, string, bool> fits, string text)
    {
        foreach (var root in RootList)
            if (Search.Active(root, fits, text) is { } found)
                return found;
        return null;
    }
}
