namespace Vantorel;

public partial class SyncData
{
    /// <summary>How a kept battle is said to have ended, for whoever fights it again.</summary>
    public sealed class ReplayCheckData
    {
        public int replay_id;
        public int stars;
        public int minerals;
        public int uranium;
        public int gold_ore;
        public int crystal;
        public Dictionary<string, int>? attack_info_destroyed;
        public int replay_day;
        public bool is_checked;
        public int battle_id;
        public string? battle_uid;
        public JsonMap? battle;
    }
}
