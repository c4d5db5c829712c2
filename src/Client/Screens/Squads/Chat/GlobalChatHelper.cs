namespace Vorrak;

/// <summary>Everybody's chat, as screens see it.</summary>
public static class GlobalChatHelper
{
    static readonly List<SyncData.ChatMessage> Shown = [];
    static readonly ChatPages Pages = new(static () => Server.CurrentGlobalChatRoomName);
    static bool subscribed;

    public static event Action? OnHistoryLoadedEvent;
    public static event Action<SyncData.ChatMessage>? OnNewChatMessageEvent;
    public static event Action<SyncData.ChatMessage>? OnMessageTranslatedEvent;

    /// <summary>The server has not passed on a line of the player's, and why: the key of a text.</summary>
    public static event Action<SyncData.ChatMessage, string>? OnMessageRefusedEvent;

    public static event Action? OnSmartfoxDisconnectEvent;
    public static event Action<string>? OnSmartfoxGlobalChatRoomJoinedEvent;

    /// <summary>The player is in one of its rooms.</summary>
    public static bool GlobalChatIsAvailable => Server.isGlobalChatAvailable();

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<SyncData.ChatMessage> Messages => Shown;

    static SmartFoxManager Server => Network.Connection;
    static int Most => RulesContext.Client.Config.Constants.global_chat_max_messages;

    public static void Initialize()
    {
        if (subscribed)
            return;
        subscribed = true;
        Server.onNewGlobalChatPublicMessage += Hear;
        Server.onMessageRefused += TakeBack;
        Server.onHistoryLoaded += TakePage;
        Server.onMessageTranslated += TellTranslated;
        Server.onDisconnect += Disconnect;
        Server.onRoomJoined += Join;
    }

    public static void Release()
    {
        if (!subscribed)
            return;
        subscribed = false;
        Server.onNewGlobalChatPublicMessage -= Hear;
        Server.onMessageRefused -= TakeBack;
        Server.onHistoryLoaded -= TakePage;
        Server.onMessageTranslated -= TellTranslated;
        Server.onDisconnect -= Disconnect;
        Server.onRoomJoined -= Join;
    }

    /// <summary>Builds the list anew from all that the connection has heard. Does nothing, and says so, while there is no chat.</summary>
    public static bool ReinitChatHistory()
    {
        if (!GlobalChatIsAvailable)
            return false;
        Shown.Clear();
        Shown.AddRange(Server.Chat.GlobalChatMessages.Where(static message => !ChatMuteHelper.IsMuted(message)).TakeLast(Most));
        return true;
    }

    /// <summary>Asks for the next older page.</summary>
    public static void LoadNextMessages() => Pages.LoadNext();

    /// <summary>The same as long as there are fewer pages than that. Returns whether another one is on its way.</summary>
    public static bool DownloadMessagesIfNeeded(int pages) => Pages.LoadUpTo(pages);

    /// <summary>Returns whether it could be sent. The line comes back as everybody's do.</summary>
    public static bool SendMessageToGlobalChat(string text) => GlobalChatIsAvailable && Server.SendChatMessageToGlobalChat(text);

    static void Hear(SyncData.ChatMessage message)
    {
        if (ChatMuteHelper.IsMuted(message))
            return;
        Shown.Add(message);
        if (Shown.Count >= Most)
            Shown.RemoveAt(0);
        OnNewChatMessageEvent?.Invoke(message);
    }

    static void TakeBack(SyncData.ChatMessage message, string reason)
    {
        if (message.type != ChatMessageMode.GlobalChatMessage)
            return;
        Shown.Remove(message);
        OnMessageRefusedEvent?.Invoke(message, reason);
    }

    static void TakePage()
    {
        ReinitChatHistory();
        OnHistoryLoadedEvent?.Invoke();
    }

    static void TellTranslated(SyncData.ChatMessage message) => OnMessageTranslatedEvent?.Invoke(message);

    static void Disconnect()
    {
        Pages.Forget();
        OnSmartfoxDisconnectEvent?.Invoke();
    }

    static void Join(string room)
    {
        if (!GlobalChatIsAvailable)
            return;
        Shown.Clear();
        Pages.Forget();
        OnSmartfoxGlobalChatRoomJoinedEvent?.Invoke(room);
    }
}
