namespace Vantorel.Engine;

/// <summary>Fades everything below its object together, and can take it away from the pointer.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>The opacity that multiplies that of everything below.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the widgets below can be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer can hit what is below.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>Whether groups further up do not count from here on.</summary>
    public bool IgnoreParents { get; set; }

    /// <summary>Whether all groups at and above an object let it be used.</summary>
    public static bool AllowsUse(SceneObject? widget) => All(widget, group => group.Interactable);

    /// <summary>Whether all groups at and above an object let the pointer hit it.</summary>
    internal static bool LetsPointer(SceneObject? widget) => All(widget, group => group.BlocksPointer);

    /// <summary>The opacity that all groups at and above an object give it.</summary>
    internal static float AlphaOf(SceneObject? widget)
    {
        var alpha = 1f;
        for (; widget != null; widget = widget.Parent)
            if (widget.Get<CanvasGroup>() is { Enabled: true } group)
            {
                alpha *= group.Alpha;
                if (group.IgnoreParents)
                    break;
            }
        return alpha;
    }

    static bool All(SceneObject? widget, Func<CanvasGroup, bool> agree)
    {
        for (; widget != null; widget = widget.Parent)
            if (widget.Get<CanvasGroup>() is { Enabled: true } group)
            {
                if (!agree(group))
                    return false;
                if (group.IgnoreParents)
                    return true;
            }
        return true;
    }
}
