/*
 * Fixes the names under which values are kept in the preferences; once a string here changes, a
 * value saved under the old one is no longer found.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    // Under these names the preferences remember things for the next start.
    public const string CHAT_LAST_ROOM_JOINED_KEY = "chat_last_room_joined";
    public const string CHAT_LAST_MSG_TIMESTAMP_KEY = "chat_last_msg";
    public const string CHAT_MUTED_PLAYERS_KEY = "chat_muted_players";
    /// <summary>
    /// Inbox keeps the largest applied_at of its messages here as decimal text, and counts as new
    /// what is later; a missing or unreadable entry reads as 0.
    /// </summary>
    public const string INBOX_LAST_MSG_TIMESTAMP_KEY = "inbox_last_msg";
    public const string MAINTENANCE_STATS_KEY = "maintanatnce_stats";
    public const string MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE = "message_input_box_last_message";
    public const string MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE_SQUAD_WAR = "message_input_box_last_message_squad_war";
    public const string MESSAGE_COMMANDER_TO_SQUAD_LAST_ENTERED_MESSAGE = "commander_to_squad_last_message";
    public const string REPLAY_SHARED_TIMESTAMP_KEY = "replay_shared_time";
    public const string REPLAY_WAS_SHARED = "replay_was_shared";
    public const string WSA_LAST_RECEIPTS_DIC_KEY = "WSALastReceipts";

    public static class PlayerKeys
    {
        public const string LAST_PERFORMANCE_STATUS_KEY = "last_performance_status";
        public const string FPS_COUNTER_KEY = "DebugInfo_FPSInfo";
    }
}
