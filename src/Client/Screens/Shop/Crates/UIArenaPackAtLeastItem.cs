using Vantorel.Engine;

namespace Vorrak;

/// <summary>Says how many cards of a rarity are certain to be in a crate.</summary>
public sealed class UIArenaPackAtLeastItem : Component
{
    public WzText XCounter = null!, RarityCounter = null!;
    public Image CardImage = null!;

    /// <summary>Such as "2 rare", which fits cards and the Captain's parts.</summary>
    public static string Describe(int count, RarityType rarity) => L10N.GetPluralized(TextOf(rarity), $"{count}");

    public void Setup(int count, RarityType rarity)
    {
        XCounter.text = L10N.ToDigitNumber(count);
        RarityCounter.text = L10N.GetPluralizedWithoutDigitalValue(TextOf(rarity), $"{count}");
        CardImage.Sprite = Sprite.Named(GlobalConstants.FormPackInfoConstants.GetCardIconSetIdByRarity(rarity));
    }

    static string TextOf(RarityType rarity) => L10N.GetLocalizedL10NInfo($"count_{rarity}".ToLowerInvariant());
}
