namespace Vorrak;

/// <summary>
/// One of the server's two chats, as all screens see it: the lines that are shown, the pages of its history, and news of both. There is one room of each
/// kind for the whole run; whoever plays next finds it empty.
/// </summary>
public abstract class ChatRoom : Remembered
{
    readonly ChatPages pages;
    readonly HashSet<SyncData.ChatMessage> readAsWritten = []; // though there is a translation
    bool listens;

    protected ChatRoom() => pages = new(() => RoomName);

    public News OnHistoryLoadedEvent { get; } = new();
    public News<SyncData.ChatMessage> OnNewChatMessageEvent { get; } = new();

    /// <summary>A line reads otherwise than before.</summary>
    public News<SyncData.ChatMessage> OnMessageTranslatedEvent { get; } = new();

    public News<Refusal> OnMessageRefusedEvent { get; } = new();
    public News OnSmartfoxDisconnectEvent { get; } = new();

    /// <summary>The player is in it.</summary>
    public abstract bool IsAvailable { get; }

    /// <summary>Its name on the server; null while the player is not in it.</summary>
    public abstract string? RoomName { get; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<SyncData.ChatMessage> Messages => Shown;

    /// <summary>There are older lines than these.</summary>
    public bool HasOlder => Server.Chat.AreThereMessagesToDownload(RoomName);

    protected static SmartFoxManager Server => Network.Connection;
    protected static RulesContext Rules => RulesContext.Client;
    protected abstract List<SyncData.ChatMessage> Shown { get; }

    /// <summary>All that it hears.</summary>
    protected Subscriptions Subscriptions { get; } = new();

    /// <summary>Begins to hear the server.</summary>
    public void Initialize()
    {
        if (listens)
            return;
        listens = true;
        Subscriptions.Add(Server.OnMessageRefused, TakeBack);
        Subscriptions.Add(Server.onMessageTranslated, ShowTranslated);
        Subscriptions.Add(Server.onDisconnect, Disconnect);
        Subscriptions.Add(ChatMuteHelper.Changed, ShowAnew);
        Listen();
    }

    public void Release()
    {
        if (!listens)
            return;
        listens = false;
        Subscriptions.Dispose();
    }

    /// <summary>Builds the list anew from all that the connection has heard. Does nothing, and says so, while there is no chat.</summary>
    public bool ReinitChatHistory()
    {
        if (!IsAvailable)
            return false;
        Rebuild();
        return true;
    }

    /// <summary>Asks for the next older page.</summary>
    public void LoadNextMessages() => pages.LoadNext();

    /// <summary>The same as long as there are fewer pages than that. Returns whether another one is on its way.</summary>
    public bool DownloadMessagesIfNeeded(int most) => pages.LoadUpTo(most);

    /// <summary>Returns whether it could be sent. The line comes back as everybody's do.</summary>
    public abstract bool Send(string text);

    // Translations

    public bool IsTranslated(SyncData.ChatMessage message) => message.TranslatedMessage != null && !readAsWritten.Contains(message);

    /// <summary>Shows the line in the player's language, or again as it was written.</summary>
    public void Translate(SyncData.ChatMessage message)
    {
        if (message.TranslatedMessage == null)
        {
            Server.TranslateRequest(SyncData.ChatMessage.GetCurrentLocale(Rules) ?? "", message);
            return;
        }
        if (!readAsWritten.Remove(message))
            readAsWritten.Add(message);
        OnMessageTranslatedEvent.Tell(message);
    }

    // What each room does in its own way

    protected abstract void Listen();

    protected abstract void Rebuild();

    protected abstract bool IsSaidHere(SyncData.ChatMessage message);

    /// <summary>A line of the player's was not passed on, and is shown no more.</summary>
    protected virtual void Refused(SyncData.ChatMessage message) { }

    protected virtual void Disconnected() { }

    protected override void Forget() => Empty();

    /// <summary>The player comes into another room.</summary>
    protected virtual void Empty()
    {
        Shown.Clear();
        readAsWritten.Clear();
        pages.Forget();
    }

    void TakeBack((SyncData.ChatMessage Message, string Reason) refusal)
    {
        if (!IsSaidHere(refusal.Message))
            return;
        Shown.Remove(refusal.Message);
        Refused(refusal.Message);
        OnMessageRefusedEvent.Tell(new(refusal.Message, refusal.Reason));
    }

    void ShowTranslated(SyncData.ChatMessage message) => OnMessageTranslatedEvent.Tell(message);

    void ShowAnew()
    {
        if (ReinitChatHistory())
            OnHistoryLoadedEvent.Tell();
    }

    void Disconnect()
    {
        pages.Forget();
        Disconnected();
        OnSmartfoxDisconnectEvent.Tell();
    }

    /// <summary>The server has not passed on a line of the player's.</summary>
    /// <param name="Reason">The key of a text.</param>
    public readonly record struct Refusal(SyncData.ChatMessage Line, string Reason);
}
