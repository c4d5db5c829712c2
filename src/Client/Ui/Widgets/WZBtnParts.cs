/*
 * Brings the child objects of a button in line with its style. Parts are looked up by reference or
 * name before one is made, so a template's own parts are taken over. Only the MultiLayer type gets
 * an animator, tile, label and border, which are then put into the style's order; other types just
 * lose their border reference. The pointer margin follows the button's own offset and is settled
 * for every type.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Makes the parts of a button after its style, and removes those that the style does not want. A template may have them already, and may lay the label
/// deeper: then it says which one it is.
/// </summary>
static class WZBtnParts
{
    public static void Validate(WZ_Btn button, WZBtnStyle style)
    {
        if (style.BtnType == WZBtnStyle.BtnTypeENUM.MultiLayer)
        {
            ValidateAnimator(button, style);
            ValidateBack(button.Object, style);
            ValidateText(button, style);
            ValidateBorder(button, style);
            // Each part goes to the end in turn, so the last in LayerOrder ends uppermost: Tile,
            // Border, Text leaves Text on top. Content has no part and is passed over. A label
            // that lies deeper is left alone, as its index counts among other siblings.
            foreach (var layer in style.LayerOrder)
                if (PartOf(layer, button) is { } part && part.Parent == button.Object)
                    part.SiblingIndex = int.MaxValue;
        }
        else
            button.BorderImg = null;
        ValidateMargin(button);
    }

    static void ValidateAnimator(WZ_Btn button, WZBtnStyle style)
    {
        var animator = button.Animator ??= FormUtility.AddComponent<Animator>(button.Object);
        animator.Unscaled = true;
        // A style without a controller leaves the template's graph in place.
        if (style.OverrideController != null && animator.Graph != style.OverrideController)
            animator.Graph = style.OverrideController;
    }

    static void ValidateBack(SceneObject button, WZBtnStyle style)
    {
        var back = button.Child(WZBtnStyle.PART_BACKGROUND_MASK_NAME);
        if (!style.UseTileBack)
        {
            if (back == null)
                return;
            Device.Write(LogKind.Warning, "Destroy Mask and Tile");
            back.Destroy();
            return;
        }
        back ??= Create(button, WZBtnStyle.PART_BACKGROUND_MASK_NAME);
        var tile = back.Child(WZBtnStyle.PART_BACKGROUND_TILE_NAME);
        if (tile == null)
        {
            // The inset is applied only to a new tile; one from the template keeps its rectangle,
            // while its picture and colour are set again below.
            var inset = style.TileTransformRectOffset;
            tile = Create(back, WZBtnStyle.PART_BACKGROUND_TILE_NAME);
            tile.Get<UIRect>()!.SetOffsets(inset.Left, inset.Top, inset.Right, inset.Bottom);
        }
        ValidateImage(tile, style.TileSprite, ImageType.Tiled, style.NormalState.MainColor);
    }

    static void ValidateText(WZ_Btn button, WZBtnStyle style)
    {
        // Must be read before WzTextProp is cleared: a label that lies deeper is found only
        // through that reference.
        var text = TextOf(button);
        if (!style.UseTextField)
        {
            button.WzTextProp = null;
            if (text == null)
                return;
            Device.Write(LogKind.Warning, "Destroy Text");
            text.Destroy();
            return;
        }
        text ??= Create(button.Object, WZBtnStyle.PART_TEXT_NAME);
        if (text.Get<WzText>() is not { } label)
        {
            label = text.Add<WzText>();
            // Only a newly added label is centred; an existing one keeps its alignment.
            label.alignment = TextAnchor.MiddleCenter;
        }
        button.WzTextProp = label;
    }

    static void ValidateBorder(WZ_Btn button, WZBtnStyle style)
    {
        var border = button.Object.Child(WZBtnStyle.PART_BORDER_NAME) ?? Create(button.Object, WZBtnStyle.PART_BORDER_NAME);
        button.BorderImg = ValidateImage(border, style.NormalState.MainSprite, style.StretchedBtn ? ImageType.Sliced : ImageType.Simple,
            style.NormalState.BorderColor);
    }

    /// <summary>Fingers hit a margin around the button, too.</summary>
    static void ValidateMargin(WZ_Btn button)
    {
        var margin = button.Object.Child(WZBtnStyle.PART_OFFSET_COLLIDER_NAME);
        var offset = button.BtnColliderOffset;
        // One positive side is enough for a margin: (10, 0) reaches 10 units past the left and
        // right edges and none past top and bottom.
        if (offset.X <= 0 && offset.Y <= 0)
        {
            margin?.Destroy();
            return;
        }
        if (margin == null)
        {
            margin = Create(button.Object, WZBtnStyle.PART_OFFSET_COLLIDER_NAME);
            margin.Add<Wz_BtnExpander>();
        }
        margin.Get<UIRect>()!.SetOffsets(-offset.X, -offset.Y, -offset.X, -offset.Y);
    }

    static SceneObject? PartOf(WZBtnStyle.BtnLayerPartENUM layer, WZ_Btn button) => layer switch
    {
        WZBtnStyle.BtnLayerPartENUM.Tile => button.Object.Child(WZBtnStyle.PART_BACKGROUND_MASK_NAME),
        WZBtnStyle.BtnLayerPartENUM.Border => button.Object.Child(WZBtnStyle.PART_BORDER_NAME),
        WZBtnStyle.BtnLayerPartENUM.Text => TextOf(button),
        _ => null,
    };

    static SceneObject? TextOf(WZ_Btn button) => button.WzTextProp.OrNull()?.Object ?? button.Object.Child(WZBtnStyle.PART_TEXT_NAME);

    static Image ValidateImage(SceneObject part, Sprite? sprite, ImageType type, Vector4 color)
    {
        var image = FormUtility.AddComponent<Image>(part);
        (image.Sprite, image.Type, image.Color, image.PointerTarget) = (sprite, type, color, false);
        return image;
    }

    /// <summary>As large as what it lies in.</summary>
    static SceneObject Create(SceneObject parent, string name)
    {
        var part = new SceneObject(name, parent) { Layer = parent.Layer };
        // With anchors in opposite corners, SizeDelta is the difference from the parent's size, so
        // zero keeps the part equal to it when the button is resized.
        var rect = part.Add<UIRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return part;
    }
}
