/*
 * Sets the layer on one object and, if asked, calls itself for each child down the whole tree.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts whole objects onto a layer.</summary>
public static class ObjectLayer
{
    public static void SetLayerForObject(SceneObject top, int layer, bool includeChilds)
    {
        top.Layer = layer;
        if (!includeChilds)
            return;
        foreach (var child in top.Children)
            SetLayerForObject(child, layer, true);
    }
}
