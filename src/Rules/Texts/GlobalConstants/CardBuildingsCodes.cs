/*
 * Gives names to the codes 151001 to 151010 and gathers them in IdsList for code that has to go
 * through them or test for one.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The cards that put up a building.</summary>
    public static class CardBuildingsCodes
    {
        public const int Cannon = 151001;
        public const int WaspFactory = 151002;
        public const int SiegeCanon = 151003;
        public const int Prismatic = 151004;
        public const int Turel = 151005;
        public const int Barrak = 151006;
        public const int SentryCanon = 151007;
        public const int EnergyStation = 151008;
        public const int Gatling = 151009;
        public const int Generator = 151010;

        /// <summary>
        /// Kept by hand: a new constant must be added here too. The order follows the codes, so
        /// Turel, 151005, has index 4.
        /// </summary>
        public static readonly IReadOnlyList<int> IdsList =
        [
            Cannon, WaspFactory, SiegeCanon, Prismatic, Turel, Barrak, SentryCanon, EnergyStation, Gatling, Generator,
        ];
    }
}
