/*
 * Hands the letters to the pane as rows, adds a notice when there are none, and passes on the
 * presses of the rows' buttons. The rows raise one static event, which is relayed to
 * InboxMessageButtonClickedEvent, so a screen can listen to this widget without knowing the rows.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants.DialogStrings;

namespace Vorrak;

/// <summary>The player's post, behind the second tab of the papers.</summary>
public sealed class UIInboxContentWidget : UIClaimList
{
    public readonly UIAction<UIInboxItemWidget> InboxMessageButtonClickedEvent = new();
    public UIPane Pane = null!;
    public UIScrollList InboxMessagesScrollList = null!;
    public SceneObject? ScrollLocker;

    protected override UIScrollList List => InboxMessagesScrollList;
    protected override SceneObject? Blocker => ScrollLocker;

    public void UpdateInboxMessagesScrollList(IReadOnlyCollection<SyncData.InboxMessage> messages)
    {
        // An empty collection is handed over too, so the list is brought up to date before the
        // notice appears.
        Pane.ShowRows(InboxMessagesScrollList, messages);
        if (messages.Count == 0)
            Pane.ShowEmpty(NoNewMessagesText);
    }

    public void HideInboxAndShowXboxLiveUnavailableInfo() => Pane.ShowEmpty(XblUserInboxNotAvailable);

    [Given] public void ResetInboxScrollPositions() => InboxMessagesScrollList.JumpTo(0);

    protected override void OnCreated() => PassOn(UIInboxItemWidget.OnOptionalButtonClickedEvent, InboxMessageButtonClickedEvent);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // A letter that was folding away does so no more.
        UnlockScrollTouches();
    }
}
