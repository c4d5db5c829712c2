using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vorrak;

/// <summary>
/// The chat of the player's squad, as screens see it: its lines without those that are over or not meant for the player, what is new, and which members
/// fight right now.
/// </summary>
public static class SquadChatHelper
{
    /// <summary>A replay may be shown to the squad so often.</summary>
    public const int TimeToShareAgainInSeconds = 1800;

    /// <summary>The script that says which friendly battles there are.</summary>
    public const string SQUAD_FRIEDLY_MODES_FUNC = "get_available_modes_in_squad";

    const string LastSeen = GlobalConstants.CHAT_LAST_MSG_TIMESTAMP_KEY, ReplayShared = GlobalConstants.REPLAY_SHARED_TIMESTAMP_KEY;

    /// <summary>So many pages come without the player's asking.</summary>
    const int PagesAhead = GlobalConstants.SQUAD_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_START;

    static readonly SquadLines Lines = new(static () => OnNewFriendlyBattleMessagesEvent?.Invoke());
    static readonly ChatPages Pages = new(static () => Server.CurrentSquadRoomName);
    static bool subscribed;

    public static event Action? OnHistoryLoadedEvent;
    public static event Action<SyncData.ChatMessage>? OnNewChatMessageEvent;
    public static event Action<SyncData.ChatMessage>? OnMessageTranslatedEvent;

    /// <summary>The server has not passed on a line of the player's, and why: the key of a text.</summary>
    public static event Action<SyncData.ChatMessage, string>? OnMessageRefusedEvent;

    public static event Action? OnSmartfoxDisconnectEvent;

    /// <summary>How many Askings are new.</summary>
    public static event Action<int>? OnNewMessagesCountChangedEvent;

    /// <summary>Challenges have come or gone.</summary>
    public static event Action? OnNewFriendlyBattleMessagesEvent;

    /// <summary>Somebody's Asking has got further.</summary>
    public static event Action<SyncData.ChatMessage>? OnMessageChangedOnOnlineUpdatedEvent;

    public static event Action<string>? OnSmartfoxSquadRoomJoinedEvent;

    /// <summary>An Asking is full and has to go (true), or it has gone.</summary>
    public static event Action<SyncData.ChatMessage, bool>? OnMarkNeedFadeoutEvent;

    /// <summary>The player is in its room.</summary>
    public static bool SquadChatIsAvailable => Server.isSquadChatAvailable();

    public static bool IsInSquadAndSquadChatIsAvailable => LibModel.Instance.Squad.IsInSquad && SquadChatIsAvailable;

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<SyncData.ChatMessage> Messages => Lines.Shown;

    /// <summary>Battles that members fight now, by their numbers. <see cref="UpdateSquadBattleMessages"/> looks who does.</summary>
    public static Dictionary<int, SyncData.ChatMessage> BattleMessages { get; } = [];

    public static int NewDonateRequestsCount
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnNewMessagesCountChangedEvent?.Invoke(value);
        }
    }

    public static int LastShareReplayTimePassed => DateTimeUtils.GetCurrentUNIXTimestamp() - PlayerPrefsManager.GetInt(ReplayShared, 0);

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

    static SmartFoxManager Server => Network.Connection;
    static RulesContext Rules => RulesContext.Client;

    // Without a mark nothing is new.
    static int Seen => PlayerPrefsManager.GetInt(LastSeen, int.MaxValue);

    public static void Initialize()
    {
        if (subscribed)
            return;
        subscribed = true;
        Server.onNewPublicMessage += Hear;
        Server.onMessageRefused += TakeBack;
        Server.onSquadHistoryLoaded += TakePage;
        Server.onMessageTranslated += TellTranslated;
        Server.onDisconnect += Disconnect;
        Server.onSquadRoomJoined += Join;
        Server.onUserLeave += ForgetChallenges;
        Rules.Onlines.OnlineChanged += FollowAsking;
    }

    public static void Release()
    {
        if (!subscribed)
            return;
        subscribed = false;
        Server.onNewPublicMessage -= Hear;
        Server.onMessageRefused -= TakeBack;
        Server.onSquadHistoryLoaded -= TakePage;
        Server.onMessageTranslated -= TellTranslated;
        Server.onDisconnect -= Disconnect;
        Server.onSquadRoomJoined -= Join;
        Server.onUserLeave -= ForgetChallenges;
        Rules.Onlines.OnlineChanged -= FollowAsking;
    }

    /// <summary>Builds the list anew from all that the connection has heard. Does nothing, and says so, while there is no chat.</summary>
    public static bool ReinitChatHistory()
    {
        if (!SquadChatIsAvailable)
            return false;
        Lines.Rebuild();
        return true;
    }

    /// <summary>Asks for the next older page.</summary>
    public static void LoadNextMessages() => Pages.LoadNext();

    /// <summary>The same as long as there are fewer pages than come by themselves. Returns whether another one is on its way.</summary>
    public static bool DownloadMessagesIfNeeded(int pages = PagesAhead) => Pages.LoadUpTo(pages);

    /// <summary>Returns whether it could be sent. The line comes back as everybody's do.</summary>
    public static bool SendMessageToSquad(string text) => SquadChatIsAvailable && Server.SendChatMessageToSquad(text);

    // What the player has seen

    public static void SaveLastMessageTimestamp()
    {
        if (Messages is [.., var newest])
            newest.SaveLastSquadChatMessageTimestamp(Rules);
        // Whoever hears of it counts what is new.
        ResetNewDonateRequests();
    }

    /// <summary>Whoever is in no squad has read nothing of its chat.</summary>
    public static void ResetLastChatMessageTimestamp() => PlayerPrefsManager.SetInt(LastSeen, 0);

    /// <summary>Tells that nothing is new, even if nothing was.</summary>
    public static void ResetNewDonateRequests() => SetNewRequests(0);

    /// <param name="onlyActive">Without those that are over.</param>
    public static int GetNewFriendlyBattleMessages(bool onlyActive)
    {
        var seen = Seen;
        return Messages.Count(message => message.type == ChatMessageMode.FriendlyBattleMessage && message.timestamp > seen
            && (!onlyActive || message.msg_data?.msg_state is FriendlyBattleState.CREATED or FriendlyBattleState.STARTED));
    }

    /// <summary>Lines, replays and decks.</summary>
    public static int GetNewMessagesOrReplays()
    {
        var seen = Seen;
        return Server.Chat.SquadMessages.Count(message => message.timestamp > seen
            && message.type is ChatMessageMode.Message or ChatMessageMode.ShareReplayMessage or ChatMessageMode.CardsPreset);
    }

    // Single lines

    /// <summary>That player's Asking.</summary>
    public static SyncData.ChatMessage? GetSameRequest(string userName) =>
        Messages.FirstOrDefault(message => !message.ignore && message.IsItSameRequest(userName));

    public static bool IsItCreatedStateFriendlyBattleMessage(SyncData.ChatMessage message) => message.msg_data?.msg_state == FriendlyBattleState.CREATED;

    /// <summary>Nobody can take up this challenge any more.</summary>
    public static bool FriendlyBattleMessageCancelled(SyncData.ChatMessage message) => SquadLines.IsCancelled(message);

    public static bool FilterAcceptToSquadChatMessageBySquadRole(SyncData.ChatMessage message, SquadMemberRole role) => SquadLines.IsMeantFor(message, role);

    public static void RemoveChatMessage(SyncData.ChatMessage message) => Lines.Shown.Remove(message);

    /// <summary>A screen has let the line go.</summary>
    public static void SetFadeoutMessageAndRemove(SyncData.ChatMessage message)
    {
        OnMarkNeedFadeoutEvent?.Invoke(message, false);
        RemoveChatMessage(message);
    }

    public static bool CanRequestEpicCards()
    {
        var day = new IsSundayAction(Rules);
        day.TryOut();
        return day.IsSunday;
    }

    public static void UpdateSquadBattleMessages()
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

    static void Hear(SyncData.ChatMessage message)
    {
        if (!Lines.MayBeHeard(message))
            return;
        // Who fights is no news for the ear: no list shows it.
        if (message.type != ChatMessageMode.SquadMemberBattleMessage && !message.IsItOurs(Rules) && App.get.VorrakBuilder())
            WzAudioManager.get.PlaySound2D(AudioConstants.MessageReceived);
        Lines.Add(message);
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            UpdateSquadBattleMessages();
        CountNewRequests();
        CheckNewFriendlyBattles();
        OnNewChatMessageEvent?.Invoke(message);
    }

    static void TakeBack(SyncData.ChatMessage message, string reason)
    {
        if (message.type == ChatMessageMode.GlobalChatMessage)
            return;
        RemoveChatMessage(message);
        if (message.type == ChatMessageMode.ShareReplayMessage)
        {
            NoteSharedReplay(hasArrived: false);
            App.get.ShowMessage(GlobalConstants.SquadErrorCodes.CannotShareReplayToSquad, MessageDetailsType.Critical);
        }
        OnMessageRefusedEvent?.Invoke(message, reason);
    }

    static void TakePage()
    {
        ReinitChatHistory();
        TellHistory();
        DownloadMessagesIfNeeded();
    }

    static void TellHistory()
    {
        CountNewRequests(always: true);
        CheckNewFriendlyBattles();
        OnHistoryLoadedEvent?.Invoke();
    }

    static void TellTranslated(SyncData.ChatMessage message) => OnMessageTranslatedEvent?.Invoke(message);

    static void Join(string room)
    {
        Lines.Shown.Clear();
        Pages.Forget();
        OnSmartfoxSquadRoomJoinedEvent?.Invoke(room);
    }

    static void Disconnect()
    {
        Pages.Forget();
        ResetNewDonateRequests();
        OnSmartfoxDisconnectEvent?.Invoke();
    }

    // An open challenge ends with its owner's presence.
    static void ForgetChallenges(string user)
    {
        if (Lines.DropChallengesOf(user))
            TellHistory();
    }

    static void FollowAsking(string user)
    {
        if (GetSameRequest(user) is not { } asking)
            return;
        if (SquadLines.IsFulfilled(asking))
            OnMarkNeedFadeoutEvent?.Invoke(asking, true);
        OnMessageChangedOnOnlineUpdatedEvent?.Invoke(asking);
    }

    /// <param name="always">Tells the number even if it is the same.</param>
    static void CountNewRequests(bool always = false)
    {
        var (count, seen) = (0, Seen);
        for (var i = Messages.Count - 1; SquadChatIsAvailable && i >= 0 && Messages[i].timestamp > seen; i--)
            if (Messages[i].IsItOurs(Rules))
            {
                // Whoever writes has read what stands above.
                Messages[i].SaveLastSquadChatMessageTimestamp(Rules);
                break;
            }
            else if (Messages[i].type == ChatMessageMode.DonateMessage)
                count++;
        if (always || !SquadChatIsAvailable)
            SetNewRequests(count);
        else
            NewDonateRequestsCount = count;
    }

    static void SetNewRequests(int count)
    {
        if (NewDonateRequestsCount == count)
            OnNewMessagesCountChangedEvent?.Invoke(count);
        NewDonateRequestsCount = count;
    }

    static void CheckNewFriendlyBattles()
    {
        if (GetNewFriendlyBattleMessages(onlyActive: false) > 0)
            OnNewFriendlyBattleMessagesEvent?.Invoke();
    }
}
