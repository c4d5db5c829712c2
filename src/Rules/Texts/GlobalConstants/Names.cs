/*
 * Holds the fixed strings that have to agree with something outside the code: keys of texts, ids
 * of pictures, names of templates and shaders, words of server messages and names of files.
 * Nothing is computed here beyond joining constants; callers add a code to a prefix or fill in a
 * format. A changed value still compiles but no longer matches its counterpart, so change both
 * sides together.
 */
namespace Vantorel;

/// <summary>Names, numbers and texts in the words of stored worlds, scripts and servers.</summary>
[Given]
public static partial class GlobalConstants
{
    // What stands before a code in the key of its text.
    public const string CardNameLocalizationPrefix = "name_";
    public const string ArenaNameLocalizationPrefix = "arena_name_";
    public const string PackNameLocalizationPrefix = "base_pack_name_";
    public const string ItemsNamesLocalizationPrefix = "shop_item_";
    /// <summary>
    /// This begins with ItemsNamesLocalizationPrefix as well, so code that tells keys apart by
    /// their start has to test for the short one first.
    /// </summary>
    public const string ItemsShotNamesLocalizationPrefix = "shop_item_short_";
    public const string SpecialOfferItemPrefix = "special_offer_item_";
    public const string SpecialOfferTypePrefix = "special_offer_type_";
    /// <summary>
    /// Unlike the prefixes above, this is a format: the code goes in with string.Format, not by
    /// joining.
    /// </summary>
    public const string EpicCardOfferNamePrefixFormat = "epic_card_offer_name_{0}";

    // Pictures.
    public const string CardsItemsFallbackIconId = "ui_skull";
    public const string PackImageIdPrefix = "ui_pack_info_";
    public const string RedminRewardIconId = "ui_shop_redmins_2";
    /// <summary>
    /// Follows the shop's picture; give it a string of its own if the two should ever differ.
    /// </summary>
    public const string BattleResultRewardRedminsIconId = RedminRewardIconId;
    public const string MineralsRewardIconId = "ui_shop_minerals_2";
    public const string BattleResultRewardMineralsIconId = MineralsRewardIconId;
    public const string ShopItemIconSaleTypeFB = "fb_sale_sml";
    public const string ShopItemIconSaleTypeHallowen = "icon_shop_sale_helloween";

    // Templates, layers and shaders.
    public const string flyby_prefab_path = "flyby";
    public const string DefaultRenderer3DAvatarId = "jane";
    public const string BADGE_RTT_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BadgeRTTCamera";
    public const string BASE_EDITOR_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BaseSnapshotCamera";
    public const string SHIP_SELECT_PREFAB_NAME = "SelectHiglightEffectHelper";
    public const string GHOST_SUFIX = ".ghost";
    public const string MainBubblesLayer = "MainBubbles";
    /// <summary>
    /// The part in brackets belongs to the shader's name, and a lookup by name needs it whole.
    /// </summary>
    public const string HIGLIGHT_SHADER_NAME = "WZRT/UnlitMainColored(s+4)";
    public const string TARGET_HIGLIGHT_SHADER_NAME = "WZRT/Unlit/UnlitMain(s+4)";

    // What server and program call things between them.
    public const string GAME_NAME_SMALL = "arena";
    public const string SaleTypeFB = "fb";
    public const string VISITING_FAKE_UID = "__VISIT_UID__";
    public const string DEFAULT_ASSET_VERSION = "1";
    public const string SELECT_REPAIR_PLATE_VERSION = "1";
    /// <summary>
    /// Errors are told apart by these words, not by a numeric status.
    /// </summary>
    public const string Error503FromWWWHeaders = "503_error_from_www_headers";
    public const string Error500FromWrapperTimeout = "500_error_from_client_timeout";
    public const string ResponseDecriptionError = "Response decription error!";
    public const string PopupTypeCustom = "custom";
    public const string PopupTypeInfo = "info";
    public const string PopupTypeHouston = "houston";
    public const string PopupTypeWarning = "warning";
    public const string LocalizedPopupKey = "localized";

    /// <summary>What a server's notice does when it is clicked.</summary>
    public static class PopupActions
    {
        public const string Restart = "restart";
        public const string OpenUri = "url";
    }

    /// <summary>How a price is worked out from another.</summary>
    public static class MathOperations
    {
        public const string Divide = "divide";
        public const string Multiply = "multiply";
    }

    public static class ConfigsNames
    {
        public const string MainConfig = "config";
    }

    /// <summary>Files in the player's folder; {0} is a digest of the player's identifier.</summary>
    public static class FilesPaths
    {
        public const string GeneralPostfix = "v4";
        /// <summary>
        /// Comes out as "/cached_config_v4.json". A new GeneralPostfix makes the program look for
        /// another file, so the old cache is no longer read. The slash in front means the folder
        /// must be joined by plain concatenation: Path.Combine would take this for a full path and
        /// drop the folder.
        /// </summary>
        public const string Config = $"/cached_config_{GeneralPostfix}.json";
        /// <summary>
        /// The v3 is written out here, so a change of GeneralPostfix leaves this name as it is.
        /// </summary>
        public const string ActionsFormat = "/actions_v3.{0}.json";
        public const string BattleFormat = "/battle.{0}.json";
    }
}
