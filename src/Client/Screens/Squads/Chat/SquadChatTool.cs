using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The squad's chat alone, for the time in which an opponent is sought: lines, notices and Askings.</summary>
public sealed class SquadChatTool : ToolBase
{
    /// <summary>Keeps what the player has written and not sent.</summary>
    public const string CURRENT_MSG_KEY = "cur_msg";

    readonly SquadChatPanel chat;
    readonly Action? _onClosedCallback;

    /// <param name="onClosedCallback">Called once the player has closed it.</param>
    public SquadChatTool(MapView? view, Action? onClosedCallback) : base(view)
    {
        _onClosedCallback = onClosedCallback;
        chat = new(this);
        var look = new UWData { ShowNeonBorder = true, IsTall = true };
        HasWindow<UISquadControlContentWidget>(look, (panel, window) =>
        {
            window.SetFormTitle(L10N.Format(Squads.ChatOfSquadFormat, [WzText.AsTyped(LibModel.Instance.Squad.OurSquadBasicInfo?.name)]));
            panel.CurrentMode = UISquadControlContentWidget.Mode.OnlySquadChat;
            panel.Filters.SetupForChatInScan();
            panel.ChatFilter = [ChatMessageMode.MessageToRoom, ChatMessageMode.Message, ChatMessageMode.DonateMessage];
            panel.ShowHideBottomText(true);
            chat.Open(panel);
            Subscribe(window.CloseEvent, () =>
            {
                Destroy();
                _onClosedCallback?.Invoke();
            });
        });
    }

    public override void Initialize() => chat.Listen();
}
