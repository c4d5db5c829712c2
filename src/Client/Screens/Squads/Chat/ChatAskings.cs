/*
 * Follow connects the rows of a chat panel, Listen the sources of change: the chat helper, the
 * online checks and the view. A press leads to Donate, which queues the card; the reward is shown
 * later, when the view reports the donation. An Asking that is due to go is faded by the panel
 * first, and removed from the messages once that has completed.
 */
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>What the player does with Askings in the squad's chat, and how their rows follow the members' online states.</summary>
sealed class ChatAskings(ToolBase tool, SquadChatPanel chat)
{
    const float InfoPivot = 0.7f;

    readonly SentCardRewards rewards = new();
    readonly HashSet<SyncData.ChatMessage> leaving = []; // each goes once

    static RulesContext Rules => RulesContext.Client;

    public void Follow(UISquadControlContentWidget panel)
    {
        tool.Subscribe(panel.OnDonateChatMessageEvent, Donate);
        tool.Subscribe(panel.DonateInfoEvent, ShowDonationInfo);
        tool.Subscribe(panel.FadeoutCompletedEvent, message =>
        {
            leaving.Remove(message);
            SquadChatHelper.get.SetFadeoutMessageAndRemove(message);
            chat.Lines.UpdateChatScrollList(dontCheckSpinner: false);
        });
    }

    public void Listen()
    {
        tool.Subscribe(SquadChatHelper.get.OnMessageChangedOnOnlineUpdatedEvent, ShowProgress);
        tool.Subscribe(SquadChatHelper.get.OnMarkNeedFadeoutEvent, Fade);
        // A plain C# event, so the tool is given both the adding and the removing; the two must
        // name the same method.
        tool.Subscribe(() => Rules.Onlines.NotifyOnlineChecked += PointToAskings, () => Rules.Onlines.NotifyOnlineChecked -= PointToAskings);
        if (tool.View is { } view)
            tool.Subscribe(view.UnitDonateCallback, ShowReward);
    }

    /// <summary>The player sends a card. Its row's "DonateButton" was pressed.</summary>
    void Donate(UIChatMessageWidget row)
    {
        // The card is taken from the asker's present online state and not from the message, so an
        // asker without such a state or request ends here.
        if (row.ChatMessage is not { sender_name: { } asker } || Rules.Onlines.GetOnline(asker)?.GetRequestedCardCode() is not { } card)
        {
            wzLog.Warn(this, $"Online is null. Name: {row.ChatMessage?.sender_name}");
            return;
        }
        // Noted before the card is queued, since ShowReward learns only the card and the amounts,
        // not the row.
        rewards.BeginAt(row.Part<ChatAskingPart>()!.DonateButton.rectTransform);
        // The player's own stock is checked first, so a card that cannot be given is never queued.
        // Result codes that are not listed give null, which shows no message.
        var refusal = !PresetManager.Instance.GetCardItem(card).CanBeDonated ? Words.DonateErrorNotEnoughCards
            : DonateData.EnqueueAction(asker, asker, card).Code switch
            {
                ReserverResultCode.no_limit_left => Words.NoLimitLeft,
                ReserverResultCode.no_user_limit_left => Words.DonateErrorMaxCardsSent,
                ReserverResultCode.no_daily_limit_left => Words.DonateErrorMaxCardsSentToday,
                _ => null,
            };
        if (refusal != null)
            tool.ShowMessage(refusal, MessageDetailsType.Critical);
    }

    // The card has left, and there is one less to send.
    void ShowReward((int Card, int Miles, int Brass) donation)
    {
        // Goes by card code rather than by message, as one card less matters to other Askings for
        // the same card too.
        rewards.Fly(tool.View, donation.Miles, donation.Brass);
        chat.Panel?.RefreshDonateMessageChatWidgetsByCardCode(donation.Card);
    }

    /// <summary>Opens a bubble at the row: how much the player may still send today.</summary>
    void ShowDonationInfo(UIChatMessageWidget row)
    {
        if (Rules.Onlines.GetOnline(Rules.User.userName) is not { } own)
            return;
        var nextDay = Rules.Model.Ours.NextDay;
        tool.ShowUniversalPopup<UIChatDonateInfoContentWidget>(
            info => info.Refresh(new(own.GetDailyDonationDonatedToday(), own.GetDailyDonationTotalLimit(), nextDay)),
            UIUniversalPopupWidget.ArrowPosition.top, row.Part<ChatAskingPart>()!.DonateInfoButton.rectTransform, InfoPivot);
    }

    /// <summary>
    /// The pointer starts locked and judges Askings by their senders' online states, so it is
    /// released when those have been checked.
    /// </summary>
    void PointToAskings() => chat.Panel?.UnlockLostRequestPointerAndStart();

    void ShowProgress(SyncData.ChatMessage asking)
    {
        // Only a false from the panel fills the list again; without a panel the result is null and
        // nothing happens.
        if (chat.Panel?.RefreshDonateMessageChatWidget(asking, refreshOnlyTheSameCardCodeDonateRequest: true) == false)
            chat.Lines.UpdateChatScrollList(dontCheckSpinner: false);
    }

    void Fade(SyncData.ChatMessage asking)
    {
        // Add returns false for an Asking that is already fading, so a repeated mark does not
        // start a second fade.
        if (leaving.Add(asking))
            chat.Panel?.FadeoutChatMessage(asking);
    }
}
