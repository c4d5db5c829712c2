/*
 * Turns what the real-time server says into typed news that the rest of the game can subscribe to.
 * A command that only needs passing on goes through TellCommand, which looks up its name in a
 * table and lets the handler there read the fields and tell them. The other internal Tell methods
 * are for callers that have already worked out what happened, such as ServerNews for rooms and
 * users. SmartFoxManager derives from this class, so listeners subscribe on the connection object
 * itself. Nothing is queued here: listeners run inside the call that tells them.
 */
namespace Vantorel;

/// <summary>All that the real-time server tells the rest of the game, and the commands that need no more than being told.</summary>
public abstract class RealtimeEvents
{
    /// <summary>
    /// One table serves all instances: the handlers capture nothing and get the instance to tell as
    /// their first argument. A key written twice would not fail, the later handler would silently
    /// replace the earlier one. Fields are read with a default, so a message that lacks one is
    /// still told, for instance with battle 0. A proxy reply that has an error field gets null
    /// data, whatever else it carries.
    /// </summary>
    static readonly Dictionary<string, Action<RealtimeEvents, JsonMap>> Commands = new()
    {
        [LinkCommands.OK] = static (to, p) => to.onBattleOk?.Invoke(new() { ts = Long(p, "t"), n = p.Get("n", 0) }),
        [LinkCommands.BATTLE_ERROR_SYNC] = static (to, p) => to.onBattleRoomErrorSync.Tell((p.Get("battle_id", 0), p.Get("error", ""))),
        [LinkCommands.PROXY_REPLY] = static (to, p) => to.onGenericProxyReply.Tell(new()
        {
            id = p.Get("id", 0),
            error = p.Get<string?>("error", null),
            final = p.Get("final", false),
            data = p.ContainsKey("error") ? null : p.Get<byte[]?>("data", null),
        }),
        [LinkCommands.REFUSED] = static (to, p) => to.TellRefused(p.Get("cmd", ""), p.Get("error", "")),
        [LinkCommands.NOTICE] = static (to, p) => to.onIngameNotice.Tell((p.Get("p", 0), p.Get("n", ""), p.Get("stays", false))),
        [LinkCommands.SQUAD_UPDATED] = static (to, _) => to.onSquadChanged.Tell(),
        [LinkCommands.SQUAD_WAR_BATTLE] = static (to, p) => to.onSquadSquadWarBattle.Tell(Json.To<OnSquadSquadWarBattleData>(p)),
        [LinkCommands.SQUAD_WAR_STATE] = static (to, p) => to.TellWarState((SyncData.SquadWarState)p.Get("state", -1)),
        [LinkCommands.DONATE] = static (to, p) => to.onDonateUnit.Tell(Texts(p, "recipient_uid", "unit_code", "token")),
        [LinkCommands.WAR_DONATE] = static (to, p) => to.onSquadWarDonateUnit.Tell(Texts(p, "recipient_uid", "unit_code", "token")),
        [LinkCommands.DONATE_LIMIT] = static (to, p) => to.onDonateLimitReached.Tell(Texts(p, "recipient_uid", "unit_code", "token")),
        [LinkCommands.WAR_DONATE_LIMIT] = static (to, p) => to.onSquadWarDonateLimitReached.Tell(Texts(p, "recipient_uid", "unit_code", "token")),
        [LinkCommands.DONATED_BY_SOMEONE] = static (to, p) => to.onInfoUnitDonated.Tell(Texts(p, "donor_uid", "recipient_uid", "unit_code")),
        [LinkCommands.WAR_DONATED_BY_SOMEONE] = static (to, p) => to.onInfoUnitDonatedToSquadWar.Tell(Texts(p, "donor_uid", "recipient_uid", "unit_code")),
        [LinkCommands.DONATED] = static (to, p) => to.onUnitDonated.Tell(Json.To<onUnitDonatedStruct>(p)),
        [LinkCommands.WAR_DONATED] = static (to, p) => to.onUnitDonatedToSquadWar.Tell(Json.To<onUnitDonatedStruct>(p)),
        [LinkCommands.ONLINES] = static (to, p) => to.onOnlineUpdated.Tell(OnOnlineUpdatedStruct.From(p)),
        [LinkCommands.REPLAY_MESSAGE] = static (to, p) => to.onEmojiReceived.Tell(Emoticon(p, p.Get("ident", ""))),
        [LinkCommands.BATTLE_MESSAGE] = static (to, p) => to.onEmojiReceived.Tell(Emoticon(p, $"{p.Get("battle_id", 0)}") with
        {
            FromDisplayName = p.Get("from_display_name", ""),
            FromXboxId = p.Get("xbox_id", ""),
        }),
        [LinkCommands.LEAGUE_UPDATED] = static (to, p) => to.processLeagueUpdated(p),
    };

    // The connection itself
    public News onLoggedIn { get; } = new();
    /// <summary>
    /// Can come without a login before it, since a failed attempt also ends offline and releases
    /// the link.
    /// </summary>
    public News onDisconnect { get; } = new();
    /// <summary>
    /// One id can be told twice: SmartFoxManager tells an error for a request once its time has run
    /// out, even if the answer came earlier. Listeners must stop listening to an id after its first
    /// reply.
    /// </summary>
    public News<GenericProxyReply> onGenericProxyReply { get; } = new();

    // Battles. The first three are for the battle itself, which knows no client: it asks for events.
    public event Action<onBattleChangedStruct>? onBattleChanged;
    /// <summary>
    /// A plain event can be raised only inside this class, so the derived class and other callers
    /// go through TellBattleUpdated.
    /// </summary>
    public event Action<onBattleUpdatedStruct>? onBattleUpdated;
    public event Action<onBattleOkStruct>? onBattleOk;

    /// <summary>The room's name and the battle's id.</summary>
    public News<(string Name, int Battle)> onBattleRoomJoined { get; } = new();

    /// <summary>The battle's id, the reason for the log, and whether it is an error.</summary>
    public News<(int Battle, string Reason, bool IsError)> onBattleRoomForceLeave { get; } = new();

    public News<(int Battle, string Error)> onBattleRoomErrorSync { get; } = new();
    [Given] public News<bool> onBattleJoinIsDisabled { get; } = new();
    /// <summary>
    /// Serves replays and running battles alike, and Ident tells them apart: a replay message
    /// brings its own, while battle 42 gives the text "42". Only the battle form fills in the
    /// display name and the Xbox id.
    /// </summary>
    public News<EmoticonData> onEmojiReceived { get; } = new();

    // Chat
    public News<string> onRoomJoined { get; } = new();
    /// <summary>
    /// Squad rooms only; onRoomJoined gets the rooms that are neither a battle's nor a squad's.
    /// </summary>
    public News<string> onSquadRoomJoined { get; } = new();
    /// <summary>
    /// Despite the general name these are the squad's messages; those of other rooms go to
    /// onNewGlobalChatPublicMessage.
    /// </summary>
    public News<SyncData.ChatMessage> onNewPublicMessage { get; } = new();
    public News<SyncData.ChatMessage> onNewGlobalChatPublicMessage { get; } = new();

    /// <summary>The server has not passed on what the player has written, and why: the key of a text. The line is in no list any more.</summary>
    public News<(SyncData.ChatMessage Message, string Reason)> OnMessageRefused { get; } = new();

    public News onSquadHistoryLoaded { get; } = new();
    public News onHistoryLoaded { get; } = new();
    public News<SyncData.ChatMessage> onMessageTranslated { get; } = new();

    // Squads. Users are told by their account names; donations name the recipient first.
    public News<string> onUserEnter { get; } = new();
    public News<string> onUserLeave { get; } = new();

    /// <summary>Whether it happened without a word to the player.</summary>
    public News<bool> onKickedFromSquad { get; } = new();

    /// <summary>
    /// Carries nothing of the message, so listeners have to get the squad's new state elsewhere.
    /// </summary>
    public News onSquadChanged { get; } = new();
    [Given] public News<OnSquadSquadWarBattleData> onSquadSquadWarBattle { get; } = new();
    /// <summary>
    /// Told only for numbers that the enum defines, so listeners need no case for unknown ones.
    /// </summary>
    [Given] public News<SyncData.SquadWarState> onSquadSquadWarStateChanged { get; } = new();
    public News<(string Recipient, string Card, string Token)> onDonateLimitReached { get; } = new();
    [Given] public News<(string Recipient, string Card, string Token)> onSquadWarDonateLimitReached { get; } = new();
    public News<onUnitDonatedStruct> onUnitDonated { get; } = new();
    [Given] public News<onUnitDonatedStruct> onUnitDonatedToSquadWar { get; } = new();
    public News<(string Recipient, string Card, string Token)> onDonateUnit { get; } = new();
    [Given] public News<(string Recipient, string Card, string Token)> onSquadWarDonateUnit { get; } = new();

    /// <summary>Giver, recipient and card.</summary>
    public News<(string Giver, string Recipient, string Card)> onInfoUnitDonated { get; } = new();

    [Given] public News<(string Giver, string Recipient, string Card)> onInfoUnitDonatedToSquadWar { get; } = new();
    public News<OnOnlineUpdatedStruct> onOnlineUpdated { get; } = new();
    public News<SyncData.LeagueUpdate> onLeagueUpdate { get; } = new();

    /// <summary>A number and a text that the game shows as a notice.</summary>
    public News<(int Priority, string Text, bool Stays)> onIngameNotice { get; } = new();

    /// <summary>Takes news of the leagues, from the server or from a tester.</summary>
    public void processLeagueUpdated(JsonMap parameters)
    {
        // The update is JSON text inside the "data" field, so it is parsed a second time here.
        // When that yields null, nobody is told and nothing is logged.
        if (Json.Parse<SyncData.LeagueUpdate>(parameters.Get("data", "")) is { } update)
            onLeagueUpdate.Tell(update);
    }

    /// <summary>Tells what a command says; false when it is none of these.</summary>
    internal bool TellCommand(string command, JsonMap parameters)
    {
        // ServerNews asks here last, after battles and chat have declined, and logs the command as
        // unknown on false.
        if (!Commands.TryGetValue(command, out var tell))
            return false;
        // What a handler or its listener throws is not caught here; it travels up to
        // LinkClient.Step, which logs it and goes on with the next message.
        tell(this, parameters);
        return true;
    }

    internal void TellProxyReply(in GenericProxyReply reply) => onGenericProxyReply.Tell(reply);

    /// <summary>
    /// Connector tells this before it starts the fast way, so listeners run while only the slow way
    /// is usable.
    /// </summary>
    internal void TellLoggedIn() => onLoggedIn.Tell();

    /// <summary>
    /// SmartFoxManager calls this after clearing the chat and leaving the battles, so listeners no
    /// longer find the old rooms there.
    /// </summary>
    internal void TellDisconnect() => onDisconnect.Tell();

    /// <summary>
    /// Does nothing while nobody has subscribed, as the event is null then.
    /// </summary>
    internal void TellBattleChanged(onBattleChangedStruct battle) => onBattleChanged?.Invoke(battle);

    internal void TellBattleUpdated(onBattleUpdatedStruct update) => onBattleUpdated?.Invoke(update);

    internal void TellForceLeave(int battleId, string reason, bool error) => onBattleRoomForceLeave.Tell((battleId, reason, error));

    internal void TellJoinIsDisabled(bool disabled) => onBattleJoinIsDisabled.Tell(disabled);

    internal void TellRoomJoined(LinkRoom room)
    {
        // A battle is told with its id from the room's variables, or -1 if they hold none. Other
        // rooms are told by name alone.
        if (room.Group == LinkRoom.BATTLE)
            onBattleRoomJoined.Tell((room.Name, room.Variables.Get("battle_id", -1)));
        else
            (room.Group == LinkRoom.SQUAD ? onSquadRoomJoined : onRoomJoined).Tell(room.Name);
    }

    internal void TellMessage(LinkRoom room, SyncData.ChatMessage message) =>
        (room.Group == LinkRoom.SQUAD ? onNewPublicMessage : onNewGlobalChatPublicMessage).Tell(message);

    /// <summary>
    /// Squad or everything else, the same split as in TellMessage; the two must agree, or a history
    /// would be announced to the wrong chat.
    /// </summary>
    internal void TellHistory(LinkRoom room) => (room.Group == LinkRoom.SQUAD ? onSquadHistoryLoaded : onHistoryLoaded).Tell();

    internal void TellMessageRefused(SyncData.ChatMessage message, string reason) => OnMessageRefused.Tell((message, reason));

    internal void TellTranslated(SyncData.ChatMessage message) => onMessageTranslated.Tell(message);

    internal void TellUser(string name, bool entered) => (entered ? onUserEnter : onUserLeave).Tell(name);

    internal void TellKicked(bool silent) => onKickedFromSquad.Tell(silent);

    /// <summary>A number that may have been small enough to be written short.</summary>
    internal static long Long(JsonMap parameters, string key) => (long)parameters.Number(key, 0);

    /// <summary>
    /// Ends in the log: no listener learns that a command was refused.
    /// </summary>
    void TellRefused(string command, string error) => wzLog.Warn(this, $"The server refuses {command}: {error}");

    void TellWarState(SyncData.SquadWarState state)
    {
        // The cast from a number never fails in C#, so this check is what keeps undefined states,
        // such as one from a newer server, away from listeners.
        if (Enum.IsDefined(state))
            onSquadSquadWarStateChanged.Tell(state);
        else
            wzLog.Warn(this, $"Can't cast new squadwar state {(int)state} to SquadWarState enum! Doing nothing.");
    }

    /// <summary>
    /// The order of the keys decides the order in the tuple. Donations pass recipient, card and
    /// token; the reports about others pass giver, recipient and card. As all are strings, a
    /// swapped pair would compile and go unnoticed.
    /// </summary>
    static (string, string, string) Texts(JsonMap parameters, string first, string second, string third) =>
        (parameters.Get(first, ""), parameters.Get(second, ""), parameters.Get(third, ""));

    /// <summary>
    /// Fills what both kinds of emoticon share. The caller chooses the ident, and the battle form
    /// adds its names to the result.
    /// </summary>
    static EmoticonData Emoticon(JsonMap parameters, string ident) => new()
    {
        Emoji = parameters.Get("emoji", 0),
        From = parameters.Get("from", ""),
        Ident = ident,
        Disconnect = parameters.Get("disconnect", false),
        SquadId = parameters.Get("squad_id", 0),
    };
}
