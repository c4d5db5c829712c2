using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

public static class RectTransformExtensions
{
    /// <summary>Lets the rectangle turn and grow about another point, and leaves it where it is. It must not be turned.</summary>
    public static void SetPivot(this UIRect? rectTransform, Vector2 pivot)
    {
        if (rectTransform == null)
            return;
        var scale = rectTransform.Object.LocalScale;
        var shift = (rectTransform.Pivot - pivot) * rectTransform.Size * new Vector2(scale.X, scale.Y);
        rectTransform.Pivot = pivot;
        rectTransform.AnchoredPosition -= shift;
    }

    /// <summary>Where its middle is seen, in pixels of the window.</summary>
    public static Vector2 MiddleOnScreen(this UIRect rectTransform)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.Corners(corners);
        var middle = rectTransform.Object.GetAbove<Canvas>()!.EventCamera!.ToScreen((corners[0] + corners[2]) / 2);
        return new Vector2(middle.X, middle.Y);
    }

    /// <summary>Where a camera sees a place of the world, counted from the middle of the canvas.</summary>
    [Given]
    public static Vector2 WorldToCanvas(this Canvas canvas, Vector3 world_position, Camera camera)
    {
        var seen = camera.ToViewport(world_position);
        return (new Vector2(seen.X, seen.Y) - new Vector2(0.5f)) * canvas.Object.Get<UIRect>()!.Size;
    }

    /// <summary>Lays the edges at these distances inside of the anchors.</summary>
    public static void SetOffsets(this UIRect rectTransform, float left, float top, float right, float bottom) =>
        (rectTransform.OffsetMin, rectTransform.OffsetMax) = (new Vector2(left, bottom), new Vector2(-right, -top));

    public static void SetTopBottomOffsets(this UIRect rectTransform, float top, float bottom) =>
        (rectTransform.OffsetMin, rectTransform.OffsetMax) = (rectTransform.OffsetMin with { Y = bottom }, rectTransform.OffsetMax with { Y = -top });
}
