using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A chat in a window: its lines and the field in which the player writes. The screen hands it the lines and hears what the player does.
/// A text that was not sent waits for the next opening.
/// </summary>
public abstract class UIChatBase : UIWindowContent
{
    /// <summary>All lines stand in the list.</summary>
    public readonly UIAction ChatScrollPopulatedEvent = new();

    /// <summary>The player has begun to read elsewhere than at the end.</summary>
    public readonly UIAction ScrollWasDraggedEvent = new();

    public readonly UIAction OnScrollMovedEvent = new();
    public readonly UIAction OnScrollMouseWheelEvent = new();
    public readonly UIAction<string> OnSendMessageEvent = new();
    public readonly UIAction<SyncData.ChatMessage> TranslateMessageClickedEvent = new();
    public readonly UIAction LoadNextMessagesEvent = new();

    /// <summary>The player wants to do something about whoever has said a line.</summary>
    public readonly UIAction<UIChatSenderWidget> SenderMenuEvent = new();

    public UIScrollList ChatScrollList = null!;

    /// <summary>Around the lines.</summary>
    public UIPane Pane = null!;

    public InputProxy Input = null!;
    public UISelectableItem ChatMessageSendButton = null!;

    /// <summary>What the player waits for meanwhile.</summary>
    public WzText BottomText = null!;

    IReadOnlyList<SyncData.ChatMessage> messages = [];
    bool canShare = true, spinnerWasSeen;

    /// <summary>A menu is open, and would point at somebody else's line if the chat moved on.</summary>
    public bool HoldsStill => Pane.Full.Alpha > 0 && App.get.MessagesTool?.UniversalPopupShowed() == true;

    /// <summary>Kinds of messages that are shown; none for all.</summary>
    public ChatMessageMode[] ChatFilter { get; set; } = [];

    /// <summary>Since the chat was opened.</summary>
    public bool ScrollWasDragged { get; private set; }

    protected static RulesContext Rules => RulesContext.Client;

    protected abstract ChatRoom Room { get; }

    /// <summary>Under it the player's text is kept.</summary>
    protected abstract string GetCurrentMessageKey();

    /// <summary>The player may not write here now.</summary>
    protected virtual bool IsBanned() => false;

    protected virtual bool IsShown(SyncData.ChatMessage message) => FilterAllowed(message.type);

    /// <summary>It would be there if the player had not chosen to see less.</summary>
    protected virtual bool IsHeldBack(SyncData.ChatMessage message) => false;

    /// <param name="dontCheckSpinner">Nothing older has come.</param>
    /// <param name="canShareContentWithOthers">Off where cards and decks can't change hands.</param>
    public void UpdateChatScrollList(IReadOnlyList<SyncData.ChatMessage> lines, bool dontCheckSpinner, bool canShareContentWithOthers)
    {
        (messages, canShare) = (lines, canShareContentWithOthers);
        var shown = lines.Where(IsShown)
            .Select(line => new ChatRow(line) { ShareContentAvailable = canShare, ShowTranslation = Room.IsTranslated(line) }).ToList();
        spinnerWasSeen = !dontCheckSpinner && Rows().Any(static row => row.Data is { IsSpinner: true });
        if (Room.HasOlder)
            ChatRow.ControlSpinnerMessage(shown);
        Pane.ShowRows(ChatScrollList, shown);
        if (shown.Count == 0)
            Pane.ShowEmpty(lines.Any(IsHeldBack) ? GlobalConstants.FormSquadsConstants.AllIsHidden : GlobalConstants.DialogStrings.ChatIsEmpty);
    }

    /// <summary>Shows the same lines once more.</summary>
    public void InternalRefreshMessages(bool clear)
    {
        if (clear)
            ClearChatScroll();
        UpdateChatScrollList(messages, dontCheckSpinner: false, canShare);
    }

    public virtual void ClearChatScroll() => ChatScrollList.Clear();

    public virtual void ShowLoadingMessage() => Pane.ShowWaiting();

    /// <summary>Its line goes, and somebody else's may come there. What points at a button outside of the lines stays.</summary>
    public void CloseMenuOfLine()
    {
        if (App.get.MessagesTool is { } messages && messages.UniversalPopupShowed() && messages.GetPopupWidget()!.PointsInto(ChatScrollList.Object))
            messages.HidePopup();
    }

    /// <summary>Puts back what the player has written and not sent.</summary>
    public void ControlStartInputOnEnabled()
    {
        if (PlayerPrefsManager.GetString(GetCurrentMessageKey()) is { Length: > 0 } saved)
            RestoreMessage(saved);
    }

    /// <summary>A text that could not be sent returns, before whatever the player has written since.</summary>
    public void RestoreMessage(string message)
    {
        if (IsBanned() || Input.Message == message)
            return;
        Input.Message = ControlChatMessageMaxSymbolsCount($"{message} {Input.Message}".TrimEnd());
        Input.Field.Caret = Input.Message.Length;
    }

    public void ShowHideBottomText(bool show) => BottomText.Object.Active = show;

    /// <summary>The rows that exist.</summary>
    public IEnumerable<UIChatMessageWidget> Rows() => ChatScrollList.GetAllScrollWidgets().OfType<UIChatMessageWidget>();

    /// <summary>Null while it is out of sight.</summary>
    public UIChatMessageWidget? RowOf(SyncData.ChatMessage message) => Rows().LastOrDefault(row => row.ChatMessage == message);

    // Called by the field and the button

    public void TextChanged(string text)
    {
        ChatMessageSendButton.SetGrayScale(string.IsNullOrWhiteSpace(text));
        PlayerPrefsManager.SetString(GetCurrentMessageKey(), text);
    }

    public void OnMessageComplete(InputCompleted input)
    {
        if (input.Cancelled || IsBanned())
            return;
        // Whoever talks goes on talking.
        wzTimer.WaitEndOfFrame(() =>
        {
            if (Input.Alive())
                Input.StartInput(Input.Message);
        });
        if (string.IsNullOrWhiteSpace(input.Text))
            return;
        Input.Message = "";
        // Before anybody hears of it: a text that can't be sent is kept again.
        PlayerPrefsManager.DeleteKey(GetCurrentMessageKey());
        InvokeUIAction(OnSendMessageEvent, input.Text);
    }

    public void SendButtonClicked() => OnMessageComplete(new(Input.Written, Cancelled: false));

    protected bool FilterAllowed(ChatMessageMode type) => ChatFilter.Length == 0 || ChatFilter.Contains(type);

    protected override void OnCreated()
    {
        ChatScrollList.ScrollPopulated.Subscribe(Populated);
        ChatScrollList.ScrollMoved.Subscribe(Moved);
        ChatScrollList.MouseWheelHappend.Subscribe(Wheeled);
        Input.InputOwnerTextControlEvent += ControlChatMessageMaxSymbolsCount;
        Subscribe(UIChatMessageWidget.OnTranslateClickedEvent, Translate);
        PassOn(UIChatSenderWidget.MenuClickEvent, SenderMenuEvent);
        Subscribe(UIChatMessageWidget.OnSpinnerEnabledEvent, _ => InvokeUIAction(LoadNextMessagesEvent));
    }

    protected override void OnEnabled()
    {
        ScrollWasDragged = false;
        ChatMessageSendButton.SetGrayScale(string.IsNullOrWhiteSpace(Input.Message));
    }

    protected virtual void Populated(UIScrollList list)
    {
        // The player reads on where he was, though the spinner above is gone.
        if (spinnerWasSeen && ScrollWasDragged && UIChatMessageWidget.SpinnerHeight is { } height)
            list.ScrollByDelta(new(0, -height));
        spinnerWasSeen = false;
        InvokeUIAction(ChatScrollPopulatedEvent);
    }

    /// <summary>One blank between words, and no more than a line may have.</summary>
    static string ControlChatMessageMaxSymbolsCount(string text) => TypedText.Fit(text, Rules.Config.Constants.chat_message_max_chars);

    void Moved(UIScrollList list)
    {
        OneShotScreenshotsPool.PutOff();
        InvokeUIAction(OnScrollMovedEvent);
        if (list.Dragging)
            NoteDragged();
    }

    void Wheeled(UIScrollList list)
    {
        InvokeUIAction(OnScrollMouseWheelEvent);
        NoteDragged();
    }

    void NoteDragged()
    {
        if (ScrollWasDragged)
            return;
        ScrollWasDragged = true;
        InvokeUIAction(ScrollWasDraggedEvent);
    }

    void Translate(UIChatMessageWidget row)
    {
        if (row.ChatMessage is { } message)
            InvokeUIAction(TranslateMessageClickedEvent, message);
    }
}
