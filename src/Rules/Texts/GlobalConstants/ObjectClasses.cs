/*
 * Names the classes that items of the configuration carry, so that code can ask for a class
 * without repeating its string. An item can have several at once, so finding one of them does not
 * rule out another. The values have to match the configuration exactly, and several are shortened
 * there in ways that the constants' names are not.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>What an item of the configuration can be; an item names one or more of these as its classes.</summary>
    public static class ObjectClasses
    {
        public const string Collector = "collector";
        public const string Storage = "storage";
        /// <summary>
        /// Not to be mixed up with Upgrade or UpgShip below, which are classes of their own.
        /// </summary>
        public const string Upgradeable = "upgradeable";
        public const string Buildable = "buildable";
        public const string CommandCenter = "command_center";
        public const string Rotatable = "rotatable";
        public const string Rotatable4 = "rotatable_4";
        /// <summary>
        /// Compare whole names, not parts of them: "factory" is also found in "new_factory" and
        /// "factory_upg", just as "ship" is in "broken_ship".
        /// </summary>
        public const string Factory = "factory";
        public const string NewFactory = "new_factory";
        public const string UnitsLab = "units_lab";
        public const string Aurora = "aurora";
        public const string Ship = "ship";
        public const string BrokenShip = "broken_ship";
        public const string MilitaryBase = "military_base";
        /// <summary>
        /// The configuration shortens the word to "mil" here and in the next one, but not in
        /// "military_base".
        /// </summary>
        public const string BrokenMilitaryBase = "broken_mil_base";
        public const string RepairedMilitaryBase = "repaired_mil_base";
        public const string Wall = "wall";
        public const string Bomb = "bomb";
        public const string BombNew = "bomb_new";
        public const string Upgrade = "upgrade";
        public const string UpgShip = "upg_ship";
        /// <summary>
        /// Spelled "dron_bay" in the data, while the matching id is ObjectsClassIds.DroneBay.
        /// </summary>
        public const string DronBay = "dron_bay";
        public const string Laboratory = "laboratory";
        public const string Obstacle = "obstacle";
        public const string Decor = "decor";
        public const string Factory_Upgradeable = "factory_upg";
        public const string Pirates = "pirates";
        public const string ResearchCenter = "research_center";
        public const string Statue = "statue";
        public const string TechLab = "tech_lab";
        public const string Heroplace = "heroplace";
        public const string Squad = "squad";
        public const string Asteroid = "asteroid";
        public const string ResourceAsteroid = "res_asteroid";
        public const string PlayerAsteroid = "player_asteroid";
        public const string SpaceportStorage = "spaceport_storage";
        public const string Healer = "healer";
        /// <summary>
        /// Three separate classes: "perks" does not cover "hero_perks" or "special_perks", so a
        /// check for perks of any sort has to name them all.
        /// </summary>
        public const string Perks = "perks";
        public const string HeroPerks = "hero_perks";
        public const string SpecialPerks = "special_perks";
        public const string Hero = "hero";
        public const string Units = "units";
        public const string LabUnit = "lab_unit";
        public const string AuroraPerk = "aurora_perk";
        public const string Mine = "mine";
        public const string Bombshell = "bombshell";
        public const string RocketCharge = "rocket_charge";
        public const string BallisticMissile = "ballistic_missile";
        public const string ElectronicWarfare = "electronic_warfare";
    }
}
