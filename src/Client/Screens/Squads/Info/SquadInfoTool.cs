/*
 * Shows one squad with its members and joins the page's buttons to what they do. The data comes by
 * way of SquadDataLoaderHelper: its callbacks lead to SquadInfoLoaded, which picks the squad out
 * of the cache, keeps it and calls RefreshMembers. Later news, such as users coming and going,
 * donations or battle messages, calls RefreshMembers alone and draws the kept squad again. Joining
 * and knocking are left to SquadDoor, the menus of the rows to MemberMenu.
 */
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vorrak;

/// <summary>What there is to know about a squad, and all that can be done with it and its members. Behind a tab it shows the player's own.</summary>
public sealed class SquadInfoTool : SquadPageTool
{
    /// <summary>What the list of members tells of them: the cards that they have sent, or their Points in the league.</summary>
    public const int MEMBER_STATS_DONATE = 0, MEMBER_STATS_SCORE = 1;

    /// <summary>
    /// The key of the stored choice between cards and Points; another name would lose what players
    /// have chosen.
    /// </summary>
    public const string MembersStatsStatusKey = "member_stats_status_key";

    const float NonCombatantPivot = 0.6f, ScoreInfoPivot = 0.83f;

    readonly int _squad_id;
    readonly MemberMenu members;
    /// <summary>
    /// Nothing until the first data arrives, and replaced whole by later loads. Whatever uses it
    /// has to bear the empty state, as With and RefreshMembers do.
    /// </summary>
    SyncData.SquadInfo? squad;

    public SquadInfoTool(MapView? view, int squad_id, UIFormProxy? proxy) : base(view, proxy)
    {
        _squad_id = squad_id;
        members = new(this);
        HasPage<UISquadInfoContentWidget>((page, window) =>
        {
            window.SetFormTitle(Words.SquadText);
            Subscribe(page.MemberMenuClickEvent, row => members.Open(row, _squad_id));
            Subscribe(page.MenuClickEvent, () => new SquadMenu(this).Open(page.MenuPopupPosition));
            Subscribe(page.JoinEvent, () => With(SquadDoor.Join));
            Subscribe(page.RequestJoinEvent, () => With(SquadDoor.Knock));
            Subscribe(page.ViewEvent, ShowPapers);
            // The button names the figures shown now, so pressing it chooses the other ones; the
            // next line is its mirror. The page draws itself again after the event, so nothing is
            // refreshed here.
            Subscribe(page.DonateStateEvent, () => SetMemberStatsStatus(MEMBER_STATS_SCORE));
            Subscribe(page.ScoreStateEvent, () => SetMemberStatsStatus(MEMBER_STATS_DONATE));
            Subscribe(page.SpectatorButtonClickEvent, Watch);
            Subscribe(page.ShowLeagueScoreInfoEvent, () => ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(
                info => info.Refresh(GlobalConstants.DialogStrings.LeaguePointsInfoText), Arrow.top, page.LeagueScoreInfoPopupMarker, ScoreInfoPivot));
            Subscribe(page.NonCombatantDescriptionClickEvent, row => ShowUniversalPopup<UIResourcesInfoContentWidget>(
                info => info.Refresh(Words.NonCombatantDescription), Arrow.top, row.NCPopupPosition, NonCombatantPivot));
            page.SetupForLoading();
            Fetch(page.Pane, () => SquadDataLoaderHelper.get.GetSquadInfo(_squad_id, force: false, our: false));
        });
    }

    /// <summary>One of the two above, for all squads and until the player chooses the other.</summary>
    public static int GetMemberStatsStatus() => PlayerPrefsManager.GetInt(MembersStatsStatusKey);

    public static void SetMemberStatsStatus(int status)
    {
        PlayerPrefsManager.SetInt(MembersStatsStatusKey, status);
        PlayerPrefsManager.Save();
    }

    public override void Initialize()
    {
        var server = Network.Connection;
        // Both callbacks lead to the same method, which looks up its own squad, so news of other
        // squads does no harm.
        Subscribe(SquadDataLoaderHelper.get.SquadInfoLoadedCallback, SquadInfoLoaded);
        Subscribe(SquadDataLoaderHelper.get.OurSquadDataLoadingComplete, SquadInfoLoaded);
        Subscribe(server.onUserEnter, UserEntered);
        Subscribe(server.onUserLeave, UserLeft);
        Subscribe(SquadChatHelper.get.OnNewChatMessageEvent, MessageCame);
        // Without a view there are no donations to listen for, and the rest works as before.
        if (View is { } view)
            Subscribe(view.InfoUnitDonated, _ => RefreshMembers());
    }

    static SquadCache Squad => LibModel.Instance.Squad;

    // News of any squad; those of the own one come before the table of all has them.
    void SquadInfoLoaded()
    {
        // The own squad is looked for in its own place first, then in the table, whose keys are
        // the ids as text. If neither has it, the page keeps what it shows.
        var known = (_squad_id == Squad.squadId ? Squad.OurSquadInfo : null) ?? Squad.Squads?.GetValueOrDefault(StringUtils.TextForm(_squad_id));
        if (known == null)
            return;
        // Has to be set before RefreshMembers, which draws from this field.
        squad = known;
        GetInvariantContentObject<UISquadInfoContentWidget>((_, window) =>
            window?.SetFormTitle(L10N.Format(Words.MembersOfSquadFormat, [WzText.AsTyped(known.name)])));
        RefreshMembers();
    }

    void RefreshMembers()
    {
        if (squad == null)
            return;
        SquadDataLoaderHelper.UpdateSquadMembersStatus(squad.members);
        var battles = FindBattles(squad.members ?? []);
        // The battles are looked up anew for each drawing, so rows lose their button once a battle
        // is no longer among the messages.
        GetInvariantContentObject<UISquadInfoContentWidget>((page, _) => page?.Refresh(squad, UISquadInfoContentWidget.MEMBERS_TAB_INDEX, battles));
    }

    void UserEntered(string user) => RefreshMembers();

    void UserLeft(string user)
    {
        // When the player leaves, a screen that isn't a tab closes itself; as a tab it stays and
        // is drawn again. Others who leave only cause a new drawing.
        if (!IsTab && RulesContext.Client.User.CheckOurNameOrUid(user))
            Destroy();
        else
            RefreshMembers();
    }

    void MessageCame(SyncData.ChatMessage message)
    {
        // Other messages don't change which battles can be watched, so they cause no drawing.
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            RefreshMembers();
    }

    // Of two members who fight each other, one row offers to watch.
    static Dictionary<SyncData.SquadMember, int> FindBattles(SyncData.SquadMember[] members)
    {
        var found = new Dictionary<SyncData.SquadMember, int>();
        // Brings the battle messages up to date before they are read below.
        SquadChatHelper.get.UpdateSquadBattleMessages();
        if (!Feature.MultiplayerSessionsIsAvailable)
            return found;
        // Array.Find takes the fighter who stands first among the members: if A and B of this
        // squad meet in battle 12, and A comes first, only A is entered with 12. A battle with no
        // member in it is left out, and a fighter found in two battles keeps the one read last.
        foreach (var (id, message) in SquadChatHelper.get.BattleMessages)
            if (message.msg_data?.data.battle_options is { } sides
                && Array.Find(members, member => member.name == sides.red.name || member.name == sides.blue.name) is { } fighter)
                found[fighter] = id;
        return found;
    }

    void Watch(UISquadMemberItemWidget row)
    {
        SquadChatHelper.get.UpdateSquadBattleMessages();
        // The row may be older than the messages, so the battle is looked up again after the
        // update; one that is gone is not opened.
        if (row.Data is { battle_id: var battle } && SquadChatHelper.get.BattleMessages.ContainsKey(battle))
            ChatMessageActions.Watch(this, battle);
    }

    /// <summary>
    /// Lets the doors act on the squad as last loaded; before the first load a press does nothing.
    /// </summary>
    void With(Action<ToolBase, SyncData.SquadInfo> act)
    {
        if (squad != null)
            act(this, squad);
    }

    void ShowPapers()
    {
        if (squad != null)
            Open(new EditOrViewSquadTool(View, _squad_id));
    }
}
