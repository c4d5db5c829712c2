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
    }

    /// <summary>One entry of an old deployment log; the client passes it on unread.</summary>
    public sealed class DeployAction : JsonMap;
}
