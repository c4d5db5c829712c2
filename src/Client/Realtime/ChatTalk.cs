namespace Vantorel;

/// <summary>What is said and heard in the squad's room and in everybody's chat.</summary>
sealed class ChatTalk(RulesContext rules, Connector line, RealtimeEvents events)
{
    /// <summary>A connection has been dead for so many seconds at most before it is given up.</summary>
    const int LongestSilence = 15;

    const string Lost = "fli_connection_lost";

    readonly Dictionary<string, SyncData.ChatMessage> inTranslation = [];
    readonly HashSet<SyncData.ChatMessage> sent = []; // by this machine since the connection was made
    readonly List<SyncData.ChatMessage> doubtful = []; // sent when the last one may already have been dead
    int messageId;

    public ChatLists Lists { get; } = new();

    public LinkRoom? SquadRoom => line.Rooms.Find(static room => room.Group == LinkRoom.SQUAD);
    public LinkRoom? GlobalRoom => line.Rooms.Find(static room => room.Name.Contains(LinkRoom.GLOBAL_CHAT));

    /// <summary>Returns whether the message could be sent.</summary>
    /// <param name="reason">Who asks, for the log.</param>
    public bool Post(string reason, LinkRoom? room, SyncData.ChatMessage message)
    {
        if (!line.IsUsableFor(reason))
            return false;
        if (room == null)
        {
            wzLog.Debug(this, "Can't send message - not in room");
            return false;
        }
        Sign(message);
        line.Send(LinkMessage.RoomText(room.Id, Write(message)));
        sent.Add(message);
        Add(room, message);
        return true;
    }

    // The server has the replay itself, and shows others its own copy.
    static string Write(SyncData.ChatMessage message)
    {
        var text = StringUtils.SerializeNoNulls(message);
        if (message.ShareReplayData is not { } replay)
            return text;
        var record = Json.ParseMap(text);
        record[nameof(message.ShareReplayData)] = new JsonMap { ["ident"] = replay.ident };
        return Json.Write(record);
    }

    public bool ShareReplay(SyncData.Replay replay, string customMessage)
    {
        if (string.IsNullOrEmpty(replay.ident))
        {
            wzLog.Error(this, "ShareReplay -> replayIdent is null");
            return false;
        }
        var message = new SyncData.ChatMessage
        {
            message = customMessage,
            type = ChatMessageMode.ShareReplayMessage,
            ShareReplayData = replay,
            SenderSideIsBlueInReplay = SyncData.Replay.GetOurBattleData(rules, replay.battle_options).name == replay.battle_options.blue.name,
        };
        if (!Post("ShareReplay", SquadRoom, message))
            return false;
        new IncReplaySharingCountAction(rules, replay.ident).Enqueue();
        rules.Processor.ProcessRequests(true);
        return true;
    }

    public void SendDonation(string command, JsonMap parameters)
    {
        if (!line.IsUsableFor("SendUnitDonated"))
            return;
        if (parameters.Get("token", "") == "")
        {
            wzLog.Warn(this, "Token is empty");
            return;
        }
        if (SquadRoom is { } room)
            parameters["squad_room_name"] = room.Name;
        line.Send(command, parameters);
    }

    public void Translate(string target, SyncData.ChatMessage message)
    {
        if (!line.IsUsableFor("TranslateRequest") || target == "" || string.IsNullOrEmpty(message.message))
            return;
        line.Send(LinkCommands.TRANSLATE, new() { ["text"] = message.message, ["target"] = target, ["id"] = message.getIdent() });
        inTranslation[message.getIdent()] = message;
    }

    public int LoadNextPos(string roomName, bool clearPos)
    {
        if (!line.IsUsableFor("LoadNextPos") || Lists.MessagesPosDownload(roomName) is var position && position < 0)
            return -1;
        line.Send(LinkCommands.HISTORY_PAGE, new() { ["room_name"] = roomName, ["pos"] = position });
        if (clearPos)
            Lists.ForgetNextPage(roomName);
        return position;
    }

    /// <summary>Does nothing for a room that the player is not in.</summary>
    public void AskForAll(string? roomName)
    {
        if (line.IsUsableFor("AskForRoomFullHistory") && !string.IsNullOrEmpty(roomName))
            line.Send(LinkCommands.ALL_HISTORY, new() { ["room_name"] = roomName });
    }

    /// <summary>Takes a command of the server; false when it is not about chats.</summary>
    public bool Hear(string command, JsonMap parameters)
    {
        switch (command)
        {
            case LinkCommands.ROOM_HISTORY:
                HearPage(RoomOf(parameters.Get("sourceRoom", -1)), parameters);
                return true;
            case LinkCommands.ROOM_MESSAGE:
                HearText(parameters.Get("sourceRoom", -1), parameters.Get("message", ""));
                return true;
            case LinkCommands.KICKED_FROM_SQUAD:
                LeaveSquad(SquadRoom, parameters.Get("silent_kick", false));
                return true;
            case LinkCommands.REFUSED when parameters.Get("cmd", "") == nameof(LinkKind.RoomText):
                TakeBack(parameters.Get("id", -1), parameters.Get("error", ""));
                // Only now: whoever rests gets no line back, and this one was written before.
                rules.User.RestVoice(parameters.Get("rest", 0));
                return true;
            case LinkCommands.TRANSLATED:
                HearTranslation(parameters.Get("id", ""), parameters.Get("translation", ""));
                return true;
            default:
                return false;
        }
    }

    public void HearText(int roomId, string text)
    {
        if (RoomOf(roomId) is { } room && text != "" && Json.Parse<SyncData.ChatMessage>(text) is { } message)
            Add(room, message);
    }

    public void LeaveSquad(LinkRoom? room, bool silent)
    {
        Lists.ClearSquad(room?.Name);
        events.TellKicked(silent);
    }

    public void Clear()
    {
        inTranslation.Clear();
        doubtful.AddRange(sent.Where(message => rules.ServerTimeSec - message.timestamp < LongestSilence));
        sent.Clear();
        Lists.ClearAll();
    }

    void Add(LinkRoom room, SyncData.ChatMessage message)
    {
        if (ChatLists.Add(Lists.ListOf(room), message))
            events.TellMessage(room, message);
    }

    // The player's lines are listed before the server has heard them.
    void TakeBack(int id, string reason)
    {
        foreach (var messages in (ReadOnlySpan<List<SyncData.ChatMessage>>)[Lists.SquadMessages, Lists.GlobalChatMessages])
            if (messages.FindLast(message => message.id == id && sent.Contains(message)) is { } message)
            {
                messages.Remove(message);
                events.TellMessageRefused(message, reason);
            }
    }

    void HearPage(LinkRoom? room, JsonMap page)
    {
        if (room == null)
            return;
        if (Lists.TakePage(room, page))
            events.TellHistory(room);
        else
            LoadNextPos(room.Name, clearPos: false);
        if (page.Get("first_batch", false))
            ReturnLost(room);
    }

    // The newest page tells what the server has heard before the connection was lost.
    void ReturnLost(LinkRoom room)
    {
        var kind = room == GlobalRoom ? ChatMessageMode.GlobalChatMessage : ChatMessageMode.Message;
        // What is older than this page may well have been heard.
        var begin = Lists.AreThereMessagesToDownload(room.Name) ? Lists.ListOf(room).FirstOrDefault()?.timestamp : null;
        // The field puts each before what stands there already.
        foreach (var message in doubtful.FindAll(message => message.type == kind).AsEnumerable().Reverse())
        {
            doubtful.Remove(message);
            var heard = StringUtils.Readable(message.message ?? "");
            // Another squad has not missed it.
            if (message.sender_name == rules.User.userName && (room == GlobalRoom || message.squad_id == rules.Model.Squad.squadId)
                && !(message.timestamp < begin)
                && !Lists.ListOf(room).Exists(known => known.sender_name == message.sender_name && known.message == heard))
                events.TellMessageRefused(message, Lost);
        }
    }

    void HearTranslation(string id, string translation)
    {
        if (!inTranslation.Remove(id, out var message))
            return;
        message.TranslatedMessage = new() { Locale = rules.Config.CurrentLocale, Value = translation };
        events.TellTranslated(message);
    }

    LinkRoom? RoomOf(int id) => line.Room(id) is { } room && (room == SquadRoom || room == GlobalRoom) ? room : null;

    void Sign(SyncData.ChatMessage message)
    {
        var user = rules.User;
        message.id = messageId++;
        message.timestamp = rules.ServerTimeSec;
        // Others know a player by the account's name: the identifier opens the account.
        message.sender_uid = message.type == ChatMessageMode.GlobalChatMessage ? null : user.userName;
        message.sender_name = user.userName;
        message.sender_display_name = user.displayName;
        message.sender_xbox_id = user.xboxId;
        message.sender_level = user.level;
        message.locale = SyncData.ChatMessage.GetCurrentLocale(rules);
        if (rules.Model.Squad is { IsInSquad: true, OurSquadBasicInfo: { name.Length: > 0 } squad } ours)
            (message.sender_squad_role, message.squad_id, message.sender_squad_name) = (squad.role, ours.squadId, squad.name);
    }
}
