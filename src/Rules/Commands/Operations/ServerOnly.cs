/*
 * Gives the names of server work an entry in the same form as real operations, so that looking one
 * up succeeds and running it returns null, which means no error. Neither the world nor the command
 * is touched.
 */
namespace Vantorel;

/// <summary>Operations whose work the server alone does. Here they succeed without doing anything, so that their commands can run.</summary>
static class ServerOnly
{
    /// <summary>
    /// Must stay above Table: static fields are initialized in the order in which they are written,
    /// and Table reads this one.
    /// </summary>
    static readonly string[] Names =
    [
        "apply_battle_results", "check_map_empty", "load_replays", "command_like", "defence_campaign_battle", "verify_transaction",
        "apply_scan", "squadwar_attack", "apply_visiting", "apply_replay_modifier", "url_processor", "delayed_stats",
        "apply_skip_tutorial_modifier", "connect_referrer", "invite_tamsol_dialog", "open_battle_history", "open_friends_form",
        "squad_start_war", "squad_stop_war_ahead_of_schedule", "squad_get_info", "squad_search", "squad_send_request", "squad_join_open",
        "squad_leave", "squad_create", "squad_change_settings", "squad_change_role", "squad_make_commander", "squad_make_general",
        "squad_make_major", "squad_make_sergeant", "squad_kick", "squad_find_to_join", "squad_make_recruit", "squad_accept_invite",
        "squad_reject_invite", "remove_units_from_online_squad", "remove_units_from_online_squadwar", "squad_invite_friend",
        "save_transaction", "select_obj_and_action", "mute_player", "gpgs_quest_check_sig", "gpgs_add_reward_to_inbox", "apply_base_edit",
        "apply_squad_war_base_edit", "save_battle", "show_dialogs", "chartboost_cache_rewarded_video", "chartboost_start_rewarded_video",
        "beta_reset_account", "beta_transfer_account_from_prod", "send_message_to_squad", "validate_squad_level", "check_can_edit_warbase",
        "vorrak_end_battle",
    ];

    /// <summary>
    /// A name listed twice would make ToDictionary throw while the class is being initialized, so
    /// the list has to stay free of duplicates.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = Names.ToDictionary(name => name, _ => (Operation)(_ => null));
}
