/*
 * Writes one name and value into a row; an int goes through the digit format, and any other value
 * is written as its plain text.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>One of a player's figures, with its sign.</summary>
public sealed class UIProfileProperty : UIScrollItem<ProfilePropertyData>
{
    public WzText PropertyName = null!, PropertyValue = null!;
    public Image? Icon;

    protected override void Show(ProfilePropertyData data)
    {
        (PropertyName.text, PropertyValue.text) = (data.PropertyName, data.PropertyValue is int number ? L10N.ToDigitNumber(number) : $"{data.PropertyValue}");
        // An empty name leaves the sprite that was there.
        if (data.Icon != "")
            Icon?.Sprite = Sprite.Named(data.Icon);
    }
}
