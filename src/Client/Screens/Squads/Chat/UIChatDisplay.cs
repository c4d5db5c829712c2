namespace Vantorel;

/// <summary>Lines of a chat to be read in passing. The first ones arrive one after the other, each later one slides in from below.</summary>
public sealed class UIChatDisplay : UIBase
{
    const float ScrollToOneMessageMultiplier = 0.08f;

    public UIScrollList ChatScroll = null!;

    SyncData.ChatMessage? newest;

    /// <summary>Kinds of messages that are shown; none for all.</summary>
    public ChatMessageMode[] ChatFilter { get; set; } = [];

    /// <returns>Whether there is anything to read.</returns>
    public bool RefreshChatScroll(IReadOnlyList<SyncData.ChatMessage> messages)
    {
        var lines = messages.Where(line => ChatFilter.Length == 0 || ChatFilter.Contains(line.type)).ToList();
        var (isFirst, last) = (newest == null, lines.LastOrDefault());
        ChatScroll.Refresh(lines.Select((line, i) =>
            new ChatRow(line) { ShouldShowSenderName = i == 0 || line.sender_name != lines[i - 1].sender_name }).ToList());
        if (last == null || last == newest)
            return last != null;
        newest = last;
        ChatScroll.JumpTo(lines.Count - 1);
        if (isFirst)
            ChatScroll.PlayAppearance();
        else if (ChatScroll.GetAllScrollWidgets().FindLast(row => row is UIChatDisplayWidget { Data.Message: var shown } && shown == last) is { } row)
        {
            ChatScroll.ScrollByDelta(new(0, -row.rectTransform.Size.Y));
            ChatScroll.ScrollTo(lines.Count - 1, smooth: true, ScrollToOneMessageMultiplier);
        }
        return true;
    }

    /// <summary>Another chat comes.</summary>
    public void Clear()
    {
        newest = null;
        ChatScroll.Clear();
    }
}
