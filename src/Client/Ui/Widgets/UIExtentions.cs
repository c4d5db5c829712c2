using Vantorel.Engine;

namespace Vantorel;

/// <summary>Greys out what the player cannot use yet, and gives it its colours back.</summary>
public static class UIExtentions
{
    const string GRAYSCALE_MATERIAL_POSTFIX = "_(Grayscale)";
    const string GRAYSCALE_SOURCE_MATERIAL_ASSET_NAME = "Other/UIGrayscaleSourceMaterialHolder";

    /// <summary>Works on labels, buttons and pictures of exactly these classes, and on nothing else.</summary>
    public static void SetGrayScale(Component? widget, bool isGray)
    {
        switch (widget)
        {
            case WzText text:
                text.GrayScale = isGray;
                break;
            case WZ_Btn button:
                foreach (var image in Below<Image>(button))
                    SetRawImageGrayScale(image, isGray);
                foreach (var label in Below<WzText>(button))
                    label.GrayScale = isGray;
                if (button.ControlInteractableByGrayscale && Feature.GoogleFeaturing)
                    button.Interactable = !isGray;
                break;
            case Button button when button.GetType() == typeof(Button):
                SetRawImageGrayScale(button.Target ?? button.Object.Get<Graphic>(), isGray);
                foreach (var label in Below<WzText>(button))
                    label.GrayScale = isGray;
                break;
            case Graphic picture when picture.GetType() == typeof(Image) || picture.GetType() == typeof(RawImage):
                SetRawImageGrayScale(picture, isGray);
                break;
        }
    }

    /// <summary>The same for images of any class.</summary>
    public static void SetImageGrayScale(Component? widget, bool isGray) => SetRawImageGrayScale(widget as Image, isGray);

    public static void SetRawImageGrayScale(Graphic? graphic, bool isGray)
    {
        // Many screens say so each frame.
        var holder = graphic?.Object.Get<UIMaterialHolder>();
        if (graphic == null || isGray == (holder != null))
            return;
        if (isGray)
        {
            if (Resources.Load<UIGrayscaleSourceMaterialHolder>(GRAYSCALE_SOURCE_MATERIAL_ASSET_NAME) is not { SourceMaterial: var gray })
                return;
            graphic.Object.Add<UIMaterialHolder>().HolderMaterial = graphic.Material;
            // What is drawn plainly shares one material, so that a greyed screen is still drawn at once.
            graphic.Material = graphic.Material == null ? gray : new Material(gray) { Name = graphic.Material.Name + GRAYSCALE_MATERIAL_POSTFIX };
        }
        else
        {
            graphic.Material = holder!.HolderMaterial;
            holder.Destroy();
        }
    }

    /// <summary>The widget and its object still exist.</summary>
    public static bool IsAlive(UIBase? widget) => widget.Alive() && widget.Object.Alive();

    static List<T> Below<T>(Component widget) where T : Component
    {
        var found = new List<T>();
        widget.Object.GetAllBelow(found, inactiveToo: true);
        return found;
    }
}

/// <summary>Names the material in which everything looks grey.</summary>
public sealed class UIGrayscaleSourceMaterialHolder : Thing
{
    public Material SourceMaterial = null!;
}

/// <summary>Remembers how a picture was drawn before it was greyed.</summary>
public sealed class UIMaterialHolder : Component
{
    public Material? HolderMaterial { get; set; }
}
