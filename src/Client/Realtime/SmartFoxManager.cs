using System.Text.Json;

namespace Vantorel;

/// <summary>
/// The one connection to the real-time server, kept for the whole run: it connects, logs in, notices when nobody answers, and starts over.
/// Whoever owns it calls <see cref="Step"/> once a frame; everything happens in there.
/// </summary>
public sealed class SmartFoxManager : RealtimeEvents, Vorrak.IBattleRoom
{
    const int MaxReconnectionsBeforeError = 4;
    const double PauseAfterFailedAttempt = 3;
    const char PasswordSeparator = '|';

    /// <summary>A tester's switch: nothing goes the fast way.</summary>
    public static bool DEBUG_IGNORE_UDP;

    readonly RulesContext rules;
    readonly ILinkRoute route;
    readonly ProtocolCipher cipher;
    readonly INetworkHost host;
    readonly Func<double> time;
    readonly ServerAddresses addresses = new(new Random());
    readonly SmartFoxRetryManager retries;
    readonly SmartFoxWatchDog watchDog;
    readonly Dictionary<string, SyncData.ChatMessage> inTranslation = [];
    LinkClient? client;
    double? connectAt;
    int attempts;
    int asyncCounter = 1;
    int messageId;
    bool begun;

    /// <param name="time">Seconds of a clock that nobody sets.</param>
    public SmartFoxManager(RulesContext rules, ILinkRoute route, ProtocolCipher cipher, INetworkHost host, Func<double> time)
    {
        (this.rules, this.route, this.cipher, this.host, this.time) = (rules, route, cipher, host, time);
        retries = new(time);
        Pinger = new(States, time, (name, fast) => Send(name, [], fast));
        watchDog = new(States, Pinger, time);
        States.Entered += OnEntered;
    }

    /// <summary>The server could not be reached after several attempts, and nobody tries any more.</summary>
    public event Action? GaveUp;

    public ConnectionStates States { get; } = new();
    public SmartFoxPinger Pinger { get; }
    public BattleRooms Battles { get; } = new();
    public ChatLists Chat { get; } = new();

    /// <summary>Whether anything can be sent.</summary>
    public bool SfStateMachingInOkState => States.IsUsable;

    public bool SfStateMachingInOkStateWithLog(string reason, bool udpIsRequired = false)
    {
        var usable = udpIsRequired ? States.State == SfState.UdpOk : States.IsUsable;
        if (!usable)
            wzLog.Error(this, $"SF not in valid state for {reason}. Current state: {States.State}. Tcp was not enought: {udpIsRequired}");
        return usable;
    }

    /// <summary>Connects for the first time. The player must be known by then.</summary>
    public void Begin()
    {
        begun = true;
        States.Fire(SfTrigger.Connect);
    }

    /// <summary>Drops the connection and makes a new one, also after it had given up.</summary>
    public void Reconnect() => States.Fire(SfTrigger.Disconnect);

    /// <summary>The program ends: the server learns at once that the player is gone.</summary>
    public void ForceDisconnectOnQuit()
    {
        begun = false;
        client?.Dispose();
        client = null;
    }

    public void Step()
    {
        if (!begun)
            return;
        if (connectAt <= time())
            Connect();
        client?.Step();
        if (States.State == SfState.UdpOk && client is { FastWay: true } fast)
            retries.Resend(fast.Send);
        Pinger.Step();
        watchDog.Step();
    }

    public string DumpWatchdogData() => $"Watchdog: state valid till: {watchDog.CurrentStateValidTill}, is valid: {watchDog.IsCurrentStateValid}. "
        + $"Pinger: lag: {Pinger.AverageLagMilliseconds}, time since last pong: {Pinger.TimeSinceLastPongMilliseconds}";

    // Requests and battles

    /// <summary>Sends a request to the game server; the answer carries the same number.</summary>
    public void ProxyToGameServer(int request_id, byte[] data, string path)
    {
        if (SfStateMachingInOkStateWithLog("ProxyToGameServer"))
            Send(LinkCommands.PROXY, new() { ["id"] = request_id, ["data"] = data, ["path"] = path });
    }

    public void VorrakSync(int battle_id, long last_ts, long actions_ts, List<string> _actions)
    {
        if (SfStateMachingInOkStateWithLog("VorrakSync"))
            Send(LinkCommands.SYNC, BattleParameters(battle_id, last_ts, actions_ts, _actions));
    }

    public void VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string> _actions)
    {
        if (!SfStateMachingInOkStateWithLog("VorrakAsync"))
            return;
        var parameters = BattleParameters(battle_id, last_ts, actions_ts, _actions);
        parameters["cid"] = (long)++asyncCounter;
        var message = LinkMessage.Command(LinkCommands.ASYNC, parameters, fast: States.State == SfState.UdpOk);
        client?.Send(message);
        if (_actions is [.., var last])
            retries.Add(message with { Fast = true }, last);
    }

    public void SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId)
    {
        if (SfStateMachingInOkStateWithLog("SendInBattleMessage"))
            Send(LinkCommands.BATTLE_MESSAGE, new()
            {
                ["from"] = from,
                ["emoji"] = emoji,
                ["disconnect"] = disconnect,
                ["squad_id"] = squad_Id,
                ["battle_id"] = battle_id,
                ["from_display_name"] = displayName ?? "",
                ["xbox_id"] = xboxId ?? "",
            });
    }

    /// <summary>Leaves every battle's room.</summary>
    public void LeaveBattleRoom()
    {
        if (!SfStateMachingInOkStateWithLog("LeaveBattleRoom"))
            return;
        Battles.Leave();
        foreach (var room in client?.Rooms.FindAll(room => room.Group == LinkRoom.BATTLE) ?? [])
            client?.Send(LinkMessage.LeaveRoom(room.Id));
    }

    // Chat and squads

    public LinkRoom? currentSquadRoom() => client?.Rooms.Find(room => room.Group == LinkRoom.SQUAD);

    public LinkRoom? currentGlobalChatRoom() => client?.Rooms.Find(room => room.Name.Contains(LinkRoom.GLOBAL_CHAT));

    /// <summary>The account names of everybody in the squad's room.</summary>
    public IReadOnlyList<string> SquadRoomUsers() => currentSquadRoom()?.Users ?? [];

    public void SendChatMessageToSquad(string message)
    {
        if (SfStateMachingInOkStateWithLog("SendChatMessageToSquad"))
            Post(currentSquadRoom(), new() { message = message });
    }

    public void SendChatMessageToGlobalChat(string message)
    {
        if (SfStateMachingInOkStateWithLog("SendChatMessageToGlobalChat"))
            Post(currentGlobalChatRoom(), new() { message = message, type = ChatMessageMode.GlobalChatMessage });
    }

    public bool SendCardsPreset(SyncData.CardsPreset preset) => SfStateMachingInOkStateWithLog("SendCardsPreset")
        && Post(currentSquadRoom(), new() { message = nameof(ChatMessageMode.CardsPreset), type = ChatMessageMode.CardsPreset, Preset = preset });

    /// <summary>Shows a battle to the squad. Returns whether it could be sent; the server then wants to hear that it was shared.</summary>
    public bool ShareReplay(SyncData.Replay replay, string customMessage)
    {
        if (!SfStateMachingInOkStateWithLog("ShareReplay"))
            return false;
        if (string.IsNullOrEmpty(replay.ident))
        {
            wzLog.Error(this, "ShareReplay -> replayIdent is null");
            return false;
        }
        var options = replay.battle_options;
        return Post(currentSquadRoom(), new()
        {
            message = customMessage,
            type = ChatMessageMode.ShareReplayMessage,
            ShareReplayData = replay,
            SenderSideIsBlueInReplay = SyncData.Replay.GetOurBattleData(rules, options).name == options.blue.name,
        });
    }

    /// <summary>Tells the squad that a card was given to a member.</summary>
    public void SendUnitDonated(string requester_uid, string requester_name, string unit_code, int unit_limit, string token, bool squad_war)
    {
        if (!SfStateMachingInOkStateWithLog("SendUnitDonated"))
            return;
        if (token == "")
        {
            wzLog.Warn(this, "Token is empty");
            return;
        }
        var parameters = new JsonMap
        {
            ["requester_uid"] = requester_uid,
            ["requester_name"] = requester_name,
            ["unit_code"] = unit_code,
            ["unit_limit"] = unit_limit,
            ["token"] = token,
        };
        if (currentSquadRoom() is { } room)
            parameters["squad_room_name"] = room.Name;
        Send(squad_war ? LinkCommands.SQUAD_WAR_DONATE : LinkCommands.SQUAD_DONATE, parameters);
    }

    /// <param name="target">The language to translate into.</param>
    public void TranslateRequest(string target, SyncData.ChatMessage message)
    {
        if (!SfStateMachingInOkStateWithLog("TranslateRequest") || target == "" || string.IsNullOrEmpty(message.message))
            return;
        Send(LinkCommands.TRANSLATE, new() { ["text"] = message.message, ["target"] = target, ["id"] = message.getIdent() });
        inTranslation[message.getIdent()] = message;
    }

    /// <summary>Asks for the next older page of a room's messages. Returns its position, or -1 when there is none.</summary>
    public int LoadNextPos(string roomName, bool clearPos)
    {
        if (!SfStateMachingInOkStateWithLog("LoadNextPos") || Chat.MessagesPosDownload(roomName) is var position && position < 0)
            return -1;
        Send(LinkCommands.HISTORY_PAGE, new() { ["room_name"] = roomName, ["pos"] = position });
        if (clearPos)
            Chat.ForgetNextPage(roomName);
        return position;
    }

    // Connecting

    void OnEntered(SfState before, SfState state, SfTrigger trigger)
    {
        switch (state)
        {
            case SfState.FullStop:
                Release();
                break;
            case SfState.Offline:
                Release();
                GoOnFromOffline(before, trigger);
                break;
            case SfState.Connecting:
                attempts++;
                // Even without a pause the link is made later, never while others still act on the last one's end.
                connectAt = time() + (trigger == SfTrigger.ConnectWithDelay ? PauseAfterFailedAttempt : 0);
                break;
            case SfState.Connected:
                attempts = 0;
                States.Fire(SfTrigger.Login);
                break;
            case SfState.Logining:
                Login();
                break;
            case SfState.LoggedIn:
                client?.Send(LinkMessage.Variables(Versions()));
                TellLoggedIn();
                States.Fire(SfTrigger.UdpInit);
                break;
            case SfState.UdpInitializing when !DEBUG_IGNORE_UDP:
                client?.Send(LinkMessage.StartFastWay());
                break;
        }
    }

    void GoOnFromOffline(SfState before, SfTrigger trigger)
    {
        if (trigger == SfTrigger.RestartApp)
            host.RestartApp(clearSavedActions: false);
        else if (attempts > MaxReconnectionsBeforeError || trigger == SfTrigger.MaxConnectionRetryExceeded)
        {
            wzLog.Warn(this, $"Couldn't connect to smartfox for {attempts} attempts. Stopping.");
            attempts = 0;
            States.Fire(SfTrigger.FullStop);
            GaveUp?.Invoke();
        }
        else if (trigger is SfTrigger.LoginError or SfTrigger.LoggedOut)
            host.ShowConnectionPopup(ConnectionPopup.LoginFailed);
        else if (trigger == SfTrigger.ConnectionLostOnBan)
            host.ShowConnectionPopup(ConnectionPopup.Banned);
        else if (trigger == SfTrigger.ConnectionLostOnKick)
            host.ShowConnectionPopup(ConnectionPopup.RunsElsewhere);
        else
            States.Fire(trigger == SfTrigger.ConnectionLost && before == SfState.Connecting ? SfTrigger.ConnectWithDelay : SfTrigger.Connect);
    }

    void Connect()
    {
        connectAt = null;
        var (name, port) = addresses.Next(host.ServerUrl, host.IsStage, host.BackupHost);
        client = new LinkClient(route, name, port);
        client.Connected += OnConnected;
        client.Received += Take;
        client.Lost += OnLost;
    }

    void OnConnected(string? error)
    {
        if (error != null)
            wzLog.Error(this, $"Connection unsuccesfull during handshake: {error}");
        States.Fire(error == null ? SfTrigger.Connected
            : attempts >= MaxReconnectionsBeforeError ? SfTrigger.MaxConnectionRetryExceeded
            : SfTrigger.NoConnectionRetry);
    }

    void OnLost(string reason)
    {
        wzLog.Warn(this, "OnConnectionLost: reason: " + reason);
        States.Fire(reason switch
        {
            LinkMessage.KICKED => SfTrigger.ConnectionLostOnKick,
            LinkMessage.BANNED => SfTrigger.ConnectionLostOnBan,
            _ => SfTrigger.ConnectionLost,
        });
    }

    void Login()
    {
        if (rules.User.uniqueIdentifier is not { } identifier)
        {
            wzLog.Error(this, "Nobody can log in before the player is known.");
            return;
        }
        var parameters = Versions();
        parameters["pass"] = cipher.Encrypt($"{identifier}{PasswordSeparator}{BuildSettings.VERSION_NUMBER}");
        parameters["name"] = identifier;
        client?.Send(LinkMessage.Login(identifier, $"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}", parameters));
    }

    JsonMap Versions() => new()
    {
        ["build_number"] = BuildSettings.VERSION_NUMBER,
        ["ai_version"] = BuildSettings.AI_VERSION,
        ["min_ai_version"] = BuildSettings.MIN_AI_VERSION_SUPPORT,
        ["develop_build"] = BuildSettings.DEVELOP_BUILD,
        ["locale"] = rules.Config.CurrentLocale is { Length: > 0 } locale ? locale : "en",
    };

    void Release()
    {
        connectAt = null;
        inTranslation.Clear();
        Chat.ClearAll();
        Battles.Leave();
        client?.Dispose();
        client = null;
        TellDisconnect();
    }

    // What the server says

    void Take(LinkMessage message)
    {
        try
        {
            Hear(message);
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidCastException)
        {
            wzLog.Error(this, $"The server's {message.Kind} {message.Name} cannot be read: {e.Message}");
        }
    }

    void Hear(LinkMessage message)
    {
        var values = message.Values;
        switch (message.Kind)
        {
            case LinkKind.Command:
                HearCommand(message.Name, values);
                break;
            case LinkKind.LoggedIn:
                States.Fire(SfTrigger.LoggedIn);
                break;
            case LinkKind.LoginRefused:
                wzLog.Error(this, $"Login error: {values.Get("errorMessage", "")}; code: {values.Get("errorCode", 0)}");
                States.Fire(SfTrigger.LoginError);
                break;
            case LinkKind.LoggedOut:
                States.Fire(SfTrigger.LoggedOut);
                break;
            case LinkKind.FastWay:
                States.Fire(values.Get("success", false) ? SfTrigger.UdpInited : SfTrigger.UdpFailedToInit);
                break;
            case LinkKind.RoomJoined:
                var room = Room(values.Get("id", -1))!;
                if (room.Group == LinkRoom.BATTLE)
                    Battles.Join(room.Variables.Get("battle_id", -1));
                TellRoomJoined(room);
                break;
            case LinkKind.RoomRefused:
                wzLog.Internal(this, $"OnRoomJoinError: {values.Get("errorMessage", "")}; code: {values.Get("errorCode", 0)}");
                break;
            case LinkKind.RoomText:
                HearMessage(ChatRoom(values.Get("room", -1)), values.Get("message", ""));
                break;
            case LinkKind.UserEntered when values.Get("room", -1) == currentSquadRoom()?.Id:
                TellUser(values.Get("user", ""), entered: true);
                break;
            case LinkKind.UserLeft:
                HearLeaving(Room(values.Get("room", -1)), values.Get("user", ""));
                break;
        }
    }

    void HearCommand(string command, JsonMap parameters)
    {
        switch (command)
        {
            case LinkCommands.UP:
                HearUpdate(parameters);
                break;
            case LinkCommands.BATTLE_CHANGED:
                HearBattleChanged(parameters);
                break;
            case LinkCommands.BATTLE_LEFT:
                ForceLeave(parameters.Get("battle_id", -1), error: false);
                break;
            case LinkCommands.BATTLE_ERROR_JOINING:
                wzLog.Info(this, $"Error joining to room {parameters.Get("battle_id", -1)}: {parameters.Get("error", "")}");
                ForceLeave(parameters.Get("battle_id", -1), error: true);
                break;
            case LinkCommands.BATTLE_JOIN_DISABLED:
                Battles.BattlesJoiningDisabledTill = DateTimeOffset.FromUnixTimeSeconds(parameters.Get("t", 0));
                TellJoinIsDisabled(Battles.BattlesJoiningDisabledTill > DateTimeOffset.UtcNow);
                if (Battles.CurrentBattleRoomId == -1)
                    ForceLeave(-1, error: false, unconditionally: true);
                break;
            case LinkCommands.ROOM_HISTORY:
                if (ChatRoom(parameters.Get("sourceRoom", -1)) is not { } room)
                    break;
                if (Chat.TakePage(room, parameters))
                    TellHistory(room);
                else
                    LoadNextPos(room.Name, clearPos: false);
                break;
            case LinkCommands.ROOM_MESSAGE:
                HearMessage(ChatRoom(parameters.Get("sourceRoom", -1)), parameters.Get("message", ""));
                break;
            case LinkCommands.KICKED_FROM_SQUAD:
                LeaveSquad(parameters.Get("silent_kick", false));
                break;
            case LinkCommands.TRANSLATED:
                HearTranslation(parameters.Get("id", ""), parameters.Get("translation", ""));
                break;
            case LinkCommands.FORCE_RELOAD:
                host.RestartApp(clearSavedActions: false);
                break;
            case LinkCommands.FORCE_INBOX_RELOAD when rules.Application.AppState == AppState.VorrakBuilder:
                new ReloadInboxAction(rules).Execute(dry: false, sendAndCommit: true, doNotLogGets: true, clearDryWorld: true);
                break;
            case LinkCommands.FORCE_INBOX_RELOAD:
                break;
            case LinkCommands.UDP_PING:
                Pinger.UdpPong();
                break;
            case LinkCommands.TCP_PING:
                Pinger.TcpPong();
                break;
            default:
                if (!TellCommand(command, parameters))
                    wzLog.Internal(this, "[WARN] Unknown command: " + command);
                break;
        }
    }

    void HearUpdate(JsonMap parameters)
    {
        var actions = Json.To<List<BattleActionStruct>>(parameters.GetValueOrDefault("a")) ?? [];
        // Both sides' abilities look alike: only our own word answers our own command.
        var ourSide = Battles.CurrentBattle.red_name == rules.User.userName ? "r" : "b";
        foreach (var action in actions)
            if (action.s == ourSide)
                retries.CleanByCode(action.a);
        TellBattleUpdated(new() { actions = actions, ts = Long(parameters, "t"), b = parameters.Get("b", -1) });
    }

    void HearBattleChanged(JsonMap parameters)
    {
        var data = parameters.Map("data") ?? throw new FormatException("A battle without data");
        var status = (EBattleStatus)data.Get("status", -1);
        if (!Enum.IsDefined(status))
            throw new FormatException($"Unknown battle state: {(int)status}");
        Battles.CurrentBattle = new()
        {
            battleId = parameters.Get("battle_id", 0),
            red_name = data.Get<string?>("red_name", null),
            blue_name = data.Get<string?>("blue_name", null),
            status = status,
            battle_options = data.Get("battle_options", "") is { Length: > 0 } options ? Json.Parse<BattleOptions>(options) : default,
        };
        TellBattleChanged(Battles.CurrentBattle);
    }

    void ForceLeave(int battleId, bool error, bool unconditionally = false)
    {
        if (Battles.ForceLeave(battleId, unconditionally))
            TellForceLeave(battleId, $"Force leave. battle_id = {battleId}", error);
    }

    void HearMessage(LinkRoom? room, string text)
    {
        if (room != null && text != "" && Json.Parse<SyncData.ChatMessage>(text) is { } message && ChatLists.Add(Chat.ListOf(room), message))
            TellMessage(room, message);
    }

    void HearTranslation(string id, string translation)
    {
        if (!inTranslation.Remove(id, out var message))
            return;
        message.ShowTranslation = true;
        message.TranslatedMessage = new() { Locale = rules.Config.CurrentLocale, Value = translation };
        TellTranslated(message);
    }

    void HearLeaving(LinkRoom? room, string user)
    {
        if (room != null && user == rules.User.userName)
        {
            client?.Rooms.Remove(room);
            if (room.Group == LinkRoom.BATTLE)
                Battles.Leave();
            else if (room.Group == LinkRoom.SQUAD)
                LeaveSquad(silent: true, room);
        }
        TellUser(user, entered: false);
    }

    void LeaveSquad(bool silent, LinkRoom? room = null)
    {
        Chat.ClearSquad((room ?? currentSquadRoom())?.Name);
        TellKicked(silent);
    }

    LinkRoom? Room(int id) => client?.Rooms.Find(room => room.Id == id);

    LinkRoom? ChatRoom(int id) => Room(id) is { } room && (room == currentSquadRoom() || room == currentGlobalChatRoom()) ? room : null;

    // Sending

    void Send(string command, JsonMap parameters, bool fast = false) => client?.Send(LinkMessage.Command(command, parameters, fast));

    static JsonMap BattleParameters(int battleId, long lastTick, long actionsTick, List<string> actions) =>
        new() { ["bid"] = battleId, ["lt"] = lastTick, ["at"] = actionsTick, ["a"] = actions.ToList<object?>() };

    bool Post(LinkRoom? room, SyncData.ChatMessage message)
    {
        if (room == null)
        {
            wzLog.Debug(this, "Can't send message - not in room");
            return false;
        }
        Sign(message);
        // Strangers must not learn what opens the account.
        if (message.type == ChatMessageMode.GlobalChatMessage)
            message.sender_uid = null;
        client?.Send(LinkMessage.RoomText(room.Id, StringUtils.SerializeNoNulls(message)));
        if (ChatLists.Add(Chat.ListOf(room), message))
            TellMessage(room, message);
        return true;
    }

    void Sign(SyncData.ChatMessage message)
    {
        var user = rules.User;
        message.id = messageId++;
        message.timestamp = rules.ServerTimeSec;
        message.sender_uid = user.userName;
        message.sender_name = user.userName;
        message.sender_display_name = user.displayName;
        message.sender_xbox_id = user.xboxId;
        message.sender_level = user.level;
        message.locale = rules.Config.CurrentLocale;
        if (rules.Model.Squad is { IsInSquad: true, OurSquadBasicInfo: { name.Length: > 0 } squad } ours)
            (message.sender_squad_role, message.squad_id, message.sender_squad_name) = (squad.role, ours.squadId, squad.name);
    }
}
