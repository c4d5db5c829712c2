/*
 * Draws a squad's head, its doors, its members and its join requests. The screen calls
 * SetupForLoading while it waits and Refresh once it has data; Refresh keeps squad and battles, so
 * that RefreshLists can draw again without the screen when the player changes the order or the
 * figures. The order is remembered here in a static field, while the choice of figures is stored
 * by SquadInfoTool and read through ShowsScore. Clicks go out as events, and MemberOrder makes the
 * rows of the members.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>One squad: what it is, who is aboard and who waits at its door. It greys what its player may not do, and tells its screen the rest.</summary>
public sealed class UISquadInfoContentWidget : UIBase
{
    public const int MEMBERS_TAB_INDEX = 0, JOIN_REQUESTS_TAB_INDEX = 1;

    // From the rows
    public readonly UIAction<UISquadMemberItemWidget> MemberMenuClickEvent = new(), SpectatorButtonClickEvent = new();
    public readonly UIAction<UISquadMemberItemWidget> NonCombatantDescriptionClickEvent = new();

    public readonly UIAction MenuClickEvent = new();
    public readonly UIAction JoinEvent = new(), RequestJoinEvent = new(), ViewEvent = new();
    public readonly UIAction AcceptAllEvent = new(), RejectAllEvent = new();
    public readonly UIAction DonateStateEvent = new(), ScoreStateEvent = new(), ShowLeagueScoreInfoEvent = new();

    public UIPane Pane = null!, RequestsPane = null!;
    public UIBadgeWidget Badge = null!;
    public WzText MembersCounter = null!, CurrentTypeText = null!, FameNeededCounter = null!, FameCounter = null!, ScoreCounter = null!;
    public SceneObject FameLayout = null!, ScoreLayout = null!;
    public UISelectableItem ViewButton = null!, JoinButton = null!, RequestToJoinButton = null!, RejectButton = null!, AcceptButton = null!;
    public UISelectableItem SortByRankButton = null!, NoSortingButton = null!, ScoreInfoButton = null!, DonateInfoButton = null!;
    public SceneObject MenuButton = null!, ButtonsLayout = null!, MembersContent = null!, JoinRequestsContent = null!;
    public UIScrollList MembersScroll = null!, JoinRequestsScroll = null!;

    // Where bubbles point at
    public UIRect MenuPopupPosition = null!, LeagueScoreInfoPopupMarker = null!;

    /// <summary>Of all squads, until the player changes it.</summary>
    static readonly Remembered<bool> sortsByRank = new(false);

    SyncData.SquadInfo? squad;
    IReadOnlyDictionary<SyncData.SquadMember, int>? battles;

    /// <summary>
    /// The stored choice counts only for squads in the league; others show the cards whatever the
    /// player chose.
    /// </summary>
    bool ShowsScore => squad is { IsInLeague: true } && SquadInfoTool.GetMemberStatsStatus() == SquadInfoTool.MEMBER_STATS_SCORE;

    /// <summary>Nothing of the squad that was shown before.</summary>
    public void SetupForLoading()
    {
        // Hides what the pane still holds of an earlier squad while the waiting sign is up.
        Pane.Full.Alpha = 0;
        Pane.ShowWaiting();
    }

    /// <param name="fights">The battles that can be watched, each by one of those who fight in it.</param>
    public void Refresh(SyncData.SquadInfo? data, int tab_index, IReadOnlyDictionary<SyncData.SquadMember, int>? fights = null)
    {
        // Without data the page keeps its last state, the waiting one included.
        if (data == null)
            return;
        (squad, battles) = (data, fights);
        (MembersContent.Active, JoinRequestsContent.Active) = (tab_index == MEMBERS_TAB_INDEX, tab_index == JOIN_REQUESTS_TAB_INDEX);
        var constants = RulesContext.Client.Config.Constants;
        Badge.InitWithBadge(data.badge, LeagueHelper.GetShieldLeagueColors(data.GetLeagueLevel()));
        MembersCounter.text = $"{data.members_count}/{constants.squad_max_members}";
        CurrentTypeText.text = L10N.GetLocalizedEnumTypeValueSquadType((SquadType)data.type);
        FameNeededCounter.text = L10N.ToDigitNumber(data.min_fame);
        FameCounter.text = L10N.ToDigitNumber(data.total_fame);
        ShowDoors(data, constants.squad_max_members);
        // Stands before RefreshLists, which builds its rows from the same members.
        SquadDataLoaderHelper.SortSquadMembers(data.members);
        RefreshLists();
        Pane.ShowFull();
    }

    // Called by the buttons that name the present order and the present figures

    public void OnSortByRank() => Sort(byRank: false);

    /// <summary>
    /// The button stands for the unsorted order that is shown now, so pressing it turns the ranks
    /// on; OnSortByRank turns them off.
    /// </summary>
    public void OnNoSorting() => Sort(byRank: true);

    public void OnDonateButtonClick()
    {
        // The event goes first: the screen's handler stores the new choice, and the redraw reads
        // it through ShowsScore. The other way round, the old figures would be drawn again.
        InvokeUIAction(DonateStateEvent);
        ShowOtherwise();
    }

    public void OnScoreButtonClick()
    {
        InvokeUIAction(ScoreStateEvent);
        ShowOtherwise();
    }

    protected override void OnCreated()
    {
        // Hands the rows' own events on to this page's events, to which the screen subscribes.
        PassOn(UISquadMemberItemWidget.SpectatorButtonClickEvent, SpectatorButtonClickEvent);
        PassOn(UISquadMemberItemWidget.OnNonCombatantDescriptionClickEvent, NonCombatantDescriptionClickEvent);
    }

    void Sort(bool byRank)
    {
        // Must be set before the redraw, which takes the order from it.
        sortsByRank.Value = byRank;
        ShowOtherwise();
    }

    // Another order begins at its top.
    void ShowOtherwise()
    {
        MembersScroll.Clear();
        RefreshLists();
    }

    void ShowDoors(SyncData.SquadInfo data, int mostMembers)
    {
        // Being in this squad and being in any squad are two questions: the first chooses between
        // menu and buttons, the second greys the way in.
        var (own, fame) = (LibModel.Instance.Squad, RulesContext.Client.User.fame);
        var (isOurs, isMember) = (own.IsInSquad && own.squadId == data.id, own.IsInSquad);
        (MenuButton.Active, ButtonsLayout.Active) = (isOurs, !isOurs);
        // Only a player without a squad, before one that takes members by invitation, gets the
        // knocking button. Everybody else gets the joining one, greyed where needed.
        var knocks = !isMember && data.type == (int)SquadType.invite_only;
        JoinButton.SetActive(!knocks);
        RequestToJoinButton.SetActive(knocks);
        // A closed door can be pressed, too, and says why.
        RequestToJoinButton.SetGrayScale(SquadDoor.HasKnocked(data));
        // Follows the reasons that SquadDoor.Join checks, so a change in one belongs in the other.
        // With a limit of 50, a list of 50 greys the button; a missing list compares as false and
        // doesn't.
        JoinButton.SetGrayScale(isMember || data.type != (int)SquadType.open || fame < data.min_fame || data.members?.Length >= mostMembers);
    }

    void RefreshLists()
    {
        // Without a list of members, the rows and buttons below stay as they were.
        if (squad?.members is not { } members)
            return;
        SortByRankButton.SetActive(sortsByRank.Value);
        NoSortingButton.SetActive(!sortsByRank.Value);
        // Outside the league both buttons of the figures are hidden, as there is nothing to switch
        // to; inside it exactly one shows.
        DonateInfoButton.SetActive(squad.IsInLeague && !ShowsScore);
        ScoreInfoButton.SetActive(ShowsScore);
        (FameLayout.Active, ScoreLayout.Active) = (!ShowsScore, ShowsScore);
        ScoreCounter.text = L10N.ToDigitNumber(squad.league_score ?? 0);

        // Leaves out those at the door, who get their rows just below, and gives each place before
        // the ranks are grouped: a recruit in third place keeps the 3 even when moved to the end.
        MembersScroll.Refresh(MemberOrder.Arrange(members, ShowsScore, sortsByRank.Value, battles));
        var waiting = members.Where(static member => member.type == (int)SquadMemberRole.apprentice).Select(static member => new MemberRow(member)).ToList();
        RequestsPane.ShowRows(JoinRequestsScroll, waiting);
        // With nobody at the door there is nothing to answer, so both buttons go dead together.
        AcceptButton.interactable = RejectButton.interactable = waiting.Count > 0;
    }
}
