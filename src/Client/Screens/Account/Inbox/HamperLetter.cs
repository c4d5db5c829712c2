namespace Vantorel;

/// <summary>Keeps the letter up to date that tells of the Welcome Hamper, for as long as that stands in the shop.</summary>
static class HamperLetter
{
    static readonly string Quest = $"{InboxOffers.SPECIAL_ROZURAV_QUEST_ID}";

    public static void Listen()
    {
        LibModel.Instance.ModelChangedCallback += OnChanges;
        LibModel.Instance.Inbox.CheckAndAddSpecialRedminMessageToInbox();
    }

    public static void Stop() => LibModel.Instance.ModelChangedCallback -= OnChanges;

    // The rules are still at work when they tell of it.
    static void OnChanges(Changes changes)
    {
        if (changes.Exists(static change => change.Class == "quests" && change.Object == Quest))
            wzTimer.WaitEndOfFrame(static () => LibModel.Instance.Inbox.CheckAndAddSpecialRedminMessageToInbox());
    }
}
