using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vorrak;

/// <summary>Tells in a bubble how much the player has sent today, and how much he may.</summary>
public sealed class UIChatDonateInfoContentWidget : UIUniversalPopupContent
{
    public WzText DailyDonationLabel = null!, ValueDonationCounter = null!, ResetInCounter = null!;

    public void Refresh(DonationInfo info)
    {
        DailyDonationLabel.text = Words.DailyDonationLabel;
        ValueDonationCounter.text = L10N.Format(Words.ValueDonationFormat, [info.CurrentDailyDonation, info.CurrentDonatiionDailyLimit]);
        ResetInCounter.text = L10N.Format(Words.ResetInFormat, [info.ResetInTime]);
    }

    /// <param name="ResetInTime">When the count begins anew, in server seconds.</param>
    public readonly record struct DonationInfo(int CurrentDailyDonation, int CurrentDonatiionDailyLimit, int ResetInTime);
}
