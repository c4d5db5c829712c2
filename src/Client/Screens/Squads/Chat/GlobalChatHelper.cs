/*
 * Keeps the lines of the global chat for whichever screen shows them. ChatRoom.Initialize calls
 * Listen, which ties three server events to Hear, TakePage and Join: a new line is appended, a
 * loaded page makes the list be built anew, and another room empties it. Each changes Shown first
 * and tells its own event afterwards, so listeners find the new state.
 */
namespace Vorrak;

/// <summary>Everybody's chat</summary>
public sealed class GlobalChatHelper : ChatRoom
{
    public static GlobalChatHelper get { get; } = new();

    [Given] public News<string> OnSmartfoxGlobalChatRoomJoinedEvent { get; } = new();

    /// <summary>The player is in one of its rooms.</summary>
    public static bool GlobalChatIsAvailable => Server.isGlobalChatAvailable();

    public override bool IsAvailable => GlobalChatIsAvailable;
    public override string? RoomName => Server.CurrentGlobalChatRoomName;

    static int Most => Rules.Config.Constants.global_chat_max_messages;

    protected override List<SyncData.ChatMessage> Shown { get; } = [];

    public override bool Send(string text) => SendMessageToGlobalChat(text);

    public bool SendMessageToGlobalChat(string text) => IsAvailable && Server.SendChatMessageToGlobalChat(text);

    protected override void Listen()
    {
        Subscriptions.Add(Server.onNewGlobalChatPublicMessage, Hear);
        Subscriptions.Add(Server.onHistoryLoaded, TakePage);
        Subscriptions.Add(Server.onRoomJoined, Join);
    }

    protected override bool IsSaidHere(SyncData.ChatMessage message) => message.type == ChatMessageMode.GlobalChatMessage;

    protected override void Rebuild()
    {
        // Muted people are left out before the newest are counted, so their lines take up no
        // places.
        Shown.Clear();
        Shown.AddRange(Server.Chat.GlobalChatMessages.Where(static message => !ChatMuteHelper.IsMuted(message)).TakeLast(Most));
    }

    void Hear(SyncData.ChatMessage message)
    {
        if (ChatMuteHelper.IsMuted(message))
            return;
        Shown.Add(message);
        if (Shown.Count >= Most)
            Shown.RemoveAt(0);
        OnNewChatMessageEvent.Tell(message);
    }

    void TakePage()
    {
        // The event is told even when there is no chat and nothing was rebuilt.
        ReinitChatHistory();
        OnHistoryLoadedEvent.Tell();
    }

    void Join(string room)
    {
        if (!IsAvailable)
            return;
        // Besides the lines this forgets the page asked for, which belonged to the room before.
        Empty();
        OnSmartfoxGlobalChatRoomJoinedEvent.Tell(room);
    }
}
