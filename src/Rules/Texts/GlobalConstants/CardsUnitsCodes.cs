/*
 * Gives names to the card codes from 150001 to 150049 and gathers them in IdsList. The codes have
 * gaps, so whether a number is one of these cards can be told by the list but not by its range.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The cards that send out crew.</summary>
    public static class CardsUnitsCodes
    {
        public const int Atlas = 150001;
        public const int Hawk = 150002;
        public const int Wasp = 150003;
        public const int SS8 = 150004;
        public const int Samurai = 150005;
        public const int Hornets = 150006;
        public const int Dragonfly = 150007;
        public const int Seeres = 150008;
        public const int Marine = 150009;
        public const int Rhino = 150010;
        public const int Orbs = 150011;
        public const int Berserk = 150012;
        public const int MegaOrbs = 150013;
        public const int Kratos = 150014;
        public const int Crius = 150015;
        public const int Raven = 150016;
        public const int JetBootRed = 150017;
        public const int Raptor = 150018;
        public const int Ninja = 150019;
        public const int Infiltrator = 150020;
        public const int C4X = 150021;
        public const int Maverick = 150022;
        public const int HornetsWing = 150023;
        public const int EMPRaptor = 150024;
        public const int Vulkan = 150025;
        public const int RocketBuggy = 150026;
        public const int JetBootBlue = 150027;
        public const int CruisSquad = 150028;
        public const int Droids = 150029;
        public const int Moros = 150030;
        public const int WraithOMatic = 150031;
        public const int EMPSpider = 150032;
        public const int MiniBoom = 150033;
        public const int Lurker = 150034;
        public const int Blast = 150035;
        public const int EMPHeavy = 150036;
        public const int Destroyer = 150037;
        public const int Boiler = 150038;
        public const int Zeus = 150039;
        /// <summary>
        /// Named by its number alone, yet a full member of the list below.
        /// </summary>
        public const int Card_150040 = 150040;
        public const int M1A1 = 150041;
        /// <summary>
        /// From here on the codes are no longer consecutive: 150042 and 150044 to 150048 have no
        /// constant.
        /// </summary>
        public const int Nails = 150043;
        public const int Scorpion = 150049;

        /// <summary>
        /// Kept by hand in the order of the codes, so each new constant must be added here as well.
        /// Don't work out an index from a code: up to M1A1 it is the code less 150001, which gives
        /// 40, but Nails, 150043, has index 41 and Scorpion, 150049, has 42.
        /// </summary>
        public static readonly IReadOnlyList<int> IdsList =
        [
            Atlas, Hawk, Wasp, SS8, Samurai, Hornets, Dragonfly, Seeres, Marine, Rhino, Orbs, Berserk, MegaOrbs, Kratos, Crius,
            Raven, JetBootRed, Raptor, Ninja, Infiltrator, C4X, Maverick, HornetsWing, EMPRaptor, Vulkan, RocketBuggy, JetBootBlue,
            CruisSquad, Droids, Moros, WraithOMatic, EMPSpider, MiniBoom, Lurker, Blast, EMPHeavy, Destroyer, Boiler, Zeus,
            Card_150040, M1A1, Nails, Scorpion,
        ];
    }
}
