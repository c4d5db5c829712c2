namespace Vantorel;

/// <summary>The messages of the squad's and everybody's chat, without repeats and in their order, and how far back they reach.</summary>
public sealed class ChatLists
{
    readonly Dictionary<string, int> nextPages = [];
    readonly Dictionary<string, int> pagesReceived = [];

    /// <summary>The live lists, oldest first.</summary>
    public List<SyncData.ChatMessage> SquadMessages { get; } = [];

    public List<SyncData.ChatMessage> GlobalChatMessages { get; } = [];

    public List<SyncData.ChatMessage> ListOf(LinkRoom room) => room.Group == LinkRoom.SQUAD ? SquadMessages : GlobalChatMessages;

    /// <summary>Adds the message unless it is there already; returns whether it did.</summary>
    public static bool Add(List<SyncData.ChatMessage> messages, SyncData.ChatMessage message)
    {
        if (IsKnown(messages, message))
            return false;
        messages.Add(message);
        return true;
    }

    /// <summary>Takes a page of a room's history. Returns whether it says anything; a page without messages that names a next one does not.</summary>
    public bool TakePage(LinkRoom room, JsonMap page)
    {
        var position = page.Get("pos", -1);
        var history = page.Get("history", "");
        var empty = history is "" or "[]" or "[{}]";
        if (!empty)
            Merge(ListOf(room), history);
        if (position >= 0)
            nextPages[room.Name] = position;
        else
            nextPages.Remove(room.Name);
        pagesReceived[room.Name] = GetDownloadedHistoryPagesCount(room.Name) + 1;
        return !empty || position < 0;
    }

    /// <summary>A member has got what they had asked the squad for. Returns whether there was such a request.</summary>
    [Given]
    public bool deleteUserUnitsRequestFromMessages(string? uid)
    {
        var request = string.IsNullOrEmpty(uid) ? null
            : SquadMessages.Find(message => message.type == ChatMessageMode.DonateMessage && message.sender_uid == uid);
        return request != null && SquadMessages.Remove(request);
    }

    public int GetDownloadedHistoryPagesCount(string? roomName) => pagesReceived.GetValueOrDefault(roomName ?? "");

    public bool AreThereMessagesToDownload(string? roomName) => nextPages.ContainsKey(roomName ?? "");

    /// <summary>What to ask for to get the next older page; -1 when there is none.</summary>
    public int MessagesPosDownload(string? roomName) => nextPages.GetValueOrDefault(roomName ?? "", -1);

    /// <summary>The next page has been asked for and won't be again.</summary>
    public void ForgetNextPage(string roomName) => nextPages.Remove(roomName);

    /// <summary>The player is no member of the squad any more. What is known of other rooms stays.</summary>
    public void ClearSquad(string? roomName)
    {
        SquadMessages.Clear();
        nextPages.Remove(roomName ?? "");
        pagesReceived.Remove(roomName ?? "");
    }

    public void ClearAll()
    {
        SquadMessages.Clear();
        GlobalChatMessages.Clear();
        nextPages.Clear();
        pagesReceived.Clear();
    }

    // Many lines can come in one second. Those that are listed stay as the player has read them: his own don't have the server's numbers.
    void Merge(List<SyncData.ChatMessage> messages, string history)
    {
        var page = (Json.TryRead<List<SyncData.ChatMessage?>>(history, e => wzLog.Error(this, $"A page of history cannot be read: {e.Message}")) ?? [])
            .OfType<SyncData.ChatMessage>()
            .Where(message => (!string.IsNullOrEmpty(message.sender_name) || message.timestamp > 0) && !IsKnown(messages, message));
        var merged = page.OrderBy(static message => message.id).Concat(messages).OrderBy(static message => message.timestamp).ToList();
        messages.Clear();
        messages.AddRange(merged);
    }

    static bool IsKnown(List<SyncData.ChatMessage> messages, SyncData.ChatMessage message) =>
        message.id != -1 && messages.Exists(known => known.getIdent() == message.getIdent());
}
