/*
 * Turns a card's rarity into ids of pictures and into colours for its frame, its level and its
 * hero glow. Ids of frames and level backs are put together from a prefix and the word that Metal
 * returns, so they must match the names of the pictures letter by letter. Colours come from
 * switches of their own. FormPackInfoConstants calls Metal too, so renaming a metal changes ids in
 * both classes. A rarity without a case is treated as common throughout.
 */
using System.Numerics;
using Vorrak;

namespace Vantorel;

public static partial class GlobalConstants
{
    // Cards of one rarity share a metal: their frames, badges and glows are named by it.
    static string Metal(RarityType rarity) => rarity switch
    {
        RarityType.Rare => "silver",
        RarityType.Epic => "gold",
        RarityType.Legendary => "platinum",
        _ => "bronze",
    };

    public static partial class FormCardInfoConstants
    {
        public const string EmptyBlueImageBackId = "ui_brd_card_back_full_blue";
        public const string EmptyBlueImageSlicedBackId = "ui_brd_card_back_blue";
        public const string HeroBorderGlowId = "ui_hero_brd_glow";
        /// <summary>
        /// The same id that GetBorderIdByRarity builds for a rare card with deploy set and heroCard
        /// not set.
        /// </summary>
        public const string HeroBorderGlowPlatinumId = "ui_icon_border_deploy_silver";

        public static readonly Vector4 ColorRarityCommonLevelBack = new(.859f, .83f, .83f, .28f);
        public static readonly Vector4 ColorRarityRareLevelBack = new(.19f, .48f, .176f, .37f);
        public static readonly Vector4 ColorRarityEpicLevelBack = new(.41f, .67f, .66f, .43f);
        public static readonly Vector4 ColorRarityLegendaryLevelBack = new(.81f, .36f, .33f, .43f);
        public static readonly Vector4 ColorUpgradeLevelBack = new(.99f, .49f, 0, .92f);
        public static readonly Vector4 LevelMaxedProgressColor = new(1, .46f, .46f, 1);
        /// <summary>
        /// Parts run from 0 to 1, not to 255: .99215686f is 253 / 255.
        /// </summary>
        public static readonly Vector4 HeroBorderGlowBronzeColor = new(.99215686f, .9490196f, .60784316f, 1);
        public static readonly Vector4 HeroBorderGlowSilverColor = new(.7019608f, .92156863f, 1, 1);
        public static readonly Vector4 HeroBorderGlowGoldColor = new(1, .78039217f, 0, 1);
        public static readonly Vector4 HeroBorderGlowPlatinumColor = new(.4509804f, .93333334f, .96862745f, 1);

        /// <summary>The frame of a card.</summary>
        /// <param name="deploy">The one in the hand during a battle.</param>
        /// <param name="heroCard">The card is a part of the Captain.</param>
        public static string GetBorderIdByRarity(RarityType rarity, bool deploy, bool heroCard) =>
            $"{(deploy ? "ui_icon_border_deploy_" : "ui_icon_card_border_")}{Metal(rarity)}{(heroCard ? "_hero" : "")}";

        /// <summary>What lies behind a card's level.</summary>
        public static string GetLevelBackIdByRarity(RarityType rarity) => $"ui_icon_progress_back_{Metal(rarity)}";

        public static Vector4 GetColorByRarity(RarityType rarity) => rarity switch
        {
            RarityType.Rare => ColorRarityRareLevelBack,
            RarityType.Epic => ColorRarityEpicLevelBack,
            RarityType.Legendary => ColorRarityLegendaryLevelBack,
            _ => ColorRarityCommonLevelBack,
        };

        /// <summary>
        /// Legendary cards have a glow picture of their own. The other rarities share one and
        /// differ just by GetHeroGlowColorByRarity, so take picture and colour for the same rarity.
        /// </summary>
        public static string GetHeroGlowIdByRarity(RarityType rarity) => rarity == RarityType.Legendary ? HeroBorderGlowPlatinumId : HeroBorderGlowId;

        public static Vector4 GetHeroGlowColorByRarity(RarityType rarity) => rarity switch
        {
            RarityType.Rare => HeroBorderGlowSilverColor,
            RarityType.Epic => HeroBorderGlowGoldColor,
            RarityType.Legendary => HeroBorderGlowPlatinumColor,
            _ => HeroBorderGlowBronzeColor,
        };
    }
}
