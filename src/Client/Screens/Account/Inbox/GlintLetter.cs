namespace Vantorel;

/// <summary>Keeps the letter up to date that brings some Glints each morning: it comes with a coupon, and again when its day has come.</summary>
static class GlintLetter
{
    const string Section = "user", Subscriptions = "subscriptions";

    static Inbox Inbox => LibModel.Instance.Inbox;

    /// <summary>For as long as that screen is there.</summary>
    public static void KeepFor(ToolBase screen)
    {
        screen.Subscribe(static () => LibModel.Instance.ModelChangedCallback += OnChanges, static () => LibModel.Instance.ModelChangedCallback -= OnChanges);
        Renew(raiseEvent: false);
    }

    public static void Renew(bool raiseEvent)
    {
        if (LibModel.Instance.Ours.Subscription is not 0 and var code)
            Inbox.CheckAndAddSubscriptionToInbox(code, raiseEvent);
        else
            Inbox.RemoveSubsriptionFromInbox();
    }

    /// <summary>Takes the day's Glints out of the letter. Returns how many; 0 when it has none today.</summary>
    public static int Take(SyncData.InboxMessage letter)
    {
        if (!new GetQuestRewardAction(RulesContext.Client, int.Parse(letter.questId)).ExecuteAction(showMessage: true))
            return 0;
        return RulesContext.Client.Config.GetConfigItemByCode(letter.code)?.Get("everyday_reward", 0) ?? 0;
    }

    // The rules are still at work when they tell of it.
    static void OnChanges(Changes changes)
    {
        if (changes.Exists(static change => change is { Class: Section, Object: Subscriptions }))
            wzTimer.WaitEndOfFrame(() => Renew(raiseEvent: true));
    }
}
