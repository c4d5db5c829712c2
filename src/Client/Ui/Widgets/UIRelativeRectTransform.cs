using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Follows the place and the size of another rectangle, some units larger or smaller.</summary>
public sealed class UIRelativeRectTransform : Component
{
    public UIRect? targetRect;
    public float widthOffset;
    public float heightOffset;

    protected override void OnLateFrame()
    {
        if (targetRect == null)
            return;
        var own = Object.Get<UIRect>()!;
        (own.AnchoredPosition, own.SizeDelta) = (targetRect.AnchoredPosition, targetRect.SizeDelta + new Vector2(widthOffset, heightOffset));
    }
}
