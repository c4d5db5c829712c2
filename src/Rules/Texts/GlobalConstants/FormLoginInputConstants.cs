/*
 * Holds the limits for a typed login, 3 and 15 symbols, a restart delay, and the numbers for
 * splitting long error texts.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class FormLoginInputConstants
    {
        public const int MinLoginSymbolsCount = 3;
        public const int MaxLoginSymbolsCount = 15;
        public const float RestartDelayInSeconds = .2f;

        // A longer error is shown in two lines.
        public const int MaxErrorStrSymbolsCountForSplit = 70;
        public const int SplitErrorStrCount = 1;
    }
}
