using Vantorel.Engine;
using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vorrak;

/// <summary>The squad's chat, under a header about the squad. It tells its screen which buttons of which lines were pressed.</summary>
public sealed class UISquadControlContentWidget : UIChatBase
{
    const float TimerRoom = 12;

    public readonly UIAction MenuClickEvent = new();

    // Buttons of lines
    public readonly UIAction<SyncData.ChatMessage> ReplayClickedEvent = new();
    public readonly UIAction<UIChatMessageWidget> ReplayInfoClickedEvent = new();
    public readonly UIAction<UIChatMessageWidget> OnDonateChatMessageEvent = new();
    public readonly UIAction<UIChatMessageWidget> DonateInfoEvent = new();
    public readonly UIAction<UIChatMessageWidget> OnChatWidgetLeftProfileEvent = new();
    public readonly UIAction<UIChatMessageWidget> OnChatWidgetRightProfileEvent = new();
    public readonly UIAction<UIChatMessageWidget> OnChatWidgetFriendlyBattleClickedEvent = new();
    public readonly UIAction<UIChatMessageWidget> OnChatWidgetCopyCardsPresetEvent = new();

    /// <summary>Carries the card's code.</summary>
    public readonly UIAction<int> OnChatPresetCardWidgetClickedEvent = new();

    /// <summary>The player wants to ask for a card.</summary>
    public readonly UIAction DonateRequestEvent = new();

    /// <summary>The time has come when the player may ask again.</summary>
    public readonly UIAction DonateRequestTimerTimeBecameInThePastEvent = new();

    /// <summary>An Asking that was full has shrunk away.</summary>
    public readonly UIAction<SyncData.ChatMessage> FadeoutCompletedEvent = new();

    public SceneObject BasicInfo = null!;
    public UIBadgeWidget Badge = null!;
    public WzText FameCounter = null!;
    public SceneObject OnlineContent = null!;
    public WzText OnlineCounter = null!;

    // In place of it while there are leagues
    public SceneObject LeagueInfo = null!;
    public WzText LeagueInfoText = null!, SeasonText = null!;

    public UISelectableItem MenuButton = null!;

    /// <summary>Where the menu opens.</summary>
    public UIRect MenuPopupPosition = null!;

    public UISelectableItem DonateRequestButton = null!;
    public WzText DonateRequestTimer = null!;
    public SceneObject DonateRequestRightTopCounter = null!;

    /// <summary>Where the player chooses the card to ask for.</summary>
    public UIRect RequestPopupMarker = null!;

    /// <summary>What goes when the player may not talk to others; the label then says so.</summary>
    public SceneObject[] HideChatObjects = [];
    public WzText HideScrollReasonLabel = null!;

    public ChatFilterButtons Filters = null!;

    /// <summary>Leads to Askings out of sight.</summary>
    public UILostRequestsPointer LostRequestsPointer = null!;

    readonly Queue<SyncData.ChatMessage> fadingOut = [];
    bool fadesNext;

    public enum Mode
    {
        /// <summary>In the squad's window, with its menu.</summary>
        SquadControl = 0,

        /// <summary>While an opponent is sought.</summary>
        OnlySquadChat = 1,
    }

    public Mode CurrentMode
    {
        get;
        set
        {
            field = value;
            MenuButton.SetActive(value == Mode.SquadControl);
            DonateRequestButton.SetActive(value == Mode.SquadControl);
        }
    }

    protected override ChatRoom Room => SquadChatHelper.get;

    static SquadCache Squad => Rules.Model.Squad;

    /// <summary>Shows what is known of the squad now.</summary>
    public void Refresh()
    {
        if (Squad.OurSquadInfo is not { } squad)
            return;
        SquadDataLoaderHelper.UpdateSquadMembersStatus(squad.members);
        Badge.InitWithBadge(squad.badge, LeagueHelper.GetShieldLeagueColors(squad.GetLeagueLevel()));
        FameCounter.text = L10N.ToDigitNumber(squad.total_fame);
        OnlineCounter.text = $"{GetOnlineMembersCount()}/{squad.members_count}";
        UpdateLeagueInfo();
        BasicInfo.Active = true;
        ControlStartInputOnEnabled();
    }

    public static int GetOnlineMembersCount() => Squad.OurSquadInfo?.members?.Count(static member => member.online_status) ?? 0;

    public void UpdateLeagueInfo()
    {
        LeagueInfo.Active = LeagueHelper.Now.Enabled && Squad.OurSquadInfo != null;
        OnlineContent.Active = !LeagueHelper.Now.Enabled;
        if (!LeagueInfo.Active)
            return;
        LeagueInfoText.text = LeagueHelper.Now.Status switch
        {
            LeagueStatus.Participating when Squad.OurSquadInfo is { } squad => L10N.Format(Squads.LeagueNameStatText,
                [LeagueHelper.GetLeagueName(squad.GetLeagueLevel(), squad.GetLeagueNum()), squad.GetLeaguePlace(), LeagueHelper.SquadsAtTable]),
            LeagueStatus.ApplicationForNextSeason => L10N.Format(Squads.ApplicationForNextSeason, [LeagueHelper.Now.NextSeason?.season_num]),
            _ => Squads.CommanderCanApplyText,
        };
        SeasonText.text = L10N.Format(Squads.SeasonInfoFormat, [LeagueHelper.Now.SeasonNum, LeagueHelper.Now.End]);
    }

    /// <summary>Without leave to talk there are no lines, but a word about it.</summary>
    public void ShowHideChat(bool show)
    {
        foreach (var one in HideChatObjects)
            one.Active = show;
        HideScrollReasonLabel.Object.Active = !show;
        HideScrollReasonLabel.text = GlobalConstants.DialogStrings.UserCommunicationsNotAvailable;
    }

    // The button with which the player asks for a card

    public void SetupDonateRequestTimerText(string text)
    {
        DonateRequestTimer.text = text;
        // The caption makes room for the time below it.
        DonateRequestButton.TargetText?.Object.Parent?.Get<Row>()?.Padding = text == "" ? default : new Padding(0, 0, 0, TimerRoom);
    }

    public void ControlDonateRequestButtonGrayscale(bool gray) => DonateRequestButton.SetGrayScale(gray);

    public void ShowHideDonateRequestButtonCounter(bool show) => DonateRequestRightTopCounter.Active = show;

    // Askings

    /// <summary>From now on, buttons lead to Askings out of sight.</summary>
    public void UnlockLostRequestPointerAndStart()
    {
        if (!LostRequestsPointer.Locked)
            return;
        LostRequestsPointer.Locked = false;
        LostRequestsPointer.CheckInvisibleRequests();
    }

    /// <summary>Lets an Asking shrink away, after those that do already.</summary>
    public void FadeoutChatMessage(SyncData.ChatMessage message)
    {
        if (!fadingOut.Contains(message))
            fadingOut.Enqueue(message);
        fadesNext = true;
    }

    /// <summary>Draws an Asking anew where it stands. Returns whether it is to be seen.</summary>
    /// <param name="refreshOnlyTheSameCardCodeDonateRequest">Leaves a row alone whose member asks for another card by now.</param>
    public bool RefreshDonateMessageChatWidget(SyncData.ChatMessage message, bool refreshOnlyTheSameCardCodeDonateRequest)
    {
        if (Rows().FirstOrDefault(row => row.ChatMessage is { } shown && shown.IsItSameRequest(message)) is not { } row)
            return false;
        var wanted = Rules.Onlines.GetOnline(message.sender_name)?.GetRequestedCardCode() ?? 0;
        var isNew = wanted > 0 && row.DonateDataCardCode > 0 && wanted != row.DonateDataCardCode;
        if (!refreshOnlyTheSameCardCodeDonateRequest || !isNew)
            row.RefreshBase(row.Data);
        return true;
    }

    /// <summary>The player has more or fewer of a card than before.</summary>
    public void RefreshDonateMessageChatWidgetsByCardCode(int cardCode)
    {
        foreach (var row in Rows())
            if (row.DonateDataCardCode == cardCode)
                row.RefreshBase(row.Data);
    }

    public override void ClearChatScroll()
    {
        base.ClearChatScroll();
        fadingOut.Clear();
    }

    public override void ShowLoadingMessage()
    {
        if (Squad.IsInSquad)
            base.ShowLoadingMessage();
        else
            Pane.ShowEmpty(GlobalConstants.SquadErrorCodes.YouAreNotInSquad);
    }

    // Called by the buttons

    public void DonateRequest() => InvokeUIAction(DonateRequestEvent);

    public void OnMenuClick() => InvokeUIAction(MenuClickEvent);

    protected override string GetCurrentMessageKey() => SquadChatTool.CURRENT_MSG_KEY;

    protected override bool IsShown(SyncData.ChatMessage message) => IsForThisChat(message) && Filters.AllowedByChatFilters(message);

    protected override bool IsHeldBack(SyncData.ChatMessage message) => IsForThisChat(message) && !Filters.AllowedByChatFilters(message);

    // The player's own open challenge is no news to him.
    bool IsForThisChat(SyncData.ChatMessage message) => FilterAllowed(message.type)
        && message.type != ChatMessageMode.SquadMemberBattleMessage && !SquadChatHelper.FriendlyBattleMessageCancelled(message)
        && !(message.type == ChatMessageMode.FriendlyBattleMessage && SquadChatHelper.IsItCreatedStateFriendlyBattleMessage(message)
            && message.IsItOurs(Rules));

    protected override void Populated(UIScrollList list)
    {
        fadesNext = true;
        base.Populated(list);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Subscribe(UIChatMessageWidget.OnReplayClickedEvent, row => InvokeUIAction(ReplayClickedEvent, row.ChatMessage!));
        PassOn(UIChatMessageWidget.OnReplayInfoClickedEvent, ReplayInfoClickedEvent);
        PassOn(UIChatMessageWidget.OnDonateClickedEvent, OnDonateChatMessageEvent);
        PassOn(UIChatMessageWidget.OnDonateInfoClickedEvent, DonateInfoEvent);
        PassOn(UIChatMessageWidget.OnLeftPlayerProfileClickedEvent, OnChatWidgetLeftProfileEvent);
        PassOn(UIChatMessageWidget.OnRightPlayerProfileClickedEvent, OnChatWidgetRightProfileEvent);
        PassOn(UIChatMessageWidget.OnFriendlyBattleClickedEvent, OnChatWidgetFriendlyBattleClickedEvent);
        PassOn(UIChatMessageWidget.CopyCardsPresetEvent, OnChatWidgetCopyCardsPresetEvent);
        PassOn(UIChatPresetCardWidget.OnItemClickedEvent, OnChatPresetCardWidgetClickedEvent);
        DonateRequestTimer.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(DonateRequestTimerTimeBecameInThePastEvent));
    }

    protected override void OnLateFrame()
    {
        if (!fadesNext || HoldsStill)
            return;
        fadesNext = false;
        if (!fadingOut.TryDequeue(out var message))
            return;
        // One after the other: the screen answers with a new list, and that begins the next.
        if (Rows().FirstOrDefault(row => row.ChatMessage is { } shown && shown.IsItSameRequest(message)) is { } row)
            row.PlayFadeoutAnimation(_ => InvokeUIAction(FadeoutCompletedEvent, message));
        else
            InvokeUIAction(FadeoutCompletedEvent, message);
    }
}
