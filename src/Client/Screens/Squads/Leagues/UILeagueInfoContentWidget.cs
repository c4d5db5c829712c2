/*
 * Draws the squad's league page anew from what is already known: the league state in
 * LeagueHelper.Now and the player's squad in the cache. Refresh is the way in; it draws the badge,
 * then the status texts, the day's card and the table, and each step reads the shared state again.
 * Nothing is asked of the server here, so whoever receives a new state must call Refresh for it to
 * be seen. Clicks leave as events.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>How the player's squad stands in the leagues, over the table of its rivals.</summary>
public sealed class UILeagueInfoContentWidget : UIBase
{
    /// <summary>So much Shine above or below what is needed makes the matter clear; between them it is open.</summary>
    const int CloseCall = 150;

    public readonly UIAction<UILeagueMemberWidget> LeagueMenuClickEvent = new();
    public readonly UIAction<UILeagueMemberWidget> LeagueRewardClickEvent = new();

    /// <summary>The player wants to know more; it tells where the answer may open.</summary>
    public readonly UIAction<UIRect> InfoClickEvent = new();

    public readonly UIAction LeagueApplyClickEvent = new();

    public UIBadgeWidget BadgeWidget = null!;

    // One of them is shown, by the squad's status
    public SceneObject NotParticipatingContent = null!, ApplicationContent = null!, ParticipatingContent = null!;

    public WzText NotParticipatingText = null!, ApplicationText = null!, ApplicationStatsText = null!, LeagueText = null!, LeagueSeasonText = null!;
    public WzText SeasonText = null!;

    // What the day brings to whoever sails, and a word for guests
    public SceneObject Today = null!, Sailor = null!;
    public Image DayCard = null!;
    public WzText DayCardText = null!, DayCardHint = null!, TicketCounter = null!, GuestText = null!;

    public UISelectableItem ApplyButton = null!, InfoButton = null!;
    public UIRect InfoPopupPosition = null!;
    public UIPane Pane = null!;
    public UIScrollList LeagueScroll = null!;

    static SquadCache Squad => LibModel.Instance.Squad;

    public void OnInfoClick() => InvokeUIAction(InfoClickEvent, InfoPopupPosition);

    public void Refresh()
    {
        // Both records of the squad are needed. While either is null the page stays as it was last
        // drawn; nothing is cleared.
        if (Squad is not { OurSquadBasicInfo: { } ours, OurSquadInfo: { } squad })
            return;
        BadgeWidget.InitWithBadge(squad.badge, LeagueHelper.GetShieldLeagueColors(ours.GetLeagueLevel()));
        UpdateLeagueStatus(ours, squad);
        ShowToday();
        UpdateLeagueScroll();
    }

    /// <summary>
    /// The rows' event is static, one for all of them, so this single link made at creation also
    /// serves rows that appear later.
    /// </summary>
    protected override void OnCreated() => PassOn(UILeagueMemberWidget.LeagueRewardClickEvent, LeagueRewardClickEvent);

    void UpdateLeagueStatus(SyncData.SquadBasicInfo ours, SyncData.SquadInfo squad)
    {
        // With leagues switched off the three contents, the buttons and the texts keep their last
        // look; the day's box is still hidden, because ShowToday checks Enabled for itself.
        if (!LeagueHelper.Now.Enabled)
            return;
        var (status, next) = (LeagueHelper.Now.Status, LeagueHelper.Now.NextSeason);
        NotParticipatingContent.Active = status == LeagueStatus.NotParticipating;
        ApplicationContent.Active = status == LeagueStatus.ApplicationForNextSeason;
        ParticipatingContent.Active = status == LeagueStatus.Participating;
        InfoButton.SetActive(status != LeagueStatus.NotParticipating);
        // A squad that takes part reads the same words in LeagueSeasonText, which is filled
        // together with this one.
        SeasonText.Object.Active = status != LeagueStatus.Participating;
        SeasonText.text = LeagueSeasonText.text = L10N.Format(Words.SeasonInfoFormat, [LeagueHelper.Now.SeasonNum, LeagueHelper.Now.End]);
        // Whoever may not apply can still press it, and reads why.
        ApplyButton.SetActive(next != null && status == LeagueStatus.NotParticipating);
        ApplyButton.SetGrayScale(!SquadMembersHelper.CanLeagueParticipationRequest((SquadMemberRole)ours.role));
        NotParticipatingText.text = next != null ? Words.ApplicationNotFiled : Words.UnableToApply;
        // The texts are filled whatever the status, also those of contents that are hidden, so a
        // season not yet announced has to be borne here: its number becomes an empty string.
        ApplicationText.text = L10N.Format(Words.ApplicationForNextSeason, [next?.season_num.ToString() ?? ""]);
        ApplicationStatsText.text = L10N.Format(Words.ApplicationStatsText,
            [LeagueHelper.Now.ApplicationsCount, LeagueHelper.Now.AvailablePlacesCount, L10N.ToDigitNumber(squad.total_fame), EntryFame(squad.total_fame)]);
        LeagueText.text = L10N.Format(Words.LeagueNameStatText,
            [LeagueHelper.GetLeagueName(ours.GetLeagueLevel(), ours.GetLeagueNum()), ours.GetLeaguePlace(), LeagueHelper.SquadsAtTable]);
    }

    void ShowToday()
    {
        var (now, isGuest) = (LeagueHelper.Now, LeagueHelper.Now.UserStatus == SyncData.LeagueResponse.UserState.Restricted);
        // This hides the box alone. The lines below still fill it when the squad is in no league,
        // so they must bear the state's defaults, such as card code 0.
        Today.Active = now is { Enabled: true, Status: LeagueStatus.Participating };
        (Sailor.Active, GuestText.Object.Active) = (!isGuest, isGuest);
        GuestText.text = L10N.Format(Words.LeagueGuestText, [now.End]);
        TicketCounter.text = StringUtils.TextForm(LeagueHelper.GetCurrentTokens());
        var card = now.TodaysCardCode;
        // The card's code as text is also the name of its picture. The result of the call decides
        // whether the image is shown, so a picture that could not be set leaves no blank frame.
        DayCard.Object.Active = FormUtility.SetImageFromAtlas(DayCard, StringUtils.TextForm(card));
        DayCardText.text = L10N.Format(GlobalConstants.DialogStrings.DaylyCardFormat, [L10N.GetCardName(StringUtils.TextForm(card), null)]);
        // Compared with the deck that is active at this moment; after a change of deck the hint is
        // right again only with the next Refresh.
        DayCardHint.text = PresetManager.ContainsItemInPresetByCode(PresetManager.Instance.GetActiveDeckNew(), card)
            ? Words.DayCardIsInDeck
            : Words.DayCardIsMissing;
    }

    void UpdateLeagueScroll()
    {
        // The status goes before the rows: a table left in the state is not shown to a squad that
        // takes no part. For one that does, null means that the table has not come yet and the
        // pane waits, while an empty array counts as an answer and goes to ShowRows.
        if (LeagueHelper.Now.Status != LeagueStatus.Participating)
            Pane.ShowEmpty();
        else if (LeagueHelper.Now.LeagueSquads is { } squads)
            Pane.ShowRows(LeagueScroll, squads);
        else
            Pane.AwaitAnswer();
    }

    /// <summary>Green for a squad that is surely in, red for one that is surely not.</summary>
    static string EntryFame(int ours)
    {
        var needed = LeagueHelper.Now.EntryFame;
        // Both comparisons are strict, so the borders themselves are still open. With 1000 needed,
        // 1151 and more gives #G, 849 and less gives #R, and 850 to 1150 gives #O.
        var color = ours > needed + CloseCall ? "#G" : ours < needed - CloseCall ? "#R" : "#O";
        return $"{color}{L10N.ToDigitNumber(needed)}##";
    }
}
