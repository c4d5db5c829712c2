/*
 * Carries what one server answer may contain, side by side: worlds, squads, battles to replay or
 * check, leagues and sales. The fields are only storage, and an answer need not fill them all, so
 * a reader must test the one that it wants. The methods at the end interpret two parts of it:
 * which sale is on, from the flags or else from the player's world, and which phases of a squad
 * war count as running for a given purpose.
 */
namespace Vantorel;

/// <summary>
/// One answer of the game server. The records of the server's protocol are nested in it under the names
/// by which the whole game calls them; each has a file of its own. Their JSON keys are the field names.
/// </summary>
[Given]
public sealed partial class SyncData
{
    /// <summary>
    /// The member's name is itself the value: GetSaleTypeFromModel returns it as text through
    /// nameof, so renaming it changes what callers receive.
    /// </summary>
    public enum SaleTypes
    {
        generic_sale = 0,
    }

    /// <summary>The online state of our squad's members and ours.</summary>
    public JsonMap? online;

    /// <summary>
    /// Plain flags and numbers such as this one can't tell "not set" from false or 0, whereas the
    /// nullable fields stay null.
    /// </summary>
    public bool check_replay_test;
    public SystemResponse? system;
    public Dictionary<string, string>? remote_config;
    public bool visit_squadbase;
    /// <summary>
    /// Starts as true, so an answer that says nothing about it counts as full.
    /// </summary>
    public bool full_replay = true;
    public bool full_squad_info;
    public bool replay_check_need_battle_action;
    public int battle_id;
    public string? battle_uid;
    public bool streaming_defence;
    public bool streaming_defence_sw;
    public SquadInfo[]? squad_search_results;
    public SquadInfo[]? squad_search_results_random;
    public Dictionary<string, SquadInfo>? squads;
    public SquadBasicInfo? squad;

    /// <summary>The player's whole world; it replaces the one that the rules hold.</summary>
    public JsonMap? world;

    public JsonMap? opponent;
    public Dictionary<string, int>? battle_trophies;
    public bool opponent_is_bot;
    public Dictionary<string, int>? resources;
    public bool scan_failure;
    public bool replay_failure;
    public bool squad_create_failure;
    public int shield;
    public JsonMap? visit_world;
    public Dictionary<string, DeployAction[]>? deployed_units;
    public string? battle_log;
    public Dictionary<string, Waypoint>? camera_waypoints;
    public Dictionary<string, int>? damage_done;
    public Attack[]? attacks;
    public Attack[]? attacks_by_us;
    public string? uid_token;
    public string? last_transaction_id;
    public string? replay_ident;
    public int replay_ai_version;
    public int replay_fixed_collect;
    public string? replay_attacker_name;
    public string? replay_defender_name;
    public int replay_attacker_fame;
    public int replay_defender_fame;
    public int replay_attacker_fame_before_battle;
    public int replay_defender_fame_before_battle;
    public int replay_attacker_level;
    public int replay_defender_level;
    public int replay_attacker_cc_level;
    public int replay_minerals;
    public int replay_uranium;
    public int replay_gold_ore;
    public int replay_attacker_minerals;
    public int replay_attacker_uranium;
    public int replay_attacker_gold_ore;
    public string? replay_crystal;
    public Dictionary<string, int>? replay_attack_info;
    public Dictionary<string, int>? replay_attack_info_destroyed;
    public JsonMap? replay_attacker_stats;
    public int replay_day;
    public int replay_id;
    public int replay_stars;
    public int replay_damage_percent;
    public string[]? products_to_consume;
    public string[]? ingame_id_products_to_consume;
    public JsonMap? perf_settings;
    public string? login_password;
    public bool require_save_battle;
    public JsonMap[]? actions_to_execute;
    public string? replay_attacker_squad_name;
    public string? replay_defender_squad_name;
    public Badge? replay_attacker_squad_badge;
    public Badge? replay_defender_squad_badge;
    public int replay_attacker_squad_lvl;
    public int replay_defender_squad_lvl;
    public int replay_attacker_squad_exp;
    public int replay_defender_squad_exp;
    public int asteroid_id;
    public int mission_code;
    public bool short_response;

    /// <summary>A battle that this machine must simulate again and report.</summary>
    public BattleData? battle_check;

    public Replay[]? replays;
    public Replay? replay;
    public JsonMap? profiles;
    public LeagueResponse? leagues;
    public LeagueMemberData[]? league_squads;
    /// <summary>
    /// Null and empty differ here. Once flags are present GetSaleType returns their sale_type, even
    /// if that is null, and only without flags does it ask the player's world.
    /// </summary>
    public Flags? flags;

    /// <summary>The sale that is on; null or empty without one.</summary>
    public string? GetSaleType(RulesContext rules) => flags == null ? GetSaleTypeFromModel(rules) : flags.sale_type;

    /// <summary>
    /// The world holds the time at which the sale ends, in seconds. With 2000 stored the sale is on
    /// at 1999 and over at 2000, when the result is an empty string and not null.
    /// </summary>
    public static string GetSaleTypeFromModel(RulesContext rules) =>
        rules.Model.GetFromOurWorldNoDry("user", "other", "generic_sale") > rules.ServerTimeSec ? nameof(SaleTypes.generic_sale) : "";

    /// <summary>
    /// Leaves out preparing, when the war hasn't begun to be fought.
    /// </summary>
    public static bool WarStateIsActiveOrResults(SquadWarState state) => state is SquadWarState.active or SquadWarState.results;

    /// <summary>
    /// Leaves out results, so it turns false once the fighting is over.
    /// </summary>
    public static bool WarStateIsActiveOrPreparing(SquadWarState state) => state is SquadWarState.preparing or SquadWarState.active;

    /// <summary>
    /// Leaves out only none and searching.
    /// </summary>
    public static bool WarStateIsActiveOrPreparingOrResults(SquadWarState state) =>
        state is SquadWarState.preparing or SquadWarState.active or SquadWarState.results;
}
