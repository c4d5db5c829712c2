namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class ShopStrings
    {
        /// <summary>Begins the name of a preference.</summary>
        public const string NoAsteroidsPref = "shiw_no_asteroids_";
    }
}
