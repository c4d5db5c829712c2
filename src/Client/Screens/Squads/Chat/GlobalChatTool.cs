/*
 * Shows GlobalChatHelper's lines in a window and keeps them current. The constructor builds the
 * window and shows what the room already has; Initialize then subscribes, so that new lines and
 * loaded history reach the panel through ChatDataHelperForTools.
 */
namespace Vantorel;

/// <summary>Everybody's chat in a window of its own.</summary>
public sealed class GlobalChatTool : ToolBase
{
    /// <summary>Keeps what the player has written and not sent.</summary>
    public const string CURRENT_MSG_KEY = "glob_cur_msg";

    readonly ChatDataHelperForTools lines;

    public GlobalChatTool(MapView? view) : base(view)
    {
        // The panel is passed as a function because the window is described only below; it yields
        // null while no form is there.
        lines = new(this, Room, () => Panel);
        HasWindow<UIGlobalChatContentWidget>((chat, window) =>
        {
            chat.ChatFilter = [ChatMessageMode.GlobalChatMessage];
            chat.ControlStartInputOnEnabled();
            chat.ShowHideBottomText(true);
            lines.Follow(chat);
            if (Room.ReinitChatHistory())
                lines.ShowHistory();
            else
                lines.ShowLoading();
        });
    }

    static GlobalChatHelper Room => GlobalChatHelper.get;

    UIGlobalChatContentWidget? Panel => GetForm<UIFormUniversal>()?.Contents.Get<UIGlobalChatContentWidget>();

    public override void Initialize()
    {
        lines.Listen();
        Subscribe(Room.OnNewChatMessageEvent, lines.OnNewChatMessageEventHandler);
        Subscribe(Room.OnHistoryLoadedEvent, lines.ShowHistory);
    }
}
