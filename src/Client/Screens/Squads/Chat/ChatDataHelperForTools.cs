namespace Vantorel;

/// <summary>What all screens with a chat do alike: they keep its lines current, and show the newest unless the player reads elsewhere.</summary>
/// <param name="tool">The screen.</param>
/// <param name="chat">What shows the room there; null until it exists.</param>
public sealed class ChatDataHelperForTools(ToolBase tool, ChatRoom room, Func<UIChatBase?> chat)
{
    /// <summary>A new line slides in slower than the player's own scrolling.</summary>
    const float OneMessageChatScrollToMultiplier = 0.133f;

    bool isBehind; // since a menu was opened

    /// <summary>The newest line that has not been brought into view yet.</summary>
    public SyncData.ChatMessage? LastNewChatMessage { get; private set; }

    public bool CanShareContentWithOthers { get; init; } = Feature.CanShareContentWithOthers;

    /// <summary>Listens to what the player does.</summary>
    public void Follow(UIChatBase panel)
    {
        tool.Subscribe(panel.OnSendMessageEvent, text =>
        {
            if (!room.Send(text))
                panel.RestoreMessage(text);
        });
        tool.Subscribe(panel.LoadNextMessagesEvent, room.LoadNextMessages);
        tool.Subscribe(panel.TranslateMessageClickedEvent, TranslateMessageClickedEventHandler);
        tool.Subscribe(panel.SenderMenuEvent, sender => SpeakerMenu.Open(tool, sender));
        tool.Subscribe(panel.ChatScrollPopulatedEvent, () =>
        {
            if (!ShowLastNewMessageSlightly() && !panel.ScrollWasDragged)
                panel.ChatScrollList.JumpTo(panel.ChatScrollList.ItemsData!.Count - 1);
        });
    }

    /// <summary>Listens to what changes in the room, except for new lines and older pages: each screen has its own time for those.</summary>
    public void Listen()
    {
        tool.Subscribe(room.OnMessageTranslatedEvent, OnMessageTranslatedEventHandler);
        tool.Subscribe(room.OnMessageRefusedEvent, OnMessageRefusedEventHandler);
        tool.Subscribe(room.OnSmartfoxDisconnectEvent, ShowLoading);
        tool.Subscribe(UIUniversalPopupWidget.OnPopupClosed, CatchUp);
    }

    /// <summary>Shows the lines as they are now; while a menu is open, once that has closed.</summary>
    /// <param name="dontCheckSpinner">Nothing older has come.</param>
    public void UpdateChatScrollList(bool dontCheckSpinner)
    {
        isBehind = chat()?.HoldsStill == true;
        if (!isBehind)
            Show(dontCheckSpinner);
    }

    /// <summary>The lines have come, or have come anew.</summary>
    public void ShowHistory()
    {
        LastNewChatMessage = null;
        UpdateChatScrollList(dontCheckSpinner: false);
    }

    /// <summary>There are no lines for a while.</summary>
    public void ShowLoading()
    {
        isBehind = false;
        chat()?.CloseMenuOfLine();
        chat()?.ShowLoadingMessage();
    }

    public void OnNewChatMessageEventHandler(SyncData.ChatMessage message)
    {
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            return;
        LastNewChatMessage = message;
        UpdateChatScrollList(dontCheckSpinner: true);
    }

    public void OnMessageTranslatedEventHandler(SyncData.ChatMessage message) => UpdateChatScrollList(dontCheckSpinner: true);

    /// <summary>The player reads a line in his own language, or again as it was written.</summary>
    public void TranslateMessageClickedEventHandler(SyncData.ChatMessage message) => room.Translate(message);

    /// <summary>The server has not passed on a line: it returns to the field, and the player reads why.</summary>
    public void OnMessageRefusedEventHandler(ChatRoom.Refusal refusal)
    {
        UpdateChatScrollList(dontCheckSpinner: true);
        if (refusal.Line.type is ChatMessageMode.Message or ChatMessageMode.GlobalChatMessage)
            chat()?.RestoreMessage(refusal.Line.message ?? "");
        tool.ShowMessage(L10N.GetLocalizedOrInputValue(refusal.Reason), MessageDetailsType.Critical);
    }

    /// <summary>Brings the newest line into view, if it has not been yet. Returns whether there was one.</summary>
    public bool ShowLastNewMessageSlightly()
    {
        if (LastNewChatMessage is not { } message)
            return false;
        LastNewChatMessage = null;
        ShowMessageSlightly(message);
        return true;
    }

    /// <summary>Whoever reads older lines is disturbed only by what they write themselves.</summary>
    public void ShowMessageSlightly(SyncData.ChatMessage message)
    {
        if (chat() is not { ChatScrollList: { Dragging: false, ItemsData: { Count: > 0 } lines } list } panel || list.ContentSizeLessThenScrollSize())
            return;
        var last = lines.Count - 1;
        if (panel.RowOf(message) is not { } row || row.index != last)
        {
            if (!message.IsItOurs(RulesContext.Client))
                return;
            row = null;
        }
        list.JumpTo(last);
        row ??= panel.RowOf(message);
        if (row == null)
            return;
        list.ScrollByDelta(new(0, -row.rectTransform.Size.Y));
        list.ScrollTo(last, smooth: true, OneMessageChatScrollToMultiplier);
    }

    void Show(bool dontCheckSpinner) => chat()?.UpdateChatScrollList(room.Messages, dontCheckSpinner, CanShareContentWithOthers);

    void CatchUp()
    {
        if (!isBehind || chat()?.ChatScrollList is not { } list)
            return;
        isBehind = false;
        var wasAtEnd = list.GetLastVisibleWidgetDataIndex() == list.ItemsData?.Count - 1;
        Show(dontCheckSpinner: true);
        if (wasAtEnd)
            list.JumpTo(list.ItemsData!.Count - 1);
    }
}
