namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class FormAccountSelectConstants
    {
        // Names of services are the same in every language.
        public const string GameCenterText = "Game Center";
        public const string GameCircleText = "Game Circle";
        public const string GooglePlusText = "Google plus";
        public const string FacebookText = "Facebook";
    }
}
