using Vorrak;

namespace Vantorel;

/// <summary>What the player does with Askings in the squad's chat, and how their rows follow the members' online states.</summary>
sealed class ChatAskings(ToolBase tool, SquadChatPanel chat)
{
    public void Follow(UISquadControlContentWidget panel)
    {
        tool.Subscribe(panel.OnDonateChatMessageEvent, Donate);
        tool.Subscribe(panel.DonateInfoEvent, ShowDonationInfo);
        tool.Subscribe(panel.FadeoutCompletedEvent, message =>
        {
            SquadChatHelper.SetFadeoutMessageAndRemove(message);
            chat.Lines.UpdateChatScrollList(dontCheckSpinner: false);
        });
    }

    public void Listen()
    {
        SquadChatHelper.OnMessageChangedOnOnlineUpdatedEvent += ShowProgress;
        SquadChatHelper.OnMarkNeedFadeoutEvent += Fade;
    }

    public void Stop()
    {
        SquadChatHelper.OnMessageChangedOnOnlineUpdatedEvent -= ShowProgress;
        SquadChatHelper.OnMarkNeedFadeoutEvent -= Fade;
    }

    /// <summary>The player sends a card. Its row's "DonateButton" was pressed.</summary>
    static void Donate(UIChatMessageWidget row) => NotYet.Say("Cards can't be sent");

    /// <summary>Opens a bubble at the row: how much the player may still send today.</summary>
    static void ShowDonationInfo(UIChatMessageWidget row) => NotYet.Say("Nobody says how much may be sent today");

    void ShowProgress(SyncData.ChatMessage asking)
    {
        if (chat.Panel?.RefreshDonateMessageChatWidget(asking, refreshOnlyTheSameCardCodeDonateRequest: true) == false)
            chat.Lines.UpdateChatScrollList(dontCheckSpinner: false);
    }

    // Each screen lets the row go once.
    void Fade(SyncData.ChatMessage asking, bool isFull)
    {
        var screen = tool.GetHashCode();
        if (isFull && asking.Fadeout(screen))
            return;
        asking.SetFadeout(screen, isFull);
        if (isFull)
            chat.Panel?.FadeoutChatMessage(asking);
    }
}
