namespace Vantorel;

/// <summary>Keeps the squad's chat current on whichever screen shows it. Its lines wait until the squad's members are known.</summary>
sealed class SquadChatPanel
{
    readonly ToolBase tool;
    bool isSquadLoaded;

    public SquadChatPanel(ToolBase tool)
    {
        this.tool = tool;
        Lines = new(tool, () => Panel, static () => SquadChatHelper.Messages);
        Askings = new(tool, this);
    }

    public ChatDataHelperForTools Lines { get; }

    public ChatAskings Askings { get; }

    /// <summary>Null until the window is there.</summary>
    public UISquadControlContentWidget? Panel => tool.GetForm<UIFormUniversal>()?.Contents.Get<UISquadControlContentWidget>(createIfNotFound: false);

    public void Open(UISquadControlContentWidget panel)
    {
        panel.ControlStartInputOnEnabled();
        Lines.Follow(panel, SquadChatHelper.SendMessageToSquad, SquadChatHelper.LoadNextMessages);
        tool.Subscribe(panel.Filters.ChangedEvent, () => panel.InternalRefreshMessages(clear: true));
        Askings.Follow(panel);
        panel.ShowLoadingMessage();
        SquadDataLoaderHelper.get.GetSquadInfo(LibModel.Instance.Squad.squadId, force: false, our: false);
    }

    public void Listen()
    {
        SquadDataLoaderHelper.get.OurSquadDataLoadingComplete += SquadLoaded;
        SquadChatHelper.OnNewChatMessageEvent += Hear;
        SquadChatHelper.OnHistoryLoadedEvent += ShowHistory;
        SquadChatHelper.OnMessageTranslatedEvent += Translated;
        SquadChatHelper.OnMessageRefusedEvent += Lines.OnMessageRefusedEventHandler;
        SquadChatHelper.OnSmartfoxDisconnectEvent += Disconnected;
        Askings.Listen();
    }

    public void Stop()
    {
        SquadDataLoaderHelper.get.OurSquadDataLoadingComplete -= SquadLoaded;
        SquadChatHelper.OnNewChatMessageEvent -= Hear;
        SquadChatHelper.OnHistoryLoadedEvent -= ShowHistory;
        SquadChatHelper.OnMessageTranslatedEvent -= Translated;
        SquadChatHelper.OnMessageRefusedEvent -= Lines.OnMessageRefusedEventHandler;
        SquadChatHelper.OnSmartfoxDisconnectEvent -= Disconnected;
        Askings.Stop();
    }

    void SquadLoaded()
    {
        isSquadLoaded = true;
        Panel?.Refresh();
        SquadChatHelper.ReinitChatHistory();
        if (SquadChatHelper.IsInSquadAndSquadChatIsAvailable)
            ShowHistory();
        else
            Disconnected();
    }

    void ShowHistory()
    {
        if (!isSquadLoaded)
            return;
        Lines.ShowHistory();
        SquadChatHelper.DownloadMessagesIfNeeded();
        SquadChatHelper.SaveLastMessageTimestamp();
    }

    void Hear(SyncData.ChatMessage message)
    {
        if (!isSquadLoaded)
            return;
        Lines.OnNewChatMessageEventHandler(message);
        // It is read here, and no news on the Bridge.
        SquadChatHelper.SaveLastMessageTimestamp();
    }

    void Translated(SyncData.ChatMessage message) => Lines.OnMessageTranslatedEventHandler();

    void Disconnected() => Panel?.ShowLoadingMessage();
}
