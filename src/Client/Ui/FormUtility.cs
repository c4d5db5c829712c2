using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Small operations that every screen uses.</summary>
public static class FormUtility
{
    // The layout is made for 640 x 960 units. Taller screens keep the width and wider ones the height.

    public static Vector2 GetNormalizedScreenSize() => Canvas.LayoutSize(Window.Width, Window.Height);

    public static Vector2 GetNormalizedSafeArea() => Canvas.LayoutSize(Window.SafeArea.Z, Window.SafeArea.W);

    /// <summary>How many pixels a length of the layout takes.</summary>
    public static float ConvertGuiResolutionToRealResolution(float in_guiResolution) => in_guiResolution * Window.Height / GetNormalizedScreenSize().Y;

    // Scene objects

    public static void SetLayer(int layer, SceneObject top)
    {
        top.Layer = layer;
        foreach (var child in top.Children)
            SetLayer(layer, child);
    }

    /// <summary>The object's component of that class; it gets one when it has none.</summary>
    public static T AddComponent<T>(SceneObject to) where T : Component, new() => to.Get<T>() ?? to.Add<T>();

    /// <summary>Lets the pointer through everything here and below.</summary>
    public static void SwitchOffRaycastTarget(SceneObject? top)
    {
        var graphics = new List<Graphic>();
        top?.GetAllBelow(graphics, inactiveToo: true);
        foreach (var graphic in graphics)
            graphic.PointerTarget = false;
    }
}
