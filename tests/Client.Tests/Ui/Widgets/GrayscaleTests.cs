/*
 * Greys images and a button through UIExtentions and checks the material, the label colour and the
 * use that they are left with.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class GrayscaleTests : WidgetTest
{
    [Fact]
    public void One_return_of_the_colours_is_enough()
    {
        var image = new SceneObject("Image", Page).Add<Image>();
        var own = image.Material = new Material(Shaders.Find("Interface")) { Name = "own" };
        UIExtentions.SetGrayScale(image, true);
        // Greying twice must not stack: the name gets one suffix, and a single return brings back
        // the very same material object.
        UIExtentions.SetGrayScale(image, true);
        Assert.Equal("own_(Grayscale)", image.Material.Name);
        UIExtentions.SetGrayScale(image, false);
        Assert.Same(own, image.Material);
    }

    [Fact]
    public void Only_images_themselves_are_greyed_unless_any_image_is_meant()
    {
        // SetGrayScale passes over a class derived from Image, while SetImageGrayScale takes it as
        // well.
        var special = new SceneObject("Special", Page).Add<SpecialImage>();
        UIExtentions.SetGrayScale(special, true);
        Assert.Null(special.Material);
        UIExtentions.SetImageGrayScale(special, true);
        Assert.NotNull(special.Material);
    }

    [Fact]
    public void A_greyed_button_is_grey_in_all_its_parts()
    {
        var button = Find<WZ_Btn>("Button");
        // With this set, greying the button also takes its use away, as the last line checks.
        button.ControlInteractableByGrayscale = true;
        UIExtentions.SetGrayScale(button, true);
        Assert.NotNull(button.BorderImg!.Material);
        Assert.Equal(Resources.Load<WzTextSettings>(nameof(WzTextSettings))!.grayscaleColor, button.WzTextProp!.Label.Color);
        Assert.False(button.Interactable);
    }

    sealed class SpecialImage : Image;
}
