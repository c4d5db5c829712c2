namespace Vantorel;

public partial class SyncData
{
    /// <summary>One batch of commands for the game server. Every field is written, set or not.</summary>
    public sealed class SystemRequest
    {
        public string? target_server;
        public bool immediate_request;
        public string replay_checker_forced_ident = "";
        public bool replay_check_mode_saved_battles;

        /// <summary>1 asks for the player's whole world.</summary>
        public int need_world;

        public string? user_id;
        public string? name;
        public string? game_version;
        public int ai_version;
        public int min_ai_version;
        public double build_timestamp;
        public string? device_id;
        public string? locale;
        public int request_num;
        public int lifetime_request_num;
        public bool streaming_defence_playing;
        public bool streaming_defence_playing_sw;
        public bool first_streaming_defence_sw_request;
        public string? streaming_defence_playing_sw_defender_uid;
        public int streaming_defence_world_id;
        public bool full_squad_info;
        public XBox? xbox;

        /// <summary>The commands in the order in which they ran.</summary>
        public List<JsonMap>? actions;

        public List<Stat>? stats;
        public string? session_id;
        public string? session_token;
        public string? uid_token;

        /// <summary>The batch carries commands that were saved in an earlier run.</summary>
        public bool saved_commands;

        /// <summary>The last batch before a pause or the end.</summary>
        public bool last_command;

        public string? last_opponent_uid;
        public bool last_opponent_is_bot;
        public bool pve;
        public Platforms platform;
        public int build;
        public Dictionary<string, string>? system_info;
        public string? android_adv_id;
        public int online_version;
        public bool demo_mode;
        public bool replay_check_mode;
        public bool beta_mode;
    }
}
