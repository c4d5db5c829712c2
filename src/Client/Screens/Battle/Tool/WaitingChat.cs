using ChatMode = Vantorel.UIChatDisplayManager.ChatMode;

namespace Vorrak;

/// <summary>
/// Keeps a player company while an opponent is looked for: with the chat of last time, else his squad's, else everybody's. He may open it and write;
/// no rival of the server's interrupts him.
/// </summary>
sealed class WaitingChat(MainVorrakTool tool)
{
    const string LastOpenedChatModeKey = "last_opened_chat_mode";

    /// <summary>More pages than that nobody reads in passing.</summary>
    const int SquadPagesAhead = GlobalConstants.SQUAD_CHAT_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_WAITING_FOR_OPPONNET,
        GlobalPagesAhead = GlobalConstants.GLOBAL_CHAT_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_WAITING_FOR_OPPONNET;

    bool isWaiting;

    UIFormVorrakBattleStart? Form => tool.GetForm<UIFormVorrakBattleStart>();

    public void Choose(UIChatDisplayManager display)
    {
        // Whoever comes to a challenge waits for nobody.
        display.ShowHide(false, showOpenChatButtonGroup: false);
        var (model, canTalk) = (LibModel.Instance, Feature.CommunicationsAvailable && !tool.Battle.Kind.IsOffline);
        var squad = display.SquadChatIsAvailable = canTalk && model.Squad.IsInSquad && SquadChatHelper.SquadChatIsAvailable;
        var global = display.GlobalChatIsAvailable = canTalk && model.OurCurrentArena >= RulesContext.Client.Config.Constants.global_chat_arena_level
            && GlobalChatHelper.GlobalChatIsAvailable;
        display.CurrentChatMode = ChatMode.None;
        var wantsGlobal = (ChatMode)PlayerPrefsManager.GetInt(LastOpenedChatModeKey, 0) == ChatMode.GlobalChat;
        display.CurrentChatMode = global && (wantsGlobal || !squad) ? ChatMode.GlobalChat : squad ? ChatMode.SquadChat : ChatMode.None;
        tool.Subscribe(display.OnChatModeChangedEvent, () =>
        {
            Remember(display);
            ShowLines();
        });
        tool.Subscribe(display.OpenSquadChatEvent, () => Open(new SquadChatTool(tool.View, null)));
        tool.Subscribe(display.OpenGlobalChatEvent, () => Open(new GlobalChatTool(tool.View)));
    }

    /// <summary>Our plate stands, and the wait begins.</summary>
    public void Begin()
    {
        if (isWaiting || Form?.ChatsDisplayManager is not { CurrentChatMode: not ChatMode.None } display)
            return;
        isWaiting = true;
        // They end with the battle. Meanwhile nothing is shown any more.
        foreach (var room in (ReadOnlySpan<ChatRoom>)[SquadChatHelper.get, GlobalChatHelper.get])
        {
            tool.Subscribe(room.OnNewChatMessageEvent, ShowLine);
            tool.Subscribe(room.OnHistoryLoadedEvent, ShowLines);
            room.ReinitChatHistory();
        }
        display.ShowHide(true, showOpenChatButtonGroup: true);
        ShowLines();
    }

    /// <summary>The opponent is there, or the player goes home.</summary>
    public void End()
    {
        if (!isWaiting)
            return;
        isWaiting = false;
        if (Form?.ChatsDisplayManager is { } display)
            Remember(display);
        if (tool.ChildTool is SquadChatTool or GlobalChatTool)
            tool.RemoveChildTool();
        Form?.ChatsDisplayManager.ShowHide(false, showOpenChatButtonGroup: false);
    }

    /// <summary>The player has closed the chat and looks at the sky again.</summary>
    public void Closed()
    {
        Network.Connection.IsTalking = false;
        ShowLines();
    }

    void Open(ToolBase chat)
    {
        if (!isWaiting)
            return;
        Network.Connection.IsTalking = true;
        Form?.HideHintsAppearanceControllerInstantly();
        tool.Open(chat);
    }

    // Whoever has had but one chat so far finds that one again when he gets the other.
    static void Remember(UIChatDisplayManager display)
    {
        PlayerPrefsManager.SetInt(LastOpenedChatModeKey, (int)display.CurrentChatMode);
        PlayerPrefsManager.Save();
    }

    void ShowLine(SyncData.ChatMessage message) => ShowLines();

    // What lies behind an open chat is shown when that closes.
    void ShowLines()
    {
        if (!isWaiting || tool.ChildTool != null || Form?.ChatsDisplayManager is not { } display)
            return;
        var isSquad = display.CurrentChatMode == ChatMode.SquadChat;
        ChatRoom room = isSquad ? SquadChatHelper.get : GlobalChatHelper.get;
        if (room.DownloadMessagesIfNeeded(isSquad ? SquadPagesAhead : GlobalPagesAhead))
            return;
        display.ShowLines(room.Messages, isSquad ? [ChatMessageMode.Message, ChatMessageMode.DonateMessage] : [ChatMessageMode.GlobalChatMessage]);
    }
}
