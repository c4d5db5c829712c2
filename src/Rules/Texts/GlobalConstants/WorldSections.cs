/*
 * Gives the world's sections and the crate places one spelling each, so that code can refer to
 * them by constant instead of repeating the text. The section names have to match the server's
 * letter for letter. The crate ids are a separate group, and the list at the end gathers four of
 * them in order.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The sections of a player's world, as the server names them, and the places of crates.</summary>
    public static class WorldSections
    {
        public const string Map = "map";
        public const string Army = "army";
        public const string SquadArmy = "squad_army";
        public const string SquadArmySw = "squad_army_sw";
        public const string User = "user";
        public const string Quests = "quests";
        public const string Pve = "pve";
        public const string Tokens = "tokens";
        public const string FactoryUnits = "factory_units";
        public const string Reinforce = "reinforce";
        public const string Buffs = "buffs";
        public const string BuffsBoosts = "buffs_boosts";
        public const string Heroes = "heroes";
        public const string Online = "online";
        public const string MapSquadWar = "map_sw";
        public const string Resources = "resources";
        public const string Limits = "limits";
        public const string Stats = "stats";
        public const string VorrakTechs = "vx_techs";
        public const string VorrakDecks = "vx_decks";
        public const string VorrakPacks = "vx_packs";
        public const string VorrakTechsShop = "vx_tech_shop";
        public const string VorrakPacksShop = "vx_pack_shop";
        /// <summary>
        /// From here on the Vorrak names carry no "vx_" in front, so a section's name cannot be
        /// built from a common prefix.
        /// </summary>
        public const string VorrakSpecialOffers = "special_offers";
        public const string VorrakNewCardsOffers = "new_card_offers";
        /// <summary>
        /// Singular, unlike the two offer sections before it.
        /// </summary>
        public const string VorrakEpicCardsOffers = "epic_card_offer";
        public const string BattleAchievements = "battle_achievements";

        /// <summary>
        /// The first four ids make up HarvesterPacksIds in this order, so index 0 there is "1st"
        /// and index 3 is "4th".
        /// </summary>
        public const string FirstPackId = "1st";
        public const string SecondPackId = "2nd";
        public const string ThirdPackId = "3rd";
        public const string FourthPackId = "4th";
        /// <summary>
        /// This id and the next are not in HarvesterPacksIds; a loop over that list does not reach
        /// them.
        /// </summary>
        public const string FreePackId = "free";
        public const string StarsPackId = "stars";

        /// <summary>The places where crates that were won wait.</summary>
        public static readonly IReadOnlyList<string> HarvesterPacksIds = [FirstPackId, SecondPackId, ThirdPackId, FourthPackId];
    }
}
