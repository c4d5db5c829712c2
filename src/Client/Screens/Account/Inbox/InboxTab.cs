using Vantorel.Engine;

namespace Vantorel;

/// <summary>The player's letters at work: a button does what the letter is for, and a letter that is done with folds away.</summary>
sealed class InboxTab
{
    readonly ToolBase tool;
    readonly UIFormUniversal window;
    readonly UIInboxContentWidget list;

    /// <summary>While a letter folds away, the others stay as they are.</summary>
    bool isBusy;

    public InboxTab(ToolBase tool, UIFormUniversal window, UIInboxContentWidget list)
    {
        (this.tool, this.window, this.list) = (tool, window, list);
        tool.Subscribe(list.InboxMessageButtonClickedEvent, InboxButtonClickedHandler);
        tool.Subscribe(list, UIInboxItemWidget.OnTimeBecameInThePastEvent, TimeBecameInThePastEvent);
        GlintLetter.Renew(raiseEvent: false);
        RebindFriends();
        UpdateInboxTabCounter();
    }

    static Inbox Inbox => LibModel.Instance.Inbox;

    public static IReadOnlyList<SyncData.InboxMessage> GetInboxMessages() => [.. Inbox.InboxActions];

    /// <summary>The player looks at the letters.</summary>
    public void Open()
    {
        isBusy = false;
        UpdateInboxMessages();
        MainVorrakBuilderTool.ResetInboxCounterAndSave();
        UpdateInboxTabCounter();
    }

    /// <summary>Invitations show who of the player's friends has sent them.</summary>
    public void RebindFriends() => SocialAPI.get.bindFriends(UpdateInboxMessages);

    public void InboxMessageAddedHandler()
    {
        if (window.TabIndex == UserProfileTool.InboxTabIndex)
            MainVorrakBuilderTool.ResetInboxCounterAndSave();
        UpdateInboxMessages();
        UpdateInboxTabCounter();
    }

    /// <summary>A letter that only told how long something lasts is no use any more.</summary>
    void TimeBecameInThePastEvent(UIInboxItemWidget row)
    {
        if (row.Data is { } letter && letter.HasTimeParameterAndInThePast(RulesContext.Client)
            && Inbox.InboxActions.Remove(letter))
            UpdateInboxMessages();
    }

    void UpdateInboxMessages()
    {
        if (!isBusy && list.Alive())
            list.UpdateInboxMessagesScrollList(GetInboxMessages());
    }

    void UpdateInboxTabCounter()
    {
        if (window.Data?.GetTabButtonSetupByIndex(UserProfileTool.InboxTabIndex) is not { } tab)
            return;
        tab.RightTopCounterValue = $"{Inbox.GetNewInboxMessagesCount()}";
        window.SetupTabButton(tab, UserProfileTool.InboxTabIndex);
    }

    void InboxButtonClickedHandler(UIInboxItemWidget row)
    {
        if (isBusy || row.Data is not { } letter)
            return;
        if (letter.subscription)
        {
            TakeGlints(row, letter);
            return;
        }
        if (Inbox.ExecuteInboxMessage(letter, executeAtCmd: false) is not "" and var error)
        {
            tool.ShowMessage(error, MessageDetailsType.Critical);
            return;
        }
        if (letter.sound_id != "")
            WzAudioManager.get.PlaySound2D(letter.sound_id);
        MapView.SendActions(true);
        if (Inbox.InboxActions.Contains(letter))
            UpdateInboxMessages();
        else
            FoldAway(row);
    }

    void TakeGlints(UIInboxItemWidget row, SyncData.InboxMessage letter)
    {
        isBusy = true;
        // Until they fly, the bar shows what the player had.
        using (BarHold.Now())
            row.Glints = GlintLetter.Take(letter);
        isBusy = false;
        if (row.Glints == 0)
            return;
        MapView.SendActions(true);
        GlintLetter.Renew(raiseEvent: false);
        tool.View?.ResourcesTool?.AnimateAchievementReward(row);
        FoldAway(row);
    }

    void FoldAway(UIInboxItemWidget row)
    {
        isBusy = true;
        list.LockScrollTouches();
        row.Hide(() => list.AnimateScrollCollapsing(row, row.Root, () =>
        {
            isBusy = false;
            UpdateInboxMessages();
            list.UnlockScrollTouches();
        }));
    }
}
