/*
 * Passes a click on to the subscribers of callback, with the entry itself as argument, and sets
 * the entry's look by swapping sprites. UIPopupMenuContentWidget subscribes the callback, then
 * lets its setup choose text and colour.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>One entry of a popup menu.</summary>
public sealed class UIPopupMenuButton : Component
{
    public Vorrak.UISelectableItem Button = null!;

    /// <summary>A second, smaller text.</summary>
    public WzText? Caption;

    public Sprite? Blue;
    public Sprite? Green;
    public Sprite? Red;
    public Sprite? Orange;
    public Sprite? Grayscale;

    /// <summary>What a click does.</summary>
    public News<UIPopupMenuButton> callback { get; } = new();

    /// <summary>Free for screens.</summary>
    public string? context;

    public void OnButtonClick() => callback.Tell(this);

    [Given] public void SetBlue() => Show(Blue);
    public void SetGreen() => Show(Green);
    public void SetRed() => Show(Red);
    public void SetOrange() => Show(Orange);
    public void SetGrayscale() => Show(Grayscale);

    void Show(Sprite? look)
    {
        // Graphics that are no Image keep their look; a null sprite is assigned like any other.
        foreach (var graphic in Button.TargetGraphic)
            if (graphic is Image image)
                image.Sprite = look;
    }
}
