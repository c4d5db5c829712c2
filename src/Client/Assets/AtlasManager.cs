using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts icons into images by their names.</summary>
public sealed class AtlasManager : MonoSingleton<AtlasManager>
{
    /// <summary>Drawings, pictures and icons of that name, in this order.</summary>
    public Sprite? FindSprite(string name) => name == "" ? null : Sprite.Named(name);

    /// <summary>Shows the icon; false, and nothing changed, when there is none of that name.</summary>
    /// <param name="resizeTargetByNativeSize">Gives the image the size at which the icon was drawn.</param>
    /// <param name="applyCustomPivot">Lets the image turn and grow about the icon's own pivot, wherever its pivot was.</param>
    public bool SetupImage(string image_id, Image? target, bool resizeTargetByNativeSize = false, bool applyCustomPivot = false)
    {
        if (target == null || FindSprite(image_id) is not { } sprite)
            return false;
        target.Sprite = sprite;
        if (resizeTargetByNativeSize)
            target.SetNativeSize();
        if (applyCustomPivot)
            target.Rect.Pivot = sprite.Pivot;
        return true;
    }
}
