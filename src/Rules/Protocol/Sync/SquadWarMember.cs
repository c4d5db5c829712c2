/*
 * Holds a war fighter's two attack slots and the state of their base, and derives loot, remaining
 * attacks and targets from them. What others did to this member isn't stored here: Suffered
 * filters it out of the attack log of our squad's war, which SquadWar builds from the slots of all
 * fighters. The loot on offer comes from the configuration instead, by way of the command centre's
 * level.
 */
namespace Vantorel;

public partial class SyncData
{
    /// <summary>One fighter of a squad war with both attacks.</summary>
    public sealed class SquadWarMember : IScrollItemData
    {
        public int squad_id;
        public int enemy_squad_id;
        public int attacks_count;
        public int defence_status;
        public string? uid;
        public int fame;
        public int sort_id;
        public int level;
        /// <summary>
        /// Starts as recruit, because the int's own default of 0 would mean commander.
        /// </summary>
        public int type = (int)SquadMemberRole.recruit;
        public bool in_squad;
        public int cc_level;
        public int attack_locked_till;
        public string? attacker_uid;
        public bool? online_status;
        public bool can_show_live_replay;
        public int member_rank;
        public string? opponent_1_uid;
        public int opponent_1_stars;
        public int opponent_1_dmg_percent;
        public int opponent_1_minerals;
        public int opponent_1_uranium;
        public int opponent_1_gold_ore;
        public string? opponent_1_ident;
        public int opponent_1_replay_created_at;
        public string? opponent_2_uid;
        public int opponent_2_stars;
        public int opponent_2_dmg_percent;
        public int opponent_2_minerals;
        public int opponent_2_uranium;
        public int opponent_2_gold_ore;
        public string? opponent_2_ident;
        public int opponent_2_replay_created_at;
        public string? name;
        public string? diplay_name;
        public string? xbox_id;

        string? IScrollItemData.Name => null;

        // Both attacks together
        public int mineral_total_loot => opponent_1_minerals + opponent_2_minerals;
        public int uranium_total_loot => opponent_1_uranium + opponent_2_uranium;
        public int gold_ore_total_loot => opponent_1_gold_ore + opponent_2_gold_ore;
        /// <summary>
        /// With equal stars the second attack's replay is taken.
        /// </summary>
        public string? best_replay_ident => opponent_1_stars > opponent_2_stars ? opponent_1_ident : opponent_2_ident;
        public int best_replay_stars => Math.Max(opponent_1_stars, opponent_2_stars);
        public int best_replay_damage => Math.Max(opponent_1_dmg_percent, opponent_2_dmg_percent);

        /// <summary>
        /// Stays between 0 and the configured maximum: with a maximum of 2, a count of 3 leaves 0
        /// and a count of -1 leaves 2.
        /// </summary>
        public int attacks_left(ConfigConstants constants) => Math.Max(0, constants.squad_war_max_attacks_count - Math.Max(0, attacks_count));

        /// <summary>
        /// OfType drops the null slots and the filter drops the empty ones, so the list holds none
        /// to two uids.
        /// </summary>
        public List<string> GetTargets() => [.. new[] { opponent_1_uid, opponent_2_uid }.OfType<string>().Where(target => target != "")];

        /// <summary>Nobody attacks the same player twice.</summary>
        public bool CanAttack(string player) => player != opponent_1_uid && player != opponent_2_uid;

        /// <summary>
        /// False for everyone while we have no squad of our own.
        /// </summary>
        public bool IsEnemy(RulesContext rules) => rules.Model.Squad.OurSquadBasicInfo is { } ours && ours.id != squad_id;

        /// <summary>
        /// The lock ends at the very second of attack_locked_till. UpdateSquadWarMembersOnBattle
        /// moves that time when a battle is reported.
        /// </summary>
        public bool UnderAttack(RulesContext rules) => rules.ServerTimeSec < attack_locked_till;

        // What can be carried off from this member's base
        public int minerals_available(Config config) => GetLootByFieldName(config, "squad_war_minerals");
        public int uranium_available(Config config) => GetLootByFieldName(config, "squad_war_uranium");
        public int gold_ore_available(Config config) => GetLootByFieldName(config, "squad_war_gold_ore");

        /// <summary>
        /// An unknown item or a missing key gives 0 loot.
        /// </summary>
        public int GetLootByFieldName(Config config, string key) => config.GetConfigItemByCode(GetCommandCenterCode(config))?.Get(key, 0) ?? 0;

        /// <summary>The levels' codes follow each other; one that the configuration lacks counts as the first.</summary>
        public int GetCommandCenterCode(Config config)
        {
            // Level 1 gives CommandCenterCode itself, level 3 the code two above it.
            var code = GlobalConstants.CommandCenterCode - 1 + cc_level;
            // The item found must state the same level, as the reckoned code may belong to
            // something else or to nothing. Level 0 is ruled out apart, since an item without a
            // level also reads as 0 and would match.
            return cc_level != 0 && config.GetConfigItemByCode(code)?.Get("level", 0) == cc_level ? code : GlobalConstants.CommandCenterCode;
        }

        public int GetDonateMaxLimit(RulesContext rules) => rules.Onlines.GetOnline(uid)?.GetTotalLimit() ?? 0;

        /// <summary>
        /// What has been used up is the limit less what is left; without an online state both are
        /// 0.
        /// </summary>
        public int GetDonatedCurrentLimit(RulesContext rules) => GetDonateMaxLimit(rules) - (rules.Onlines.GetOnline(uid)?.GetLimitLeft() ?? 0);

        /// <summary>Of the attacks on this member the one with the most stars, then the most damage, then the newest.</summary>
        public SquadWarAttack? GetEnemyBestAttack(RulesContext rules) => Suffered(rules).MaxBy(attack => (attack.stars, attack.damage_percent));

        /// <summary>Who has attacked this member, the last one first.</summary>
        public List<string?> GetAttackers(RulesContext rules) => [.. Suffered(rules).Select(attack => attack.attacker_uid)];

        /// <summary>
        /// The log is sorted newest first and filtering keeps that order. GetAttackers relies on
        /// it, and so does GetEnemyBestAttack, where MaxBy keeps the first of equals. Without our
        /// squad's info the result is empty.
        /// </summary>
        IEnumerable<SquadWarAttack> Suffered(RulesContext rules) =>
            rules.Model.Squad.OurSquadInfo?.War.GetAttacks().Where(attack => attack.defender_uid == uid) ?? [];
    }
}
