namespace Vantorel;

public partial class SyncData
{
    /// <summary>The part of an answer that concerns the session itself: who we are, errors, versions of the configuration.</summary>
    public sealed class SystemResponse
    {
        public string? name;
        public string? visit_username;
        public int visit_userlevel;
        public Badge? visit_squad_badge;
        public string? visit_squad_name;
        public int visit_squad_lvl;
        public string? display_name;
        public string? visit_display_name;
        public string? xbox_id;
        public string? visit_xbox_id;

        /// <summary>The server's clock in milliseconds when it answered.</summary>
        public long download_time;

        /// <summary>The number of the request that this answers.</summary>
        public int request_num;

        public Errors[]? errors;
        public Configs? configs;
        public string? opponent_uid;
        public int opponent_world_id;
        public double opponent_world_created_at;
        public bool squadwar_opponent;
        public bool has_replay;
        public int replay_length;
        public int revenge_id;
        public int revenge_day;
        public bool demo_battle;
        public string? session_id;
        public int squad_id;
        public PopupParameters[]? popups;
        public bool global_chat_banned;

        /// <summary>Seconds until the player may write to everybody again.</summary>
        public int global_chat_rest;

        public string? social_name;
        public string? profile_pic_url;
        public string? name_suggestion;
        public bool can_change_name;

        public sealed class Errors
        {
            public string? code;
            public bool non_critical;

            /// <summary>The error only informs; the game goes on.</summary>
            public bool notify_only;

            public bool ignore;
            public string? message_code;
            public bool show_message;

            /// <summary>The number of the command that was refused.</summary>
            public int command;
        }

        /// <summary>Where the configuration, the texts and the scripts lie, and in which version.</summary>
        public sealed class Configs
        {
            public ConfigData? main;
            public Dictionary<string, ConfigData>? locales;

            /// <summary>The parts of the configuration in the order in which they are merged.</summary>
            public OrderedDictionary<string, ConfigData>? config_parts;

            public ConfigData? lua_code;
        }

        public sealed class ConfigData
        {
            /// <summary>The address below the game server's own.</summary>
            public string? url;

            /// <summary>The whole address; may be empty.</summary>
            public string? full_url;

            /// <summary>The digest of the file as it is served.</summary>
            public string? md5;

            public string URL(string serverUrl) => string.IsNullOrEmpty(full_url) ? serverUrl + url : full_url;
        }
    }
}
