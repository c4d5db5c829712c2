using System.Globalization;
using System.Numerics;
using System.Reflection;
using Vorrak;

namespace Vantorel;

/// <summary>
/// The numbers and texts that the configuration's section "constants" can tune, each under its field's name.
/// The values here hold where the configuration gives none; lists have none of their own.
/// </summary>
public sealed class ConfigConstants
{
    public int heroes_in_deck;
    /// <summary>The address of the speech service, with the request's signature and the format behind it.</summary>
    public string tts_route = "";
    /// <summary>Signs requests to the speech service. It comes with the server's secrets.</summary>
    public string tts_secret = "";
    public int aggressive_bot_fame = 100;
    public int tutorial_dialogs_delay = 2;
    public int final_rescan_before_leave_time = 120;
    public int max_rescans = 8;
    public int rescan_interval = 15;
    public int rescan_interval_new = 5;
    public int rescan_interval_visual = 15;
    public List<string>? badge_icon_colors;
    public int rare_epic_donate_value = 10;
    public int donate_request_interval = 420;
    public int squad_cost = 1000;
    public int help_experience = 4;
    public int tournament_player_level = 9;
    public int tournament_common_level = 9;
    public int tournament_rare_level = 7;
    public int tournament_epic_level = 4;
    public int tournament_legendary_level = 1;
    public int squad_message_from_commander_max_length = 60;
    public int squad_war_max_attacks_count = 2;
    public int check_subscriptions;
    public int buffs_round;
    public int gold_ore_storage_cc_level = 7;
    public int smooth_units_distribution = 1;
    public int squad_max_members = 50;
    public int chat_max_messages = 500;
    public int global_chat_max_messages = 500;
    public int chat_message_max_chars = 140;
    public int squad_name_max_chars = 20;
    public int squad_name_min_chars = 3;
    public int squad_description_max_chars = 100;
    public int share_replay_message_max_chars = 60;
    public List<string>? squad_badge_back_colors;
    public List<string>? squad_badge_backs;
    public List<string>? squad_badge_images;
    public int badge_scroll_scale = 40;
    [Given] public int badge_progress_scale = 40;
    public int badge_inbox_scale = 100;
    public List<string>? supported_languages;
    public List<string>? supported_languages_wsa;
    public string badge_default_back_name = "";
    public int badge_default_icon_color = 256256256;
    public int badge_default_back_color = 256256256;
    public string badge_default_icon_name = "image_7";
    public string pirate_bage_icon_name = "image_13";
    public int min_disk_space = 5;
    public int push_disable_sound_at_night = 1;
    public int push_disable_vibration_at_night = 1;
    public int push_night_local_start;
    public int push_night_local_end = 8;
    public string custom_support_url = "";
    public int show_lost_donate_requests_buttons;
    public int show_chat_scroll_up_down_buttons;
    public int support_message_max_chars;
    public int sort_inbox_messages_by_priority;
    public int preset_four_user_level_value;
    public int preset_five_user_level_value;
    public int resources_minerals_limit;
    [Given] public string go_server_url = "";
    public int min_fps = 15;
    public int max_fps = 60;
    public int unit_max_scale = 30;
    public int friendly_battle_interval_protuh_sec = 600;
    /// <summary>The address of the feedback form, with places for "arena", the platform and the language.</summary>
    public string feedback_url = "";
    public int global_chat_arena_level = 2;
    [Given] public int chat_scroll_up_down_lerp_speed = 7;
    public int min_distance_to_begin_hero_control = 9;
    public int players_donate_info_available;
    public int lag_compensation_interval = 1200;

    /// <summary>The level at which cards of a rarity play in tournaments.</summary>
    public int GetTournamentLevel(RarityType rarity) => rarity switch
    {
        RarityType.Common => tournament_common_level,
        RarityType.Rare => tournament_rare_level,
        RarityType.Epic => tournament_epic_level,
        RarityType.Legendary => tournament_legendary_level,
        _ => 1,
    };

    /// <summary>The constants of a configuration, with the defaults where it has none.</summary>
    internal static ConfigConstants From(Config config, ConfigConstants defaults)
    {
        var constants = new ConfigConstants();
        foreach (var field in typeof(ConfigConstants).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            var value = GetConstantValue(config.Value<JsonMap>("constants", field.Name));
            if (field.FieldType == typeof(List<string>))
                field.SetValue(constants, Json.Texts(value));
            else if (value?.GetType() == field.FieldType)
                field.SetValue(constants, value);
            // What is given as a text and is none must not pass for the default.
            else if (value != null && field.FieldType == typeof(string))
                field.SetValue(constants, "");
            else
            {
                if (value != null)
                    wzLog.Warn(nameof(ConfigConstants), $"{field.Name} cannot be {value}; it keeps its default.");
                field.SetValue(constants, field.GetValue(defaults));
            }
        }
        return constants;
    }

    /// <summary>The value in a constant's record: its key is the record's "type_prefix" and "value".</summary>
    public static object? GetConstantValue(JsonMap? record) =>
        record?.GetValueOrDefault(record.Get("type_prefix", "") + "value");

    /// <summary>A vector written as 1/2/3. Parts from the first unreadable one on are 0.</summary>
    public static Vector3 ConvertStringToVector(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            wzLog.Error(nameof(ConfigConstants), "[ConvertStringToVector] string is NULL");
            return Vector3.Zero;
        }
        var vector = Vector3.Zero;
        var parts = text.Split('/');
        for (var i = 0; i < 3 && parts.Length == 3; i++)
        {
            if (!float.TryParse(parts[i], CultureInfo.InvariantCulture, out var part))
                break;
            vector[i] = part;
        }
        return vector;
    }
}
