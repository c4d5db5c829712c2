/*
 * Holds one attack-log entry as plain data that can also stand in a scroll list through
 * IScrollItemData. It computes and checks nothing; the one field marked JsonIgnore is filled on
 * this side and stays out of the JSON in both directions.
 */
using System.Text.Json.Serialization;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>One entry of the player's log of attacks, suffered or made.</summary>
    public sealed class Attack : IScrollItemData
    {
        public bool replay_available;
        public int id;
        public string? ident;
        public bool can_revenge;
        public string? attacker_uid;
        public string? defender_uid;
        public int created_at;
        public int replay_day;
        public int minerals;
        public int attacker_minerals;
        public int uranium;
        public int attacker_uranium;
        public int fame;
        public int fame_for_attacker;
        public int gold_ore;
        public int attacker_gold_ore;
        public string? crystal;
        public bool seen;
        public bool shown;
        public bool graves_collected;
        public string? attacker_name;
        public string? defender_name;
        public int attacker_level;
        public int attacker_fame;
        public int defender_fame;
        public int stars;
        public int battle_started_at;
        public bool attacks_by_us;
        public Dictionary<string, int>? attack_info;
        public Dictionary<string, int>? attack_info_destroyed;
        public string? squad_name;
        public Badge? squad_badge;
        public int squad_id;
        public bool is_bot;
        public int damage_percent;
        public int squad_lvl;
        public int squad_exp;
        /// <summary>
        /// Null unless a value is given, so "not said" stays distinct from false; compare with true
        /// or false explicitly.
        /// </summary>
        public bool? is_checked;

        /// <summary>The screens fill it.</summary>
        [JsonIgnore] public List<IScrollItemData>? deployed_units;

        /// <summary>
        /// Implemented explicitly, so it is reached only through the interface. Code that handles
        /// list items by that interface must expect null here, even when attacker_name and
        /// defender_name are filled.
        /// </summary>
        string? IScrollItemData.Name => null;
    }
}
