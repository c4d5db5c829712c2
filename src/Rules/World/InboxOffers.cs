/*
 * Builds inbox messages from values in the player's own world and from the configuration, with no
 * state of its own beyond the inbox it extends. An offer or subscription is renewed by taking out
 * the message with its quest id, deciding whether it still applies, and adding a fresh one through
 * AddToInbox. AddToInbox sorts but stays silent, so the renewing methods raise the inbox event
 * afterwards. World values are read past the dry layer, and an absent value reads as 0.
 */
namespace Vantorel;

/// <summary>The messages that the game writes into the inbox by itself: the daily part of a subscription, and offers of the premium currency.</summary>
[Given]
public static class InboxOffers
{
    public const int VIDEO_REWARD_QUEST_ID = 3101;
    /// <summary>
    /// Serves as quest number, as message code and, written as text ("3201"), as the questId by
    /// which the old message is found again.
    /// </summary>
    public const int BONUS_ROZURAV_QUEST_ID = 3201;
    public const int SPECIAL_ROZURAV_QUEST_ID = 3301;

    extension(Inbox inbox)
    {
        LibModel Model => inbox.Rules.Model;

        // Offers of the premium currency, with their quests and times in server seconds.
        public bool VideoQuestIsStarted() => inbox.Model.IsQuestActive(VIDEO_REWARD_QUEST_ID);
        public bool BonusRedminQuestIsStarted() => inbox.Model.IsQuestActive(BONUS_ROZURAV_QUEST_ID);
        // In server seconds. An absent value reads as 0, which lies before the present time, so
        // the offer counts as over.
        public int BonusRedminAvailableTill() => inbox.Model.GetFromOurWorldNoDry("user", "other", "bonus_redmin_end_at");
        public int BonusRedminValue() => inbox.Model.GetFromOurWorldNoDry("user", "bonus_redmin", "bonus_value");
        public int BonusRedminValueByCode(int code) => inbox.Model.GetFromOurWorldNoDry("user", "bonus_redmin", $"{code}");
        public bool SpecialRedminQuestIsStarted() => inbox.Model.IsQuestActive(SPECIAL_ROZURAV_QUEST_ID);
        public int SpecialRedminAvailableTill() => inbox.Model.GetFromOurWorldNoDry("user", "special_redmin", "special_redmin_end_at");
        public int SpecialRedminAvailableAt() => inbox.Model.GetFromOurWorldNoDry("user", "special_redmin", "special_redmin_at");

        // Needs the running quest and a non-zero entry under the code; 0 and absence both mean no.
        // The end time plays no part here.
        public bool IsSpecialRedminAvailableByCode(int code) =>
            inbox.SpecialRedminQuestIsStarted() && inbox.Model.GetFromOurWorldNoDry("user", "special_redmin", $"{code}") != 0;

        public int GetLastRedminAt() => inbox.Model.GetFromOurWorldNoDry("user", "stats", "last_rozurav_at");
        public int GetFirstRunAt() => inbox.Model.GetFromOurWorldNoDry("user", "stats", "first_run_at");

        // The end second itself still counts as on, and a running sale suppresses the offer. The
        // message is stamped with the present time, so each renewal makes it new again.
        public bool CheckAndAddBonusRedminMessageToInbox() => inbox.RenewOffer(
            BONUS_ROZURAV_QUEST_ID,
            inbox.BonusRedminQuestIsStarted() && inbox.BonusRedminAvailableTill() >= inbox.Rules.ServerTimeSec && !inbox.SaleIsOn(),
            GlobalConstants.FormInboxConstants.InboxRedminBonusTitle,
            GlobalConstants.FormInboxConstants.InboxRedminBonusText,
            [$"{inbox.BonusRedminValue()}", $"{inbox.BonusRedminAvailableTill()}"],
            inbox.Rules.ServerTime());

        public bool CheckAndAddSpecialRedminMessageToInbox() => inbox.RenewOffer(
            SPECIAL_ROZURAV_QUEST_ID,
            inbox.SpecialRedminQuestIsStarted() && inbox.SpecialRedminAvailableTill() >= inbox.Rules.ServerTimeSec,
            GlobalConstants.FormInboxConstants.InboxRedminSpecialTitle,
            GlobalConstants.FormInboxConstants.InboxRedminSpecialText,
            [$"{inbox.SpecialRedminAvailableTill()}"],
            // Written anew at each start, it is news only once.
            inbox.SpecialRedminAvailableAt() * 1000L);

        // Raises no event and does nothing when the message isn't there.
        public void RemoveBonusRedminFromInbox() => inbox.Take($"{BONUS_ROZURAV_QUEST_ID}");

        public void RemoveSpecialRedminFromInbox() => inbox.Take($"{SPECIAL_ROZURAV_QUEST_ID}");

        /// <summary>Writes the message of a subscription anew. Returns false when there is nothing to tell of it.</summary>
        /// <param name="code">The subscription's item.</param>
        public bool CheckAndAddSubscriptionToInbox(int code, bool raiseEvent)
        {
            // An unknown code or an item that is no subscription leaves the inbox untouched.
            if (inbox.Rules.Config.GetConfigItemByCode(code) is not { } item || !item.Get("is_subscription", false))
                return false;
            var quest = item.Get("subscription_quest_id", 0);
            // Taken out before the decision, so a false result below also means that the outdated
            // message is gone. The old one is kept at hand for its time stamp.
            var old = inbox.Take($"{quest}");
            var reward = new GetQuestRewardAction(inbox.Rules, quest);
            var canBeClaimed = reward.TryOut() == "";
            // A quest that is active but can't be claimed yet still gets a message, only without a
            // button.
            if (!canBeClaimed && !reward.IsActive)
                return false;

            var days = item.Get("subscription_days", 0);
            // Clamped so that a counter beyond the term never shows negative days: of 30 days with
            // 12 claimed 18 are left, with 31 claimed 0.
            var daysLeft = Math.Clamp(days - inbox.Model.GetFromOurWorldNoDry("user", "subscriptions", "total_active_claimed"), 0, days);
            // Both totals come from the subscription that the world marks as active, not from the
            // code passed in.
            var got = string.Format(GlobalConstants.DialogStrings.RedminsGotCurrentTotal, inbox.ActiveSubscriptionRedminClaimed(),
                inbox.ActiveSubscriptionRedminTotal());
            inbox.AddToInbox(new SyncData.InboxMessage
            {
                code = code,
                subscription = true,
                questId = $"{quest}",
                title = GlobalConstants.FormInboxConstants.InboxSubsciptionTitle,
                text = $"{GlobalConstants.FormInboxConstants.InboxSubsciptionText}\n{got}",
                text_params = [$"{item.Get("everyday_reward", 0)}", $"{daysLeft}"],
                show_button = canBeClaimed,
                button_text = GlobalConstants.DialogStrings.Claim,
                image_id = "ui_bbl_ruby",
                // A message that only tells how long to wait is not news.
                applied_at = canBeClaimed ? inbox.Rules.ServerTime() : old?.applied_at ?? inbox.GetLastInboxTimeStamp(),
            }, "OpenEarnRedmin");
            // A caller that passes false has to raise the event itself once its own work is done.
            if (raiseEvent)
                inbox.OnInboxMessageAdded();
            return true;
        }

        /// <summary>Writes the first subscription anew that still has something to tell.</summary>
        public void RefreshSubscriptionsInInbox()
        {
            // The loop needs a copy, because renewing a message removes from and adds to the same
            // list, which would break a running enumeration.
            foreach (var message in inbox.InboxActions.Where(m => m.subscription).ToArray())
            {
                // A message with nothing to tell may already have been taken out by this call; the
                // search goes on with the next.
                if (!inbox.CheckAndAddSubscriptionToInbox(message.code, raiseEvent: false))
                    continue;
                inbox.OnInboxMessageAdded();
                // Later subscription messages stay as they are.
                return;
            }
        }

        public void RemoveSubsriptionFromInbox() => inbox.InboxActions.RemoveAll(m => m.subscription);

        /// <summary>What the active subscription has paid out already. Today's part counts once it is taken.</summary>
        public int ActiveSubscriptionRedminClaimed()
        {
            if (inbox.ActiveSubscription() is not { } item)
                return 0;
            var reward = new GetQuestRewardAction(inbox.Rules, item.Get("subscription_quest_id", 0));
            var canBeClaimed = reward.TryOut() == "";
            var claimed = inbox.Model.GetFromOurWorldNoDry("user", "subscriptions", "total_active_claimed");
            // The counter is one ahead while a part waits to be claimed. With 50 a day and a
            // counter of 3, that gives 100 before claiming and 150 after.
            return item.Get("everyday_reward", 0) * (claimed - (canBeClaimed ? 1 : 0));
        }

        public int ActiveSubscriptionRedminTotal() => inbox.ActiveSubscription()?.Get("subscription_amount", 0) ?? 0;

        /// <summary>Adds a message of the game's own, whose button calls a method of the lobby's screen.</summary>
        public void AddToInbox(SyncData.InboxMessage message, string method)
        {
            // The questId has to travel along in inbox_params, since later renewals and removals
            // look the message up by it. The event is held back because the list isn't sorted yet.
            inbox.AddInboxMessage(new()
            {
                ["code"] = message.code,
                ["object_id"] = 1,
                ["object_code"] = GlobalConstants.CommandCenterCode,
                ["cmd"] = "invoke_tool_method_no_prms",
                ["method"] = method,
                ["dont_remove"] = true,
                ["subscription"] = message.subscription,
                ["apply_at"] = message.applied_at,
                ["priority"] = (int)SyncData.InboxMessage.Priority.High,
                ["inbox_params"] = new JsonMap
                {
                    ["show_button"] = message.show_button,
                    ["image_id"] = message.image_id,
                    ["button_text"] = message.button_text,
                    ["title"] = message.title,
                    ["text"] = message.text,
                    ["text_params"] = message.text_params,
                    ["questId"] = message.questId,
                },
            }, insert: true, raiseEvent: false);
            inbox.SortInboxActions();
        }

        // The world stores the item's code here; 0 or absence means that no subscription is
        // active.
        JsonMap? ActiveSubscription() => inbox.Model.GetFromOurWorldNoDry("user", "subscriptions", "active") is not 0 and var code
            ? inbox.Rules.Config.GetConfigItemByCode(code)
            : null;

        // One reason to buy at a time.
        bool SaleIsOn() => !string.IsNullOrEmpty(inbox.Rules.Application.LastResponse is { } answer
            ? answer.GetSaleType(inbox.Rules)
            : SyncData.GetSaleTypeFromModel(inbox.Rules));

        bool RenewOffer(int quest, bool isOn, string title, string text, List<string> parameters, long appliedAt)
        {
            // Comes first whether the offer is on or off: it prevents a duplicate when on and
            // clears the expired message when off.
            inbox.Take($"{quest}");
            if (isOn)
                inbox.AddToInbox(new SyncData.InboxMessage
                {
                    code = quest,
                    questId = $"{quest}",
                    title = title,
                    text = text,
                    text_params = parameters,
                    show_button = true,
                    button_text = GlobalConstants.DialogStrings.GoTo,
                    image_id = "r:Inbox/Icons/inbox_bonus_icon",
                    applied_at = appliedAt,
                }, "BuySpiceHandler");
            // Raised for an offer that is off too, since its message may just have vanished.
            inbox.OnInboxMessageAdded();
            return isOn;
        }

        // Removes the first message with this quest id and hands it back, or null when there is
        // none. Callers raise the event if one is needed.
        SyncData.InboxMessage? Take(string questId)
        {
            var message = inbox.InboxActions.Find(m => m.questId == questId);
            if (message != null)
                inbox.InboxActions.Remove(message);
            return message;
        }
    }
}
