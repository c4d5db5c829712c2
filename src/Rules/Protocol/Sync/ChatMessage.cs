using System.Text.Json.Serialization;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>One message of the squad's or everybody's chat, as it travels between the players.</summary>
    public sealed class ChatMessage
    {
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
        [JsonIgnore] public bool ShowTranslation;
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

        public bool MessageCanBeTranslated(RulesContext rules) =>
            !string.IsNullOrEmpty(locale) && rules.Config.CurrentLocale is { Length: > 0 } ours && ours != locale;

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
