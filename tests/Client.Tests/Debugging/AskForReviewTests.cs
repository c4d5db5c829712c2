/*
 * Checks when a player may be asked for a review, and what is left behind when the review can't be
 * written. The first test writes fame, install date and earlier answers where AskForReviewSupport
 * reads them, then asks for its verdict; the second goes through the dialog itself.
 */
using Vorrak;
using Words = Vantorel.GlobalConstants.AskForReviewConstants;

namespace Vantorel.Tests;

public sealed class AskForReviewTests : FormTest
{
    /// <summary>
    /// In seconds, as the stored dates are Unix timestamps.
    /// </summary>
    const int Day = 24 * 60 * 60;

    /// <summary>Days since the first start; answers so far, days since the last one, and its version.</summary>
    [Theory]
    [InlineData(3, 100, 0, 0, BuildSettings.VERSION_NUMBER, false, true)]
    [InlineData(3, 99, 0, 0, BuildSettings.VERSION_NUMBER, false, false)]
    [InlineData(1, 100, 0, 0, BuildSettings.VERSION_NUMBER, false, false)]
    [InlineData(30, 100, 1, 1, BuildSettings.VERSION_NUMBER, false, false)]
    [InlineData(30, 100, 1, 2, BuildSettings.VERSION_NUMBER, false, true)]
    [InlineData(30, 100, 7, 13, BuildSettings.VERSION_NUMBER, false, false)]
    [InlineData(30, 100, 7, 14, BuildSettings.VERSION_NUMBER, false, true)]
    [InlineData(90, 100, 1, 60, BuildSettings.VERSION_NUMBER - 1, true, false)]
    [InlineData(90, 100, 1, 60, 49900, true, true)]
    public void A_player_is_asked_less_and_less_often(int days, int fame, int answers, int daysSince, int version, bool never, bool isAsked)
    {
        var rules = RulesContext.Client;
        // Both names get the same world, so the fame set below is seen through either.
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "new");
        rules.Model.our_world.Map("user")!.Map("stats")!["fame"] = fame;
        var now = DateTimeUtils.GetCurrentUNIXTimestamp();
        PlayerPrefsManager.SetString(StatUtils.PREFS_KEY_INSTALLED_FOR_RATE, $"{now - days * Day}");
        // Without answers no record is written at all, which is the state of a player who was not
        // asked yet. With one answer, one day is too soon and two are enough; with seven, thirteen
        // are too few and fourteen enough.
        if (answers > 0)
            PlayerPrefsManager.SetStringEncrypted(Words.UserPrefsKey, Json.Write(new AskForReviewData
            {
                ask_count = answers,
                lastAskDate = now - daysSince * Day,
                version_number = version,
                never_chosen = never,
            }));
        Assert.Equal(isAsked, AskForReviewSupport.MayAsk());
        Assert.False(AskForReviewSupport.ShowRateMeThisSession);
    }

    [Fact]
    public void A_review_that_could_not_be_written_silences_nothing()
    {
        AskForReviewSupport.ShowRateMeDialogIfNeed(force: true);
        Settle();
        var form = Shown<UIFormWZFeedback>()!;
        form.CheckButtons(5);
        Frames(2);
        Click(form.RateMeButton);
        // No record means that the next check treats the player as one who has not answered.
        Assert.Null(AskForReviewSupport.ReadAskForReviewPrefs());
        Assert.False(App.get.WzFeedbackWindowShowed);
    }
}
