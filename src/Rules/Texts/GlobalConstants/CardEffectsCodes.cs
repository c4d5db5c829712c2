/*
 * Gives names to the codes 152001 to 152014, a range apart from those of the building and crew
 * cards, so a code belongs to one of the three lists at most.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The cards that are Stunts.</summary>
    public static class CardEffectsCodes
    {
        public const int AirSpot = 152001;
        public const int AirStrike = 152002;
        public const int WRAITH = 152003;
        public const int DevastatorShot = 152004;
        public const int WaspPack = 152005;
        public const int Stasis = 152006;
        public const int Materialization = 152007;
        public const int Lightning = 152008;
        public const int EMPStrike = 152009;
        public const int DirtyBomb = 152010;
        public const int CarpetBomb = 152011;
        public const int Anomaly = 152012;
        public const int BlackHole = 152013;
        public const int DarkMatter = 152014;

        /// <summary>
        /// Kept by hand, in the order of the codes: a constant that is not added here is missing
        /// for whoever goes through the list.
        /// </summary>
        public static readonly IReadOnlyList<int> IdsList =
        [
            AirSpot, AirStrike, WRAITH, DevastatorShot, WaspPack, Stasis, Materialization, Lightning, EMPStrike, DirtyBomb,
            CarpetBomb, Anomaly, BlackHole, DarkMatter,
        ];
    }
}
