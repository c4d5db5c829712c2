using Vantorel.Engine;

namespace Vorrak;

/// <summary>Says how many cards of a rarity are certain to be in a crate.</summary>
public sealed class UIArenaPackAtLeastItem : Component
{
    public WzText XCounter = null!, RarityCounter = null!;
    public Image CardImage = null!;

    public void Setup(int count, RarityType rarity)
    {
        XCounter.text = L10N.Format(GlobalConstants.DialogStrings.XCountFormat, [L10N.ToDigitNumber(count)]);
        RarityCounter.text = L10N.GetLocalizedEnumTypeValueRarityType(rarity);
        CardImage.Sprite = Sprite.Named(GlobalConstants.FormPackInfoConstants.GetCardIconSetIdByRarity(rarity));
    }
}
