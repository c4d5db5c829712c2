namespace Vantorel;

/// <summary>The place of the chats that keep a player company while an opponent is looked for. There are none yet, so it stays empty.</summary>
public sealed class UIChatDisplayManager : UIBase
{
    public enum ChatMode { None = 0, SquadChat = 1, GlobalChat = 2 }

    public ChatMode CurrentChatMode { get; set; }

    // Between which the player may switch.
    public bool SquadChatIsAvailable { get; set; }
    public bool GlobalChatIsAvailable { get; set; }

    public void ShowHide(bool active, bool showOpenChatButtonGroup)
    {
        Object.Active = active;
        if (active)
            wzLog.InfoOnce(nameof(UIChatDisplayManager), "There are no chats yet that could be shown.");
    }
}
