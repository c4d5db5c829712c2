/*
 * Builds the rows with which a tester reads and shifts what is stored about the rate question: the
 * time of installation, kept as text, and the record of answers, kept as encrypted JSON. Both lie
 * in the player preferences, so repeated presses add up. Times are Unix seconds, which DaysSince
 * turns into days for the messages. Whether the question would come now is not worked out here:
 * Describe asks WhyNot and prints its reason.
 */
using static Vantorel.UIDebugPanelItem;
using static Vorrak.AskForReviewSupport;
using Words = Vantorel.GlobalConstants.AskForReviewConstants;

namespace Vantorel;

/// <summary>The question what a player thinks of the game: when it comes, and how to make it come.</summary>
static class RateEntries
{
    static int Now => DateTimeUtils.GetCurrentUNIXTimestamp();

    /// <summary>
    /// Unix seconds as text. The setter saves at once, so callers need no Save of their own.
    /// </summary>
    static string Installed
    {
        get => PlayerPrefsManager.GetString(StatUtils.PREFS_KEY_INSTALLED_FOR_RATE);
        set
        {
            PlayerPrefsManager.SetString(StatUtils.PREFS_KEY_INSTALLED_FOR_RATE, value);
            PlayerPrefsManager.Save();
        }
    }

    public static IEnumerable<UIDebugPanelItem> Rows() =>
    [
        Button("Rate Info", static () => App.get.ShowPopups(
            [new() { popup_type = "custom", title = "Rate Me Info", description = Describe(), localized = true }])),
        Button("-1 Day Ask For Rate Me", static () =>
        {
            // A player who was never asked has no record yet, so one is made for this build to
            // hold the date.
            var answers = ReadAskForReviewPrefs() ?? new() { version_number = BuildSettings.VERSION_NUMBER };
            // A date of zero or less counts as none, and the shift then starts from now: the first
            // press gives 1 day ago, the second 2.
            answers.lastAskDate = (answers.lastAskDate > 0 ? answers.lastAskDate : Now) - DateTimeUtils.SecondsOfDay;
            PlayerPrefsManager.SetStringEncrypted(Words.UserPrefsKey, Json.Write(answers));
            PlayerPrefsManager.Save();
            App.get.ShowMessage($"Last asked {DaysSince(answers.lastAskDate)} days ago");
        }),
        Button("-1 Day Game Installed", static () =>
        {
            // Without a stored date the shift starts from now. The text written here is a plain
            // number, so the Parse in the next step can rely on it.
            Installed = $"{(Installed == "" ? Now : int.Parse(Installed)) - DateTimeUtils.SecondsOfDay}";
            App.get.ShowMessage($"Installed {DaysSince(int.Parse(Installed))} days ago");
        }),
        Button("Rate Info Reset", static () =>
        {
            // Deleted before Installed is set, because the setter's Save then covers the deletion
            // too.
            PlayerPrefsManager.DeleteKey(Words.UserPrefsKey);
            Installed = $"{Now}";
            App.get.ShowMessage("Installed now, and never asked");
        }),
        Button("Show Forced", static () => ShowRateMeDialogIfNeed(force: true), closes: true),
    ];

    static string Describe()
    {
        var answers = ReadAskForReviewPrefs();
        // The order decides: a record with both flags reads "No, thx", and the flags win even over
        // an ask_count of 0. "Later" is what remains, a player who was asked but has neither
        // refused for good nor reviewed.
        var choice = answers switch
        {
            { never_chosen: true } => "No, thx",
            { already_reviewed: true } => "Rate now",
            null or { ask_count: 0 } => "None",
            _ => "Later",
        };
        // Missing data has its own wording: an installation date that can't be parsed reads "Just
        // Installed", and no record of answers reads 0 days. A null from WhyNot means that nothing
        // stands in the way.
        return $"""
            {(int.TryParse(Installed, out var installed) ? $"Game installed  {DaysSince(installed)} days ago." : "Just Installed")}
            Last 'Rate me' was shown {(answers == null ? 0 : DaysSince(answers.lastAskDate))} days ago.
            User Choice - {choice}
            Min fame: {Option(Words.KeyMinFameCount, Words.MinFameCount)}
            Min Days After Install: {Option(Words.KeyMinDaysDifferenceAfterGameFirstStartTime, Words.MinDaysDifferenceAfterGameFirstStartTime)}
            Min Inactivity Interval: {Option(Words.KeyMinUnactiveSecondsInterval, Words.MinUnactiveSecondsInterval)}sec
            WILL BE SHOWN? : {(WhyNot() is { } reason ? $"NO. {reason}" : "YES")}
            """;
    }

    /// <summary>
    /// Whole days, with the rest cut off: 47 hours give 1.
    /// </summary>
    static int DaysSince(int second) => (Now - second) / DateTimeUtils.SecondsOfDay;
}
