/*
 * Extends StatUtils with senders for sharing, requests, notifications, the review dialog and the
 * platform's quests. Each names a path and ends in StatUtils.Send, some by way of RateMe or
 * PlatformQuest, which hold what their callers have in common.
 */
using static Vantorel.StatFlag;

namespace Vantorel;

/// <summary>What is counted of social networks, notifications and the question for a review: see <see cref="StatUtils"/>.</summary>
[Given]
public static class SocialSenders
{
    extension(StatUtils stats)
    {
        public void sendFbShareReplay() => stats.Send("social", "fb", "stream", "replays", 1, "", COLLECT, GA);
        public void sendTwitterShareReplay() => stats.Send("social", "twitter", "stream", "replays", 1, "", COLLECT, GA);
        // Without flags the record gets COLLECT from Record, so it waits for the next request to
        // the server.
        public void sendFbShareInGame() => stats.Send("social", "fb", "stream", "ingame");
        public void sendGcShareInGame() => stats.Send("social", "gc", "stream", "ingame");
        public void fbInviteRequest() => stats.Send("social", "fb", "requests", "invite");
        public void fbShareReplayRequest() => stats.Send("social", "fb", "requests", "share_replay");
        public void fbUnknownRequest() => stats.Send("social", "fb", "requests", "unknown");

        // The type is part of the path and so makes a figure of its own; the data only goes along
        // with the record.
        public void pushLocalOfType(string type, string data) => stats.Send("app", "push", "local", type, data: data);
        public void pushLocalUnknown() => stats.Send("app", "push", "local", "unknown");
        public void pushRemoteOfType(string type) => stats.Send("app", "push", "remote", type);
        public void pushRemoteUnknown() => stats.Send("app", "push", "remote", "unknown");

        public void sendRateMeDialogShowError(string error) => stats.RateMe("error", error);
        public void sendRateMeDialogShowSuccess() => stats.RateMe("success");
        public void sendRateMeDialogDontAskAgain() => stats.RateMe("dont_ask_again");
        public void sendRateMeDialogRemindMeLater() => stats.RateMe("remind_me_later");
        public void sendRateMeDialogOpenMarket() => stats.RateMe("open_market");
        public void sendUserAdsOut() => stats.Send("user", "dialogs", "ads", "optout", 1, "", COLLECT, GA);

        // The tasks that the platform's games service sets

        public void gpgs_quest_gui_opened() => stats.PlatformQuest("gui_opened");
        // The quest is joined to the state, so each quest has its own name: "q1" gives
        // "completed:q1".
        public void gpgs_quest_completed(string quest) => stats.PlatformQuest("completed:" + quest);
        public void gpgs_quest_accepted(string quest) => stats.PlatformQuest("accepted:" + quest);
        public void gpgs_quest_milestone_reward_error(string quest) => stats.PlatformQuest("reward_error:" + quest);
        public void gpgs_quest_milestone_reward_successful(string quest) => stats.PlatformQuest("reward_success:" + quest);

        // The value is the command centre's level and not a count of one, so an answer can be set
        // against how far the player was.
        void RateMe(string what, string data = "") =>
            stats.Send("gui", "dialogs", "rate_me", what, LibModel.Instance.GetCommandCenterLevel(), data, COLLECT, GA);

        // GA without COLLECT takes these to the outside statistics, but not into the list for the
        // server.
        void PlatformQuest(string what) => stats.Send("game", "events", "gpgs", what, 1, "", GA);
    }
}
