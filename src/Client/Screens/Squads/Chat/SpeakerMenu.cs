using Vantorel.Engine;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>What players can do about somebody who talks: hear no more from them, or tell whoever runs the server.</summary>
static class SpeakerMenu
{
    /// <summary>The key of what a player reads once the server has noted a report.</summary>
    const string Noted = "chat_report_noted";

    static RulesContext Rules => RulesContext.Client;

    // Whoever waits for an opponent has no time for them.
    static bool HasPapers => App.get.VorrakBuilder();

    /// <summary>Opens at a line of a chat.</summary>
    public static void Open(ToolBase page, UIChatSenderWidget sender)
    {
        if (sender.Message is not { sender_name: { Length: > 0 } name } line || !IsFor(line))
            return;
        var isAtLeft = sender.MenuMark.MiddleOnScreen().X < Window.Width / 2f;
        page.ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
        {
            menu.ButtonsWidth = MemberMenu.MENU_BUTTON_WIDTH;
            if (HasPapers)
                menu.RegisterMenuItem(GlobalConstants.FormProfileConstants.ProfileText,
                    _ => page.HideUniversalPopup(_ => ReplayScreens.ShowProfile(page, name)));
            AddTo(menu, page, name, WordsOf(line));
        }, isAtLeft ? Arrow.left : Arrow.right, sender.MenuMark);
    }

    /// <summary>Whether there is anything that the player could do about whoever has said that.</summary>
    public static bool IsFor(SyncData.ChatMessage line) => !line.IsItOurs(Rules) && (HasPapers || !SyncData.SquadInfo.IsOfBots(line.sender_name));

    /// <summary>Adds both entries to somebody's menu. Bots neither hear of a report nor say anything that would need one.</summary>
    /// <param name="words">What a report would be about; null for the last thing that they have said.</param>
    public static void AddTo(UIPopupMenuContentWidget menu, ToolBase page, string name, string? words = null)
    {
        if (SyncData.SquadInfo.IsOfBots(name))
            return;
        words ??= Network.Connection.Chat.SquadMessages.Where(line => line.sender_name == name).Select(WordsOf).LastOrDefault(static said => said != "") ?? "";
        Add(Words.MutePlayerDialogTitle, Feature.SaveToPrefMutedPlayersInChat ? Words.MutePlayerDialogMessage : Words.MutePlayerThisSessionDialogMessage,
            "", () => ChatMuteHelper.Mute(name));
        Add(Words.ReportPlayerDialogTitle, Words.ReportPlayerDialogMessage, words == "" ? "" : $"\n\n#Y{WzText.AsTyped(words)}##",
            () => ChatMuteHelper.Report(name, words).Then(TellNoted));

        void Add(string title, string question, string quote, Action yes) => menu.RegisterMenuItem(title, _ => page.HideUniversalPopup(_ =>
            page.AddMessageBoxTool(box =>
                box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, title, L10N.Format(question, [WzText.AsTyped(name)]) + quote), _ => yes())));
    }

    static void TellNoted(string refusal)
    {
        if (refusal == "")
            App.get.ShowMessage(L10N.GetLocalizedL10NInfo(Noted));
    }

    /// <summary>What somebody has written themselves; nothing for a line that is a deck, an Asking or a battle.</summary>
    static string WordsOf(SyncData.ChatMessage line) =>
        line.type is ChatMessageMode.Message or ChatMessageMode.GlobalChatMessage or ChatMessageMode.ShareReplayMessage ? line.message ?? "" : "";
}
