/*
 * Packs a gift as encrypted JSON for the phone's plug-in, and turns the games service's quests
 * into inbox messages. Send goes through SocialAPI_Android.AskPhone, so no gift is built while the
 * player is signed out. TakeQuests keeps the list it reads, picks the open, accepted and completed
 * quests, and has Letter date each against the last message time stored in the player's
 * preferences.
 */
using System.Globalization;

namespace Vantorel;

/// <summary>Sends gifts through the games service, and lays its quests into the player's post.</summary>
sealed class PhoneGifts(SocialAPI_Android owner)
{
    const string LastSeen = GlobalConstants.INBOX_LAST_MSG_TIMESTAMP_KEY;

    List<GamesQuest> quests = [];

    /// <summary>
    /// GamesQuest.state is cast straight to this, so the numbers must match those in the quests'
    /// JSON.
    /// </summary>
    enum QuestState { Upcoming = 0, Open = 1, Accepted = 2, Completed = 3, Expired = 4, Failed = 5 }

    public void Send(string type, string description)
    {
        CrashReportHelper.LeaveBreadcrumb("sendGPSGift");
        owner.AskPhone(phone =>
        {
            // The name, not the identifier: that one would hand the account over.
            var gift = Json.Write(new JsonMap
            {
                ["uid"] = UserInfo.Instance.userName,
                ["type"] = type,
                ["sent_at"] = DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture),
            });
            // When the cipher gives null, no gift is sent. Base64 turns the bytes into text for
            // the plug-in.
            if (SharedServices.Cipher.Encrypt(gift) is { } bytes)
                phone.sendGift(Convert.ToBase64String(bytes), description);
        });
    }

    public void TakeQuests(string json)
    {
        wzLog.Debug(owner, $"Got all quests: {json}");
        // Unreadable JSON is logged and the former list stays, so its quests go through the loop
        // below again.
        quests = Json.TryRead<List<GamesQuest>>(json, static e =>
            wzLog.Error("SocialAPI_Impl_Android -> allQuestsLoaded", $"Error during GPG quests deserialization. e.Message = {e.Message}")) ?? quests;
        // A stored time that can't be parsed leaves lastSeen at 0.
        _ = long.TryParse(PlayerPrefsManager.GetString(LastSeen), CultureInfo.InvariantCulture, out var lastSeen);
        foreach (var quest in quests)
            if ((QuestState)quest.state is QuestState.Open or QuestState.Accepted or QuestState.Completed)
                LibModel.Instance.Inbox.AddInboxMessage(Letter(quest, lastSeen, DateTimeOffset.UtcNow.ToUnixTimeSeconds()), insert: false, raiseEvent: true);
    }

    /// <summary>A quest that still runs is news, however long ago it began.</summary>
    internal static JsonMap Letter(GamesQuest quest, long lastSeen, long now)
    {
        var (start, end) = (Seconds(quest.startTimestamp), Seconds(quest.expirationTimestamp));
        // With start 100, lastSeen 500, now 600 and end 1000, apply_at becomes 501, just after the
        // last message seen. With end 600 no second is left, and it stays 100.
        return new()
        {
            ["created_at"] = quest.startTimestamp,
            ["apply_at"] = end - now >= 1 && start <= lastSeen ? lastSeen + 1 : start,
            ["priority"] = -1,
            ["dont_remove"] = true,
            ["object_id"] = 1,
            ["object_code"] = GlobalConstants.CommandCenterCode,
            ["inbox_params"] = new JsonMap
            {
                ["type"] = 1,
                ["show_button"] = true,
                ["button_color"] = 1,
                ["button_text"] = (QuestState)quest.state == QuestState.Accepted ? "fi_quest_show" : "fi_quest_accept",
                ["image_id"] = "icon_ruby",
                ["text"] = L10N.Format(GlobalConstants.FormInboxConstants.TimeLeftForQuest, [$"#@{end}##"]),
                ["title"] = quest.name,
                ["empty_timer_strings"] = true,
                ["questId"] = quest.questId,
                ["google_quest"] = true,
            },
            ["cmd"] = "invoke_tool_method_no_prms",
            ["method"] = "showAndroidQuests",
        };
    }

    /// <summary>
    /// A time without an offset is read as UTC. Null or unreadable text gives 0, so a quest with
    /// such an end counts as over.
    /// </summary>
    static long Seconds(string? time) =>
        DateTimeOffset.TryParse(time, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var at) ? at.ToUnixTimeSeconds() : 0;

    /// <summary>A quest as the games service tells it.</summary>
    public sealed class GamesQuest
    {
        public string? questId, name, startTimestamp, expirationTimestamp;
        public int state;
    }
}
