/*
 * Pairs each configuration key with a built-in value by name, so KeyMinFameCount belongs to
 * MinFameCount; a new setting needs both. UserPrefsKey stands alone, without a value.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>When the player is asked for a review. The configuration can set other values under the keys.</summary>
    public static partial class AskForReviewConstants
    {
        public const string UserPrefsKey = "ask_for_review_data";

        public const string KeyMinDaysDifferenceAfterGameFirstStartTime = "min_days_difference_after_game_first_start_time";
        public const string KeyMinFameCount = "min_fame_count";
        public const string KeyMinUnactiveSecondsInterval = "min_unactive_seconds_interval";
        public const string KeyRateMeDaysIntervalToShow = "rate_me_days_interval_to_show";

        public const int MinDaysDifferenceAfterGameFirstStartTime = 2;
        public const int MinFameCount = 100;
        public const int MinUnactiveSecondsInterval = 5;
        /// <summary>
        /// The days are texts, not numbers, so whoever calculates with them must parse them. A list
        /// can't be a constant, hence the static field.
        /// </summary>
        public static readonly IReadOnlyList<string> RateMeDaysIntervalToShow = ["2", "4", "8", "14"];
    }
}
