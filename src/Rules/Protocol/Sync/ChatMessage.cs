using System.Text.Json.Serialization;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>One message of the squad's or everybody's chat, as it travels between the players.</summary>
    public sealed class ChatMessage
    {
        const string LastReadPreference = GlobalConstants.CHAT_LAST_MSG_TIMESTAMP_KEY;

        string? ident;

        /// <summary>The sender's running number; with name and time it tells the message from all others. -1 is never a repeat.</summary>
        public int id;

        [JsonPropertyName("tp")] public ChatMessageMode type;
        [JsonPropertyName("msg")] public string? message;
        [JsonPropertyName("msg_p")] public string[]? message_params;
        [JsonPropertyName("s_u")] public string? sender_uid;
        [JsonPropertyName("s_n")] public string? sender_name;
        [JsonPropertyName("s_d_n")] public string? sender_display_name;
        [JsonPropertyName("s_xb_id")] public string? sender_xbox_id;
        [JsonPropertyName("s_l")] public int sender_level;
        [JsonPropertyName("s_q_r")] public int sender_squad_role;
        [JsonPropertyName("s_q_n")] public string? sender_squad_name;

        /// <summary>The server's time in seconds when it was sent.</summary>
        [JsonPropertyName("ts")] public int timestamp;

        [JsonPropertyName("sf_ts")] public long sf_timestamp;
        public MessageData? msg_data;
        [JsonPropertyName("m_xids")] public string[]? muted_for_xids;
        public CardsPreset? Preset;
        public Replay? ShareReplayData;
        public bool SenderSideIsBlueInReplay;
        public string? yes_no_buttons_label;
        public string? yes_button_text;
        public string? no_button_text;

        /// <summary>The language that it is written in.</summary>
        [JsonPropertyName("loc")] public string? locale;

        public Translation? TranslatedMessage;
        public int damage_percent;
        [JsonPropertyName("s_id")] public int squad_id;
        public bool ignore;
        [JsonPropertyName("isw")] public bool is_squad_war;
        [JsonPropertyName("swid")] public int squad_war_id;

        /// <summary>What tells it from all others; it stays as it was first asked for.</summary>
        public string getIdent() => ident ??= $"{sender_name}{timestamp}{id}";

        public bool IsItOurs(RulesContext rules) => rules.User.CheckOurNameOrUid(sender_name);

        public string? GetDisplayUserName(RulesContext rules) =>
            rules.Model.Squad.OurSquadMemberNamesToDisplayNames.GetValueOrDefault(sender_name ?? "") is { Length: > 0 } known ? known
            : string.IsNullOrEmpty(sender_display_name) ? sender_name
            : sender_display_name;

        /// <summary>The player's language; null before it is known.</summary>
        public static string? GetCurrentLocale(RulesContext rules) => rules.Config.CurrentLocale is { Length: > 0 } ours ? ours : null;

        public bool MessageCanBeTranslated(RulesContext rules) => !string.IsNullOrEmpty(locale) && GetCurrentLocale(rules) is { } ours && ours != locale;

        /// <summary>The text as the player reads it. A text and parameters of another player that don't fit together are shown as they came.</summary>
        public string GetLocalizedMessage(RulesContext rules, Texts texts)
        {
            if (string.IsNullOrEmpty(message))
                return "";
            var text = texts.GetLocalizedOrInputValue(message);
            if (message_params is not { Length: > 0 })
                return text;
            try
            {
                return string.Format(text, ShownParameters(rules));
            }
            catch (FormatException)
            {
                return text;
            }
        }

        /// <summary>Whether the sender still belongs to our squad; everybody does while we know no members.</summary>
        public bool in_squad(RulesContext rules) => rules.Model.Squad.OurSquadInfo is not { } squad || squad.GetSquadMember(sender_name) != null;

        public bool MessageFromApprentice(RulesContext rules) =>
            rules.Model.Squad.OurSquadInfo?.GetSquadMember(sender_name)?.type == (int)SquadMemberRole.apprentice;

        /// <summary>Notes that the player has read the squad's chat up to here.</summary>
        public void SaveLastSquadChatMessageTimestamp(RulesContext rules) => rules.Preferences.SetInt(LastReadPreference, timestamp);

        // A request for cards. How far it has come is not in the message, but in its sender's online state.

        public static ChatMessage CreateChatMessageForUser(RulesContext rules, string userName, bool squadWar, int warId) =>
            new()
            {
                sender_name = userName,
                is_squad_war = squadWar,
                squad_war_id = warId,
                message = "I needs reinforcement units",
                locale = GetCurrentLocale(rules)
            };

        public bool OnlineLoaded(RulesContext rules) => Asker(rules) != null;
        public int limit(RulesContext rules) => Asker(rules)?.GetTotalLimit() ?? 0;
        public int limit_left(RulesContext rules) => Asker(rules)?.GetLimitLeft() ?? 0;
        public int limit_donated(RulesContext rules) => Math.Max(0, limit(rules) - Math.Max(0, limit_left(rules)));
        public int max_user_limit(RulesContext rules) => rules.Onlines.GetOnline(sender_name)?.GetUserUnitsMax() ?? 0;

        /// <summary>How many the player may still give to it.</summary>
        public int user_limit(RulesContext rules) => Asker(rules)?.GetUserUnitsToDonateLeft(rules.User.userName) ?? 0;

        public bool HasEnoughDailyLimit(RulesContext rules) =>
            Asker(rules) is { } asker && rules.Onlines.GetOnline(rules.User.userName)?.HasEnoughDailyLimit(asker.GetRequestedCardCode()) == true;

        public bool CanDonate(RulesContext rules) => user_limit(rules) >= 1 && !RequestFullyDonated(rules) && HasEnoughDailyLimit(rules);
        public bool RequestFullyDonated(RulesContext rules) => limit_left(rules) < 1;
        public bool DonatedAtLeastOne(RulesContext rules) => Asker(rules)?.GetUserUnitsToDonated(rules.User.userName) > 0;

        /// <summary>Nobody has two requests at once, so the sender tells it from others.</summary>
        public bool IsItSameRequest(string? name) => type == ChatMessageMode.DonateMessage && name != null && (sender_name == name || sender_uid == name);

        public bool IsItSameRequest(ChatMessage other) =>
            type == ChatMessageMode.DonateMessage && (other.IsItSameRequest(sender_name) || other.IsItSameRequest(sender_uid));

        OnlineStateManager.OnlineAndVersion? Asker(RulesContext rules) => rules.Onlines.GetOnline(sender_uid);

        // Players who came from elsewhere are known by another name than their account's.
        object?[] ShownParameters(RulesContext rules)
        {
            var names = rules.Model.Squad.OurSquadMemberNamesToDisplayNames;
            return type == ChatMessageMode.MessageToRoom && !string.IsNullOrEmpty(sender_xbox_id)
                ? [.. message_params!.Select(name => names.GetValueOrDefault(name ?? "") ?? name)]
                : [.. message_params!];
        }

        public enum FriendlyBattleState
        {
            CREATED = 0,
            STARTED = 1,
            ENDED = 2,
            CANCELED = 3,
        }

        public struct Translation
        {
            public string? Locale;
            public string? Value;
        }

        /// <summary>A friendly battle that was offered in the chat.</summary>
        public sealed class MessageData
        {
            public FriendlyBattleState msg_state;
            public int battle_id;
            public ChatMessageBattleData data;
            public string? ident;
        }

        public struct ChatMessageBattleData
        {
            public BattleOptions battle_options;
        }
    }

    /// <summary>A deck that a player shows to others.</summary>
    public sealed class CardsPreset
    {
        public float AverageCost;

        /// <summary>Card codes by their places: "c1" to "c8", "t", "la" and "ra".</summary>
        public Dictionary<string, int>? Cards;
    }
}

public enum ChatMessageMode
{
    Message = 0,
    YesNoMessage = 1,
    DonateMessage = 2,
    ShareReplayMessage = 3,
    GlobalChatMessage = 4,
    FriendlyBattleMessage = 5,
    SquadMemberBattleMessage = 6,
    CardsPreset = 7,
    MessageToRoom = 1000,
    None = 1001,
}
