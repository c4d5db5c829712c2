using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.AskForReviewConstants;

namespace Vorrak;

/// <summary>Asks a player who has just won what he thinks of the game: not too early, less and less often, and never again once he has said so.</summary>
public static class AskForReviewSupport
{
    /// <summary>A version's number without its first part is below this.</summary>
    const int MajorVersion = 10000;

    static AskForReviewSupport()
    {
        FeedbackTool.MayBeLaterEvent.Subscribe(OnAskForReviewRemindMeLater);
        FeedbackTool.NeverAskAgainEvent.Subscribe(OnAskForReviewDontAskAgain);
        FeedbackTool.RateTheAppEvent.Subscribe(OnAskForReviewOpenMarket);
        FeedbackTool.FeedbackEvent.Subscribe(OnFeedback);
        wzSupportManager.askForReviewRemindMeLaterEvent.Subscribe(OnAskForReviewRemindMeLater);
        wzSupportManager.askForReviewDontAskAgainEvent.Subscribe(OnAskForReviewDontAskAgain);
    }

    /// <summary>A battle against a real opponent has just been won.</summary>
    public static bool JustFromBattleAndWon { get; private set; }

    /// <summary>The lobby has not yet begun to count how long the player has been idle since.</summary>
    public static bool FirstTimeUpdateControlForRateMe { get; set; } = true;

    /// <summary>Whether he may be asked at all in this run of the program.</summary>
    public static bool ShowRateMeThisSession { get; set; } = true;

    /// <summary>Why he would not be asked now, for testers; null when he would be. Looking changes nothing.</summary>
    internal static string? WhyNot() =>
        !HasStore ? "NO STORE HERE"
        : !App.get.VorrakBuilder() || App.get.IsSyncInProgress ? "NotBuilderOrSyncInProgress"
        : !ShowRateMeThisSession ? "ONCE IN A SESSION"
        : !JustFromBattleAndWon ? "ONLY AFTER PVP VICTORY"
        : WhyNot(ReadPresentAnswers());

    // Only their stores have a page for reviews.
    static bool HasStore => PlatformHelper.currentPlatform() is Platforms.android or Platforms.iphone or Platforms.win8;

    static int Now => DateTimeUtils.GetCurrentUNIXTimestamp();

    public static void SetJustFromBattleAndWonFlag() => JustFromBattleAndWon = FirstTimeUpdateControlForRateMe = true;

    public static void ResetJustFromBattleAndWonFlag() => JustFromBattleAndWon = false;

    /// <param name="force">A tester wants to see the question, whatever the moment.</param>
    public static void ShowRateMeDialogIfNeed(bool force)
    {
        if (force || ShowRateMeThisSession && HasStore && IsGoodMoment() && MayAsk())
            App.get.ShowWzFeedbackWindow();
    }

    /// <summary>What he has answered so far; null when there is nothing that can be read.</summary>
    public static AskForReviewData? ReadAskForReviewPrefs() =>
        Json.TryRead<AskForReviewData>(PlayerPrefsManager.GetStringEncrypted(Words.UserPrefsKey), wzLog.Error);

    public static void SetAskForReviewDataPrefsAfterDialogFinished(bool opened, bool never)
    {
        var answers = ReadAskForReviewPrefs() ?? new();
        answers.ask_count = answers.version_number == BuildSettings.VERSION_NUMBER ? answers.ask_count + 1 : 1;
        (answers.already_reviewed, answers.never_chosen) = (opened, never);
        (answers.lastAskDate, answers.version_number) = (Now, BuildSettings.VERSION_NUMBER);
        PlayerPrefsManager.SetStringEncrypted(Words.UserPrefsKey, Json.Write(answers));
        PlayerPrefsManager.Save();
    }

    internal static T Option<T>(string key, T otherwise) => RulesContext.Client.Config.GetReviewOpts(key, otherwise);

    static bool IsGoodMoment() => JustFromBattleAndWon && App.get.VorrakBuilder() && !App.get.IsSyncInProgress
        && Clock.RealNow - ArenaTouchControl.get.LastTouchTime >= Option(Words.KeyMinUnactiveSecondsInterval, Words.MinUnactiveSecondsInterval);

    /// <summary>Looks at most once in a run, whatever comes of it.</summary>
    internal static bool MayAsk()
    {
        ShowRateMeThisSession = false;
        var answers = ReadPresentAnswers();
        if (answers == null && PlayerPrefsManager.HasKey(Words.UserPrefsKey))
        {
            PlayerPrefsManager.DeleteKey(Words.UserPrefsKey);
            PlayerPrefsManager.Save();
        }
        if (IsNew || answers is { already_reviewed: true } or { never_chosen: true } or not { ask_count: > 0 })
            JustFromBattleAndWon = false;
        return WhyNot(answers) == null;
    }

    static string? WhyNot(AskForReviewData? answers) =>
        IsNew ? "INSTALLED TOO SHORT A TIME AGO"
        : answers is { already_reviewed: true } or { never_chosen: true } ? "ALREADY REVIEWED OR NEVER WAS CHOSEN"
        : LibProcessor.Instance.fame() < Option(Words.KeyMinFameCount, Words.MinFameCount) ? "NotEnoughFame"
        : answers is { ask_count: > 0 } && !HasWaited(answers) ? "NOT EnoughDaysPassed"
        : null;

    static bool IsNew => int.TryParse(PlayerPrefsManager.GetString(StatUtils.PREFS_KEY_INSTALLED_FOR_RATE), out var installed)
        && (Now - installed) / DateTimeUtils.SecondsOfDay
            < Option(Words.KeyMinDaysDifferenceAfterGameFirstStartTime, Words.MinDaysDifferenceAfterGameFirstStartTime);

    /// <summary>What he has said of an older game counts no more.</summary>
    static AskForReviewData? ReadPresentAnswers() =>
        ReadAskForReviewPrefs() is { } answers && answers.version_number / MajorVersion >= BuildSettings.VERSION_NUMBER / MajorVersion ? answers : null;

    static bool HasWaited(AskForReviewData answers)
    {
        var days = Json.Texts(Option<object?>(Words.KeyRateMeDaysIntervalToShow, null)) is { Count: > 0 } own ? own : Words.RateMeDaysIntervalToShow;
        return int.TryParse(days[Math.Min(answers.ask_count, days.Count) - 1], out var wait)
            && (Now - answers.lastAskDate) / DateTimeUtils.SecondsOfDay >= wait;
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
        if (wzSupportManager.get.askForReview(Words.DialogTitle, Words.DialogDescription, Words.OpenButtonText, Words.LaterButtonText,
            Words.NeverButtonText, "", out var error))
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
