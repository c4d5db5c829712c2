/*
 * Numbers the kinds of things on an island and lists those that are counted. The constants serve
 * to compare an item's class id, while IdsList gives code a set to go through. The list is kept by
 * hand: a new constant is not counted until it is added there too. Its order is its own and does
 * not follow the numbers, so don't search it as if it were sorted.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The kinds of things that stand on an island, by the class id of their items.</summary>
    public static class ObjectsClassIds
    {
        /// <summary>
        /// This is the class, 40100; GlobalConstants.CommandCenterCode, 40101, is an item.
        /// </summary>
        public const int CommandCenter = 40100;
        public const int Squad = 45200;
        public const int AtlasHero = 46200;
        public const int VeteranHero = 46300;
        public const int CriusHero = 46400;
        /// <summary>
        /// Left out of IdsList, as are BrokenMilitaryBase and BrokenShip, so broken things are not
        /// counted.
        /// </summary>
        public const int BrokenSquad = 45100;
        public const int UraniumReactor = 30100;
        public const int UraniumCollector = 30200;
        public const int MineralExtractor = 30300;
        public const int MineralStorage = 30400;
        public const int GoldOreExtractor = 30500;
        public const int GoldOreStorage = 30600;
        public const int UraniumSpaceportStorage = 31200;
        public const int MineralSpaceportStorage = 31300;
        public const int GoldOreSpaceportStorage = 31400;
        public const int Wall = 20100;
        /// <summary>
        /// Not in IdsList either, although Factory and Laboratory are.
        /// </summary>
        public const int MilitaryBase = 60100;
        public const int BrokenMilitaryBase = 60200;
        public const int Factory = 50100;
        public const int UnitsLab = 50200;
        /// <summary>
        /// Has a number apart from Factory and is not in IdsList, so counting factories does not
        /// include it.
        /// </summary>
        public const int FactoryResearchCenter = 51100;
        public const int Laboratory = 70100;
        public const int DroneBay = 80100;
        public const int Ship = 90100;
        public const int BrokenShip = 90200;
        public const int Aurora = 90300;
        /// <summary>
        /// From here to DefDevastator the ids rise by 100, from 10100 to 11000. A test for that
        /// range misses Bouncer, 19100, and PhaserCannon, 21000, and a range widened to reach them
        /// would take in Mine, 12100, up to TrapWithUnits, 18100.
        /// </summary>
        public const int Cannon = 10100;
        public const int LaserTower = 10200;
        public const int GatlingTower = 10300;
        public const int MissileTurret = 10400;
        public const int SiegeCannon = 10500;
        public const int SentryCannon = 10600;
        public const int Prismatic = 10700;
        public const int IonCannon = 10800;
        public const int AirDisruptor = 10900;
        public const int DefDevastator = 11000;
        public const int Mine = 12100;
        public const int Bombshell = 13100;
        public const int RocketCharge = 14100;
        public const int BallisticMissile = 15100;
        public const int ElectronicWarfare = 16100;
        public const int HalloweenBomb = 17100;
        public const int TrapWithUnits = 18100;
        public const int Bouncer = 19100;
        public const int PhaserCannon = 21000;
        /// <summary>
        /// Statues and flags from here to RussiaFlag differ in the last digits, not by hundreds.
        /// Rounding an id down to a hundred would turn the twelve flags, 95201 to 95212, into one
        /// 95200.
        /// </summary>
        public const int MarineStatue = 95001;
        public const int SS4Statue = 95002;
        public const int UsaFlag = 95201;
        public const int AustraliaFlag = 95202;
        public const int JapanFlag = 95203;
        public const int KoreaFlag = 95204;
        public const int BritainFlag = 95205;
        public const int FranceFlag = 95206;
        public const int SpainFlag = 95207;
        public const int GermanyFlag = 95208;
        public const int ItalyFlag = 95209;
        public const int CanadaFlag = 95210;
        public const int ChinaFlag = 95211;
        public const int RussiaFlag = 95212;
        /// <summary>
        /// This and the next three statues have four digits, lie far from MarineStatue and are not
        /// in IdsList.
        /// </summary>
        public const int EntityStatue = 5000;
        public const int ImpulseStatue = 5100;
        public const int SpiritStatue = 5200;
        public const int ShadowStatue = 5300;
        public const int TechLab = 75100;
        public const int Obstacle = 91100;
        /// <summary>
        /// Separate from Obstacle and not in IdsList, so a count of obstacles leaves these out.
        /// </summary>
        public const int VideoObstacle = 91200;

        /// <summary>What can be counted on an island.</summary>
        public static readonly IReadOnlyList<int> IdsList =
        [
            CommandCenter, Squad, AtlasHero, VeteranHero, CriusHero, UraniumReactor, UraniumCollector, MineralExtractor,
            MineralStorage, GoldOreExtractor, GoldOreStorage, UraniumSpaceportStorage, MineralSpaceportStorage,
            GoldOreSpaceportStorage, Wall, Factory, UnitsLab, Laboratory, TechLab, DroneBay, Ship, Aurora, Cannon, LaserTower,
            GatlingTower, MissileTurret, SiegeCannon, SentryCannon, Prismatic, IonCannon, AirDisruptor, DefDevastator, Bouncer,
            PhaserCannon, Mine, Bombshell, RocketCharge, BallisticMissile, ElectronicWarfare, HalloweenBomb, TrapWithUnits,
            MarineStatue, SS4Statue, UsaFlag, AustraliaFlag, JapanFlag, KoreaFlag, BritainFlag, FranceFlag, SpainFlag, GermanyFlag,
            ItalyFlag, CanadaFlag, ChinaFlag, RussiaFlag, Obstacle,
        ];
    }
}
