namespace Vantorel;

/// <summary>Fetches the history of one chat, page after page. Nobody's asking twice fetches a page twice.</summary>
/// <param name="room">The room that the player is in now.</param>
sealed class ChatPages(Func<string?> room)
{
    const int None = -1;

    int asked = None;

    static SmartFoxManager Server => Network.Connection;

    /// <summary>Another room, or a new connection: what was asked for will not come.</summary>
    public void Forget() => asked = None;

    public void LoadNext()
    {
        if (room() is { } name && asked != Server.Chat.MessagesPosDownload(name))
            asked = Server.LoadNextPos(name, clearPos: false);
    }

    /// <summary>Fetches the next one as long as there are fewer than that. Returns whether one is on its way.</summary>
    public bool LoadUpTo(int pages)
    {
        var chats = Server.Chat;
        if (chats.GetDownloadedHistoryPagesCount(room()) >= pages || !chats.AreThereMessagesToDownload(room()))
            return false;
        LoadNext();
        return true;
    }
}
