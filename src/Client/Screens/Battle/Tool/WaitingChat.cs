using ChatMode = Vantorel.UIChatDisplayManager.ChatMode;

namespace Vorrak;

/// <summary>Chooses the chat that keeps a player company while an opponent is looked for: the one of last time, else his squad's, else everybody's.</summary>
sealed class WaitingChat(MainVorrakTool tool)
{
    const string LastOpenedChatModeKey = "last_opened_chat_mode";

    // Null until a battle has offered a chat: those against bots leave the choice as it is.
    static ChatMode? lastOpened;

    UIChatDisplayManager? Display => tool.GetForm<UIFormVorrakBattleStart>()?.ChatsDisplayManager;

    public void Choose(UIChatDisplayManager display)
    {
        var (model, canTalk) = (LibModel.Instance, Feature.CommunicationsAvailable && !tool.Battle.Kind.IsOffline);
        var squad = display.SquadChatIsAvailable = canTalk && model.Squad.IsInSquad && SquadChatHelper.SquadChatIsAvailable;
        var global = display.GlobalChatIsAvailable = canTalk && model.OurCurrentArena >= RulesContext.Client.Config.Constants.global_chat_arena_level
            && GlobalChatHelper.GlobalChatIsAvailable;
        var wantsGlobal = (ChatMode)PlayerPrefsManager.GetInt(LastOpenedChatModeKey, 0) == ChatMode.GlobalChat;
        display.CurrentChatMode = global && (wantsGlobal || !squad) ? ChatMode.GlobalChat : squad ? ChatMode.SquadChat : ChatMode.None;
        if (display.CurrentChatMode != ChatMode.None)
            lastOpened = display.CurrentChatMode;
    }

    /// <summary>Our plate stands, and the wait begins.</summary>
    public void Begin()
    {
        if (Display is { CurrentChatMode: not ChatMode.None } display)
            display.ShowHide(true, showOpenChatButtonGroup: false);
    }

    /// <summary>The opponent is there.</summary>
    public void End() => Display?.ShowHide(false, showOpenChatButtonGroup: false);

    public static void SaveChoice()
    {
        if (lastOpened is not { } mode)
            return;
        PlayerPrefsManager.SetInt(LastOpenedChatModeKey, (int)mode);
        PlayerPrefsManager.Save();
        lastOpened = null;
    }
}
