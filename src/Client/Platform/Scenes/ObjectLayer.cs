using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts whole objects onto a layer.</summary>
public static class ObjectLayer
{
    const int NoLayer = -1;

    public static void SetLayerForObject(SceneObject top, int layer, bool includeChildren) => SetLayerForObject(top, layer, NoLayer, includeChildren);

    /// <param name="skipLayer">Children on that one stay there, with all that is below them.</param>
    public static void SetLayerForObject(SceneObject top, int layer, int skipLayer, bool includeChildren)
    {
        if (top.Get<IgnoreLayerSetter>() != null)
            return;
        top.Layer = layer;
        if (!includeChildren)
            return;
        foreach (var child in top.Children)
            if (child.Layer != skipLayer)
                SetLayerForObject(child, layer, skipLayer, true);
    }
}

/// <summary>Its object keeps its layer, with all that is below it.</summary>
public sealed class IgnoreLayerSetter : Component;
