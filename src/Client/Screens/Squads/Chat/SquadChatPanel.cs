using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Keeps the squad's chat current on whichever screen shows it. Its lines wait until the squad's members are known.</summary>
sealed class SquadChatPanel
{
    readonly ToolBase tool;
    bool isSquadLoaded;

    public SquadChatPanel(ToolBase tool)
    {
        this.tool = tool;
        Lines = new(tool, Room, () => Panel);
        Askings = new(tool, this);
    }

    static SquadChatHelper Room => SquadChatHelper.get;

    public ChatDataHelperForTools Lines { get; }

    public ChatAskings Askings { get; }

    /// <summary>Null until the window is there.</summary>
    public UISquadControlContentWidget? Panel => tool.GetForm<UIFormUniversal>()?.Contents.Get<UISquadControlContentWidget>(createIfNotFound: false);

    public void Open(UISquadControlContentWidget panel)
    {
        panel.ControlStartInputOnEnabled();
        ShowPrompt(panel);
        Lines.Follow(panel);
        tool.Subscribe(panel.Filters.ChangedEvent, () => panel.InternalRefreshMessages(clear: true));
        Askings.Follow(panel);
        panel.ShowLoadingMessage();
        SquadDataLoaderHelper.get.GetSquadInfo(LibModel.Instance.Squad.squadId, force: false, our: false);
    }

    public void Listen()
    {
        Lines.Listen();
        Askings.Listen();
        tool.Subscribe(SquadDataLoaderHelper.get.OurSquadDataLoadingComplete, SquadLoaded);
        tool.Subscribe(Room.OnNewChatMessageEvent, Hear);
        tool.Subscribe(Room.OnHistoryLoadedEvent, ShowHistory);
    }

    void SquadLoaded()
    {
        isSquadLoaded = true;
        if (Panel is { } panel)
        {
            panel.Refresh();
            ShowPrompt(panel);
        }
        Room.ReinitChatHistory();
        if (SquadChatHelper.IsInSquadAndSquadChatIsAvailable)
            ShowHistory();
        else
            Lines.ShowLoading();
    }

    // Nobody should wait for an answer that never comes.
    static void ShowPrompt(UISquadControlContentWidget panel)
    {
        var others = LibModel.Instance.Squad.OurSquadInfo?.members?.Where(static member => member.name != RulesContext.Client.User.userName).ToList();
        var isAmongBots = others is { Count: > 0 } && others.TrueForAll(static member => member.IsBot);
        panel.Input.Prompt = isAmongBots ? Words.TalkingToBots : Words.ClickToTypeMessage;
    }

    void ShowHistory()
    {
        if (!isSquadLoaded)
            return;
        Lines.ShowHistory();
        // Until all online records are told, nobody knows whose Askings are still open.
        if (!Room.DownloadMessagesIfNeeded() && !RulesContext.Client.Onlines.Dirty)
            Panel?.UnlockLostRequestPointerAndStart();
        Room.SaveLastMessageTimestamp();
    }

    void Hear(SyncData.ChatMessage message)
    {
        if (!isSquadLoaded)
            return;
        Lines.OnNewChatMessageEventHandler(message);
        // It is read here, and no news on the Bridge.
        Room.SaveLastMessageTimestamp();
    }
}
