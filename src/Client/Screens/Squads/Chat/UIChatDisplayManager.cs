using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The last lines of a chat, over the sky in which an opponent is sought. A button opens the whole chat, and where the player has two, others choose
/// between them.
/// </summary>
public sealed class UIChatDisplayManager : UIBase
{
    public readonly UIAction OnChatModeChangedEvent = new();
    public readonly UIAction OpenSquadChatEvent = new();
    public readonly UIAction OpenGlobalChatEvent = new();

    public UIChatDisplay Display = null!;

    /// <summary>Lies behind the lines. Where nobody has said anything there is only the button.</summary>
    public SceneObject Board = null!;

    /// <summary>Only seen while there are two chats.</summary>
    public SceneObject ChatSwitchButtonsLayout = null!;
    public UISelectableItem SquadChatButton = null!, GlobalChatButton = null!;
    public UIBadgeWidget SquadBadgeWidget = null!;
    public SceneObject BadgePlace = null!;

    public UISelectableItem OpenChatButton = null!;

    public enum ChatMode { None = 0, SquadChat = 1, GlobalChat = 2 }

    public ChatMode CurrentChatMode
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SquadChatButton.interactable = value != ChatMode.SquadChat;
            GlobalChatButton.interactable = value != ChatMode.GlobalChat;
            BadgePlace.Active = value == ChatMode.SquadChat;
            SquadBadgeWidget.InitWithSquad(value == ChatMode.SquadChat ? RulesContext.Client.Model.Squad.OurSquadBasicInfo : null);
            OpenChatButton.Text = value == ChatMode.SquadChat ? GlobalConstants.DialogStrings.OpenSquadChat : GlobalConstants.DialogStrings.OpenGlobalChat;
            Display.Clear();
            Board.Active = false;
            InvokeUIAction(OnChatModeChangedEvent);
        }
    }

    public bool SquadChatIsAvailable { get; set => ShowSwitch(field = value, GlobalChatIsAvailable); }

    public bool GlobalChatIsAvailable { get; set => ShowSwitch(SquadChatIsAvailable, field = value); }

    /// <param name="kinds">Only these are shown.</param>
    public void ShowLines(IReadOnlyList<SyncData.ChatMessage> messages, params ChatMessageMode[] kinds)
    {
        Display.ChatFilter = kinds;
        Board.Active = Display.RefreshChatScroll(messages);
    }

    public void ShowHide(bool active, bool showOpenChatButtonGroup)
    {
        Object.Active = active;
        OpenChatButton.SetActive(showOpenChatButtonGroup);
    }

    // Called by the buttons

    public void SwitchChatButtons() => CurrentChatMode = CurrentChatMode switch
    {
        ChatMode.GlobalChat => ChatMode.SquadChat,
        ChatMode.SquadChat => ChatMode.GlobalChat,
        var none => none,
    };

    public void OpenChatEventHandler() => InvokeUIAction(CurrentChatMode == ChatMode.SquadChat ? OpenSquadChatEvent : OpenGlobalChatEvent);

    void ShowSwitch(bool squad, bool global) => ChatSwitchButtonsLayout.Active = squad && global;
}
