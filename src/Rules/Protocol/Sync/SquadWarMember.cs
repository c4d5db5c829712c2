namespace Vantorel;

public partial class SyncData
{
    /// <summary>One fighter of a squad war with both attacks.</summary>
    public sealed class SquadWarMember
    {
        public int squad_id;
        public int enemy_squad_id;
        public int attacks_count;
        public int defence_status;
        public string? uid;
        public int fame;
        public int sort_id;
        public int level;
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
    }
}
