/*
 * Keeps a recorded battle and tells whose it is. The player is matched by the names in
 * battle_options, the squad by the two squad ids stored beside them. GetOurBattleData uses both
 * kinds of match to choose the side from which to show a battle, and needs only the options, so it
 * also serves battles that have no Replay.
 */
namespace Vantorel;

public partial class SyncData
{
    /// <summary>A battle that was kept: its options and its commands are enough to fight it again.</summary>
    public sealed class Replay
    {
        public int created_at;
        public int battle_id;
        public int battle_type;
        public BattleOptions battle_options;
        public List<BattleActionStruct>? action_log;
        public int total_battle_length;
        public int synced_battle_length;
        public int tick;
        public int blue_stars;
        public int red_stars;
        public int blue_squad_id;
        public int red_squad_id;
        public int blue_fame;
        public int red_fame;
        public string? blue_name;
        public string? red_name;
        public string? blue_display_name;
        public string? red_display_name;
        public string? blue_xbox_id;
        public string? red_xbox_id;
        public bool watched;
        public string? ident;

        public string? GetDisplayBlueName() => string.IsNullOrEmpty(blue_display_name) ? blue_name : blue_display_name;

        public string? GetDisplayRedName() => string.IsNullOrEmpty(red_display_name) ? red_name : red_display_name;

        /// <summary>
        /// A player without a name yet matches nothing, not even a side whose name is missing too.
        /// </summary>
        public bool IsItMyReplay(RulesContext rules) =>
            rules.User.userName is { } name && (battle_options.blue.name == name || battle_options.red.name == name);

        /// <summary>
        /// IsInSquad comes first, so that a player outside a squad can't match a battle whose squad
        /// ids were left at 0.
        /// </summary>
        public bool IsItMySquadReplay(RulesContext rules) =>
            rules.Model.Squad is { IsInSquad: true, squadId: var squad } && (squad == blue_squad_id || squad == red_squad_id);

        public bool IsItMyAndMySquadReplay(RulesContext rules) => IsItMyReplay(rules) && IsItMySquadReplay(rules);

        /// <summary>The side that is ours, or our squad's; blue when neither is.</summary>
        public static PlayerBattleData GetOurBattleData(RulesContext rules, in BattleOptions options)
        {
            var (name, squad) = (rules.User.userName, rules.Model.Squad);
            // The order matters: the player's own side wins over the squad's. Red is taken for the
            // squad only if blue isn't in it too, so a battle between two squad mates is shown
            // from blue's side.
            return options.blue.name == name ? options.blue
                : options.red.name == name ? options.red
                : squad.IsInSquad && options.blue.squad?.id != squad.squadId && options.red.squad?.id == squad.squadId ? options.red
                : options.blue;
        }
    }

    /// <summary>One entry of an old deployment log; the client passes it on unread.</summary>
    public sealed class DeployAction : JsonMap;
}
