namespace Vantorel;

/// <summary>Everybody's chat in a window of its own.</summary>
public sealed class GlobalChatTool : ToolBase
{
    /// <summary>Keeps what the player has written and not sent.</summary>
    public const string CURRENT_MSG_KEY = "glob_cur_msg";

    readonly ChatDataHelperForTools lines;

    public GlobalChatTool(MapView? view) : base(view)
    {
        lines = new(this, () => GetForm<UIFormUniversal>()?.Contents.Get<UIGlobalChatContentWidget>(), static () => GlobalChatHelper.Messages);
        HasWindow<UIGlobalChatContentWidget>((chat, window) =>
        {
            chat.ChatFilter = [ChatMessageMode.GlobalChatMessage];
            chat.ControlStartInputOnEnabled();
            chat.ShowHideBottomText(true);
            lines.Follow(chat, GlobalChatHelper.SendMessageToGlobalChat, GlobalChatHelper.LoadNextMessages);
            if (GlobalChatHelper.ReinitChatHistory())
                lines.ShowHistory();
            else
                chat.ShowLoadingMessage();
        });
    }

    public override void Initialize()
    {
        GlobalChatHelper.OnNewChatMessageEvent += lines.OnNewChatMessageEventHandler;
        GlobalChatHelper.OnHistoryLoadedEvent += lines.ShowHistory;
        GlobalChatHelper.OnMessageTranslatedEvent += Translated;
        GlobalChatHelper.OnMessageRefusedEvent += Refused;
        GlobalChatHelper.OnSmartfoxDisconnectEvent += Disconnected;
    }

    public override void UnsubscribeToEvents()
    {
        GlobalChatHelper.OnNewChatMessageEvent -= lines.OnNewChatMessageEventHandler;
        GlobalChatHelper.OnHistoryLoadedEvent -= lines.ShowHistory;
        GlobalChatHelper.OnMessageTranslatedEvent -= Translated;
        GlobalChatHelper.OnMessageRefusedEvent -= Refused;
        GlobalChatHelper.OnSmartfoxDisconnectEvent -= Disconnected;
    }

    void Translated(SyncData.ChatMessage message) => lines.OnMessageTranslatedEventHandler();

    // A refusal can be the one after which the player has to rest.
    void Refused(SyncData.ChatMessage message, string reason)
    {
        lines.OnMessageRefusedEventHandler(message, reason);
        GetForm<UIFormUniversal>()?.Contents.Get<UIGlobalChatContentWidget>()?.ControlIsBanned();
    }

    void Disconnected() => GetForm<UIFormUniversal>()?.Contents.Get<UIGlobalChatContentWidget>()?.ShowLoadingMessage();
}
