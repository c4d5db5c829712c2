using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>
/// The squad's window. Each tab is a tool of its own that fills the window, see <see cref="SquadPageTool"/>; here are the tabs and what their badges
/// count. Whoever has no squad finds one here, or founds one.
/// </summary>
public sealed class SquadTool : ToolBase
{
    public const string ChatTabName = "ChatTab";
    public const string LeagueTabName = "LeagueTab";
    public const string MembersTabName = "MembersTab";
    public const string ApprenticesTabName = "ApprenticesTab";
    public const string SquadSearchTabName = "SquadSearchTab";

    // Of players without a squad
    const string JoinTabName = "JoinTab", CreateTabName = "CreateTab";

    const int RADIO_BUTTONS_WIDTH_200 = 200, TAB_BUTTONS_WIDTH_71 = 71;
    const string ImportantCounterFontStyle = AchievementsTool.UnclaimedCounterStyleName,
        NormalCounterFontStyle = AchievementsTool.AvailableCounterStyleName;

    /// <summary>Whether players without a squad have looked for one by its name last, and not among the suggested ones.</summary>
    static readonly Remembered<bool> searches = new(false);

    readonly FontStyleHolder? counterStyles = ArenaResourcesManager.get.Load<FontStyleHolder>("Font Style Holder");
    bool isForMembers, refreshes;
    string openTab = "";
    SyncData.SquadInfo? refusedPapers;

    /// <param name="startingTabName">One of the names above; nothing for the chat.</param>
    public SquadTool(MapView? view, string startingTabName = "") : base(view)
    {
        SavedTools.Makers.TryAdd(typeof(SquadTool), GetTool);
        HasForm<UIFormUniversal>(window =>
        {
            Subscribe(window.CloseEvent, Close);
            isForMembers = Squad.IsInSquad;
            Open(window, startingTabName != "" ? startingTabName : FirstTab);
        }, modal: true);
    }

    static SquadCache Squad => LibModel.Instance.Squad;

    string FirstTab => isForMembers ? ChatTabName : JoinTabName;

    public static ToolBase GetTool(MapView view, object? saved) => saved is Stand stand
        ? new SquadTool(view, stand.Tab) { refusedPapers = stand.Refused }
        : new SquadTool(view);

    /// <summary>Opens a squad in front of a screen: the window of the player's own, or what there is to know about another.</summary>
    public static void Open(ToolBase screen, int squad) =>
        screen.Open<ToolBase>(squad == Squad.squadId ? new SquadTool(screen.View) : new SquadInfoTool(screen.View, squad, null));

    /// <summary>The player comes back to the same tab, and to the papers of a squad that could not be founded.</summary>
    public override object Save() => new Stand(openTab, (ChildTool as CreateSquadTool)?.Refused);

    public override void Initialize()
    {
        var server = Network.Connection;
        Subscribe(SquadDataLoaderHelper.get.SquadInfoLoadedCallback, RefreshLater);
        Subscribe(() => Squad.SquadInfoChanged += RefreshLater, () => Squad.SquadInfoChanged -= RefreshLater);
        Subscribe(LeagueHelper.LeagueInfoLoadedEvent, RefreshLater);
        Subscribe(server.onUserEnter, RefreshForUser);
        Subscribe(server.onUserLeave, RefreshForUser);
        Subscribe(SquadChatHelper.get.OnNewMessagesCountChangedEvent, RefreshForCount);
        Subscribe(SquadChatHelper.get.OnNewChatMessageEvent, RefreshForBattle);
        if (Squad is { IsInSquad: true, OurSquadInfo: null })
            SquadDataLoaderHelper.get.GetSquadInfo(Squad.squadId, force: false, our: false);
    }

    /// <summary>Leads to the chat, for tabs that have come to an end.</summary>
    public void SelectChatTab() => GetUIForm<UIFormUniversal>(window => Open(window, FirstTab));

    void Close(bool instantly)
    {
        if (instantly)
        {
            // A battle or a replay begins. The window comes back after it.
            if (View != null)
                SavedTools.Save(View);
            CloseFormProxy<UIFormUniversal>(immediate: true);
        }
        Destroy();
    }

    void RefreshForUser(string user) => RefreshLater();

    void RefreshForCount(int count) => RefreshLater();

    void RefreshForBattle(SyncData.ChatMessage message)
    {
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            RefreshLater();
    }

    // News come several at a time, and some while an answer is only half taken.
    void RefreshLater()
    {
        if (refreshes)
            return;
        refreshes = true;
        wzTimer.WaitEndOfFrame(() =>
        {
            refreshes = false;
            if (!IsDestroying)
                GetUIForm<UIFormUniversal>(Refresh);
        });
    }

    void Refresh(UIFormUniversal window)
    {
        var wasForMembers = isForMembers;
        isForMembers = Squad.IsInSquad;
        if (wasForMembers != isForMembers || !ShowTabs(window))
            Open(window, FirstTab);
    }

    void Open(UIFormUniversal window, string tab)
    {
        // The page that goes would hear what the new one asks for, and what it showed would stay until that has come.
        RemoveChildTool();
        window.Contents.Switch<UIBase>();
        openTab = tab;
        if (!ShowTabs(window))
        {
            openTab = FirstTab;
            ShowTabs(window);
        }
        Open(MakePage(openTab, GetFormProxy<UIFormUniversal>()!));
    }

    /// <summary>Returns whether the open tab is there: whoever gets a smaller hat may stand before one that is gone.</summary>
    bool ShowTabs(UIFormUniversal window)
    {
        window.SetupForInvariantContent(MakeTabs());
        window.TabIndex = window.Data!.GetTabIndex(openTab);
        if (openTab == JoinTabName)
            window.RadioButtonIndex = searches.Value ? 1 : 0;
        SquadChatHelper.get.UpdateSquadBattleMessages();
        if (window.GetTabButtonLeftTopSmallImage(MembersTabName) is { } sign)
            sign.Object.Active = SquadChatHelper.get.BattleMessages.Count > 0
                && FormUtility.SetImageFromAtlas(sign, "ui_icon_small_replay");
        return window.TabIndex >= 0;
    }

    ToolBase MakePage(string tab, UIFormProxy window) => tab switch
    {
        MembersTabName => new SquadInfoTool(View, Squad.squadId, window),
        ApprenticesTabName => new SquadApprenticesTool(View, window),
        SquadSearchTabName => new SearchSquadTool(View, window),
        JoinTabName => new JoinSquadTool(View, window, searches.Value),
        CreateTabName => new CreateSquadTool(View, window, refusedPapers),
        LeagueTabName => new LeagueInfoTool(View, window),
        _ => new SquadControlTool(View, window),
    };

    // What the tabs look like now

    // Lines come to a chat from below, one by one, and the window holds still meanwhile.
    UWData MakeTabs() => new()
    {
        ShowNeonBorder = true,
        TabButtons = isForMembers ? [.. MemberTabs()] : [.. GuestTabs()],
        IsTall = openTab == ChatTabName,
    };

    IEnumerable<UWData.TabButtonSetup> MemberTabs()
    {
        var members = Squad.OurSquadInfo?.members ?? [];
        var askings = openTab == ChatTabName ? 0 : SquadChatHelper.get.NewDonateRequestsCount;
        var mayAsk = DonateData.CheckSquadRequestAvailability(showError: false);
        yield return Tab(ChatTabName, Words.SquadChatText, Count(askings), mayAsk ? ImportantCounterFontStyle : NormalCounterFontStyle);
        if (LeagueHelper.Now.Enabled)
            yield return Tab(LeagueTabName, "ui_icon_league_star");

        SquadDataLoaderHelper.UpdateSquadMembersStatus(members);
        // The player knows of himself.
        yield return Tab(MembersTabName, "ui_icon_squad_members", Count(members.Count(member => member.online_status) - 1));

        if (SquadMembersHelper.CanAcceptApprentices((SquadMemberRole)(Squad.OurSquadBasicInfo?.role ?? (int)SquadMemberRole.recruit)))
        {
            var waiting = members.Count(member => SquadMembersHelper.IsApprentice((SquadMemberRole)member.type));
            var door = Tab(ApprenticesTabName, "ui_icon_apprentices", waiting > 0 ? $"+{waiting}" : "", ImportantCounterFontStyle);
            door.Disabled = waiting == 0 && openTab != ApprenticesTabName;
            yield return door;
        }
        yield return Tab(SquadSearchTabName, "ui_icon_squad_search");
    }

    IEnumerable<UWData.TabButtonSetup> GuestTabs()
    {
        var squads = Tab(JoinTabName, Words.SquadsTabButtonName);
        squads.RadioButtons = [Radio(Words.JoinSquadText, search: false), Radio(Words.SearchText, search: true)];
        yield return squads;
        yield return Tab(CreateTabName, Words.CreateSquadButtonName);

        UWData.RadioButtonSetup Radio(string text, bool search) => new()
        {
            Text = text,
            ButtonWidth = RADIO_BUTTONS_WIDTH_200,
            Sound = SoundTags.Switcher,
            ClickedCallback = (window, _, index) =>
            {
                searches.Value = search;
                window.RadioButtonIndex = index;
                (ChildTool as JoinSquadTool)?.Show(search);
            },
        };
    }

    /// <param name="face">Its text, or else the name of its icon.</param>
    UWData.TabButtonSetup Tab(string name, string face, string count = "", string counterStyle = NormalCounterFontStyle)
    {
        var isIcon = face.StartsWith("ui_icon_");
        return new()
        {
            TabName = name,
            Text = isIcon ? "" : face,
            ImageId = isIcon ? face : null,
            // What says a word takes the room that icons leave.
            ButtonWidth = isIcon ? TAB_BUTTONS_WIDTH_71 : null,
            RightTopCounterValue = count,
            RightTopCounterValueStyle = counterStyles?.GetStyle(counterStyle),
            Sound = SoundTags.Switcher,
            ClickedCallback = (window, _) => Open(window, name),
        };
    }

    static string Count(int count) => count > 0 ? StringUtils.TextForm(count) : "";

    sealed record Stand(string Tab, SyncData.SquadInfo? Refused);
}
