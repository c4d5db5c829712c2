namespace Vantorel;

/// <summary>Keeps the letter up to date that tells of the Welcome Hamper, for as long as that stands in the shop.</summary>
static class HamperLetter
{
    static readonly string Quest = $"{InboxOffers.SPECIAL_ROZURAV_QUEST_ID}";

    /// <inheritdoc cref="GlintLetter.KeepFor"/>
    public static void KeepFor(ToolBase screen)
    {
        screen.Subscribe(static () => LibModel.Instance.ModelChangedCallback += OnChanges, static () => LibModel.Instance.ModelChangedCallback -= OnChanges);
        LibModel.Instance.Inbox.CheckAndAddSpecialRedminMessageToInbox();
    }

    // The rules are still at work when they tell of it.
    static void OnChanges(Changes changes)
    {
        if (changes.Exists(static change => change.Class == "quests" && change.Object == Quest))
            wzTimer.WaitEndOfFrame(static () => LibModel.Instance.Inbox.CheckAndAddSpecialRedminMessageToInbox());
    }
}
