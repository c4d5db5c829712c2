using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Where a rectangle hangs in the one above it, and how large it is there.</summary>
public readonly record struct RectPlace(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Size, Vector2 Position)
{
    public static RectPlace Of(UIRect rect) => new(rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition);

    /// <summary>A place without a size leaves the rectangle its own.</summary>
    public void Give(UIRect rect)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.AnchoredPosition) = (AnchorMin, AnchorMax, Pivot, Position);
        if (Size != Vector2.Zero)
            rect.SizeDelta = Size;
    }
}
