using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The one connection to the real-time server, kept for the whole run: it connects, logs in, notices when nobody answers, and starts over.
/// Whoever owns it calls <see cref="Step"/> once a frame; everything happens in there.
/// </summary>
public sealed class SmartFoxManager : RealtimeEvents, Vorrak.IBattleRoom
{
    /// <summary>A tester's switch: nothing goes the fast way.</summary>
    public static bool DEBUG_IGNORE_UDP;

    /// <summary>Seconds for an answer of the game server, large files among them.</summary>
    const double LongestAnswer = 30;

    readonly Connector line;
    readonly BattleTalk battles;
    readonly ChatTalk chat;
    readonly SmartFoxWatchDog watchDog;
    readonly Func<double> time;

    // Which requests were sent to the game server, and until when each may take.
    readonly Queue<(int Id, double Till)> proxied = new();
    bool begun;

    /// <param name="time">Seconds of a clock that nobody sets.</param>
    public SmartFoxManager(RulesContext rules, ILinkRoute route, ProtocolCipher cipher, INetworkHost host, Func<double> time)
    {
        this.time = time;
        line = new(rules, route, cipher, host, time);
        battles = new(rules, line, this, time);
        chat = new(rules, line, this);
        Pinger = new(States, time, (name, fast) => line.Send(name, [], fast));
        watchDog = new(States, Pinger, () => line.ReceivedBytes, time);
        line.Received.Subscribe(new ServerNews(rules, host, line, battles, chat, Pinger, this).Hear);
        line.LoggedIn.Subscribe(TellLoggedIn);
        line.Released.Subscribe(Forget);
    }

    /// <summary>The server could not be reached after several attempts, and nobody tries any more.</summary>
    public News GaveUp => line.GaveUp;

    public ConnectionStates States => line.States;
    public SmartFoxPinger Pinger { get; }
    public BattleRooms Battles => battles.Rooms;
    public ChatLists Chat => chat.Lists;

    // The connection

    /// <summary>Whether anything can be sent.</summary>
    public bool SfStateMachingInOkState => States.IsUsable;

    [Given] public bool SfStateMachingInOkStateWithLog(string reason, bool udpIsRequired = false) => line.IsUsableFor(reason, udpIsRequired);

    /// <summary>The last attempt has met somebody else at the server's address.</summary>
    public bool MetStranger => line.MetStranger;

    /// <summary>Starts to connect. The player must be known by then.</summary>
    public void Begin()
    {
        begun = true;
        States.Fire(States.State is SfState.Offline or SfState.FullStop ? SfTrigger.Connect : SfTrigger.Disconnect);
    }

    /// <summary>The connection is being dropped on purpose: whoever loses an answer by that has lost nothing.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Drops the connection and makes a new one, also after it had given up.</summary>
    public void Reconnect()
    {
        IsLeaving = true;
        line.StartOver();
        IsLeaving = false;
    }

    /// <summary>Waits, however long it takes, until anything can be sent.</summary>
    public IEnumerator<Wait?> WaitForValidSate(Action? cb = null)
    {
        while (!SfStateMachingInOkState)
            yield return null;
        cb?.Invoke();
    }

    public IEnumerator<Wait?> ReconnectAndWaitForValidState(Action? cb = null)
    {
        Reconnect();
        yield return Wait.For(WaitForValidSate(cb));
    }

    /// <summary>The program ends: the server learns at once that the player is gone.</summary>
    public void ForceDisconnectOnQuit()
    {
        begun = false;
        line.Drop();
    }

    public void Step()
    {
        if (!begun)
            return;
        line.Step();
        // Whoever has had an answer does not listen any more.
        while (proxied.TryPeek(out var oldest) && oldest.Till < time())
            TellProxyReply(new() { id = proxied.Dequeue().Id, error = PlainHttpTransport.TooLate });
        battles.Step();
        Pinger.Step();
        watchDog.Step();
    }

    public string DumpWatchdogData() => $"Watchdog: state valid till: {watchDog.CurrentStateValidTill}, is valid: {watchDog.IsCurrentStateValid}. "
        + $"Pinger: lag: {Pinger.AverageLagMilliseconds}, time since last pong: {Pinger.TimeSinceLastPongMilliseconds}";

    /// <summary>Sends a request to the game server. The answer carries the same number; without one in time an error comes in its place.</summary>
    public void ProxyToGameServer(int request_id, byte[] data, string path)
    {
        if (!line.IsUsableFor(nameof(ProxyToGameServer)))
            return;
        line.Send(LinkCommands.PROXY, new() { ["id"] = request_id, ["data"] = data, ["path"] = path });
        proxied.Enqueue((request_id, time() + LongestAnswer));
    }

    // Battles

    public void VorrakSync(int battle_id, long last_ts, long actions_ts, List<string>? _actions) => battles.Sync(battle_id, last_ts, actions_ts, _actions);

    public void VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string>? _actions) => battles.Async(battle_id, last_ts, actions_ts, _actions);

    public void SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId) =>
        battles.SendEmoticon(battle_id, new()
        {
            From = from,
            Emoji = emoji,
            Disconnect = disconnect,
            SquadId = squad_Id,
            FromDisplayName = displayName,
            FromXboxId = xboxId,
        });

    /// <param name="to">The names of players who watch the same replay.</param>
    /// <param name="ident">The replay's.</param>
    public void SendInBattleMessage(List<string> to, string from, string ident, int emoji, bool disconnect, int squad_Id) =>
        battles.SendEmoticon(to, new() { From = from, Ident = ident, Emoji = emoji, Disconnect = disconnect, SquadId = squad_Id });

    /// <summary>The player looks away from the battle. The server in this program lets it stand still until he asks for its commands again.</summary>
    public void LookAway()
    {
        if (SfStateMachingInOkState)
            line.Send(LinkMessage.Variables(new() { [LinkMessage.LOOKS_AWAY] = true }));
    }

    /// <summary>Leaves every battle's room.</summary>
    public void LeaveBattleRoom() => battles.Leave();

    // Chat and squads

    /// <summary>The player writes while an opponent is sought. The server's own rivals wait until that is done.</summary>
    public bool IsTalking
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            line.Send(LinkMessage.Variables(new() { [LinkMessage.IS_TALKING] = value }));
        }
    }

    [Given] public LinkRoom? currentSquadRoom() => chat.SquadRoom;
    [Given] public LinkRoom? currentGlobalChatRoom() => chat.GlobalRoom;
    public string? CurrentSquadRoomName => chat.SquadRoom?.Name;
    public string? CurrentGlobalChatRoomName => chat.GlobalRoom?.Name;
    public bool isSquadChatAvailable() => chat.SquadRoom != null;
    public bool isGlobalChatAvailable() => chat.GlobalRoom != null;

    /// <summary>The account names of everybody in the squad's room.</summary>
    public IReadOnlyList<string> SquadRoomUsers() => chat.SquadRoom?.Users ?? [];

    /// <summary>Returns whether it could be sent.</summary>
    public bool SendChatMessageToSquad(string message) => chat.Post(nameof(SendChatMessageToSquad), chat.SquadRoom, new() { message = message });

    /// <summary>Returns whether it could be sent.</summary>
    public bool SendChatMessageToGlobalChat(string message) =>
        chat.Post(nameof(SendChatMessageToGlobalChat), chat.GlobalRoom, new() { message = message, type = ChatMessageMode.GlobalChatMessage });

    /// <summary>Shows a deck to the squad. Returns whether it could be sent.</summary>
    public bool SendCardsPreset(SyncData.CardsPreset preset) =>
        chat.Post(nameof(SendCardsPreset), chat.SquadRoom,
            new() { message = nameof(ChatMessageMode.CardsPreset), type = ChatMessageMode.CardsPreset, Preset = preset });

    /// <summary>Shows a battle to the squad, which counts for the battle. Returns whether it could be sent.</summary>
    public bool ShareReplay(SyncData.Replay replay, string customMessage) => chat.ShareReplay(replay, customMessage);

    /// <summary>Tells the squad that a card was given to a member.</summary>
    public void SendUnitDonated(string requester_uid, string requester_name, string unit_code, int unit_limit, string token, bool squad_war) =>
        chat.SendDonation(squad_war ? LinkCommands.SQUAD_WAR_DONATE : LinkCommands.SQUAD_DONATE, new()
        {
            ["requester_uid"] = requester_uid,
            ["requester_name"] = requester_name,
            ["unit_code"] = unit_code,
            ["unit_limit"] = unit_limit,
            ["token"] = token,
        });

    /// <param name="target">The language to translate into.</param>
    public void TranslateRequest(string target, SyncData.ChatMessage message) => chat.Translate(target, message);

    /// <summary>Asks for the next older page of a room's messages. Returns its position, or -1 when there is none.</summary>
    public int LoadNextPos(string roomName, bool clearPos) => chat.LoadNextPos(roomName, clearPos);

    /// <summary>Asks for all messages that a room has ever had.</summary>
    public void AskForRoomFullHistory(string? roomName) => chat.AskForAll(roomName);

    [Given] public void AskForSquadFullHistory() => chat.AskForAll(CurrentSquadRoomName);
    [Given] public void AskForGlobalChatFullHistory() => chat.AskForAll(CurrentGlobalChatRoomName);

    void Forget()
    {
        chat.Clear();
        Battles.Leave();
        TellDisconnect();
    }
}
