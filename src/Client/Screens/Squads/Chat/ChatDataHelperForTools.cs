namespace Vantorel;

/// <summary>What all screens with a chat do alike: they keep its lines current, and show the newest unless the player reads elsewhere.</summary>
/// <param name="tool">The screen.</param>
/// <param name="chat">Its chat; null until it exists.</param>
/// <param name="messages">The lines to show.</param>
public sealed class ChatDataHelperForTools(ToolBase tool, Func<UIChatBase?> chat, Func<IReadOnlyList<SyncData.ChatMessage>> messages)
{
    /// <summary>A new line slides in slower than the player's own scrolling.</summary>
    const float OneMessageChatScrollToMultipier = 0.133f;

    /// <summary>The newest line that has not been brought into view yet.</summary>
    public SyncData.ChatMessage? LastNewChatMessage { get; private set; }

    public bool CanShareContentWithOthers { get; init; } = Feature.CanShareContentWithOthers;

    /// <summary>Listens to what both chats have in common.</summary>
    /// <param name="send">Returns whether the line could be sent.</param>
    public void Follow(UIChatBase panel, Func<string, bool> send, Action loadOlder)
    {
        tool.Subscribe(panel.OnSendMessageEvent, text =>
        {
            if (!send(text))
                panel.RestoreMessage(text);
        });
        tool.Subscribe(panel.LoadNextMessagesEvent, loadOlder);
        tool.Subscribe(panel.TranslateMessageClickedEvent, TranslateMessageClickedEventHandler);
        tool.Subscribe(panel.ChatScrollPopulatedEvent, () =>
        {
            if (!ShowLastNewMessageSlightly() && !panel.ScrollWasDragged)
                panel.ChatScrollList.JumpTo(panel.ChatScrollList.ItemsData!.Count - 1);
        });
    }

    /// <param name="dontCheckSpinner">Nothing older has come.</param>
    public void UpdateChatScrollList(bool dontCheckSpinner)
    {
        var lines = messages();
        MarkOwnedCards(lines);
        chat()?.UpdateChatScrollList(lines, dontCheckSpinner, CanShareContentWithOthers);
    }

    /// <summary>The lines have come, or have come anew.</summary>
    public void ShowHistory()
    {
        LastNewChatMessage = null;
        UpdateChatScrollList(dontCheckSpinner: false);
    }

    public void OnNewChatMessageEventHandler(SyncData.ChatMessage message)
    {
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            return;
        LastNewChatMessage = message;
        UpdateChatScrollList(dontCheckSpinner: true);
    }

    public void OnMessageTranslatedEventHandler() => UpdateChatScrollList(dontCheckSpinner: true);

    public void TranslateMessageClickedEventHandler(SyncData.ChatMessage message)
    {
        if (message.TranslatedMessage == null)
        {
            Network.Connection.TranslateRequest(SyncData.ChatMessage.GetCurrentLocale(RulesContext.Client) ?? "", message);
            return;
        }
        message.ShowTranslation = !message.ShowTranslation;
        OnMessageTranslatedEventHandler();
    }

    /// <summary>The server has not passed on a line: it returns to the field, and the player reads why.</summary>
    public void OnMessageRefusedEventHandler(SyncData.ChatMessage message, string reason)
    {
        UpdateChatScrollList(dontCheckSpinner: true);
        if (message.type is ChatMessageMode.Message or ChatMessageMode.GlobalChatMessage)
            chat()?.RestoreMessage(message.message ?? "");
        tool.ShowMessage(L10N.GetLocalizedOrInputValue(reason), MessageDetailsType.Critical);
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
        if (chat()?.ChatScrollList is not { Dragging: false, ItemsData: { Count: > 0 } lines } list || list.ContentSizeLessThenScrollSize())
            return;
        var last = lines.Count - 1;
        if (list.GetWidgetAccordingData(message, searchFromEnd: true) is not { } row || row.index != last)
        {
            if (!message.IsItOurs(RulesContext.Client))
                return;
            row = null;
        }
        list.JumpTo(last);
        row ??= list.GetWidgetAccordingData(message, searchFromEnd: true);
        if (row == null)
            return;
        list.ScrollByDelta(new(0, -row.rectTransform.Size.Y));
        list.ScrollTo(last, smooth: true, OneMessageChatScrollToMultipier);
    }

    // A deck that somebody shows says which of its cards the player has.
    static void MarkOwnedCards(IReadOnlyList<SyncData.ChatMessage> lines)
    {
        HashSet<int>? found = null;
        foreach (var line in lines)
        {
            if (line is not { type: ChatMessageMode.CardsPreset, Preset: { Cards: { } cards } deck })
                continue;
            found ??= [.. PresetManager.Instance.GetAllFoundCards().Select(static card => card.Code)];
            var place = 0;
            foreach (var code in cards.Values.Take(deck.CardsAvailability.Length))
                deck.CardsAvailability[place++] = found.Contains(code);
            deck.HaveAllCards = deck.CardsAvailability.Take(place).All(static isOwned => isOwned);
        }
    }
}
