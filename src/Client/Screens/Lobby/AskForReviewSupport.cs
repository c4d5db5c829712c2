using System.Text.Json;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.AskForReviewConstants;

namespace Vantorel;

/// <summary>Asks a player who has just won what he thinks of the game: not too early, less and less often, and never again once he has said so.</summary>
public static class AskForReviewSupport
{
    const int Day = 24 * 60 * 60;

    /// <summary>A version's number without its first part is below this.</summary>
    const int MajorVersion = 10000;

    static AskForReviewSupport()
    {
        FeedbackTool.MayBeLaterEvent += OnAskForReviewRemindMeLater;
        FeedbackTool.NeverAskAgainEvent += OnAskForReviewDontAskAgain;
        FeedbackTool.RateTheAppEvent += OnAskForReviewOpenMarket;
        FeedbackTool.FeedbackEvent += OnFeedback;
        wzSupportManager.askForReviewRemindMeLaterEvent += OnAskForReviewRemindMeLater;
        wzSupportManager.askForReviewDontAskAgainEvent += OnAskForReviewDontAskAgain;
    }

    /// <summary>A battle against a real opponent has just been won.</summary>
    public static bool JustFromBattleAndWon { get; private set; }

    /// <summary>The lobby has not yet begun to count how long the player has been idle since.</summary>
    public static bool FirstTimeUpdateControlForRateMe { get; set; } = true;

    /// <summary>Whether he may be asked at all in this run of the program.</summary>
    public static bool ShowRateMeThisSession { get; set; } = true;

    static int Now => DateTimeUtils.GetCurrentUNIXTimestamp();

    public static void SetJustFromBattleAndWonFlag() => JustFromBattleAndWon = FirstTimeUpdateControlForRateMe = true;

    public static void ResetJustFromBattleAndWonFlag() => JustFromBattleAndWon = false;

    /// <param name="force">A tester wants to see the question, whatever the moment.</param>
    public static void ShowRateMeDialogIfNeed(bool force)
    {
        // Only their stores have a page for reviews.
        var hasStore = PlatformHelper.currentPlatform() is Platforms.android or Platforms.iphone or Platforms.win8;
        if (force || ShowRateMeThisSession && hasStore && IsGoodMoment() && MayAsk())
            App.get.ShowWzFeedbackWindow();
    }

    /// <summary>What he has answered so far; null when there is nothing that can be read.</summary>
    public static AskForReviewData? ReadAskForReviewPrefs()
    {
        try
        {
            return PlayerPrefsManager.GetStringEncrypted(Words.UserPrefsKey) is { Length: > 0 } text ? Json.Parse<AskForReviewData>(text) : null;
        }
        catch (Exception e) when (e is JsonException or InvalidCastException or FormatException)
        {
            wzLog.Error(e);
            return null;
        }
    }

    public static void SetAskForReviewDataPrefsAfterDialogFinished(bool opened, bool never)
    {
        var answers = ReadAskForReviewPrefs() ?? new();
        answers.ask_count = answers.version_number == BuildSettings.VERSION_NUMBER ? answers.ask_count + 1 : 1;
        (answers.already_reviewed, answers.never_chosen) = (opened, never);
        (answers.lastAskDate, answers.version_number) = (Now, BuildSettings.VERSION_NUMBER);
        PlayerPrefsManager.SetStringEncrypted(Words.UserPrefsKey, Json.Write(answers));
        PlayerPrefsManager.Save();
    }

    static T Option<T>(string key, T otherwise) => RulesContext.Client.Config.GetReviewOpts(key, otherwise);

    static bool IsGoodMoment() => JustFromBattleAndWon && App.get.VorrakBuilder() && !App.get.IsSyncInProgress
        && Clock.RealNow - ArenaTouchControl.get.LastTouchTime >= Option(Words.KeyMinUnactiveSecondsInterval, Words.MinUnactiveSecondsInterval);

    /// <summary>Looks at most once in a run, whatever comes of it.</summary>
    internal static bool MayAsk()
    {
        ShowRateMeThisSession = false;
        var isNew = int.TryParse(PlayerPrefsManager.GetString(StatUtils.PREFS_KEY_INSTALLED_FOR_RATE), out var installed)
            && (Now - installed) / Day < Option(Words.KeyMinDaysDifferenceAfterGameFirstStartTime, Words.MinDaysDifferenceAfterGameFirstStartTime);
        var answers = ReadAskForReviewPrefs();
        if (answers != null && answers.version_number / MajorVersion < BuildSettings.VERSION_NUMBER / MajorVersion)
        {
            PlayerPrefsManager.DeleteKey(Words.UserPrefsKey);
            PlayerPrefsManager.Save();
            answers = null;
        }
        if (isNew || answers is { already_reviewed: true } or { never_chosen: true })
        {
            JustFromBattleAndWon = false;
            return false;
        }
        var isKnown = LibProcessor.Instance.fame() >= Option(Words.KeyMinFameCount, Words.MinFameCount);
        if (answers is { ask_count: > 0 })
            return isKnown && HasWaited(answers);
        JustFromBattleAndWon = false;
        return isKnown;
    }

    static bool HasWaited(AskForReviewData answers)
    {
        var days = Json.Texts(Option<object?>(Words.KeyRateMeDaysIntervalToShow, null)) is { Count: > 0 } own ? own : Words.RateMeDaysIntervalToShow;
        return int.TryParse(days[Math.Min(answers.ask_count, days.Count) - 1], out var wait) && (Now - answers.lastAskDate) / Day >= wait;
    }

    // His answers

    static void OnAskForReviewRemindMeLater()
    {
        SetAskForReviewDataPrefsAfterDialogFinished(opened: false, never: false);
        StatUtils.get.sendRateMeDialogRemindMeLater();
    }

    static void OnAskForReviewDontAskAgain()
    {
        SetAskForReviewDataPrefsAfterDialogFinished(opened: false, never: true);
        StatUtils.get.sendRateMeDialogDontAskAgain();
    }

    static void OnAskForReviewOpenMarket()
    {
        StatUtils.get.sendRateMeDialogOpenMarket();
        if (wzSupportManager.get.askForReview(Words.DialogTitle, Words.DialogDescription, Words.OpenButtonText, Words.LaterButtonText, Words.NeverButtonText, "",
            out var error))
        {
            // Not before: a page that did not open must not silence the question for good.
            SetAskForReviewDataPrefsAfterDialogFinished(opened: true, never: false);
            StatUtils.get.sendRateMeDialogShowSuccess();
            return;
        }
        wzLog.Error(nameof(AskForReviewSupport), error);
        StatUtils.get.sendRateMeDialogShowError(error);
        App.get.ShowMessage(Words.NoStore);
    }

    /// <summary>Whoever is not content writes to us: on the page that the configuration names, or else in the game.</summary>
    static void OnFeedback()
    {
        SetAskForReviewDataPrefsAfterDialogFinished(opened: false, never: true);
        if (RulesContext.Client.Config.Constants.feedback_url is { Length: > 0 } page)
            Device.OpenUrl(string.Format(System.Globalization.CultureInfo.InvariantCulture, page, BuildSettings.OTA_GAME_NAME, PlatformHelper.currentPlatform(),
                App.get.GetCurrentLocale()));
        else
            App.get.ShowCustomSupportDialog(new Dictionary<string, string>());
    }
}
