using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vorrak;

/// <summary>
/// The chat of the player's squad: its lines without those that are over or not meant for the player, what is new, and which members fight right now.
/// </summary>
public sealed class SquadChatHelper : ChatRoom
{
    /// <summary>A replay may be shown to the squad so often.</summary>
    public const int TimeToShareAgainInSeconds = 1800;

    /// <summary>The script that says which friendly battles there are.</summary>
    public const string SQUAD_FRIEDLY_MODES_FUNC = "get_available_modes_in_squad";

    const string LastSeen = GlobalConstants.CHAT_LAST_MSG_TIMESTAMP_KEY, ReplayShared = GlobalConstants.REPLAY_SHARED_TIMESTAMP_KEY;

    /// <summary>So many pages come without the player's asking.</summary>
    const int PagesAhead = GlobalConstants.SQUAD_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_START;

    readonly SquadLines lines;

    SquadChatHelper() => lines = new(OnNewFriendlyBattleMessagesEvent.Tell);

    public static SquadChatHelper get { get; } = new();

    /// <summary>How many Askings are new.</summary>
    public News<int> OnNewMessagesCountChangedEvent { get; } = new();

    /// <summary>Challenges have come or gone.</summary>
    public News OnNewFriendlyBattleMessagesEvent { get; } = new();

    /// <summary>Somebody's Asking has got further.</summary>
    public News<SyncData.ChatMessage> OnMessageChangedOnOnlineUpdatedEvent { get; } = new();

    [Given] public News<string> OnSmartfoxSquadRoomJoinedEvent { get; } = new();

    /// <summary>An Asking is full, and has to go.</summary>
    public News<SyncData.ChatMessage> OnMarkNeedFadeoutEvent { get; } = new();

    /// <summary>The player is in its room.</summary>
    public static bool SquadChatIsAvailable => Server.isSquadChatAvailable();

    public static bool IsInSquadAndSquadChatIsAvailable => LibModel.Instance.Squad.IsInSquad && SquadChatIsAvailable;

    public override bool IsAvailable => SquadChatIsAvailable;
    public override string? RoomName => Server.CurrentSquadRoomName;

    /// <summary>Battles that members fight now, by their numbers. <see cref="UpdateSquadBattleMessages"/> looks who does.</summary>
    public Dictionary<int, SyncData.ChatMessage> BattleMessages { get; } = [];

    public int NewDonateRequestsCount
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnNewMessagesCountChangedEvent.Tell(value);
        }
    }

    // A clock that was far ahead then must not forbid it until that time comes.
    public static int LastShareReplayTimePassed => Math.Abs(DateTimeUtils.GetCurrentUNIXTimestamp() - PlayerPrefsManager.GetInt(ReplayShared, 0));

    public static bool CanShareReplayToSquad => LibModel.Instance.Squad.IsInSquad && LastShareReplayTimePassed > TimeToShareAgainInSeconds;

    /// <summary>The next one has to wait, unless the server did not take this one.</summary>
    public static void NoteSharedReplay(bool hasArrived)
    {
        if (hasArrived)
            PlayerPrefsManager.SetInt(ReplayShared, DateTimeUtils.GetCurrentUNIXTimestamp());
        else
            PlayerPrefsManager.DeleteKey(ReplayShared);
        PlayerPrefsManager.Save();
    }

    protected override List<SyncData.ChatMessage> Shown => lines.Shown;

    // Without a mark nothing is new.
    static int Seen => PlayerPrefsManager.GetInt(LastSeen, int.MaxValue);

    /// <summary>Asks for the next older page as long as there are fewer than come by themselves.</summary>
    public bool DownloadMessagesIfNeeded() => DownloadMessagesIfNeeded(PagesAhead);

    public override bool Send(string text) => SendMessageToSquad(text);

    public bool SendMessageToSquad(string text) => IsAvailable && Server.SendChatMessageToSquad(text);

    // What the player has seen

    public void SaveLastMessageTimestamp()
    {
        if (Messages is [.., var newest])
            newest.SaveLastSquadChatMessageTimestamp(Rules);
        // Whoever hears of it counts what is new.
        ResetNewDonateRequests();
    }

    /// <summary>Whoever is in no squad has read nothing of its chat.</summary>
    public static void ResetLastChatMessageTimestamp() => PlayerPrefsManager.SetInt(LastSeen, 0);

    /// <summary>Tells that nothing is new, even if nothing was.</summary>
    public void ResetNewDonateRequests() => SetNewRequests(0);

    /// <param name="onlyActive">Without those that are over.</param>
    public int GetNewFriendlyBattleMessages(bool onlyActive)
    {
        var seen = Seen;
        return Messages.Count(message => message.type == ChatMessageMode.FriendlyBattleMessage && message.timestamp > seen
            && (!onlyActive || message.msg_data?.msg_state is FriendlyBattleState.CREATED or FriendlyBattleState.STARTED));
    }

    /// <summary>Lines, replays and decks.</summary>
    public static int GetNewMessagesOrReplays()
    {
        var seen = Seen;
        return Server.Chat.SquadMessages.Count(message => message.timestamp > seen && !ChatMuteHelper.IsMuted(message)
            && message.type is ChatMessageMode.Message or ChatMessageMode.ShareReplayMessage or ChatMessageMode.CardsPreset);
    }

    // Single lines

    /// <summary>That player's Asking.</summary>
    public SyncData.ChatMessage? GetSameRequest(string userName) =>
        Messages.FirstOrDefault(message => !message.ignore && message.IsItSameRequest(userName));

    public static bool IsItCreatedStateFriendlyBattleMessage(SyncData.ChatMessage message) => message.msg_data?.msg_state == FriendlyBattleState.CREATED;

    /// <summary>Nobody can take up this challenge any more.</summary>
    public static bool FriendlyBattleMessageCancelled(SyncData.ChatMessage message) => SquadLines.IsCancelled(message);

    [Given]
    public static bool FilterAcceptToSquadChatMessageBySquadRole(SyncData.ChatMessage message, SquadMemberRole role) => SquadLines.IsMeantFor(message, role);

    public void RemoveChatMessage(SyncData.ChatMessage message) => Shown.Remove(message);

    /// <summary>A screen has let the line go.</summary>
    public void SetFadeoutMessageAndRemove(SyncData.ChatMessage message) => RemoveChatMessage(message);

    public static bool CanRequestEpicCards()
    {
        var day = new IsSundayAction(Rules);
        day.TryOut();
        return day.IsSunday;
    }

    public void UpdateSquadBattleMessages()
    {
        // Those of a squad that the player has left are nobody's.
        BattleMessages.Clear();
        foreach (var message in Server.Chat.SquadMessages)
            if (message is { type: ChatMessageMode.SquadMemberBattleMessage, msg_data.battle_id: var battle }
                && !(BattleMessages.TryGetValue(battle, out var known) && known.timestamp >= message.timestamp))
                BattleMessages[battle] = message;
        foreach (var (battle, message) in BattleMessages)
            if (message.msg_data?.msg_state != FriendlyBattleState.STARTED || SquadLines.IsTooOld(message))
                BattleMessages.Remove(battle);
    }

    // What the connection tells

    protected override void Listen()
    {
        Subscriptions.Add(Server.onNewPublicMessage, Hear);
        Subscriptions.Add(Server.onSquadHistoryLoaded, TakePage);
        Subscriptions.Add(Server.onSquadRoomJoined, Join);
        Subscriptions.Add(Server.onUserLeave, ForgetChallenges);
        Subscriptions.Add(() => Rules.Onlines.OnlineChanged += FollowAsking, () => Rules.Onlines.OnlineChanged -= FollowAsking);
        Subscriptions.Add(SquadDataLoaderHelper.get.OurSquadDataLoadingComplete, FollowMembers);
    }

    protected override void Rebuild() => lines.Rebuild();

    protected override bool IsSaidHere(SyncData.ChatMessage message) => message.type != ChatMessageMode.GlobalChatMessage;

    protected override void Refused(SyncData.ChatMessage message)
    {
        if (message.type != ChatMessageMode.ShareReplayMessage)
            return;
        NoteSharedReplay(hasArrived: false);
        App.get.ShowMessage(GlobalConstants.SquadErrorCodes.CannotShareReplayToSquad, MessageDetailsType.Critical);
    }

    protected override void Disconnected() => ResetNewDonateRequests();

    protected override void Empty()
    {
        base.Empty();
        lines.Clear();
    }

    protected override void Forget()
    {
        base.Forget();
        BattleMessages.Clear();
        NewDonateRequestsCount = 0;
    }

    void Hear(SyncData.ChatMessage message)
    {
        if (!lines.MayBeHeard(message))
            return;
        // Who fights is no news for the ear: no list shows it.
        if (message.type != ChatMessageMode.SquadMemberBattleMessage && !message.IsItOurs(Rules) && App.get.VorrakBuilder())
            WzAudioManager.get.PlaySound2D(AudioConstants.MessageReceived);
        lines.Add(message);
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            UpdateSquadBattleMessages();
        CountNewRequests();
        CheckNewFriendlyBattles();
        OnNewChatMessageEvent.Tell(message);
    }

    void TakePage()
    {
        ReinitChatHistory();
        TellHistory();
        DownloadMessagesIfNeeded();
    }

    void TellHistory()
    {
        CountNewRequests(always: true);
        CheckNewFriendlyBattles();
        OnHistoryLoadedEvent.Tell();
    }

    void Join(string room)
    {
        Empty();
        OnSmartfoxSquadRoomJoinedEvent.Tell(room);
    }

    // An open challenge ends with its owner's presence.
    void ForgetChallenges(string user)
    {
        if (lines.DropChallengesOf(user))
            TellHistory();
    }

    void FollowAsking(string user)
    {
        if (GetSameRequest(user) is not { } asking)
            return;
        if (SquadLines.IsFulfilled(asking))
        {
            OnMarkNeedFadeoutEvent.Tell(asking);
            CountNewRequests();
        }
        OnMessageChangedOnOnlineUpdatedEvent.Tell(asking);
    }

    // Only now it is known who of them still asks, and how far that has got.
    void FollowMembers()
    {
        if (ReinitChatHistory())
            CountNewRequests();
    }

    /// <param name="always">Tells the number even if it is the same.</param>
    void CountNewRequests(bool always = false)
    {
        var (count, seen) = (0, Seen);
        for (var i = Messages.Count - 1; SquadChatIsAvailable && i >= 0 && Messages[i].timestamp > seen; i--)
            if (Messages[i].IsItOurs(Rules))
            {
                // Whoever writes has read what stands above.
                Messages[i].SaveLastSquadChatMessageTimestamp(Rules);
                break;
            }
            else if (Messages[i].type == ChatMessageMode.DonateMessage && !SquadLines.IsFulfilled(Messages[i]))
                count++;
        if (always || !SquadChatIsAvailable)
            SetNewRequests(count);
        else
            NewDonateRequestsCount = count;
    }

    void SetNewRequests(int count)
    {
        if (NewDonateRequestsCount == count)
            OnNewMessagesCountChangedEvent.Tell(count);
        NewDonateRequestsCount = count;
    }

    void CheckNewFriendlyBattles()
    {
        if (GetNewFriendlyBattleMessages(onlyActive: false) > 0)
            OnNewFriendlyBattleMessagesEvent.Tell();
    }
}
