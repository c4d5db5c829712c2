namespace Vantorel;

/// <summary>All that the real-time server tells the rest of the game, and the commands that need no more than being told.</summary>
public abstract class RealtimeEvents
{
    static readonly Dictionary<string, Action<RealtimeEvents, JsonMap>> Commands = new()
    {
        [LinkCommands.OK] = static (to, p) => to.onBattleOk?.Invoke(new() { ts = Long(p, "t"), n = p.Get("n", 0) }),
        [LinkCommands.BATTLE_ERROR_SYNC] = static (to, p) => to.onBattleRoomErrorSync?.Invoke(p.Get("battle_id", 0), p.Get("error", "")),
        [LinkCommands.PROXY_REPLY] = static (to, p) => to.onGenericProxyReply?.Invoke(new()
        {
            id = p.Get("id", 0),
            error = p.Get<string?>("error", null),
            final = p.Get("final", false),
            data = p.ContainsKey("error") ? null : p.Get<byte[]?>("data", null),
        }),
        [LinkCommands.REFUSED] = static (to, p) => to.TellRefused(p.Get("cmd", ""), p.Get("error", "")),
        [LinkCommands.NOTICE] = static (to, p) => to.onIngameNotice?.Invoke(p.Get("p", 0), p.Get("n", "")),
        [LinkCommands.SQUAD_UPDATED] = static (to, _) => to.onSquadChanged?.Invoke(),
        [LinkCommands.SQUAD_WAR_BATTLE] = static (to, p) => to.onSquadSquadWarBattle?.Invoke(Json.To<OnSquadSquadWarBattleData>(p)),
        [LinkCommands.SQUAD_WAR_STATE] = static (to, p) => to.TellWarState((SyncData.SquadWarState)p.Get("state", -1)),
        [LinkCommands.DONATE] = static (to, p) => Tell(to.onDonateUnit, p, "recipient_uid", "unit_code", "token"),
        [LinkCommands.WAR_DONATE] = static (to, p) => Tell(to.onSquadWarDonateUnit, p, "recipient_uid", "unit_code", "token"),
        [LinkCommands.DONATE_LIMIT] = static (to, p) => Tell(to.onDonateLimitReached, p, "recipient_uid", "unit_code", "token"),
        [LinkCommands.WAR_DONATE_LIMIT] = static (to, p) => Tell(to.onSquadWarDonateLimitReached, p, "recipient_uid", "unit_code", "token"),
        [LinkCommands.DONATED_BY_SOMEONE] = static (to, p) => Tell(to.onInfoUnitDonated, p, "donor_uid", "recipient_uid", "unit_code"),
        [LinkCommands.WAR_DONATED_BY_SOMEONE] = static (to, p) => Tell(to.onInfoUnitDonatedToSquadWar, p, "donor_uid", "recipient_uid", "unit_code"),
        [LinkCommands.DONATED] = static (to, p) => to.onUnitDonated?.Invoke(Json.To<onUnitDonatedStruct>(p)),
        [LinkCommands.WAR_DONATED] = static (to, p) => to.onUnitDonatedToSquadWar?.Invoke(Json.To<onUnitDonatedStruct>(p)),
        [LinkCommands.ONLINES] = static (to, p) => to.onOnlineUpdated?.Invoke(OnOnlineUpdatedStruct.From(p)),
        [LinkCommands.REPLAY_MESSAGE] = static (to, p) => to.onEmojiReceived?.Invoke(Emoticon(p, p.Get("ident", ""))),
        [LinkCommands.BATTLE_MESSAGE] = static (to, p) => to.onEmojiReceived?.Invoke(Emoticon(p, $"{p.Get("battle_id", 0)}") with
        {
            FromDisplayName = p.Get("from_display_name", ""),
            FromXboxId = p.Get("xbox_id", ""),
        }),
        [LinkCommands.LEAGUE_UPDATED] = static (to, p) => to.processLeagueUpdated(p),
    };

    // The connection itself
    public event Action? onLoggedIn;
    public event Action? onDisconnect;
    public event Action<GenericProxyReply>? onGenericProxyReply;

    // Battles
    public event Action<onBattleChangedStruct>? onBattleChanged;
    public event Action<onBattleUpdatedStruct>? onBattleUpdated;
    public event Action<onBattleOkStruct>? onBattleOk;

    /// <summary>The room's name and the battle's id.</summary>
    public event Action<string, int>? onBattleRoomJoined;

    /// <summary>The battle's id, the reason for the log, and whether it is an error.</summary>
    public event Action<int, string, bool>? onBattleRoomForceLeave;

    public event Action<int, string>? onBattleRoomErrorSync;
    [Given] public event Action<bool>? onBattleJoinIsDisabled;
    public event Action<EmoticonData>? onEmojiReceived;

    // Chat
    public event Action<string>? onRoomJoined;
    public event Action<string>? onSquadRoomJoined;
    public event Action<SyncData.ChatMessage>? onNewPublicMessage;
    public event Action<SyncData.ChatMessage>? onNewGlobalChatPublicMessage;

    /// <summary>The server has not passed on what the player has written, and why: the key of a text. The line is in no list any more.</summary>
    public event Action<SyncData.ChatMessage, string>? OnMessageRefused;

    public event Action? onSquadHistoryLoaded;
    public event Action? onHistoryLoaded;
    public event Action<SyncData.ChatMessage>? onMessageTranslated;

    // Squads. Users are told by their account names; donations name the recipient first.
    public event Action<string>? onUserEnter;
    public event Action<string>? onUserLeave;

    /// <summary>Whether it happened without a word to the player.</summary>
    public event Action<bool>? onKickedFromSquad;

    public event Action? onSquadChanged;
    [Given] public event Action<OnSquadSquadWarBattleData>? onSquadSquadWarBattle;
    [Given] public event Action<SyncData.SquadWarState>? onSquadSquadWarStateChanged;
    public event Action<string, string, string>? onDonateLimitReached;
    [Given] public event Action<string, string, string>? onSquadWarDonateLimitReached;
    public event Action<onUnitDonatedStruct>? onUnitDonated;
    [Given] public event Action<onUnitDonatedStruct>? onUnitDonatedToSquadWar;
    public event Action<string, string, string>? onDonateUnit;
    [Given] public event Action<string, string, string>? onSquadWarDonateUnit;

    /// <summary>Giver, recipient and card.</summary>
    public event Action<string, string, string>? onInfoUnitDonated;

    [Given] public event Action<string, string, string>? onInfoUnitDonatedToSquadWar;
    public event Action<OnOnlineUpdatedStruct>? onOnlineUpdated;
    public event Action<SyncData.LeagueUpdate>? onLeagueUpdate;

    /// <summary>A number and a text that the game shows as a notice.</summary>
    public event Action<int, string>? onIngameNotice;

    /// <summary>Takes news of the leagues, from the server or from a tester.</summary>
    public void processLeagueUpdated(JsonMap parameters)
    {
        if (Json.Parse<SyncData.LeagueUpdate>(parameters.Get("data", "")) is { } update)
            onLeagueUpdate?.Invoke(update);
    }

    /// <summary>Tells what a command says; false when it is none of these.</summary>
    internal bool TellCommand(string command, JsonMap parameters)
    {
        if (!Commands.TryGetValue(command, out var tell))
            return false;
        tell(this, parameters);
        return true;
    }

    internal void TellProxyReply(in GenericProxyReply reply) => onGenericProxyReply?.Invoke(reply);

    internal void TellLoggedIn() => onLoggedIn?.Invoke();

    internal void TellDisconnect() => onDisconnect?.Invoke();

    internal void TellBattleChanged(onBattleChangedStruct battle) => onBattleChanged?.Invoke(battle);

    internal void TellBattleUpdated(onBattleUpdatedStruct update) => onBattleUpdated?.Invoke(update);

    internal void TellForceLeave(int battleId, string reason, bool error) => onBattleRoomForceLeave?.Invoke(battleId, reason, error);

    internal void TellJoinIsDisabled(bool disabled) => onBattleJoinIsDisabled?.Invoke(disabled);

    internal void TellRoomJoined(LinkRoom room)
    {
        if (room.Group == LinkRoom.BATTLE)
            onBattleRoomJoined?.Invoke(room.Name, room.Variables.Get("battle_id", -1));
        else
            (room.Group == LinkRoom.SQUAD ? onSquadRoomJoined : onRoomJoined)?.Invoke(room.Name);
    }

    internal void TellMessage(LinkRoom room, SyncData.ChatMessage message) =>
        (room.Group == LinkRoom.SQUAD ? onNewPublicMessage : onNewGlobalChatPublicMessage)?.Invoke(message);

    internal void TellHistory(LinkRoom room) => (room.Group == LinkRoom.SQUAD ? onSquadHistoryLoaded : onHistoryLoaded)?.Invoke();

    internal void TellMessageRefused(SyncData.ChatMessage message, string reason) => OnMessageRefused?.Invoke(message, reason);

    internal void TellTranslated(SyncData.ChatMessage message) => onMessageTranslated?.Invoke(message);

    internal void TellUser(string name, bool entered) => (entered ? onUserEnter : onUserLeave)?.Invoke(name);

    internal void TellKicked(bool silent) => onKickedFromSquad?.Invoke(silent);

    /// <summary>A number that may have been small enough to be written short.</summary>
    internal static long Long(JsonMap parameters, string key) => (long)parameters.Number(key, 0);

    void TellRefused(string command, string error) => wzLog.Warn(this, $"The server refuses {command}: {error}");

    void TellWarState(SyncData.SquadWarState state)
    {
        if (Enum.IsDefined(state))
            onSquadSquadWarStateChanged?.Invoke(state);
        else
            wzLog.Warn(this, $"Can't cast new squadwar state {(int)state} to SquadWarState enum! Doing nothing.");
    }

    static void Tell(Action<string, string, string>? listeners, JsonMap parameters, string first, string second, string third) =>
        listeners?.Invoke(parameters.Get(first, ""), parameters.Get(second, ""), parameters.Get(third, ""));

    static EmoticonData Emoticon(JsonMap parameters, string ident) => new()
    {
        Emoji = parameters.Get("emoji", 0),
        From = parameters.Get("from", ""),
        Ident = ident,
        Disconnect = parameters.Get("disconnect", false),
        SquadId = parameters.Get("squad_id", 0),
    };
}
