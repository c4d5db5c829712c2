namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>Names that the player's world shares with the server.</summary>
    public static class WorldSections
    {
        public const string VorrakPacks = "vx_packs";
        public const string FirstPackId = "1st";
        public const string SecondPackId = "2nd";
        public const string ThirdPackId = "3rd";
        public const string FourthPackId = "4th";
        public const string FreePackId = "free";
        public const string StarsPackId = "stars";

        /// <summary>The places where crates that were won wait.</summary>
        public static readonly IReadOnlyList<string> HarvesterPacksIds = [FirstPackId, SecondPackId, ThirdPackId, FourthPackId];
    }
}
