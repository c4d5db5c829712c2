/*
 * Runs the window of the best: it asks TopHelper for the list of the open tab and hands the rows
 * to the widget. A click on a tab, a retry and the first opening all go through Open, whose
 * callback leads to Fill and from there to the players or the squads. Fill leaves behind
 * myTopIndex or squads, which Find needs to scroll to the player's own row. The open tab is static
 * and so outlives the tool; it also decides which answers are still wanted.
 */
namespace Vantorel;

/// <summary>The lists of the best players and squads. Whoever opens it finds themselves there.</summary>
public sealed class TopTool : ToolBase
{
    const int PLAYERS_TAB_INDEX = 0, SQUADS_TAB_INDEX = 1;
    /// <summary>The tab that the player has opened last.</summary>
    static readonly Remembered<int> openTab = new(PLAYERS_TAB_INDEX);

    readonly LinkSharing inviting = new();
    /// <summary>
    /// In the order of the rows shown, so an index found here is also the row to scroll to.
    /// </summary>
    List<SyncData.SquadInfo> squads = [];
    int myTopIndex = -1;

    public TopTool(MapView? view) : base(view) => HasWindow<UITopContentWidget>((lists, window) =>
    {
        lists.Invite.SetActive(Feature.InviteToSquadEnabled && ShareHelper.IsAvailable);
        lists.Invite.interactable = Feature.ShareIngameEnabled;
        Subscribe(window.TabButtonClickedEvent, tab => Open(lists, window, tab));
        // A failed fetch leaves the helper without a record, so opening the same tab again asks
        // the server anew.
        Subscribe(lists.Pane.TryAgainEvent, () => Open(lists, window, openTab.Value));
        Subscribe(lists.FindMeEvent, () => Find(lists));
        Subscribe(lists.InviteEvent, Invite);
        Subscribe(lists.ItemClickEvent, OpenPlayerMenu);
        Subscribe(lists.SquadMenuClickEvent, OpenSquadMenu);
        Open(lists, window, openTab.Value);
    });

    protected override void Ended() => inviting.Stop();

    void Open(UITopContentWidget lists, UIFormUniversal window, int tab)
    {
        // The tab and the waiting pane are set before the request, because the helper calls back
        // at once when its list is current. Otherwise Fill would compare with the old tab, and the
        // waiting pane would cover the rows.
        window.TabIndex = openTab.Value = tab;
        lists.FindMe.interactable = false;
        lists.Pane.ShowWaiting();
        if (tab == SQUADS_TAB_INDEX)
        {
            window.SetFormTitle(GlobalConstants.FormUniversalConstants.TopSquasRadioBtnText);
            lists.CurrentTopMode = UITopContentWidget.TopMode.TopSquads;
            TopHelper.get.GetSquadsTop(() => Fill(lists, SQUADS_TAB_INDEX));
        }
        else
        {
            window.SetFormTitle(GlobalConstants.FormUniversalConstants.TopPlayersRadioBtnText);
            lists.CurrentTopMode = UITopContentWidget.TopMode.TopPlayers;
            TopHelper.get.GetTop(() => Fill(lists, PLAYERS_TAB_INDEX));
        }
    }

    // The answer may come when the screen has gone, or shows the other list.
    void Fill(UITopContentWidget lists, int tab)
    {
        // If the squads tab is opened while the players are being fetched, their answer arrives
        // with tab 0 while openTab is 1, and is dropped. The helper keeps it for the next visit.
        if (IsDestroying || tab != openTab.Value)
            return;
        if (tab == SQUADS_TAB_INDEX)
            FillSquads(lists, TopHelper.get.TopSquads);
        else
            FillPlayers(lists, TopHelper.get.TopPlayers);
    }

    void FillPlayers(UITopContentWidget lists, TopResponse? top)
    {
        if (top == null)
        {
            lists.Pane.ShowFailed(GlobalConstants.DialogStrings.NoData);
            return;
        }
        var players = new TopPlayersList(top);
        myTopIndex = players.MyIndex;
        lists.FindMe.interactable = players.Items.Count > 0;
        lists.UpdateTopPlayersScroll(players.Items);
    }

    void FillSquads(UITopContentWidget lists, TopSquadsResponse? top)
    {
        if (top == null)
        {
            lists.Pane.ShowFailed(GlobalConstants.DialogStrings.NoData);
            return;
        }
        // Places and fame come from the entry, name and badge from the table of squads. A squad
        // missing from the table still gets a row, without a name and with level 0.
        squads = [.. (top.top500 ?? []).Select(entry => Make(entry, top.squads?.GetValueOrDefault($"{entry.squad_id}")))];
        lists.FindMe.interactable = squads.Count > 0;
        lists.UpdateTopSquadsScroll(squads);
    }

    static SyncData.SquadInfo Make(TopSquadsResponse.TopData entry, TopSquadInfo? squad) => new()
    {
        id = entry.squad_id,
        members_count = entry.members_count,
        total_fame = entry.total_fame,
        place = entry.place,
        old_place = entry.old_place,
        badge = squad?.badge,
        name = squad?.name,
        lvl = squad?.lvl ?? 0,
        league_level = squad?.league_level,
    };

    void Find(UITopContentWidget lists)
    {
        // The squad is looked up at the time of the click, so one joined or left since the list
        // was filled counts. No squad and a squad outside the list get different messages.
        if (openTab.Value == PLAYERS_TAB_INDEX)
            lists.ScrollToMe(myTopIndex);
        else if (LibModel.Instance.Squad.OurSquadBasicInfo is not { } ours)
            ShowMessage(GlobalConstants.FormSquadsConstants.NotInSquadMessage, MessageDetailsType.Critical);
        else if (squads.FindIndex(squad => squad.id == ours.id) is >= 0 and var index)
            lists.ScrollToMySquad(index);
        else
            ShowMessage(GlobalConstants.FormSquadsConstants.NotInTopSquadsMessage, MessageDetailsType.Critical);
    }

    void OpenPlayerMenu(UIArenaTopWidget row)
    {
        // A row without data and the gap have no player, so they open no menu.
        if (row.Data is not { IsSeparator: false, PlayerName: var player })
            return;
        ShowUniversalPopup<UITopPlayerMenu>(menu =>
        {
            menu.Player = player;
            // The profile opens only from the callback of the closing popup, which is why
            // OpenProfile checks again whether this tool is ending.
            Subscribe(menu.ProfileEvent, () => HideUniversalPopup(_ => OpenProfile(menu.Player)));
        }, UIUniversalPopupWidget.ArrowPosition.right, row.MenuPopupPosition);
    }

    void OpenSquadMenu(UIArenaTopSquadsWidget row)
    {
        if (row.Data is not { id: var squad })
            return;
        ShowUniversalPopup<UITopSquadMenu>(menu =>
        {
            menu.Squad = squad;
            Subscribe(menu.AboutEvent, () => HideUniversalPopup(_ => RulesContext.Client.Screens.OpenSquadInfo(menu.Squad)));
        }, UIUniversalPopupWidget.ArrowPosition.right, row.MenuPopupPosition);
    }

    void OpenProfile(string player)
    {
        if (!IsDestroying && UserProfileTool.CheckUserProfileToolAvailable(player, showErrorMessage: true))
            Open(new UserProfileTool(View, player, null));
    }

    void Invite()
    {
        // Further clicks do nothing while an invitation is running; Ended stops it along with the
        // tool. The text tells which list it was sent from.
        if (!inviting.IsRunning)
            inviting.Begin(new(openTab.Value == SQUADS_TAB_INDEX ? "top_squads" : "top_players"), ShareHelper.ShareIngame);
    }
}
