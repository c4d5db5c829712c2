using Vorrak;

namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class FormPackInfoConstants
    {
        /// <summary>Players above this level have seen rare guests before.</summary>
        public const int MaxLevelToShowEpicCardDiscoveredAnimation = 5;

        /// <summary>The picture of several cards of one rarity.</summary>
        public static string GetCardIconSetIdByRarity(RarityType rarity) => $"ui_icon_cards_{Metal(rarity)}";
    }
}
