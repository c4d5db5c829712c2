namespace Vorrak;

/// <summary>In the squad's chat: Askings of others to which the player can still send. Whoever shows the chat unlocks it.</summary>
public sealed class UILostRequestsPointer : LostRequests
{
    public UILostRequestsPointer() => Locked = true;

    protected override bool IsRequest(IScrollItemData item) =>
        item is ChatRow { Message: { type: ChatMessageMode.DonateMessage } message }
        && message.sender_name != RulesContext.Client.User.userName && message.CanDonate(RulesContext.Client) && HasCardFor(message);

    // A row that is longer than the list is never seen whole. Where nothing is seen, everything lies below.
    protected override (int First, int Last)? FindSeen() => FindSeen(whole: true) ?? FindSeen(whole: false) ?? (-1, -1);

    // Without one there is nothing to press where the button leads.
    static bool HasCardFor(SyncData.ChatMessage message) =>
        RulesContext.Client.Onlines.GetOnline(message.sender_name)?.GetRequestedCardCode() is > 0 and var card
        && PresetManager.Instance.GetCardItem(card).CanBeDonated;
}
